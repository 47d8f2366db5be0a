import { createActionGroup, emptyProps } from '@ngrx/store';

export const sessionActions = createActionGroup({
  source: 'Session',
  events: {
    /** The gateway refused the call that keeps its session: the sign-in has to be renewed or ends. */
    Rejected: emptyProps(),
  },
});
