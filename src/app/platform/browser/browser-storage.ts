import { of } from 'rxjs';
import { PlainStorage, SecureStorage } from '../key-value-storage';

/** Does the work within this turn; a refused access to the storage becomes a failed promise. */
const attempt = <T>(work: () => T): Promise<T> => new Promise((resolve) => resolve(work()));

/** Local storage answers at once, so the page can start from it and still save while it closes. */
export class BrowserPlainStorage extends PlainStorage {
  readonly storageReady = of(true);

  get(key: string): Promise<unknown> {
    return attempt(() => JSON.parse(localStorage.getItem(key) ?? 'null') as unknown);
  }
  set(key: string, value: unknown): Promise<void> {
    // a storage that is full still lets go of something
    return attempt(() =>
      value === null ? localStorage.removeItem(key) : localStorage.setItem(key, JSON.stringify(value)),
    );
  }
}

interface Sealed {
  readonly iv: Uint8Array<ArrayBuffer>;
  readonly data: ArrayBuffer;
}

const DATABASE = 'orvo-secure-storage';
const KEYS = 'keys';
const VALUES = 'values';
const MASTER = 'master';

const answer = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error ?? new Error('The database refused a request.'));
  });

const completed = (transaction: IDBTransaction): Promise<void> =>
  new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error ?? new Error('The database gave up a transaction.'));
  });

/**
 * Values are sealed with AES-GCM; the key lies in IndexedDB and can't be exported.
 *
 * This keeps tokens out of copied profile folders, backups and whatever reads local storage. It does not protect
 * against script that runs in the page (it can ask for the values just as the app does), nor against somebody who uses
 * the same browser profile. Only the key store of a device does that.
 */
export class BrowserSecureStorage extends SecureStorage {
  async get(key: string): Promise<unknown> {
    const [master, sealed] = await this.inDatabase('readonly', (transaction) =>
      Promise.all([
        this.storedKey(transaction),
        answer(transaction.objectStore(VALUES).get(key) as IDBRequest<Sealed | undefined>),
      ]),
    );
    if (!sealed) return null;
    if (!master) throw new Error('The key of the secure storage is gone.');
    const open = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, master, sealed.data);
    return JSON.parse(new TextDecoder().decode(open)) as unknown;
  }

  async set(key: string, value: unknown): Promise<void> {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const text = new TextEncoder().encode(JSON.stringify(value));
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await this.masterKey(), text);
    await this.inDatabase('readwrite', (transaction) => answer(transaction.objectStore(VALUES).put({ iv, data }, key)));
  }

  private async masterKey(): Promise<CryptoKey> {
    const stored = await this.inDatabase('readonly', (transaction) => this.storedKey(transaction));
    if (stored) return stored;
    const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    return this.inDatabase('readwrite', async (transaction) => {
      // another tab may have been quicker
      const winner = await this.storedKey(transaction);
      if (!winner) await answer(transaction.objectStore(KEYS).put(fresh, MASTER));
      return winner ?? fresh;
    });
  }

  private storedKey(transaction: IDBTransaction): Promise<CryptoKey | undefined> {
    return answer(transaction.objectStore(KEYS).get(MASTER) as IDBRequest<CryptoKey | undefined>);
  }

  /** A connection for each use: web views cut idle ones while the app is in the background. */
  private async inDatabase<T>(mode: IDBTransactionMode, work: (transaction: IDBTransaction) => Promise<T>): Promise<T> {
    const opening = indexedDB.open(DATABASE, 1);
    opening.onupgradeneeded = () => {
      opening.result.createObjectStore(KEYS);
      opening.result.createObjectStore(VALUES);
    };
    const database = await answer(opening);
    try {
      const transaction = database.transaction([KEYS, VALUES], mode);
      const done = completed(transaction);
      const [result] = await Promise.all([work(transaction), done]);
      return result;
    } finally {
      database.close();
    }
  }
}
