/** Indexes of the first and the last item of a page, from 0. Without items the last is -1. */
export interface PageRange {
  start: number;
  end: number;
}

/** Null: how many there are isn't known. */
export type Total = number | null;

export const knownTotal = (total: number | null | undefined): Total =>
  typeof total === 'number' && total >= 0 ? total : null;

export const pageCount = (total: Total, rows: number): number | null =>
  total === null ? null : Math.ceil(total / rows);

export function rangeOf(page: number, rows: number, total: Total): PageRange {
  const start = (page - 1) * rows;
  const end = start + rows - 1;
  return { start, end: total === null ? end : Math.min(end, total - 1) };
}

/** Never before the first page, nor after the last one that there is. */
export const existingPage = (page: number, pages: number | null): number =>
  Math.max(1, Math.min(Math.trunc(page) || 1, pages ?? Infinity));

/** "26-50", "26" for one item alone, "0" for none. */
export function rangeText({ start, end }: PageRange): string {
  const last = end + 1;
  const first = Math.min(start + 1, last);
  return first === last ? String(last) : `${first}-${last}`;
}
