/** A date as pages and servers give it: a date, an ISO 8601 text or a time stamp. */
export type DateLike = Date | string | number;

const CALENDAR_DAY = /^(\d{4})-(\d{2})-(\d{2})$/;

/**
 * "2024-01-01" without a time is a day, not a moment: read as the midnight of Greenwich it would be the day before, and
 * the year before, in America.
 */
export function toLocalDate(value: DateLike | null | undefined): Date | null {
  if (value === null || value === undefined || value === '') return null;
  const [, year, month, day] = (typeof value === 'string' && CALENDAR_DAY.exec(value)) || [];
  const date = year ? new Date(Number(year), Number(month) - 1, Number(day)) : new Date(value);
  return Number.isNaN(date.getTime()) ? null : date;
}

const FORMATS = {
  'MMM d, y': { year: 'numeric', month: 'short', day: 'numeric' },
  'MMMM d': { month: 'long', day: 'numeric' },
  'MMM d': { month: 'short', day: 'numeric' },
  'EEEE, MMMM dd': { weekday: 'long', month: 'long', day: '2-digit' },
  longDate: { year: 'numeric', month: 'long', day: 'numeric' },
  materialDate: { weekday: 'short', month: 'short', day: 'numeric' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>;

/** What a date shows; each language has its own order for it. */
export type DateFormat = keyof typeof FORMATS;
export const MEDIUM_DATE: DateFormat = 'MMM d, y';

// making a formatter costs more than formatting a whole list with it
const formatters = new Map<string, Intl.DateTimeFormat>();

function formatterOf(language: string, format: DateFormat, timeZone?: string): Intl.DateTimeFormat {
  const key = [language, format, timeZone].join('|');
  const formatter = formatters.get(key) ?? new Intl.DateTimeFormat(language, { ...FORMATS[format], timeZone });
  formatters.set(key, formatter);
  return formatter;
}

export function formatDate(
  value: DateLike | null | undefined,
  language: string,
  format: DateFormat = MEDIUM_DATE,
  timeZone?: string,
): string {
  const date = toLocalDate(value);
  return date ? formatterOf(language, format, timeZone).format(date) : '';
}

export function formatDateRange(
  start: DateLike | null | undefined,
  end: DateLike | null | undefined,
  language: string,
  timeZone?: string,
): string {
  const [from, to] = [toLocalDate(start), toLocalDate(end)];
  if (from && to) return formatterOf(language, MEDIUM_DATE, timeZone).formatRange(from, to);
  return formatDate(from ?? to, language, MEDIUM_DATE, timeZone);
}
