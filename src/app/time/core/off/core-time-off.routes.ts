/*
 * Routes the accruals page, loaded on demand, with the slice and effects provided at the parent so
 * that they exist before the page does.
 */
import { Routes } from '@angular/router';
import { pageRoutes } from '../../../core/pages/app-area';
import { CORE_TIME_OFF_PAGES } from '../../shared/off/time-off.pages';
import { CORE_TIME_OFF_PROVIDERS } from './core-time-off.product';

export const CORE_TIME_OFF_ROUTES: Routes = [
  {
    path: '',
    providers: CORE_TIME_OFF_PROVIDERS,
    children: pageRoutes(CORE_TIME_OFF_PAGES, {
      CoreTimeOffAccrualsPage: () => import('./core-accruals.page').then((module) => module.CoreTimeOffAccrualsPage),
    }),
  },
];
