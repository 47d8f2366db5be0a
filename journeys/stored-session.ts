import type { ScriptRunner } from './opened-pages';

/** What the app keeps of a signed-in user. */
export interface StoredSession {
  readonly plain: string;
  readonly secure: string;
}

const KEY = 'orvo-halvo-varlen';
const DATABASE = 'orvo-secure-storage';

/** Opens the secure storage with its key, which can't leave the browser. */
export const readSession = (page: ScriptRunner): Promise<StoredSession> =>
  page.evaluate(
    async ([key, name]) => {
      const answer = <T>(request: IDBRequest<T>) =>
        new Promise<T>((resolve) => (request.onsuccess = () => resolve(request.result)));
      const database = await answer(indexedDB.open(name));
      const read = (store: string, id: string) => answer(database.transaction(store).objectStore(store).get(id));
      const [master, { iv, data }] = await Promise.all([read('keys', 'master'), read('values', key)]);
      database.close();
      const secure = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, master, data);
      return { plain: localStorage.getItem(key)!, secure: new TextDecoder().decode(secure) };
    },
    [KEY, DATABASE] as const,
  );

/** For a page of the app's origin on which the app itself doesn't run. */
export const writeSession = (page: ScriptRunner, session: StoredSession): Promise<void> =>
  page.evaluate(
    async ([key, name, { plain, secure }]) => {
      localStorage.setItem(key, plain);
      const opening = indexedDB.open(name, 1);
      opening.onupgradeneeded = () => ['keys', 'values'].forEach((store) => opening.result.createObjectStore(store));
      const database = await new Promise<IDBDatabase>((resolve) => {
        opening.onsuccess = () => resolve(opening.result);
      });
      const master = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, master, new TextEncoder().encode(secure));
      const writing = database.transaction(['keys', 'values'], 'readwrite');
      writing.objectStore('keys').put(master, 'master');
      writing.objectStore('values').put({ iv, data }, key);
      await new Promise((resolve) => (writing.oncomplete = resolve));
      database.close();
    },
    [KEY, DATABASE, session] as const,
  );
