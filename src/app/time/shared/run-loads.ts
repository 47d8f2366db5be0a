import { Actions, ofType } from '@ngrx/effects';
import { Action, ActionCreator } from '@ngrx/store';
import { Observable, take, zip } from 'rxjs';

export interface PageLoad {
  readonly begin: Action;
  readonly ends: readonly ActionCreator[];
}

/** Begins the loads. Once all have ended, whichever way, it says that they have. */
export const runLoads = (actions$: Actions, loads: readonly PageLoad[], complete: Action): Observable<Action> =>
  new Observable<Action>((subscriber) => {
    // the ends are awaited before the loads are told to begin
    const waiting = zip(loads.map(({ ends }) => actions$.pipe(ofType(...ends), take(1)))).subscribe(() => {
      subscriber.next(complete);
      subscriber.complete();
    });
    for (const { begin } of loads) subscriber.next(begin);
    return waiting;
  });
