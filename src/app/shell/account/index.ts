/*
 * Describes the account pages as one group and loads their routes on demand.
 */
import { PageGroup } from '../../core/pages/app-area';
import { ACCOUNT_PAGES } from './account.pages';

export const accountTopic: PageGroup = {
  pages: ACCOUNT_PAGES,
  texts: 'account',
  loadRoutes: () => import('./account.routes').then((module) => module.ACCOUNT_ROUTES),
};
