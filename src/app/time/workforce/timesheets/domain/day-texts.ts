/*
 * Writes days and times as short texts in the reader's language, with ordinal endings put onto the
 * day's number.
 */
import { formatDate, formatTime } from '../../../../core/dates/date-format';
import { CalendarDay } from '../../../../core/dates/time-kinds';

const ENDINGS: Readonly<Record<string, string>> = { one: 'st', two: 'nd', few: 'rd' };

/** "5th" */
export function ordinalNumber(number: number, language: string): string {
  if (!language.startsWith('en')) return `${number}${number === 1 ? 'er' : ''}`;
  // English plural rules pick the ending, so 21 is "one" and gives 21st, while 11 is "other", has
  // no entry and becomes 11th.
  return `${number}${ENDINGS[new Intl.PluralRules(language, { type: 'ordinal' }).select(number)] ?? 'th'}`;
}

/** "Mar 7th" */
export const ordinalDate = (day: CalendarDay, language: string): string =>
  formatDate(day, language, 'MMM d').replace(/\d+/, (number) => ordinalNumber(Number(number), language));

/** "9:05 pm", as in ranges of time. */
export const timeOfDay = (time: string, language: string, timeZone?: string | null): string =>
  formatTime(time, language, null, timeZone ?? undefined).toLowerCase();
