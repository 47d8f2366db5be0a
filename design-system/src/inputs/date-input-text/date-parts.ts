import { dayjs } from '../../foundation/date-library';
import { daysInMonth, isValidIsoDate, parseIntOrNull } from '../../foundation/iso-date';

export type DatePart = 'day' | 'month' | 'year';
export type DateParts = Record<DatePart, string>;

export const emptyParts: DateParts = { day: '', month: '', year: '' };

/** Also where a locale's format has one letter for the day: it has days of two digits as well. */
export const partLength: Record<DatePart, number> = { day: 2, month: 2, year: 4 };

export interface DateLayout {
  /** in the order in which they are typed */
  parts: { name: DatePart; placeholder: string }[];
  delimiter: string;
}

/** "L" is the locale's own short date. */
export function layoutOf(format: string): DateLayout {
  const pattern = (format === 'L' ? dayjs.localeData().longDateFormat('L') : format).toLowerCase();
  const parts = pattern.split(/[^a-z]+/).flatMap((placeholder) => {
    const name = (['month', 'day', 'year'] as const).find((part) => placeholder.includes(part[0]));
    return name ? [{ name, placeholder }] : [];
  });
  const isComplete = new Set(parts.map((part) => part.name)).size === 3 && parts.length === 3;
  if (!isComplete && format !== 'L') return layoutOf('L');
  return { parts, delimiter: /[^a-z\s]/.exec(pattern)?.[0] ?? ' ' };
}

export function partsOf(day: string): DateParts {
  const [year, month, date] = day.split('-');
  return { day: date, month, year };
}

/** "YYYY-MM-DD", also of a day that doesn't exist; nothing while a part is missing. */
export function isoTextOf({ day, month, year }: DateParts): string {
  if (!day || !month || year.length < partLength.year) return '';
  return [year, month.padStart(2, '0'), day.padStart(2, '0')].join('-');
}

const digits = (value: number, part: DatePart) => String(value).padStart(partLength[part], '0');
const wrap = (value: number, most: number) => ((value - 1 + most) % most) + 1;

/** One up or down: months and days start over at their end, and a day that the new month lacks becomes its last. */
export function stepPart(parts: DateParts, part: DatePart, step: 1 | -1): DateParts {
  const numbers = {
    day: parseIntOrNull(parts.day),
    month: parseIntOrNull(parts.month),
    year: parseIntOrNull(parts.year),
  };
  const lastDay = () => daysInMonth(numbers.month ?? 1, numbers.year ?? undefined);
  const current = numbers[part];
  if (part === 'year') numbers.year = current === null ? new Date().getFullYear() : Math.max(1, current + step);
  else {
    const most = part === 'month' ? 12 : lastDay();
    numbers[part] = current === null ? (step > 0 ? 1 : most) : wrap(current + step, most);
  }
  const stepped = { ...parts, [part]: digits(numbers[part] ?? 1, part) };
  if (numbers.day && numbers.day > lastDay()) stepped.day = digits(lastDay(), 'day');
  return stepped;
}

/** A date from the clipboard, written as people here write it or as "YYYY-MM-DD". */
export function readPasted(text: string, format: string): string | undefined {
  const trimmed = text.trim();
  if (isValidIsoDate(trimmed)) return trimmed;
  const read = dayjs(trimmed, [format, 'L'], true);
  if (read.isValid()) return read.format('YYYY-MM-DD');
  // without leading zeros, or with the year at the other end: day and month stand as people here write them
  const [, ...numbers] = /^(\d{1,4})\D(\d{1,2})\D(\d{1,4})$/.exec(text.trim()) ?? [];
  const year = numbers.find(({ length }) => length === partLength.year);
  const [first, second] = numbers.filter((number) => number !== year);
  const isDayFirst = layoutOf(format).parts.find(({ name }) => name !== 'year')?.name === 'day';
  const [day, month] = isDayFirst ? [first, second] : [second, first];
  const iso = year && day && month ? isoTextOf({ day, month, year }) : '';
  return isValidIsoDate(iso) ? iso : undefined;
}
