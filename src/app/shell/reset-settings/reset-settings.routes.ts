import { pageRoutes } from '../../core/pages/app-area';
import { RESET_SETTINGS_PAGES } from './reset-settings.pages';

export const RESET_SETTINGS_ROUTES = pageRoutes(RESET_SETTINGS_PAGES, {
  ResetSettingsPage: () => import('./reset-settings.page').then((module) => module.ResetSettingsPage),
});
