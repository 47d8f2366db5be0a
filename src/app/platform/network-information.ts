import { Observable } from 'rxjs';

/** What the native shell knows of the connection. A browser has only its online flag and events. */
export abstract class NetworkInformation {
  /** Emits on every change of the connection; null where the shell reports none. */
  abstract readonly changes: Observable<void> | null;
  /** "none", "wifi", "cellular" or "unknown"; null where the shell doesn't tell. */
  abstract connectionType(): Promise<string | null>;
}
