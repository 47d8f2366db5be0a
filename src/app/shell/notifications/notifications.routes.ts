import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { pageRoutes } from '../../core/pages/app-area';
import { providePush } from '../../core/push/provide-push';
import { NotificationSettingsEffects } from './notification-settings.effects';
import { NOTIFICATION_PAGES } from './notifications.pages';

export const NOTIFICATION_ROUTES: Routes = [
  {
    path: '',
    providers: [providePush(), provideEffects(NotificationSettingsEffects)],
    children: pageRoutes(NOTIFICATION_PAGES, {
      NotificationSettingsPage: () =>
        import('./notification-settings.page').then((module) => module.NotificationSettingsPage),
      NotificationChannelPage: () =>
        import('./notification-channel.page').then((module) => module.NotificationChannelPage),
    }),
  },
];
