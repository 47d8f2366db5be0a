/*
 * Pairs the account area's page with a loader that imports it on demand.
 */
import { pageRoutes } from '../../core/pages/app-area';
import { ACCOUNT_PAGES } from './account.pages';

export const ACCOUNT_ROUTES = pageRoutes(ACCOUNT_PAGES, {
  ChangePasswordPage: () => import('./change-password.page').then((module) => module.ChangePasswordPage),
});
