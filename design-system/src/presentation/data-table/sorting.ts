import { designSystemStore } from '../../foundation/design-system-store';

export type SortDirection = 'none' | 'asc' | 'desc';

export interface SortChange {
  key: string;
  isAsc: boolean | 'none';
}

const next: Record<SortDirection, SortDirection> = { none: 'asc', asc: 'desc', desc: 'none' };

export const nextDirection = (direction: SortDirection): SortDirection => next[direction];

export const isAscending = (direction: SortDirection): SortChange['isAsc'] =>
  direction === 'none' ? 'none' : direction === 'asc';

export const ariaSort = (direction: SortDirection): 'none' | 'ascending' | 'descending' =>
  direction === 'none' ? 'none' : direction === 'asc' ? 'ascending' : 'descending';

/** Orders cells as a reader expects it: numbers by size, texts by the rules of their language, empty cells last. */
export function cellOrder(direction: SortDirection): (a: unknown, b: unknown) => number {
  const collator = new Intl.Collator(designSystemStore.get('activeLocale') || undefined, { numeric: true });
  const sign = direction === 'desc' ? -1 : 1;
  const isEmpty = (value: unknown) => value === undefined || value === null || value === '';
  return (a, b) => {
    if (isEmpty(a) || isEmpty(b)) return Number(isEmpty(a)) - Number(isEmpty(b));
    const difference = Number(a) - Number(b); // also of numbers that are written out: 9.25 before 9.5
    if (!Number.isNaN(difference)) return sign * difference;
    return sign * collator.compare(String(a), String(b));
  };
}
