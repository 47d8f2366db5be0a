import { AppArea } from '../../core/pages/app-area';
import { HOME_MENU, HOME_PAGES } from './home.pages';

export const homeArea: AppArea = {
  pages: HOME_PAGES,
  menu: HOME_MENU,
  loadRoutes: () => import('./home.routes').then((module) => module.HOME_ROUTES),
};
