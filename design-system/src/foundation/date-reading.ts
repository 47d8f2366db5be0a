import { dayjs } from './date-library';
import { formatIsoDate, isIsoDateFormat, isValidIsoDate, localDay } from './iso-date';

/** The local midnight of that day. A text in another form is read as the locale's short date. */
export function parseIsoDate(text: string): Date {
  if (isValidIsoDate(text)) {
    const [year, month, day] = text.split('-').map(Number);
    return localDay(year, month, day);
  }
  console.warn(`${text} is not a valid ISO 8601 date string.`);
  if (isIsoDateFormat(text)) return new Date(NaN);
  console.warn(`${text} does not respect the ISO 8601 format.`);
  return dayjs(text, 'L', true).toDate();
}

export function isValidDate(value: Date | string | null | undefined): boolean {
  const date = typeof value === 'string' ? parseIsoDate(value) : value;
  return date instanceof Date && !Number.isNaN(date.getTime());
}

/** The day as "YYYY-MM-DD"; nothing for a text that is none. */
export function readDay(text: string): string | undefined {
  if (isIsoDateFormat(text)) return isValidIsoDate(text) ? text : undefined;
  const date = parseIsoDate(text);
  return isValidDate(date) ? formatIsoDate(date) : undefined;
}

/** A day in the words of the active locale: "L" 05/31/2024, "ll" May 31, 2024, "LL" the month in full. */
export const writeDay = (day: string | undefined, format: string): string =>
  isValidIsoDate(day) ? dayjs(parseIsoDate(day)).format(format) : '';
