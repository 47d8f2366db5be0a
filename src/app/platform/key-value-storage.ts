import { Observable } from 'rxjs';

/** Values are records, kept as JSON. A value that can't be read is a failure, never an absent one. */
abstract class KeyValueStorage {
  /** Null when nothing is stored under the key. */
  abstract get(key: string): Promise<unknown>;
  /** Null takes the value away. */
  abstract set(key: string, value: unknown): Promise<void>;
}

/** Readable by whoever holds the unlocked device: no tokens, no passwords. */
export abstract class PlainStorage extends KeyValueStorage {
  /** True from the moment on at which values can be read and written. */
  abstract readonly storageReady: Observable<boolean>;
}

/** The key store of the device. */
export abstract class SecureStorage extends KeyValueStorage {}
