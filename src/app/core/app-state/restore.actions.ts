import { createAction, props } from '@ngrx/store';

/** The stored state as feature keys and their slices. Reducers that derive fields from what was stored handle it themselves. */
export const RestoreState = createAction(
  '[Storage Sync] Restore',
  props<{ payload: Readonly<Record<string, unknown>> }>(),
);
/** Writes at once instead of after the debounce. */
export const SaveStateNow = createAction('[Storage Sync] Save Now');
