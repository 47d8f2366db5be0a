import { PageMetadata } from '../../core/pages/page-metadata';
import { SETTINGS_PAGE } from '../settings/settings.pages';

export const RESET_SETTINGS_PAGE = 'ResetSettingsPage';

export const RESET_SETTINGS_PAGES = [
  { id: RESET_SETTINGS_PAGE, route: 'reset-settings', featureFlags: { required: [] }, hub: SETTINGS_PAGE },
] as const satisfies readonly PageMetadata[];
