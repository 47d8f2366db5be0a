import { AppArea } from '../core/pages/app-area';
import { HR_HELP_MENU, HR_HELP_PAGES } from './hr-help.pages';

export const hrHelpArea: AppArea = {
  pages: HR_HELP_PAGES,
  menu: HR_HELP_MENU,
  texts: 'hr-help',
  loadRoutes: () => import('./hr-help.routes').then((module) => module.HR_HELP_ROUTES),
};
