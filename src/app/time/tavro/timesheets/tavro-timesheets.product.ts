import { provideEffects } from '@ngrx/effects';
import { TimePageViews } from '../../shared/products/time-pages';
import { provideTavro } from '../tavro.providers';
import { TavroEmployeeTimesheetComponent } from './tavro-employee-timesheet.component';
import { TavroEmployeeTimesheetsHeaderComponent } from './tavro-employee-timesheets-header.component';
import { TavroTeamTimesheetsHeaderComponent } from './tavro-team-timesheets-header.component';
import { TavroTeamTimesheetsListComponent } from './tavro-team-timesheets-list.component';
import { TavroTeamTimesheetsEffects } from './tavro-team-timesheets.effects';
import { TavroTimesheetEffects } from './tavro-timesheet.effects';
import { tavroTimesheetsReducer } from './tavro-timesheets.reducer';

export const TAVRO_TIMESHEET_PROVIDERS = [
  provideTavro({ timesheets: tavroTimesheetsReducer }),
  provideEffects(TavroTimesheetEffects, TavroTeamTimesheetsEffects),
];

export const tavroEmployeeTimesheet: TimePageViews = {
  providers: TAVRO_TIMESHEET_PROVIDERS,
  header: TavroEmployeeTimesheetsHeaderComponent,
  body: TavroEmployeeTimesheetComponent,
};

export const tavroTeamTimesheets: TimePageViews = {
  providers: TAVRO_TIMESHEET_PROVIDERS,
  header: TavroTeamTimesheetsHeaderComponent,
  body: TavroTeamTimesheetsListComponent,
};
