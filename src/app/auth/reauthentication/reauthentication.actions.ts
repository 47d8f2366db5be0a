import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { IdToken } from '../session/token.model';

export const reauthenticationActions = createActionGroup({
  source: 'Reauthentication',
  events: {
    Started: emptyProps(),
    /** Without a new sign-in the session goes on as it was: with the id token that the attempt had dropped. */
    Ended: props<{ payload: { readonly idToken: IdToken | null } }>(),
  },
});
