import { combineReducers } from '@ngrx/store';
import { tavroTeamTimesheetsReducer } from './tavro-team-timesheets.state';
import { tavroTimesheetReducer } from './tavro-timesheet.state';

/** `time.tavro.timesheets` */
export const tavroTimesheetsReducer = combineReducers({
  employee: tavroTimesheetReducer,
  team: tavroTeamTimesheetsReducer,
});
