/*
 * Puts together what the people area offers the app: pages, menus, links, actions, a banner and
 * routes. The page lists are imported at once, but the routes only when a loadRoutes is called.
 */
import { AppArea } from '../core/pages/app-area';
import { EMPLOYMENT_PAGES } from './employment/employment.pages';
import { ORG_CHART_MENU, ORG_CHART_PAGES } from './org-chart/org-chart.pages';
import { PEOPLE_PERSON_ACTIONS, PEOPLE_PERSON_LINKS } from './people.links';
import { PEOPLE_MENU, PEOPLE_PAGES, PEOPLE_QUICKLINKS } from './people.pages';
import { CHECK_IN_BANNER } from './workforce-continuity/check-in-banner';
import { CHECK_IN_PAGES } from './workforce-continuity/workforce-continuity.pages';

export const peopleArea: AppArea = {
  pages: PEOPLE_PAGES,
  menu: [...PEOPLE_MENU, ...ORG_CHART_MENU],
  quicklinks: PEOPLE_QUICKLINKS,
  homeBanners: [CHECK_IN_BANNER],
  personLinks: PEOPLE_PERSON_LINKS,
  personActions: PEOPLE_PERSON_ACTIONS,
  texts: 'people',
  // Has to stay a dynamic import: a static one would load the routes, and all that they import,
  // together with this object.
  loadRoutes: () => import('./people.routes').then((module) => module.PEOPLE_ROUTES),
  topics: [
    {
      pages: EMPLOYMENT_PAGES,
      // Each topic has an import of its own, so opening one doesn't fetch the routes of the
      // others.
      loadRoutes: () => import('./employment/employment.routes').then((module) => module.EMPLOYMENT_ROUTES),
    },
    {
      pages: ORG_CHART_PAGES,
      loadRoutes: () => import('./org-chart/org-chart.routes').then((module) => module.ORG_CHART_ROUTES),
    },
    {
      pages: CHECK_IN_PAGES,
      loadRoutes: () =>
        import('./workforce-continuity/workforce-continuity.routes').then((module) => module.CHECK_IN_ROUTES),
    },
  ],
};
