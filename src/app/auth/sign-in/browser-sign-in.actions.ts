import { createAction, createActionGroup, emptyProps, props } from '@ngrx/store';

/** Forgets an unfinished sign-in. A session that exists stays. */
export const AuthStateReset = createAction('[Browser Sign-In] Auth State Reset');
export const BrowserSignInPrecheck = createAction('[Browser Sign-In] Precheck');
export const LoadPrecheckDependencies = createAction('[Browser Sign-In] Load Precheck Dependencies');
export const BrowserSignInAwaitFlags = createAction('[Browser Sign-In] Await Flags');
export const BrowserSignInPrecheckResolve = createAction('[Browser Sign-In] Precheck Resolve');
export const BrowserSignInPrecheckFlagsFailed = createAction('[Browser Sign-In] Precheck Flags Failed');
export const BrowserSignInPrecheckFail = createAction('[Browser Sign-In] Precheck Fail');
export interface BrowserSignIn {
  readonly useWebAuthenticationSession: boolean;
  readonly identityUrl: string | undefined;
  readonly tenantAlias: string | null;
}
export const BrowserSignInStart = createAction('[Browser Sign-In] Start', props<{ payload: BrowserSignIn }>());
export const IdentityBrowserOpened = createAction('[Browser Sign-In] Identity Browser Opened');
/** `message` may be one of the account error codes. */
export const BrowserSignInFail = createAction(
  '[Browser Sign-In] Fail',
  props<{ payload: { message: string | null } }>(),
);

export interface OidcCallback {
  readonly authorizationCode?: string;
  readonly issuerUri?: string;
  readonly state?: string;
  readonly error?: string;
  readonly errorDescription?: string;
}
export interface AuthNCallback {
  readonly authorizationCode?: string;
  readonly state?: string;
  readonly error?: string;
  readonly errorDescription?: string;
}
export const OidcCodeReceived = createAction(
  '[Browser Sign-In] OIDC Code Received',
  props<{ payload: OidcCallback }>(),
);
export const AuthNCodeReceived = createAction(
  '[Browser Sign-In] AuthN Code Received',
  props<{ payload: AuthNCallback }>(),
);
export const AuthNDeepLinkCallback = createAction(
  '[Browser Sign-In] AuthN Deep Link Callback',
  props<{ payload: AuthNCallback }>(),
);
export const AuthNCodeExchange = createAction(
  '[Browser Sign-In] AuthN Code Exchange',
  props<{ payload: { authorizationCode: string; state: string; authNUrl: string } }>(),
);

/** The tokens of a browser sign-in were stored. */
export const BrowserLoginSuccess = createAction('[Browser Sign-In] Login Success');
export const PostLoginFlagsLoaded = createAction('[Browser Sign-In] Post-Login Flags Loaded');
export const PostLoginFlagsFailed = createAction(
  '[Browser Sign-In] Post-Login Flags Failed',
  props<{ payload: { error: unknown } }>(),
);
export const BrowserLoginContainerSuccessCheck = createAction('[Browser Sign-In] Container Success Check');
/** The sign-in is complete: tokens, tenant and the user's flags are there. */
export const BrowserLoginContainerSuccess = createAction('[Browser Sign-In] Container Success');

export const browserSignInActions = createActionGroup({
  source: 'Browser Sign In',
  events: {
    /** The verifier has to be in secure storage before the identity service's page takes over. */
    'Code Verifier Created': props<{ payload: BrowserSignIn & { codeVerifier: string } }>(),
    /** The user came back without an answer of the identity service. */
    'Identity Browser Closed': emptyProps(),
    /** Somebody opened a callback address that answers no sign-in of this device. One that is under way goes on. */
    'Callback Refused': emptyProps(),
    /** That callback answers a sign-in long complete: the back button leads to the identity service's page again. */
    'Completed Sign In Repeated': emptyProps(),
    /** The code answers this device's own request. With the exchange the verifier is used up. */
    'Code Accepted': props<{ payload: { authorizationCode: string; codeVerifier: string; authNUrl?: string } }>(),
  },
});
