import { AppArea } from '../core/pages/app-area';
import { TEAM_NEWS_PAGES, TEAM_NEWS_PERSON_LINKS, TEAM_NEWS_TEAM_LINKS } from './team-news/team-news.pages';

export const newsArea: AppArea = {
  pages: TEAM_NEWS_PAGES,
  personLinks: TEAM_NEWS_PERSON_LINKS,
  teamLinks: TEAM_NEWS_TEAM_LINKS,
  texts: 'news',
  loadRoutes: () => import('./team-news/team-news.routes').then((module) => module.TEAM_NEWS_ROUTES),
};
