import { readIsoText } from './iso-text';
import { CalendarDay } from './time-kinds';

/** Both days belong to it. */
export interface DayRange {
  readonly start: CalendarDay;
  readonly end: CalendarDay;
}

/** As ISO 8601 counts them. */
export type Weekday = 1 | 2 | 3 | 4 | 5 | 6 | 7;
export const SUNDAY: Weekday = 7;

const LENGTH = 86_400_000;

/** Counted from the first day of 1970, a Thursday. */
const toNumber = (day: CalendarDay): number => Date.parse(day) / LENGTH;
const fromNumber = (number: number): CalendarDay => new Date(number * LENGTH).toISOString().slice(0, 10) as CalendarDay;

/**
 * The day as it is written: a time and an offset behind it are cut off, since servers send days as midnights of their
 * own. For the day that a moment falls on, see `dayAt`.
 */
export function parseDay(text: string | null | undefined): CalendarDay | null {
  const iso = readIsoText(text ?? '');
  return iso && fromNumber(Math.floor(iso.written / LENGTH));
}

export const addDays = (day: CalendarDay, days: number): CalendarDay => fromNumber(toNumber(day) + days);

/** One month after January 31st is the last day of February. */
export function addMonths(day: CalendarDay, months: number): CalendarDay {
  const [year = 0, month = 0, date = 0] = day.split('-').map(Number);
  const lastOfMonth = new Date(Date.UTC(year, month + months, 0)).getUTCDate();
  return fromNumber(Date.UTC(year, month - 1 + months, Math.min(date, lastOfMonth)) / LENGTH);
}

/** 1 from one day to the next, negative when the end comes first. */
export const daysBetween = (start: CalendarDay, end: CalendarDay): number => toNumber(end) - toNumber(start);

export const weekdayOf = (day: CalendarDay): Weekday => (((((toNumber(day) + 3) % 7) + 7) % 7) + 1) as Weekday;

/** The seven days around this one. Where the user has no setting of their own, weeks begin on Sunday, as in both languages. */
export function weekOf(day: CalendarDay, firstDay: Weekday = SUNDAY): DayRange {
  const start = addDays(day, -((weekdayOf(day) - firstDay + 7) % 7));
  return { start, end: addDays(start, 6) };
}

export const isWithin = (day: CalendarDay, { start, end }: DayRange): boolean => start <= day && day <= end;

/** None when the end comes first. */
export const daysOf = ({ start, end }: DayRange): CalendarDay[] =>
  Array.from({ length: Math.max(daysBetween(start, end) + 1, 0) }, (_, index) => addDays(start, index));
