import { AppArea } from '../core/pages/app-area';
import { CHECK_IN_MEETING_PAGES, TALENT_MENU } from './talent.pages';

export const talentArea: AppArea = {
  pages: CHECK_IN_MEETING_PAGES,
  menu: TALENT_MENU,
  personActions: [
    {
      load: () =>
        import('./check-ins/check-in-person-actions.service').then((module) => module.CheckInPersonActionsService),
    },
  ],
  texts: 'talent',
  loadRoutes: () => import('./talent.routes').then((module) => module.CHECK_IN_MEETING_ROUTES),
};
