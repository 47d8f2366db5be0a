/*
 * Carries a pull on the clock page to the effects that load its data; refreshClock runs a clock's
 * loads and hands runLoads the action that reports the refresh as complete.
 */
import { Actions } from '@ngrx/effects';
import { Action, createActionGroup, emptyProps } from '@ngrx/store';
import { Observable } from 'rxjs';
import { PageLoad, runLoads } from '../run-loads';

export const TimeClockPageActions = createActionGroup({
  source: 'Time Clock Page',
  events: { 'Refresh Complete': emptyProps() },
});
export const TimeClockUserActions = createActionGroup({
  source: 'Time Clock Page - User',
  events: { 'Pull to Refresh': emptyProps() },
});

/** Then the pulled page may come to rest. */
export const refreshClock = (actions$: Actions, loads: readonly PageLoad[]): Observable<Action> =>
  runLoads(actions$, loads, TimeClockPageActions.refreshComplete());
