import { AppArea } from '../core/pages/app-area';
import { DEVELOPMENT_PAGES, DEVELOPMENT_PERSON_LINKS, DEVELOPMENT_TEAM_LINKS } from './development/development.pages';
import { FEEDBACK_MENU, FEEDBACK_PAGES } from './feedback/feedback.pages';
import { INSIGHTS_PAGES, INSIGHTS_TEAM_LINKS } from './insights/insights.pages';
import { LEARNING_PAGES } from './learning/learning.pages';
import { OPPORTUNITIES_PAGES } from './opportunities/opportunities.pages';
import { CHECK_IN_MEETING_PAGES, TALENT_MENU } from './check-ins/check-ins.pages';

export const talentArea: AppArea = {
  pages: CHECK_IN_MEETING_PAGES,
  menu: [...TALENT_MENU, ...FEEDBACK_MENU],
  personLinks: DEVELOPMENT_PERSON_LINKS,
  teamLinks: [...DEVELOPMENT_TEAM_LINKS, ...INSIGHTS_TEAM_LINKS],
  personActions: [
    {
      load: () =>
        import('./check-ins/check-in-person-actions.service').then((module) => module.CheckInPersonActionsService),
    },
  ],
  texts: 'talent',
  loadRoutes: () => import('./check-ins/check-ins.routes').then((module) => module.CHECK_IN_MEETING_ROUTES),
  topics: [
    {
      pages: OPPORTUNITIES_PAGES,
      loadRoutes: () => import('./opportunities/opportunities.routes').then((module) => module.OPPORTUNITIES_ROUTES),
    },
    {
      pages: LEARNING_PAGES,
      loadRoutes: () => import('./learning/learning.routes').then((module) => module.LEARNING_ROUTES),
    },
    {
      pages: INSIGHTS_PAGES,
      loadRoutes: () => import('./insights/insights.routes').then((module) => module.INSIGHTS_ROUTES),
    },
    {
      pages: DEVELOPMENT_PAGES,
      loadRoutes: () => import('./development/development.routes').then((module) => module.DEVELOPMENT_ROUTES),
    },
    {
      pages: FEEDBACK_PAGES,
      loadRoutes: () => import('./feedback/feedback.routes').then((module) => module.FEEDBACK_ROUTES),
    },
  ],
};

/** For the playground, which shows it at work. */
export const loadListItemProgressBar = () =>
  import('./development/talent-list-items.module').then((module) => module.ListItemProgressBarComponent);
