export type ClassMap = Record<string, boolean>;

export function colorClassMap(color: string | null | undefined): ClassMap | undefined {
  return typeof color === 'string' && color !== '' ? { 'orvo-color': true, [`orvo-color-${color}`]: true } : undefined;
}

/** Classes that a page hands in as a text or a list, as a map that can be spread into the host's own. */
export function cssClassMap(classes: string | (string | null | undefined)[] | null | undefined): ClassMap {
  const list = Array.isArray(classes) ? classes : (classes ?? '').split(' ');
  const names = list.map((name) => (name ?? '').trim()).filter((name) => name !== '');
  return Object.fromEntries(names.map((name) => [name, true]));
}

export const hasMatchingAncestor = (selector: string, element: Element): boolean => element.closest(selector) !== null;
