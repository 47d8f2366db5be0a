import { createAction } from '@ngrx/store';

/** The gateway refused the call that keeps its session: the sign-in has to be renewed or ends. */
export const SessionRejected = createAction('[Session] Rejected');
