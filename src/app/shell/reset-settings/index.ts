import { PageGroup } from '../../core/pages/app-area';
import { RESET_SETTINGS_PAGES } from './reset-settings.pages';

export const resetSettingsTopic: PageGroup = {
  pages: RESET_SETTINGS_PAGES,
  texts: 'reset-settings',
  loadRoutes: () => import('./reset-settings.routes').then((module) => module.RESET_SETTINGS_ROUTES),
};
