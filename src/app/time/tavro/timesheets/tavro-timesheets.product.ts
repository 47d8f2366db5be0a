import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { TimePageViews } from '../../shared/products/time-pages';
import { TIME_FEATURE } from '../../shared/time.state';
import { TavroSettingsEffects } from '../shared/tavro-settings.effects';
import { tavroReducer } from '../shared/tavro.state';
import { TavroEmployeeTimesheetComponent } from './tavro-employee-timesheet.component';
import { TavroEmployeeTimesheetsHeaderComponent } from './tavro-employee-timesheets-header.component';
import { TavroTeamTimesheetsHeaderComponent } from './tavro-team-timesheets-header.component';
import { TavroTeamTimesheetsListComponent } from './tavro-team-timesheets-list.component';
import { TavroTeamTimesheetsEffects } from './tavro-team-timesheets.effects';
import { TavroTimesheetEffects } from './tavro-timesheet.effects';

export const TAVRO_TIMESHEET_PROVIDERS = [
  provideSlices(TIME_FEATURE, { tavro: tavroReducer }),
  provideEffects(TavroTimesheetEffects, TavroTeamTimesheetsEffects, TavroSettingsEffects),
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
