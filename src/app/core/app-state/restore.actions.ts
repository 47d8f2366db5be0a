import { createActionGroup, emptyProps, props } from '@ngrx/store';

export const storageSyncActions = createActionGroup({
  source: 'Storage Sync',
  events: {
    /**
     * The stored state as feature keys and their slices. Reducers that derive fields from what was stored handle it
     * themselves.
     */
    Restore: props<{ payload: Readonly<Record<string, unknown>> }>(),
    /** Writes at once instead of after the debounce. */
    'Save Now': emptyProps(),
  },
});
