import { SHOW_SUPPORT_MODAL$ } from '../../auth/auth.tokens';
import { AppArea } from '../../core/pages/app-area';
import { AppKind } from '../../core/pages/menu-entry';
import { INSIGHTS_PAGES } from '../insights/insights.pages';
import { accountTopic } from '../account';
import { notificationsTopic } from '../notifications';
import { resetSettingsTopic } from '../reset-settings';
import { SEARCH_PAGE, SEARCH_PAGES, SETTINGS_PAGE, SETTINGS_PAGES } from './settings.pages';

export const settingsArea: AppArea = {
  pages: SETTINGS_PAGES,
  menu: [
    {
      id: 'search',
      tags: [AppKind.Pellix],
      label: { translationKey: 'pellix.Search' },
      icon: 'search-outline',
      pageId: SEARCH_PAGE,
    },
    {
      id: 'settings',
      tags: [AppKind.Pellix],
      label: { translationKey: 'pellix.Settings' },
      icon: 'settings-outline',
      pageId: SETTINGS_PAGE,
    },
    {
      id: 'support',
      tags: [AppKind.Pellix],
      label: { translationKey: 'mobile.support.support' },
      icon: 'help-circle-outline',
      // over the page that the user needs help with
      action: (injector) => injector.get(SHOW_SUPPORT_MODAL$)(),
    },
  ],
  loadRoutes: () => import('./settings.routes').then((module) => module.SETTINGS_ROUTES),
  topics: [
    notificationsTopic,
    accountTopic,
    resetSettingsTopic,
    {
      pages: SEARCH_PAGES,
      loadRoutes: () => import('../search/search.routes').then((module) => module.SEARCH_ROUTES),
    },
    {
      pages: INSIGHTS_PAGES,
      loadRoutes: () => import('../insights/insights.routes').then((module) => module.INSIGHTS_ROUTES),
    },
  ],
};
