import { PluginWindow } from '../plugins/native-call';

type Settle<T> = (value: T) => void;

interface StoredEntry {
  readonly isDirectory: boolean;
  remove(done: () => void, failed: Settle<unknown>): void;
  removeRecursively(done: () => void, failed: Settle<unknown>): void;
}
interface StoredFolder extends StoredEntry {
  createReader(): { readEntries(found: Settle<readonly StoredEntry[]>, failed: Settle<unknown>): void };
}

/** The files of the device, where the host lets its web views at them. */
export interface FilesWindow extends Omit<PluginWindow, 'cordova'> {
  readonly cordova?: PluginWindow['cordova'] & { readonly file?: { readonly cacheDirectory?: string | null } };
  readonly resolveLocalFileSystemURL?: (url: string, found: Settle<StoredFolder>, failed: Settle<unknown>) => void;
}

const removed = (entry: StoredEntry): Promise<void> =>
  new Promise((resolve, reject) => {
    if (entry.isDirectory) entry.removeRecursively(resolve, reject);
    else entry.remove(resolve, reject);
  });

/** Empties the folder that the host gives the app for what can be had again. Without one there is nothing to do. */
export async function clearHostCache(window: FilesWindow): Promise<void> {
  const url = window.cordova?.file?.cacheDirectory;
  if (!url || !window.resolveLocalFileSystemURL) return;
  const folder = await new Promise<StoredFolder>((resolve, reject) =>
    window.resolveLocalFileSystemURL?.(url, resolve, reject),
  );
  const reader = folder.createReader();
  // it gives a part at a time, and nothing at the end
  const next = () => new Promise<readonly StoredEntry[]>((resolve, reject) => reader.readEntries(resolve, reject));
  for (let entries = await next(); entries.length > 0; entries = await next()) await Promise.all(entries.map(removed));
}
