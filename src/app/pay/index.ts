import { AppArea } from '../core/pages/app-area';
import { PAY_MENU, PAY_PAGES, PAY_QUICKLINKS } from './pay.pages';

export * from './pay.pages';

export const payArea: AppArea = {
  pages: PAY_PAGES,
  menu: PAY_MENU,
  quicklinks: PAY_QUICKLINKS,
  texts: 'pay',
  loadRoutes: () => import('./pay.routes').then((module) => module.PAY_ROUTES),
};
