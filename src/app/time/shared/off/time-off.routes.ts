import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { providePeople } from '../../../core/employee-data/people.providers';
import { pageRoutes } from '../../../core/pages/app-area';
import { provideStoredPaths } from '../../../core/storage-sync/storage-sync.meta-reducer';
import { TIME_CHOICE_PATH, timeSharedReducer } from '../products/time-products.state';
import { TIME_FEATURE } from '../time.state';
import { teamTimeOffProductsAreThere, timeOffProductsAreThere } from './shown-time-off';
import { TimeOffHubEffects } from './time-off-hub.effects';
import { TEAM_TIME_OFF_PAGES, TIME_OFF_PAGES } from './time-off.pages';

export const TIME_OFF_ROUTES: Routes = [
  {
    path: '',
    providers: [
      providePeople(),
      provideStoredPaths({ persist: [TIME_CHOICE_PATH] }),
      provideSlices(TIME_FEATURE, { shared: timeSharedReducer }),
      provideEffects(TimeOffHubEffects),
    ],
    canActivateChild: [timeOffProductsAreThere],
    children: pageRoutes(TIME_OFF_PAGES, {
      TimeOffPage: () => import('./time-off-hub.page').then((module) => module.TimeOffHubPage),
      BalancesPage: () => import('./balances.page').then((module) => module.BalancesPageComponent),
      RequestsDetailPage: () => import('./requests-detail.page').then((module) => module.RequestsDetailPageComponent),
      RequestsListPage: () => import('./requests-list.page').then((module) => module.RequestsListPageComponent),
    }),
  },
];

export const TEAM_TIME_OFF_ROUTES: Routes = [
  {
    path: '',
    providers: [providePeople()],
    canActivateChild: [teamTimeOffProductsAreThere],
    children: pageRoutes(TEAM_TIME_OFF_PAGES, {
      TeamTimeOffPage: () => import('./team-time-off.page').then((module) => module.TeamTimeOffPage),
    }),
  },
];
