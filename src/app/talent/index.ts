import { AppArea } from '../core/pages/app-area';
import { CAREER_DEVELOPMENT_PAGES, CHECK_IN_MEETING_PAGES, TALENT_MENU, TALENT_PERSON_LINKS } from './talent.pages';

export const talentArea: AppArea = {
  pages: CHECK_IN_MEETING_PAGES,
  menu: TALENT_MENU,
  personLinks: TALENT_PERSON_LINKS,
  personActions: [
    {
      load: () =>
        import('./check-ins/check-in-person-actions.service').then((module) => module.CheckInPersonActionsService),
    },
  ],
  texts: 'talent',
  loadRoutes: () => import('./talent.routes').then((module) => module.CHECK_IN_MEETING_ROUTES),
  topics: [
    {
      pages: CAREER_DEVELOPMENT_PAGES,
      loadRoutes: () => import('./career-development.routes').then((module) => module.CAREER_DEVELOPMENT_ROUTES),
    },
  ],
};
