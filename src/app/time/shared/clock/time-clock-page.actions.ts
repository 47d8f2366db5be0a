import { Actions, ofType } from '@ngrx/effects';
import { Action, ActionCreator, createActionGroup, emptyProps } from '@ngrx/store';
import { Observable, take, zip } from 'rxjs';

export const TimeClockPageActions = createActionGroup({
  source: 'Time Clock Page',
  events: { 'Refresh Complete': emptyProps() },
});
export const TimeClockUserActions = createActionGroup({
  source: 'Time Clock Page - User',
  events: { 'Pull to Refresh': emptyProps() },
});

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

/** Then the pulled page may come to rest. */
export const refreshClock = (actions$: Actions, loads: readonly PageLoad[]): Observable<Action> =>
  runLoads(actions$, loads, TimeClockPageActions.refreshComplete());
