import { expect, test } from 'vitest';
import { formatKeepingOffset } from './date-pattern';
import { countDaysBetween } from './day-count';

test.each([
  // March 4th, 2024 is a Monday; the clocks change on the 10th
  ['one working week', '2024-03-04', '2024-03-08', 5, 5],
  ['three working weeks', '2024-03-04', '2024-03-22', 15, 19],
  ['a Saturday', '2024-03-09', '2024-03-09', 0, 1],
  ['a Sunday', '2024-03-10', '2024-03-10', 0, 1],
  ['Saturday to Sunday', '2024-03-09', '2024-03-10', 0, 2],
  ['Saturday to Wednesday', '2024-03-09', '2024-03-13', 3, 5],
  ['Wednesday to Sunday', '2024-03-06', '2024-03-10', 3, 5],
  ['late on a day to early on the next', new Date(2024, 2, 4, 23), new Date(2024, 2, 5, 1), 2, 2],
])('%s', (_name, start, end, workingDays, calendarDays) => {
  expect([countDaysBetween(start, end), countDaysBetween(start, end, true)]).toEqual([workingDays, calendarDays]);
});

test.each([
  ['2024-03-04T23:30:00+05:30', '2024-03-04 23:30'],
  ['2024-03-04T00:30:00-08:00', '2024-03-04 00:30'],
  ['2024-03-04T12:00:00Z', '2024-03-04 12:00'],
  ['2024-03-04', '2024-03-04 00:00'],
])('%s is told as the clock there shows it', (date, text) => {
  expect(formatKeepingOffset(date, 'YYYY-MM-DD HH:mm')).toBe(text);
});
