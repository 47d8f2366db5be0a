import { createActionGroup, emptyProps } from '@ngrx/store';

export const startUpActions = createActionGroup({
  source: 'Start Up',
  events: {
    'Storage Loaded': emptyProps(),
    /** The restored session has its flags, fresh or as they were stored. */
    'Session Prepared': emptyProps(),
    'Refresh Network Status': emptyProps(),
  },
});
