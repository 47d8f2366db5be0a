import { PageGroup } from '../../core/pages/app-area';
import { NOTIFICATION_PAGES } from './notifications.pages';

export const notificationsTopic: PageGroup = {
  pages: NOTIFICATION_PAGES,
  texts: 'notifications',
  loadRoutes: () => import('./notifications.routes').then((module) => module.NOTIFICATION_ROUTES),
};
