import { AppArea } from '../core/pages/app-area';
import { TIME_CLOCK_PAGES, TIME_MENU, TIME_QUICKLINKS } from './time.pages';

export const timeArea: AppArea = {
  pages: TIME_CLOCK_PAGES,
  menu: TIME_MENU,
  quicklinks: TIME_QUICKLINKS,
  texts: 'time',
  loadRoutes: () => import('./time-clock.routes').then((module) => module.TIME_CLOCK_ROUTES),
};
