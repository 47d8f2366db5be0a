export interface Moves {
  /** From the last on to the first, and back. */
  wrap?: boolean;
  /** Which arrow keys move; without it up and down. */
  axis?: 'vertical' | 'horizontal';
  /** Items stand in rows of so many: up and down move by a row, left and right by one. */
  columns?: number;
}

const step: Record<string, { axis: Moves['axis']; by: number }> = {
  ArrowUp: { axis: 'vertical', by: -1 },
  ArrowDown: { axis: 'vertical', by: 1 },
  ArrowLeft: { axis: 'horizontal', by: -1 },
  ArrowRight: { axis: 'horizontal', by: 1 },
};

/**
 * Where a key leads from the item at `place` (-1: none yet) of `count` items. Nothing when it is no such key, when a
 * modifier makes it another command, or when there is no way on.
 */
export function placeAfterKey(
  { key, ctrlKey, altKey, metaKey }: KeyboardEvent,
  place: number,
  count: number,
  { wrap, axis = 'vertical', columns }: Moves = {},
): number | undefined {
  if (!count || ctrlKey || altKey || metaKey) return undefined;
  if (key === 'Home') return 0;
  if (key === 'End') return count - 1;
  const move = step[key];
  if (!move || (!columns && move.axis !== axis)) return undefined;
  if (place < 0) return move.by > 0 ? 0 : count - 1;
  const next = place + move.by * (columns && move.axis === 'vertical' ? columns : 1);
  if (next >= 0 && next < count) return next;
  return wrap ? (next + count) % count : undefined;
}

/** Tab reaches one item of a list; the arrow keys move on from there. */
export function setTabStop(items: Iterable<HTMLElement>, current: HTMLElement | null | undefined): void {
  for (const item of items) item.tabIndex = item === current ? 0 : -1;
}
