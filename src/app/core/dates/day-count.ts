import { addDays, daysBetween, parseDay } from './calendar-day';
import { DateLike, toDay } from './date-format';
import { CalendarDay } from './time-kinds';

const A_MONDAY = parseDay('1970-01-05')!;

/** Monday to Friday, from a Monday long ago up to and without the given day. */
function workingDaysBefore(day: CalendarDay): number {
  const days = daysBetween(A_MONDAY, day);
  const weeks = Math.floor(days / 7);
  return weeks * 5 + Math.min(days - weeks * 7, 5);
}

/** Working days (or calendar days) from the start to the end, both included. The end must not be before the start. */
export function countDaysBetween(start: DateLike, end: DateLike, calendarDays = false): number {
  const [first, last] = [toDay(start), toDay(end)];
  if (!first || !last) return Number.NaN;
  const next = addDays(last, 1);
  return calendarDays ? daysBetween(first, next) : workingDaysBefore(next) - workingDaysBefore(first);
}
export { countDaysBetween as dayCount };
