/*
 * Gathers the pages, menu, links and routes of the news under one area, with the team news as a
 * topic that has its own pages and routes.
 */
import { AppArea } from '../core/pages/app-area';
import {
  NEWS_INFORMATION_MENU,
  NEWS_INFORMATION_PAGES,
  NEWS_INFORMATION_QUICKLINKS,
} from './information/news-information.pages';
import { TEAM_NEWS_PAGES, TEAM_NEWS_PERSON_LINKS, TEAM_NEWS_TEAM_LINKS } from './team-news/team-news.pages';

export const newsArea: AppArea = {
  pages: NEWS_INFORMATION_PAGES,
  menu: NEWS_INFORMATION_MENU,
  quicklinks: NEWS_INFORMATION_QUICKLINKS,
  personLinks: TEAM_NEWS_PERSON_LINKS,
  teamLinks: TEAM_NEWS_TEAM_LINKS,
  texts: 'news',
  // A dynamic import, so the routes and what they pull in load only when this function is called.
  loadRoutes: () => import('./information/news-information.routes').then((module) => module.NEWS_INFORMATION_ROUTES),
  topics: [
    {
      pages: TEAM_NEWS_PAGES,
      // Separate from the import above, so either part can load without the other.
      loadRoutes: () => import('./team-news/team-news.routes').then((module) => module.TEAM_NEWS_ROUTES),
    },
  ],
};
