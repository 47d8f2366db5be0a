import { forceUpdate, getElement, getRenderingRef } from '@stencil/core';

export interface TranslateOptions {
  /** Chooses the plural form and fills {{count}}. */
  count?: number;
  /** Chooses another form of the text, such as "abbr". */
  context?: string;
  [placeholder: string]: string | number | null | undefined;
}

/** Takes group, entry and field joined by points; nothing for a key that the file doesn't hold. */
export type Translate = (key: string, options?: TranslateOptions) => string | undefined;

/** The company's colours, as the app's root page hands them to the shell. */
export interface BrandTheme {
  brand?: { background?: string | null; contrast?: string | null } | null;
}

export interface DesignSystemEntries {
  /** Translate function of the active locale. */
  _t: Translate | undefined;
  language: string | undefined;
  /** Such as "en-US". */
  activeLocale: string | undefined;
  /** Base path of the library's asset files. */
  assetPrefix: string | undefined;
  /** Display format of dates; the locale's short date ("L") while unset. */
  dateFormat: string | undefined;
  /** Name of the locale that the date library has loaded last. */
  dateLocale: string | undefined;
  theme: BrandTheme | undefined;
}

type Key = keyof DesignSystemEntries;
type Listener = (value: unknown) => void;
type Rendered = NonNullable<ReturnType<typeof getRenderingRef>>;

/** The elements that show an entry, held weakly: they come and go with each page. */
class Readers {
  private list: WeakRef<Rendered>[] = [];
  private known = new WeakSet<Rendered>();

  add(reader: Rendered): void {
    if (this.known.has(reader)) return;
    this.known.add(reader);
    this.list.push(new WeakRef(reader));
  }

  /** Hands them out and forgets them: each registers again when it renders. */
  take(): Rendered[] {
    const readers = this.list.flatMap((reader) => reader.deref() ?? []);
    this.list = [];
    this.known = new WeakSet();
    return readers;
  }
}

/**
 * One store for all elements. An element that reads an entry while it renders is drawn again when the entry changes,
 * so a new language reaches every text on the page without a subscription in each element.
 */
class DesignSystemStore {
  private readonly entries: Partial<DesignSystemEntries> = {};
  private readonly listeners = new Map<Key, Set<Listener>>();
  private readonly readers = new Map<Key, Readers>();

  get<K extends Key>(key: K): DesignSystemEntries[K] | undefined {
    const reader = getRenderingRef();
    if (reader) getOrCreate(this.readers, key, () => new Readers()).add(reader);
    return this.entries[key];
  }

  set<K extends Key>(key: K, value: DesignSystemEntries[K]): void {
    if (this.entries[key] === value) return;
    this.entries[key] = value;
    for (const listener of [...(this.listeners.get(key) ?? [])]) listener(value);
    for (const reader of this.readers.get(key)?.take() ?? []) {
      if (getElement(reader).isConnected) forceUpdate(reader);
    }
  }

  /** Calls back at each change; the returned function ends that. */
  onChange<K extends Key>(key: K, callback: (value: DesignSystemEntries[K]) => void): () => void {
    const listeners = getOrCreate(this.listeners, key, () => new Set<Listener>());
    listeners.add(callback as Listener);
    return () => void listeners.delete(callback as Listener);
  }
}

function getOrCreate<T>(map: Map<Key, T>, key: Key, create: () => T): T {
  const value = map.get(key) ?? create();
  map.set(key, value);
  return value;
}

export type { DesignSystemStore };
export const designSystemStore = new DesignSystemStore();
