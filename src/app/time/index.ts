import { AppArea } from '../core/pages/app-area';
import { SELMO_STAFF_MENU, SELMO_STAFF_PAGES } from './selmo/staff/selmo-staff.pages';
import { TIME_CLOCK_PAGES, TIME_MENU, TIME_QUICKLINKS } from './time.pages';

const wfmLink = (path: keyof (typeof import('./workforce/wfm-deep-links'))['wfmDeepLinks']) => ({
  [path]: () => import('./workforce/wfm-deep-links').then((module) => module.wfmDeepLinks[path]),
});

export const timeArea: AppArea = {
  pages: TIME_CLOCK_PAGES,
  menu: [...TIME_MENU, ...SELMO_STAFF_MENU],
  quicklinks: TIME_QUICKLINKS,
  texts: 'time',
  loadRoutes: () => import('./time-clock.routes').then((module) => module.TIME_CLOCK_ROUTES),
  deepLinks: { ...wfmLink('wfm/time-off'), ...wfmLink('wfm/timesheets'), ...wfmLink('wfm/schedule') },
  topics: [
    {
      pages: SELMO_STAFF_PAGES,
      loadRoutes: () => import('./selmo/staff/selmo-staff.routes').then((module) => module.SELMO_STAFF_ROUTES),
    },
  ],
};
