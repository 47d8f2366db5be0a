import { LOGIN_PAGE } from '../core/navigation/navigation.model';
import { PageMetadata } from '../core/pages/page-metadata';

export const OAUTH_CALLBACK_PAGE = 'OAuthCallbackPage';
export const AUTHN_CALLBACK_PAGE = 'AuthNCallbackPage';
export const OAUTH_CALLBACK_ROUTE = 'oauth-callback';
export const AUTHN_CALLBACK_ROUTE = 'authn-callback';

/** Pages for people who are not signed in yet: none asks for a flag. */
export const AUTH_PAGES: readonly PageMetadata[] = [
  { id: LOGIN_PAGE, route: 'login' },
  { id: OAUTH_CALLBACK_PAGE, route: OAUTH_CALLBACK_ROUTE },
  { id: AUTHN_CALLBACK_PAGE, route: AUTHN_CALLBACK_ROUTE },
];
