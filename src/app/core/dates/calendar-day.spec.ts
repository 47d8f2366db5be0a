import { expect, test } from 'vitest';
import { addDays, addMonths, daysBetween, daysOf, parseDay, weekOf } from './calendar-day';
import { CalendarDay, ClockTime, earlierFirst } from './time-kinds';

const day = (text: string): CalendarDay => parseDay(text)!;

test.each([
  ['2024-05-01', '2024-05-01'],
  ['2024-05-01T00:00:00Z', '2024-05-01'],
  ['2024-05-01T23:30:00.0000000-05:00', '2024-05-01'],
  ['2024-02-30', null],
  ['0001-01-01T00:00:00', '0001-01-01'],
  ['May 1st', null],
  [null, null],
])('%s is the day %s, as it is written', (text, expected) => {
  expect(parseDay(text)).toBe(expected);
});

test('days are counted over clock changes, leap days and the ends of months', () => {
  expect(addDays(day('2024-03-09'), 2)).toBe('2024-03-11');
  expect(addDays(day('2024-01-01'), -1)).toBe('2023-12-31');
  expect([1, 2, -2, 13].map((months) => addMonths(day('2024-01-31'), months))).toEqual([
    '2024-02-29',
    '2024-03-31',
    '2023-11-30',
    '2025-02-28',
  ]);
  // in Sydney this time holds a day of 25 hours, in New York one of 23
  expect(daysBetween(day('2024-03-01'), day('2024-04-30'))).toBe(60);
  expect(daysBetween(day('2024-03-02'), day('2024-03-01'))).toBe(-1);
});

test.each([
  // May 1st, 2024 is a Wednesday
  ['2024-05-01', undefined, '2024-04-28', '2024-05-04'],
  ['2024-05-01', 1, '2024-04-29', '2024-05-05'],
  ['2024-05-05', undefined, '2024-05-05', '2024-05-11'],
  ['2024-05-05', 1, '2024-04-29', '2024-05-05'],
  ['1969-12-31', 3, '1969-12-31', '1970-01-06'],
] as const)('the week of %s that begins on weekday %s', (text, firstDay, start, end) => {
  expect(weekOf(day(text), firstDay)).toEqual({ start, end });
});

test('ranges hold both their ends', () => {
  expect(daysOf({ start: day('2024-02-28'), end: day('2024-03-01') })).toEqual([
    '2024-02-28',
    '2024-02-29',
    '2024-03-01',
  ]);
  expect(daysOf({ start: day('2024-03-01'), end: day('2024-02-28') })).toEqual([]);
});

test('the kinds of time sort as they stand, and the compiler keeps them apart', () => {
  const noon = '12:00' as ClockTime;
  expect([day('2024-10-01'), day('2024-09-30')].sort(earlierFirst)).toEqual(['2024-09-30', '2024-10-01']);
  // @ts-expect-error a clock time is no day
  expect(Number.isNaN(daysBetween(noon, day('2024-05-01')))).toBe(true);
  // @ts-expect-error a day can't be compared with a clock time
  expect(noon < day('2024-05-01')).toBe(true);
});
