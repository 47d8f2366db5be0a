/*
 * Writes one or two ISO days as a short label in the current dayjs locale. The locale's own date
 * format decides the order of month, day and year, and a month or year that both ends share is
 * written once.
 */
import { dayjs } from '../../foundation/date-library';
import { parseIsoDate } from '../../foundation/date-reading';
import { isValidIsoDate } from '../../foundation/iso-date';

type Part = 'M' | 'D' | 'Y';

/**
 * "2024-03-05" becomes Mar, 5 and 2024 in English; the day has no leading zero.
 */
const written = (day: string): Record<Part, string> => {
  const date = dayjs(parseIsoDate(day));
  return { M: date.format('MMM'), D: date.format('D'), Y: date.format('YYYY') };
};

/** A range in the order of the locale, each part as seldom as possible: "Mar 5 - 9 2024". */
export function formatDateRangeLabel(start?: string, end?: string): string {
  if (!isValidIsoDate(start)) return '';
  const format = dayjs.localeData().longDateFormat('ll');
  // Sorts by where each letter first stands in the format: "MMM D, YYYY" gives month, day, year,
  // and "D MMM YYYY" gives day, month, year.
  const order = (['M', 'D', 'Y'] as Part[]).sort((a, b) => format.indexOf(a) - format.indexOf(b));
  const first = written(start);
  // An end that is missing or invalid is treated like a single day.
  if (!isValidIsoDate(end) || end === start) return order.map((part) => first[part]).join(' ');

  const last = written(end);
  const sameYear = first.Y === last.Y;
  // Compares year and month together, "2024-03" with "2024-04".
  const sameMonth = sameYear && start.slice(0, 7) === end.slice(0, 7);
  const { M: m1, D: d1, Y: y1 } = first;
  const { M: m2, D: d2, Y: y2 } = last;
  // Two parts settle the order, as the third is what remains. A range in an order not listed here
  // gives an empty text.
  switch (order.slice(0, 2).join('')) {
    case 'MD':
      if (sameMonth) return `${m1} ${d1} - ${d2} ${y1}`;
      return sameYear ? `${m1} ${d1} - ${m2} ${d2} ${y1}` : `${m1} ${d1} ${y1} - ${m2} ${d2} ${y2}`;
    case 'DM':
      if (sameMonth) return `${d1} - ${d2} ${m1} ${y1}`;
      return sameYear ? `${d1} ${m1} - ${d2} ${m2} ${y1}` : `${d1} ${m1} ${y1} - ${d2} ${m2} ${y2}`;
    case 'YM':
      if (sameMonth) return `${y1} ${m1} ${d1} - ${d2}`;
      return sameYear ? `${y1} ${m1} ${d1} - ${m2} ${d2}` : `${y1} ${m1} ${d1} - ${y2} ${m2} ${d2}`;
    case 'YD':
      if (sameMonth) return `${y1} ${d1} - ${d2} ${m1}`;
      return sameYear ? `${y1} ${d1} ${m1} - ${d2} ${m2}` : `${y1} ${d1} ${m1} - ${y2} ${d2} ${m2}`;
    default:
      return '';
  }
}
