import { AppArea } from '../core/pages/app-area';
import { JOB_MAPPING_MENU, JOB_MAPPING_PAGES } from './job-mapping/job-mapping.pages';
import { POSITION_MENU, POSITION_PAGES } from './positions/positions.pages';
import { STRUCTURE_MENU, STRUCTURE_PAGES } from './structures/structures.pages';

export const administrationArea: AppArea = {
  pages: STRUCTURE_PAGES,
  menu: [...STRUCTURE_MENU, ...POSITION_MENU, ...JOB_MAPPING_MENU],
  texts: 'administration',
  loadRoutes: () => import('./structures/structures.routes').then((module) => module.STRUCTURE_ROUTES),
  topics: [
    {
      pages: JOB_MAPPING_PAGES,
      loadRoutes: () => import('./job-mapping/job-mapping.routes').then((module) => module.JOB_MAPPING_ROUTES),
    },
    {
      pages: POSITION_PAGES,
      loadRoutes: () => import('./positions/positions.routes').then((module) => module.POSITION_ROUTES),
    },
  ],
};
