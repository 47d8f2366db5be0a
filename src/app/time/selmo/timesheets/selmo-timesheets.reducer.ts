import { combineReducers } from '@ngrx/store';
import { selmoTeamTimesheetsReducer } from './selmo-team-timesheets.state';
import {
  selmoLookupEntityReducers,
  selmoTimesheetLookupsReducer,
  selmoTransactionTypesErrorReducer,
  selmoTransactionTypesReducer,
} from './selmo-timesheet-lookups.state';
import { selmoEmployeeTimesheetsReducer } from './selmo-timesheets.state';

/** `time.selmo.timesheets` */
export const selmoTimesheetsReducer = combineReducers({
  employeeTimesheets: selmoEmployeeTimesheetsReducer,
  teamTimesheets: selmoTeamTimesheetsReducer,
  selmoTimesheets: selmoTransactionTypesReducer,
  transactionTypesError: selmoTransactionTypesErrorReducer,
  timesheetLookups: selmoTimesheetLookupsReducer,
  ...selmoLookupEntityReducers,
});
