const key = 'OrvoNavDrawerState';

/** Whether the user left the navigation open; nothing when they never said. Lives as long as the browser tab. */
export function storedState(): boolean | undefined {
  try {
    const state: unknown = JSON.parse(sessionStorage.getItem(key) ?? 'null');
    return typeof state === 'boolean' ? state : undefined;
  } catch {
    return undefined; // no JSON, or no storage at all
  }
}

export function storeState(isOpen: boolean): void {
  try {
    sessionStorage.setItem(key, JSON.stringify(isOpen));
  } catch {
    // a full storage must not keep the navigation from opening
  }
}
