import { Routes } from '@angular/router';
import { needsQuery } from '../../../core/navigation/needs-query';
import { pageRoutes } from '../../../core/pages/app-area';
import { SELMO_TIMESHEET_PAGES } from './selmo-timesheet.pages';
import { SELMO_TIMESHEET_PROVIDERS } from './selmo-timesheet.product';

const entryPages = () => import('./selmo-entry-pages');

export const SELMO_TIMESHEET_ROUTES: Routes = [
  {
    path: '',
    canActivateChild: [
      needsQuery(
        'startDate',
        SELMO_TIMESHEET_PAGES.map(({ route }) => route),
        '/timesheets',
      ),
    ],
    providers: [...SELMO_TIMESHEET_PROVIDERS],
    children: pageRoutes(SELMO_TIMESHEET_PAGES, {
      SelmoTimesheetDayPage: () => import('./selmo-timesheet-day.page').then((module) => module.SelmoTimesheetDayPage),
      SelmoClockDetailPage: () => entryPages().then((module) => module.SelmoClockDetailPage),
      SelmoWorkDetailPage: () => entryPages().then((module) => module.SelmoWorkDetailPage),
      SelmoElapsedTimeDetailPage: () => entryPages().then((module) => module.SelmoElapsedTimeDetailPage),
    }),
  },
];
