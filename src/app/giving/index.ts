import { AppArea } from '../core/pages/app-area';
import { GIVING_MENU, GIVING_PAGES, GIVING_QUICKLINKS } from './giving.pages';

export const givingArea: AppArea = {
  pages: GIVING_PAGES,
  menu: GIVING_MENU,
  quicklinks: GIVING_QUICKLINKS,
  texts: 'giving',
  loadRoutes: () => import('./giving.routes').then((module) => module.GIVING_ROUTES),
};
