export type StateRecord = Readonly<Record<string, unknown>>;
type Draft = Record<string, unknown>;

/** A state path is the dot-separated chain of keys from the root of the store, as in "auth.preferences". */
export interface StorageSyncMetaReducerConfig {
  /** Paths kept in plain storage. */
  readonly persist?: readonly string[];
  /** Paths kept in secure storage. */
  readonly secure?: readonly string[];
}

/** Keys through which stored data could reach the prototype of all records. */
const FORBIDDEN_KEYS = new Set(['__proto__', 'constructor', 'prototype']);

export const isRecord = (value: unknown): value is StateRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const featureOf = (path: string): string => path.split('.', 1)[0];

export function valueAt(state: unknown, path: string): unknown {
  return path.split('.').reduce<unknown>((value, key) => (isRecord(value) ? value[key] : undefined), state);
}

/** Puts a copy of the value at the path into a record of its own, making the records on the way. */
function place(record: Draft, path: string, value: unknown): void {
  const keys = path.split('.');
  const last = keys.pop()!;
  const parent = keys.reduce<Draft>((level, key) => {
    const next = isRecord(level[key]) ? { ...level[key] } : {};
    level[key] = next;
    return next;
  }, record);
  parent[last] = value;
}

/** The state cut down to the paths, laid over what `base` holds beside them. */
export function cutOut(state: StateRecord, paths: readonly string[], base: StateRecord = {}): StateRecord {
  const record: Draft = { ...base };
  for (const path of paths) place(record, path, valueAt(state, path));
  return record;
}

const kindOf = (value: unknown): string => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value);

/**
 * Stored data may stem from another version of the app or be damaged: a value replaces only one of its own kind, or
 * none. Stored values win, absent ones leave what is there.
 */
export function mergeRestored(current: unknown, stored: unknown): unknown {
  if (stored === undefined) return current;
  if (current === undefined || current === null) return withoutForbiddenKeys(stored);
  if (kindOf(stored) !== kindOf(current)) return current;
  if (Array.isArray(current) && Array.isArray(stored)) {
    const length = Math.max(current.length, stored.length);
    return Array.from({ length }, (_, i) => mergeRestored(current[i], stored[i]));
  }
  if (!isRecord(current) || !isRecord(stored)) return stored;
  const merged: Draft = { ...current };
  for (const [key, value] of Object.entries(stored)) {
    if (!FORBIDDEN_KEYS.has(key)) merged[key] = mergeRestored(current[key], value);
  }
  return merged;
}

function withoutForbiddenKeys(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutForbiddenKeys);
  if (!isRecord(value)) return value;
  return Object.fromEntries(
    Object.entries(value)
      .filter(([key]) => !FORBIDDEN_KEYS.has(key))
      .map(([key, member]) => [key, withoutForbiddenKeys(member)]),
  );
}
