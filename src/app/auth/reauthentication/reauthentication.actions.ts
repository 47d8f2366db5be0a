import { createAction, props } from '@ngrx/store';

export const ReauthenticationStarted = createAction('[Auth] Reauthentication Started');
/** Without a new sign-in the session goes on as it was: with the id token that the attempt had dropped. */
export const ReauthenticationEnded = createAction(
  '[Auth] Reauthentication Ended',
  props<{ payload: { readonly idToken: string | null } }>(),
);
