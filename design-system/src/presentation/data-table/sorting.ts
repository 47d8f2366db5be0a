/*
 * Steps a column through none, asc, desc and back to none, and puts that direction into the forms
 * that event listeners and aria-sort take. The cell comparator reads the active locale once, when
 * it is built, so a change of language needs a new comparator.
 */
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

/** Of "9.25" as of "$1,234.50" or "1 234,50 $", whose signs are the user's language's own. */
function numberOf(value: unknown, decimalSign: string): number {
  const plain = Number(value);
  if (!Number.isNaN(plain) || typeof value !== 'string') return plain;
  // With a comma as decimal sign, "1 234,50 $" first becomes "1234,50" and is then read as 1234.5.
  // A text with nothing left gives NaN, since Number('') would be 0.
  const digits = value.replace(/[\s\p{Sc}]/gu, '').replaceAll(decimalSign === ',' ? '.' : ',', '');
  return digits ? Number(digits.replace(decimalSign, '.')) : NaN;
}

/** Orders cells as a reader expects it: numbers by size, texts by the rules of their language, empty cells last. */
export function cellOrder(direction: SortDirection): (a: unknown, b: unknown) => number {
  const locale = designSystemStore.get('activeLocale') || undefined;
  const collator = new Intl.Collator(locale, { numeric: true });
  const decimalSign = (0.5).toLocaleString(locale).charAt(1);
  const sign = direction === 'desc' ? -1 : 1;
  const isEmpty = (value: unknown) => value === undefined || value === null || String(value).trim() === '';
  return (a, b) => {
    // The sign is not applied here, so empty cells stay last in descending order too.
    if (isEmpty(a) || isEmpty(b)) return Number(isEmpty(a)) - Number(isEmpty(b));
    const difference = numberOf(a, decimalSign) - numberOf(b, decimalSign);
    // NaN means that at least one side is no number; both are then compared as texts.
    if (!Number.isNaN(difference)) return sign * difference;
    return sign * collator.compare(String(a), String(b));
  };
}
