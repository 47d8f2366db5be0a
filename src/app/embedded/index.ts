import { AppArea } from '../core/pages/app-area';
import { EMBEDDED_PAGES } from './embedded.pages';
import { EMBEDDED_QUICKLINKS } from './web-sign-on';

/** The workforce web application inside this one. Its rows and pages are those that it reports. */
export const embeddedArea: AppArea = {
  pages: EMBEDDED_PAGES,
  quicklinks: EMBEDDED_QUICKLINKS,
  texts: 'embedded',
  loadRoutes: () => import('./embedded.routes').then((module) => module.EMBEDDED_ROUTES),
};
