import { createAction, createReducer, createSelector, on, props } from '@ngrx/store';
import { TeamSchedulePageInit } from '../../shared/schedules/team-schedule-page.actions';
import { selectWfmSlice } from '../shared/wfm-slice';
import { teamScheduleActions } from './schedule.actions';

/** A tap on the date bar brings the list to that day; a list that is scrolled tells the bar which day it has reached. */
export const teamScheduleDateBarFocusUpdate = createAction(
  '[WFM Team Schedule] Date Bar Focus Update',
  props<{ payload: { readonly focus: number } }>(),
);

/** Counted from the first day on the bar. */
export const dateBarFocusReducer = createReducer(
  0,
  on(teamScheduleDateBarFocusUpdate, (_, { payload: { focus } }): number => focus),
  // who comes back to the same week finds its list where it was, but a new page begins at the top
  on(teamScheduleActions.setTeamScheduleDateRange, TeamSchedulePageInit, (): number => 0),
);

export const selectTeamScheduleDateBarFocus = createSelector(
  selectWfmSlice<{ readonly dateBarFocus?: number }>('schedule', {}),
  ({ dateBarFocus = 0 }) => dateBarFocus,
);
