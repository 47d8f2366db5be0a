import { Routes } from '@angular/router';
import { provideSlices } from '../../../core/app-state';
import { providePeople } from '../../../core/employee-data/people.providers';
import { pageRoutes } from '../../../core/pages/app-area';
import { provideStoredPaths } from '../../../core/storage-sync/storage-sync.meta-reducer';
import { shownProductsAreThere } from '../products/shared-time-page';
import { TIME_CHOICE_PATH, timeSharedReducer } from '../products/time-products.state';
import { TIME_FEATURE } from '../time.state';
import { EMPLOYEE_TIMESHEET_PRODUCTS, TEAM_TIMESHEET_PRODUCTS } from './timesheet-products';
import { TEAM_TIMESHEET_PAGES, TIMESHEET_PAGES } from './timesheet.pages';

export const TIMESHEET_ROUTES: Routes = [
  {
    path: '',
    providers: [
      providePeople(),
      provideStoredPaths({ persist: [TIME_CHOICE_PATH] }),
      provideSlices(TIME_FEATURE, { shared: timeSharedReducer }),
    ],
    children: [
      {
        path: '',
        canActivateChild: [shownProductsAreThere(EMPLOYEE_TIMESHEET_PRODUCTS)],
        children: pageRoutes(TIMESHEET_PAGES, {
          EmployeeTimesheetsPage: () =>
            import('./employee-timesheets.page').then((module) => module.EmployeeTimesheetsPage),
        }),
      },
      {
        path: '',
        canActivateChild: [shownProductsAreThere(TEAM_TIMESHEET_PRODUCTS)],
        children: pageRoutes(TEAM_TIMESHEET_PAGES, {
          TeamTimesheetsPage: () => import('./team-timesheets.page').then((module) => module.TeamTimesheetsPage),
        }),
      },
    ],
  },
];
