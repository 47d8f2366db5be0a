import { Routes } from '@angular/router';
import { AUTHN_CALLBACK_ROUTE, OAUTH_CALLBACK_ROUTE } from './auth.pages';
import { leadsSignedInHome } from './guards';
import { AuthNCallbackPage } from './sign-in/authn-callback.page';
import { OAuthCallbackPage } from './sign-in/oauth-callback.page';
import { LoginPage } from './sign-in/sign-in.page';

/** To be loaded lazily below the path "": a signed-in user starts without them. */
export const SIGN_IN_ROUTES: Routes = [
  { path: 'login', component: LoginPage, canActivate: [leadsSignedInHome] },
  { path: OAUTH_CALLBACK_ROUTE, component: OAuthCallbackPage },
  { path: AUTHN_CALLBACK_ROUTE, component: AuthNCallbackPage },
];
