const item = 'orvo-nav-item';
const group = 'orvo-nav-item-group';

/** All entries that share one tab stop: those of a menu, or of the outermost group when there is none. */
function menuAround(element: Element): Element {
  const menu = element.closest('orvo-nav-menu');
  if (menu) return menu;
  let outermost = element;
  for (let next = element.closest(group); next; next = next.parentElement?.closest(group) ?? null) outermost = next;
  return outermost;
}

/** Makes the item the one that Tab reaches. */
export function takeTabStop(stop: HTMLOrvoNavItemElement): void {
  for (const other of menuAround(stop).querySelectorAll(item)) other.focusable = other === stop;
  stop.focusable = true;
}

export const headerOf = (owner: Element): HTMLOrvoNavItemElement | null =>
  owner.querySelector(`:scope > .orvo-group-container > ${item}`);

const isShown = (element: Element) => !element.matches('.orvo-not-visible') && element.checkVisibility?.() !== false;

/** The next or previous entry of the same list, around its ends. Headings, lines and hidden entries are passed by. */
export function neighbour(entry: Element, step: 1 | -1): Element | undefined {
  const entries = Array.from(entry.parentElement?.children ?? []).filter(
    (other) => other === entry || (other.matches(`${item}, ${group}`) && isShown(other)),
  );
  return entries.at((entries.indexOf(entry) + step) % entries.length);
}

export function focusEntry(entry: Element | null | undefined): void {
  const target = entry?.matches(group) ? headerOf(entry) : entry;
  (target as HTMLElement | null | undefined)?.focus();
}
