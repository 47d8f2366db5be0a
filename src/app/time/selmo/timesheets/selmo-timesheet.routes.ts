import { Routes } from '@angular/router';
import { pageRoutes } from '../../../core/pages/app-area';
import { SELMO_TIMESHEET_PAGES } from './selmo-timesheet.pages';
import { SELMO_TIMESHEET_PROVIDERS } from './selmo-timesheet.product';

const entryPages = () => import('./selmo-entry-pages');

export const SELMO_TIMESHEET_ROUTES: Routes = [
  {
    path: '',
    providers: [...SELMO_TIMESHEET_PROVIDERS],
    children: pageRoutes(SELMO_TIMESHEET_PAGES, {
      SelmoTimesheetDayPage: () => import('./selmo-timesheet-day.page').then((module) => module.SelmoTimesheetDayPage),
      SelmoClockDetailPage: () => entryPages().then((module) => module.SelmoClockDetailPage),
      SelmoWorkDetailPage: () => entryPages().then((module) => module.SelmoWorkDetailPage),
      SelmoElapsedTimeDetailPage: () => entryPages().then((module) => module.SelmoElapsedTimeDetailPage),
    }),
  },
];
