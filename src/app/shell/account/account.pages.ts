/*
 * Describes the account area's page; `as const` keeps its id a literal type while `satisfies`
 * checks the shape.
 */
import { PageMetadata } from '../../core/pages/page-metadata';
import { SETTINGS_PAGE } from '../settings/settings.pages';

export const CHANGE_PASSWORD_PAGE = 'ChangePasswordPage';

export const ACCOUNT_PAGES = [
  { id: CHANGE_PASSWORD_PAGE, route: 'change-password', featureFlags: { required: [] }, hub: SETTINGS_PAGE },
] as const satisfies readonly PageMetadata[];
