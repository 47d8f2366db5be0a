import { dayjs } from './date-library';

/** Calendar days cross every element's interface as "YYYY-MM-DD"; as such texts they are also put in order. */
export const isIsoDateFormat = (text: string): boolean => /^\d{4}-\d{2}-\d{2}$/.test(text);

/** Of month 1 to 12. Without a year February has 29 days, so that any day of a month can be typed. */
export const daysInMonth = (month: number, year = 2020): number => localDay(year, month + 1, 0).getDate();

/** `new Date(99, …)` would mean 1999. */
function localDay(year: number, month: number, day: number): Date {
  const date = new Date(2000, 0, 1);
  date.setFullYear(year, month - 1, day);
  return date;
}

export function isValidIsoDate(text: string): boolean {
  if (!isIsoDateFormat(text)) return false;
  const [year, month, day] = text.split('-').map(Number);
  return month >= 1 && month <= 12 && day >= 1 && day <= daysInMonth(month, year);
}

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

export function formatIsoDate(date: Date): string {
  const digits = (value: number, length: number) => String(value).padStart(length, '0');
  return [digits(date.getFullYear(), 4), digits(date.getMonth() + 1, 2), digits(date.getDate(), 2)].join('-');
}

export function parseIntOrNull(text: string): number | null {
  const value = parseInt(text, 10);
  return Number.isNaN(value) ? null : value;
}
