import { provideEffects } from '@ngrx/effects';
import { provideStoredPaths } from '../../../core/storage-sync/storage-sync.meta-reducer';
import { TimePageViews } from '../../shared/products/time-pages';
import { provideSelmo } from '../selmo.providers';
import { selmoRefusal } from '../shared/selmo-error-detection.component';
import { selmoTeamReducers } from '../shared/selmo-managed-teams';
import { SelmoEmployeeTimesheetsHeaderComponent } from './selmo-employee-timesheet-header.component';
import { SelmoEmployeeTimesheetComponent } from './selmo-employee-timesheet.component';
import { SelmoTeamTimesheetsHeaderComponent } from './selmo-team-timesheets-header.component';
import { SelmoTeamTimesheetsListComponent } from './selmo-team-timesheets-list.component';
import { SelmoTeamTimesheetsEffects } from './selmo-team-timesheets.effects';
import { SelmoTimesheetLookupsEffects } from './selmo-timesheet-lookups.effects';
import { SelmoTimesheetsEffects } from './selmo-timesheets.effects';
import { selmoTimesheetsReducer } from './selmo-timesheets.reducer';

export const SELMO_TIMESHEET_PROVIDERS = [
  provideSelmo({ ...selmoTeamReducers, timesheets: selmoTimesheetsReducer }),
  // a manager comes back to the team of last time
  provideStoredPaths({ persist: ['time.selmo.timesheets.teamTimesheets.currentFilters.teamName'] }),
  provideEffects(SelmoTimesheetsEffects, SelmoTeamTimesheetsEffects, SelmoTimesheetLookupsEffects),
];

export const selmoTimesheet: TimePageViews = {
  providers: SELMO_TIMESHEET_PROVIDERS,
  header: SelmoEmployeeTimesheetsHeaderComponent,
  body: SelmoEmployeeTimesheetComponent,
  refusal: selmoRefusal,
};
export const selmoTeamTimesheets: TimePageViews = {
  providers: SELMO_TIMESHEET_PROVIDERS,
  header: SelmoTeamTimesheetsHeaderComponent,
  body: SelmoTeamTimesheetsListComponent,
  refusal: selmoRefusal,
};
