/*
 * Supplies month and weekday names, and the heading for a month, in the current dayjs locale. Each
 * call reads the locale anew, so a change of locale shows in the next call.
 */
import { dayjs } from '../../foundation/date-library';

const capitalised = (name: string) => name.replace(/^[a-z]/, (letter) => letter.toUpperCase());

export interface Name {
  full: string;
  short: string;
}

export function monthNames(): Name[] {
  const full = dayjs.months().map(capitalised);
  const short = dayjs.monthsShort().map(capitalised);
  const cut = short.map((name) => name.slice(0, 3));
  // French June and July would both read "Jui"
  const isTold = (name: string) => cut.indexOf(name) === cut.lastIndexOf(name);
  // In French "juin" and "juil." share the cut "Jui", so they become "Juin" and "Juil"; a unique
  // cut such as "Jan" stays at three letters.
  return full.map((name, index) => ({ full: name, short: isTold(cut[index]) ? cut[index] : short[index].slice(0, 4) }));
}

/** In the order of the locale's week. */
export function weekdayNames(): Name[] {
  const minimal = dayjs.weekdaysMin(true);
  return dayjs.weekdays(true).map((full, index) => {
    const short = minimal[index];
    // Names with characters beyond Latin-1, such as 日曜日, keep the locale's own short form; the
    // rest get two letters, as in "Su".
    if (/[^\u0000-\u00ff]/.test(full)) return { full, short };
    return {
      full: full.charAt(0).toUpperCase() + full.slice(1),
      short: short.charAt(0).toUpperCase() + short.charAt(1).toLowerCase(),
    };
  });
}

/** Month 0 to 11, as in "May 2024" or "2024年5月". */
export function monthAndYear(year: number, month: number): string {
  // Cutting `YYYY年M月D日` at the D leaves `YYYY年M月`. The `Date` below also carries months outside
  // the year: -1 in 2025 gives December 2024.
  const format = startsWithYear() ? longFormat().replace(/D.*/, '') : 'MMMM YYYY';
  return capitalised(dayjs(new Date(year, month, 1)).format(format));
}

const longFormat = () => dayjs.localeData().longDateFormat('LL');

export const startsWithYear = (): boolean => longFormat().startsWith('Y');
