import { Actions, ofType } from '@ngrx/effects';
import { Action, ActionCreator } from '@ngrx/store';
import { Observable, take, zip } from 'rxjs';

export interface Load {
  readonly begin: Action;
  readonly ends: readonly ActionCreator[];
}

/** Begins the loads, and tells once all of them have ended, whichever way: a pulled page then comes to rest. */
export const loadTogether = (actions$: Actions, loads: readonly Load[], done: Action): Observable<Action> =>
  new Observable<Action>((subscriber) => {
    // the ends are awaited before the loads are told to begin
    const waiting = zip(loads.map(({ ends }) => actions$.pipe(ofType(...ends), take(1)))).subscribe(() => {
      subscriber.next(done);
      subscriber.complete();
    });
    for (const { begin } of loads) subscriber.next(begin);
    return waiting;
  });
