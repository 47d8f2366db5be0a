import { createAction, props } from '@ngrx/store';

/** Sent by the message that tells of a deletion, also when its page has gone. */
export const undoDelete = createAction('[Action Items] Undo Delete', props<{ payload: { readonly id: string } }>());
