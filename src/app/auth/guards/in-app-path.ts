/**
 * The place in the app that a value from the address names, or null. The value comes from outside: what is malformed,
 * names another host or has a scheme of its own leads nowhere.
 */
export function inAppPath(value: string | null | undefined): string | null {
  if (!value) return null;
  let path: string;
  try {
    path = decodeURIComponent(value);
  } catch {
    return null;
  }
  // browsers read "\" as "/", and ignore control characters inside an address
  if (/[\u0000-\u001f\\]/.test(path) || path.startsWith('//') || /^[a-z][a-z\d+.-]*:/i.test(path)) return null;
  // an address as such is no text that was encoded as a whole: its parts may hold signs that mean something there
  if (value.slice(1).includes('/')) path = value;
  return path.startsWith('/') ? path : `/${path}`;
}
