import { PageMetadata } from '../../core/pages/page-metadata';
import { SETTINGS_PAGE } from '../settings/settings.pages';

export const NOTIFICATION_SETTINGS_PAGE = 'NotificationSettingsPage';
export const NOTIFICATION_CHANNEL_PAGE = 'NotificationChannelPage';

// for everybody; what is offered there is for the gateway to say
const forAll = { required: [] };

export const NOTIFICATION_PAGES = [
  { id: NOTIFICATION_SETTINGS_PAGE, route: 'settings/notifications', featureFlags: forAll, hub: SETTINGS_PAGE },
  {
    id: NOTIFICATION_CHANNEL_PAGE,
    route: 'settings/notifications/:channel',
    featureFlags: forAll,
    hub: SETTINGS_PAGE,
  },
] as const satisfies readonly PageMetadata[];
