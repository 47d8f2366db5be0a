import { parseDay } from './calendar-day';
import { MIDNIGHT, minutesInto, parseClock, toLocalText } from './clock-time';
import { clockTimeAt, dayAt, parseInstant, today } from './instant';
import { CalendarDay, ClockTime, DateText, TimeText } from './time-kinds';

/** A date as pages and servers give it. A day stays that day everywhere; a moment is told in the user's time. */
export type DateLike = DateText | Date | number;
/** What has a time of day: a clock's time stays as it is, a moment is told in the user's time. */
export type TimeLike = TimeText | Date | number;

const FORMATS = {
  'MMM d, y': { year: 'numeric', month: 'short', day: 'numeric' },
  'MMMM d': { month: 'long', day: 'numeric' },
  'MMM d': { month: 'short', day: 'numeric' },
  'MMM dd': { month: 'short', day: '2-digit' },
  'MMM dd, y': { year: 'numeric', month: 'short', day: '2-digit' },
  'EEE, MMM d': { weekday: 'short', month: 'short', day: 'numeric' },
  'EEE, MMM d, y': { weekday: 'short', year: 'numeric', month: 'short', day: 'numeric' },
  'EEEE, MMM d, y': { weekday: 'long', year: 'numeric', month: 'short', day: 'numeric' },
  'EEEE, MMMM d, y': { weekday: 'long', year: 'numeric', month: 'long', day: 'numeric' },
  'EEEE, MMMM dd': { weekday: 'long', month: 'long', day: '2-digit' },
  'MMMM dd, y': { year: 'numeric', month: 'long', day: '2-digit' },
  shortDate: { year: 'numeric', month: 'numeric', day: 'numeric' },
  longDate: { year: 'numeric', month: 'long', day: 'numeric' },
  /** With the year where it isn't this one. */
  materialDate: { weekday: 'short', month: 'short', day: 'numeric' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>;

/** What a date shows; each language has its own order for it. */
export type DateFormat = keyof typeof FORMATS;
export const MEDIUM_DATE: DateFormat = 'MMM d, y';

/** The user's setting for clocks, where a product has one; otherwise the language decides. */
export type HourCycle = '12' | '24';

// making a formatter costs more than formatting a whole list with it
const formatters = new Map<string, Intl.DateTimeFormat>();

/** Days and clock times are written as they are, so Greenwich has to read them. */
function formatterOf(language: string, name: string, options: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
  const key = `${language}|${name}`;
  const formatter = formatters.get(key) ?? new Intl.DateTimeFormat(language, { ...options, timeZone: 'UTC' });
  formatters.set(key, formatter);
  return formatter;
}

/** The day that a server means: as a text with any midnight behind it, or as its first moment in Greenwich. */
export const toDayOfServer = (day: string | number | null | undefined): CalendarDay | null =>
  typeof day === 'number' ? toDay(day, 'UTC') : parseDay(day);

export function toDay(value: DateLike | null | undefined, zone?: string): CalendarDay | null {
  const moment = parseInstant(value);
  if (moment) return dayAt(moment, zone);
  return typeof value === 'string' ? parseDay(value) : null;
}

/** Says the year only where it isn't this one. */
export const briefDateFormat = (value: DateLike | null | undefined): DateFormat =>
  toDay(value)?.slice(0, 4) === today().slice(0, 4) ? 'MMM d' : MEDIUM_DATE;

export function formatDate(
  value: DateLike | null | undefined,
  language: string,
  format: DateFormat = MEDIUM_DATE,
  zone?: string,
): string {
  const day = toDay(value, zone);
  if (!day) return '';
  const shown = format === 'materialDate' && day.slice(0, 4) !== today(zone).slice(0, 4) ? 'EEE, MMM d, y' : format;
  return formatterOf(language, shown, FORMATS[shown]).format(Date.parse(day));
}

export function formatDateRange(
  start: DateLike | null | undefined,
  end: DateLike | null | undefined,
  language: string,
  zone?: string,
): string {
  const [from, to] = [toDay(start, zone), toDay(end, zone)];
  if (!from || !to) return formatDate(from ?? to, language);
  return formatterOf(language, MEDIUM_DATE, FORMATS[MEDIUM_DATE]).formatRange(Date.parse(from), Date.parse(to));
}

export function formatTime(
  value: TimeLike | null | undefined,
  language: string,
  cycle?: HourCycle | null,
  zone?: string,
): string {
  const moment = parseInstant(value);
  const time = moment ? clockTimeAt(moment, zone) : typeof value === 'string' ? parseClock(value) : null;
  if (!time) return '';
  const hourCycle = cycle ? ({ 12: 'h12', 24: 'h23' } as const)[cycle] : undefined;
  const formatter = formatterOf(language, `time ${cycle}`, { hour: 'numeric', minute: '2-digit', hourCycle });
  return formatter.format(minutesInto(time) * 60_000);
}

/** "AM" or "PM", as the language calls them. */
export function dayPeriod(time: ClockTime, language: string): string {
  const formatter = formatterOf(language, 'day period', { hour: 'numeric', hour12: true });
  return formatter.formatToParts(minutesInto(time) * 60_000).find(({ type }) => type === 'dayPeriod')?.value ?? '';
}

/** For elements and peers that want a `Date`: a day is its midnight on this device. */
export function toLocalDate(value: DateLike | null | undefined): Date | null {
  const moment = parseInstant(value);
  if (moment) return new Date(moment);
  const day = typeof value === 'string' ? parseDay(value) : null;
  return day && new Date(toLocalText(day, parseClock(value as string) ?? MIDNIGHT));
}
