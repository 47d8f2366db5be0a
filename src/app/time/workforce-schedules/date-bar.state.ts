import { createAction, createReducer, createSelector, on, props } from '@ngrx/store';
import { selectWfmSlice } from '../workforce/wfm-slice';

/** A tap on the date bar brings the list to that day; a list that is scrolled tells the bar which day it has reached. */
export const teamScheduleDateBarFocusUpdate = createAction(
  '[WFM Team Schedule] Date Bar Focus Update',
  props<{ payload: { readonly focus: number } }>(),
);

/** Counted from the first day on the bar. */
export const dateBarFocusReducer = createReducer(
  0,
  on(teamScheduleDateBarFocusUpdate, (_, { payload: { focus } }): number => focus),
);

export interface TeamScheduleDay {
  readonly id: string;
  readonly date: string;
}
interface ScheduleState {
  readonly dateBarFocus?: number;
  /** None while nothing is loaded. */
  readonly currentTeamDays?: readonly TeamScheduleDay[] | null;
}
const selectSchedule = selectWfmSlice<ScheduleState>('schedule', {});
export const selectTeamScheduleDateBarFocus = createSelector(selectSchedule, ({ dateBarFocus = 0 }) => dateBarFocus);
export const selectCurrentTeamScheduleDays = createSelector(
  selectSchedule,
  ({ currentTeamDays = null }) => currentTeamDays,
);
