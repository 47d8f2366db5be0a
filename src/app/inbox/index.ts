import { AppArea } from '../core/pages/app-area';
import { INBOX_MENU, INBOX_PAGES, INBOX_QUICKLINKS } from './inbox.pages';

export { INBOX_PAGE } from './inbox.pages';

export const inboxArea: AppArea = {
  pages: INBOX_PAGES,
  menu: INBOX_MENU,
  quicklinks: INBOX_QUICKLINKS,
  texts: 'inbox',
  standingTasks: [{ load: () => import('./count/inbox-count.effects').then((module) => module.startInboxCount) }],
  loadRoutes: () => import('./inbox.routes').then((module) => module.INBOX_ROUTES),
};
