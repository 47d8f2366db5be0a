import { Routes } from '@angular/router';
import { pageRoutes } from '../../../core/pages/app-area';
import { SELMO_TEAM_PAGES } from '../off/selmo-time-off.pages';
import { SELMO_TEAM_PROVIDERS } from './selmo-team.product';

export const SELMO_TEAM_ROUTES: Routes = [
  {
    path: '',
    providers: [...SELMO_TEAM_PROVIDERS],
    children: pageRoutes(SELMO_TEAM_PAGES, {
      SelmoRequestsDetailManagerPage: () =>
        import('./selmo-team-request.page').then((module) => module.SelmoRequestsDetailManagerPage),
    }),
  },
];
