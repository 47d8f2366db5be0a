import { createAction, props } from '@ngrx/store';
import { TokenSet } from './token.model';

/** The sign-in buttons came on the screen. */
export const SignInShown = createAction('[Auth] Sign-In Shown');
export const SignInRequested = createAction('[Auth] Sign-In Requested');
export const BiometricSignInRequested = createAction('[Auth] Biometric Sign-In Requested');

/** The tokens of a new sign-in. */
export const TokensReceived = createAction('[Auth] Tokens Received', props<{ payload: TokenSet }>());
export const TokensRenewed = createAction('[Auth] Tokens Renewed', props<{ payload: TokenSet }>());
/** Another tab of this browser has renewed the session that both live on. */
export const TokensAdopted = createAction('[Auth] Tokens Adopted', props<{ payload: TokenSet }>());

/** The gateway refused a request for its credentials. */
export const UnauthorizedRequest = createAction('[Auth] Unauthorized Request');
/** The user, or the app for them, ends the session. */
export const SignOut = createAction('[Auth] Sign Out');
/** The tokens can no longer be renewed. */
export const SessionExpired = createAction('[Auth] Session Expired');

/** The user has chosen a language; its codes are those of the app and of the HR product. */
export const LanguageChosen = createAction(
  '[Auth] Language Chosen',
  props<{ payload: { readonly isoCultureCode: string; readonly legacyPellixLanguageCode: string } }>(),
);

/** The user was active at this time, or says to be there still. */
export const UserIsThere = createAction('[Auth] User Is There', props<{ payload: number }>());
/** Nobody has used the app for too long. */
export const SessionTimedOut = createAction('[Auth] Session Timed Out');

export const RebrandWelcomeSeen = createAction('[Auth] Rebrand Welcome Seen');
