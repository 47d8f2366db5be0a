import { createAction, props } from '@ngrx/store';

/** A state path is the dot-separated chain of keys from the root of the store, as in "auth.preferences". */
export interface StorageSyncMetaReducerConfig {
  /** Paths kept in plain storage. */
  readonly persist?: readonly string[];
  /** Paths kept in secure storage. */
  readonly secure?: readonly string[];
}

/** The stored state as feature keys and their slices. Reducers that derive fields from what was stored handle it themselves. */
export const RestoreState = createAction(
  '[Storage Sync] Restore',
  props<{ payload: Readonly<Record<string, unknown>> }>(),
);
/** Writes at once instead of after the debounce. */
export const SaveStateNow = createAction('[Storage Sync] Save Now');
