import { Routes } from '@angular/router';
import { pageRoutes } from '../../../core/pages/app-area';
import { TAVRO_TIMESHEET_PAGES } from '../../shared/timesheets/timesheet.pages';
import { TAVRO_TIMESHEET_PROVIDERS } from './tavro-timesheets.product';

export const TAVRO_TIMESHEET_ROUTES: Routes = [
  {
    path: '',
    providers: TAVRO_TIMESHEET_PROVIDERS,
    children: pageRoutes(TAVRO_TIMESHEET_PAGES, {
      TavroTimesheetDayPage: () => import('./tavro-timesheet-day.page').then((module) => module.TavroTimesheetDayPage),
    }),
  },
];
