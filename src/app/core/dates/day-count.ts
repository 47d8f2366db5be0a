import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { DateLike, toLocalDate } from './calendar-date';

dayjs.extend(utc);

const DAY = 24 * 60 * 60 * 1000;

/** Counted from a Monday. Days of 23 and 25 hours count as one. */
function dayNumber(value: DateLike): number {
  const date = toLocalDate(value);
  return date ? Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY + 3 : Number.NaN;
}

/** Monday to Friday, from the first Monday up to and without the given day. */
const workingDaysBefore = (day: number): number => {
  const week = Math.floor(day / 7);
  return week * 5 + Math.min(day - week * 7, 5);
};

/** Working days (or calendar days) from the start to the end, both included. The end must not be before the start. */
export function countDaysBetween(start: DateLike, end: DateLike, calendarDays = false): number {
  const [first, next] = [dayNumber(start), dayNumber(end) + 1];
  return calendarDays ? next - first : workingDaysBefore(next) - workingDaysBefore(first);
}
export { countDaysBetween as dayCount };

const OFFSET = /T.*([+-])(\d{2}):?(\d{2})$/;

/** What the clock at the place of the ISO 8601 text says, wherever the device is. */
export function formatKeepingOffset(date: string, pattern: string): string {
  const [, sign, hours, minutes] = OFFSET.exec(date) ?? [];
  const offset = (Number(hours ?? 0) * 60 + Number(minutes ?? 0)) * (sign === '-' ? -1 : 1);
  return dayjs.utc(date).utcOffset(offset).format(pattern);
}
