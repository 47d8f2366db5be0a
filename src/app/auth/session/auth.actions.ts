import { createAction, createActionGroup, emptyProps, props } from '@ngrx/store';
import { TokenSet } from './token.model';

export const authActions = createActionGroup({
  source: 'Auth',
  events: {
    /** The sign-in buttons came on the screen. */
    'Sign In Shown': emptyProps(),
    'Sign In Requested': emptyProps(),
    'Biometric Sign In Requested': emptyProps(),
    /** The device has recognised the user, and the identity service is asked for their session. */
    'Biometric Sign In Started': emptyProps(),
    /** The tokens of a new sign-in. */
    'Tokens Received': props<{ payload: TokenSet }>(),
    'Tokens Renewed': props<{ payload: TokenSet }>(),
    /** Another tab of this browser has renewed the session that both live on. */
    'Tokens Adopted': props<{ payload: TokenSet }>(),
    /** The gateway refused a request for its credentials. */
    'Unauthorized Request': emptyProps(),
    /** The gateway refused a request because the user has signed in too long ago. */
    'Recent Sign In Required': emptyProps(),
    /** The tokens can no longer be renewed. */
    'Session Expired': emptyProps(),
    /** The user has chosen a language; its codes are those of the app and of the HR product. */
    'Language Chosen': props<{
      payload: { readonly isoCultureCode: string; readonly legacyPellixLanguageCode: string };
    }>(),
    /** The user was active at this time, or says to be there still. */
    'User Is There': props<{ payload: number }>(),
    /** Nobody has used the app for too long. */
    'Session Timed Out': emptyProps(),
    'Rebrand Welcome Seen': emptyProps(),
    'Local Auth Enrollment Changed': props<{ payload: { readonly isEnrolled: boolean } }>(),
  },
});

/** The user, or the app for them, ends the session. */
export const SignOut = createAction('[Auth] Sign Out');
