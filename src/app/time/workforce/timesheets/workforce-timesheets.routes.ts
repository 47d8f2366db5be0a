import { Routes } from '@angular/router';
import { needsQuery } from '../../../core/navigation/needs-query';
import { pageRoutes } from '../../../core/pages/app-area';
import { WFM_TIMESHEET_PAGES } from '../../shared/timesheets/timesheet.pages';
import { provideWorkforceTimesheets } from './workforce-timesheets.product';

export const WFM_TIMESHEET_ROUTES: Routes = [
  {
    path: '',
    canActivateChild: [needsQuery('currentDate', ['timesheets/wfm/day'], '/timesheets')],
    providers: [provideWorkforceTimesheets()],
    children: pageRoutes(WFM_TIMESHEET_PAGES, {
      WfmTimesheetDayPage: () => import('./pages').then((module) => module.WfmTimesheetDayPage),
    }),
  },
];
