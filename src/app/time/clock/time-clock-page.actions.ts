import { Actions } from '@ngrx/effects';
import { Action, createActionGroup, emptyProps } from '@ngrx/store';
import { Observable } from 'rxjs';
import { Load, loadTogether } from '../load-together';

export const TimeClockPageActions = createActionGroup({
  source: 'Time Clock Page',
  events: { 'Refresh Complete': emptyProps() },
});
export const TimeClockUserActions = createActionGroup({
  source: 'Time Clock Page - User',
  events: { 'Pull to Refresh': emptyProps() },
});

export const refreshClock = (actions$: Actions, loads: readonly Load[]): Observable<Action> =>
  loadTogether(actions$, loads, TimeClockPageActions.refreshComplete());
