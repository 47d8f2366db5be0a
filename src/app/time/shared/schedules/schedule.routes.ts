/*
 * Leads to the employee's and the team's schedule, both under the same providers for people. Each
 * page has a group with an empty path and a guard of its own, so opening one loads only the
 * products listed for it. The guard lets everybody through; it is there for the loading.
 */
import { Routes } from '@angular/router';
import { providePeople } from '../../../core/employee-data/people.providers';
import { pageRoutes } from '../../../core/pages/app-area';
import { shownProductsAreThere } from '../products/shared-time-page';
import { EMPLOYEE_SCHEDULE_PRODUCTS, TEAM_SCHEDULE_PRODUCTS } from './schedule-products';
import { TEAM_SCHEDULE_PAGES, SCHEDULE_PAGES } from './schedule.pages';

export const SCHEDULE_ROUTES: Routes = [
  {
    path: '',
    providers: [providePeople()],
    children: [
      {
        path: '',
        canActivateChild: [shownProductsAreThere(EMPLOYEE_SCHEDULE_PRODUCTS)],
        children: pageRoutes(SCHEDULE_PAGES, {
          EmployeeSchedulePage: () => import('./employee-schedule.page').then((module) => module.EmployeeSchedulePage),
        }),
      },
      {
        path: '',
        canActivateChild: [shownProductsAreThere(TEAM_SCHEDULE_PRODUCTS)],
        children: pageRoutes(TEAM_SCHEDULE_PAGES, {
          // The page dispatches `TeamSchedulePageInit` when it is created; effects that came later
          // would miss it.
          TeamSchedulePage: () => import('./team-schedule.page').then((module) => module.TeamSchedulePage),
        }),
      },
    ],
  },
];
