export { RestoreState, SaveStateNow } from '../app-state/restore.actions';

/** A state path is the dot-separated chain of keys from the root of the store, as in "auth.preferences". */
export interface StorageSyncMetaReducerConfig {
  /** Paths kept in plain storage. */
  readonly persist?: readonly string[];
  /** Paths kept in secure storage. */
  readonly secure?: readonly string[];
}
