import { combineReducers } from '@ngrx/store';
import { availabilityReducer } from './availability.state';
import { dateBarFocusReducer } from './date-bar.state';
import { employeeScheduleReducer } from './employee-schedule.state';
import { scheduleValuesReducer } from './schedule-values';
import { shiftRequestsReducer } from './shift-requests.state';
import { teamScheduleReducer } from './team-schedule.state';

export const wfmScheduleReducer = combineReducers({
  values: scheduleValuesReducer,
  employee: employeeScheduleReducer,
  team: teamScheduleReducer,
  shiftRequests: shiftRequestsReducer,
  availability: availabilityReducer,
  dateBarFocus: dateBarFocusReducer,
});
