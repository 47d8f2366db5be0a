const DAY = 86_400_000;
const WEEK = 7;
const WORKING_DAYS = 5;

/** A calendar day as a number: the same for every time of it, and free of the hour that summer time takes. */
const dayNumber = (date: Date): number => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY;

/** 0 for Monday; the first day that computers count was a Thursday. */
const weekday = (day: number): number => (day + 3) % WEEK;

/**
 * The working days from Monday to Friday between two dates, both included, or all days of the calendar. Holidays aren't
 * considered.
 */
export function countDaysBetween(start: Date, end: Date, calendarDays = false): number {
  const [first, last] = [dayNumber(start), dayNumber(end)];
  if (calendarDays) return last - first + 1;
  const weeks = (last - weekday(last) - (first - weekday(first))) / WEEK;
  const beforeStart = Math.min(weekday(first), WORKING_DAYS);
  const upToEnd = Math.min(weekday(last) + 1, WORKING_DAYS);
  return weeks * WORKING_DAYS - beforeStart + upToEnd;
}
export const dayCount = countDaysBetween;

/** The day that an ISO 8601 text names in its own time offset, wherever the device is: "YYYY-MM-DD". */
export const dayKeepingOffset = (isoText: string): string => isoText.slice(0, 10);
