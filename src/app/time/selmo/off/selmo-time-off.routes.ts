import { Routes } from '@angular/router';
import { pageRoutes } from '../../../core/pages/app-area';
import { SELMO_TIME_OFF_PAGES } from './selmo-time-off.pages';
import { SELMO_TIME_OFF_PROVIDERS } from './selmo-time-off.product';

export const SELMO_TIME_OFF_ROUTES: Routes = [
  {
    path: '',
    providers: [...SELMO_TIME_OFF_PROVIDERS],
    children: pageRoutes(SELMO_TIME_OFF_PAGES, {
      SelmoRequestsDetailUserPage: () =>
        import('./selmo-own-request.page').then((module) => module.SelmoRequestsDetailUserPage),
    }),
  },
];
