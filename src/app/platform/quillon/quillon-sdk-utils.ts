/*
 * Small helpers for code that talks to a host app through its window object. They tell which
 * platform the host counts as, drop a request from a list of open ones, pack text and JSON as
 * base64, and read values out of loosely shaped objects. They keep no state; what they work on
 * comes in as an argument.
 */
import { HostWindow, isAndroid, providerReady } from './host-window';
import { Platform } from './protocol';

type Walkable = Readonly<Record<string, unknown>>;
const toKeys = (path: string | readonly string[]): readonly string[] =>
  typeof path === 'string' ? path.split('.') : path;

/** A null on the way is an answer; only what is missing gives the default. */
function getPropByPath(object: unknown, path: string | readonly string[], fallback: unknown = null): unknown {
  let current = object;
  for (const key of toKeys(path)) {
    // Zero, false or an empty string ends the walk too and is returned as it is: path 'a.b' on {
    // a: 0 } gives 0, not the fallback.
    if (!current) break;
    current = (current as Walkable)[key];
  }
  return current === undefined ? fallback : current;
}

/** JSON has room for every text in one byte a character: what has none is written as an escape. */
const toJsonBytes = (value: unknown): string =>
  JSON.stringify(value).replace(
    /[\u0100-\uffff]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );

export const QuillonSdkUtils = {
  providerReady,
  isAndroid,
  isIos: (window: HostWindow): boolean => !isAndroid(window),
  devicePlatform: (window: HostWindow): Platform => (isAndroid(window) ? Platform.Android : Platform.iOS),
  getProvider: (window: HostWindow): string => window.OrvoIdProvider!.getID(),

  clearRequestArrayItem(
    list: { readonly requestID: number | string }[],
    entry: { readonly requestID: number | string },
  ): void {
    // The two ids may differ in type: '7' finds 7. Only the first match goes, and the caller's own
    // array is changed.
    const index = list.findIndex(({ requestID }) => Number(requestID) === Number(entry.requestID));
    if (index >= 0) list.splice(index, 1);
  },

  b64EncodeStr: (text: string): string => btoa(text),
  b64DecodeStr: (text: string): string => atob(text),
  b64EncodeJSON: (value: unknown): string => btoa(toJsonBytes(value)),
  b64DecodeJSON: <T = unknown>(text: string): T => JSON.parse(atob(text)) as T,

  getPropByPath,
  checkPropByPath(object: unknown, path: string | readonly string[]): unknown {
    const [first, ...rest] = toKeys(path);
    // An empty path gives the object itself.
    if (!object || !first) return object;
    return getPropByPath((object as Walkable)[first], rest);
  },
  isEmpty: (value: unknown): boolean =>
    !((typeof value === 'object' && value !== null) || typeof value === 'function') || Object.keys(value).length === 0,
  noop: (): void => {},
};
