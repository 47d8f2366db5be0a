import { expect, test } from 'vitest';
import { formatDate, formatDateRange, formatTime, toLocalDate } from './date-format';
import { dayAt, parseInstant } from './instant';

const plain = (text: string) => text.replace(/\s/g, ' ');

test.each([
  ['2024-01-01', 'Jan 1, 2024'],
  ['2024-01-01T00:00:00', 'Jan 1, 2024'],
  [new Date(2024, 0, 1, 23, 59), 'Jan 1, 2024'],
  [new Date(2024, 0, 1).getTime(), 'Jan 1, 2024'],
  [null, ''],
  ['soon', ''],
  ['2024-02-30', ''],
])('%s reads "%s" wherever the device is', (value, text) => {
  expect(formatDate(value, 'en-US')).toBe(text);
});

test('a moment is told in the user’s time, or in that of the zone that is asked for', () => {
  const newYear = '2024-01-01T02:00:00Z';
  expect(formatDate(newYear, 'en-US', 'MMM d', 'America/New_York')).toBe('Dec 31');
  expect(formatDate(newYear, 'en-US', 'MMM d', 'Asia/Kolkata')).toBe('Jan 1');
  expect(formatDate(newYear, 'en-US', 'MMM d')).toBe(`${dayAt(parseInstant(newYear)!) < '2024' ? 'Dec 31' : 'Jan 1'}`);
  // a day has no zone
  expect(formatDate('2024-01-01', 'fr-CA', 'longDate', 'America/New_York')).toBe('1 janvier 2024');
});

test('a range is one text', () => {
  expect(plain(formatDateRange('2024-03-04', '2024-03-08', 'en-US'))).toMatch(/^Mar 4 – 8, 2024$/);
  expect(formatDateRange('2024-03-04', null, 'en-US')).toBe('Mar 4, 2024');
});

test.each([
  ['21:05', 'en-US', undefined, '9:05 PM'],
  ['00:05', 'en-US', '24', '00:05'],
  ['21:05', 'fr-CA', undefined, '21 h 05'],
  ['21:05', 'fr-CA', '12', '9 h 05 p.m.'],
  ['2024-07-01T21:05:00', 'en-US', undefined, '9:05 PM'],
  ['2024-07-01T21:05:00Z', 'en-US', undefined, '5:05 PM'],
  ['2024-07-01', 'en-US', undefined, ''],
] as const)('%s in %s on a clock of %s hours is "%s"', (time, language, cycle, text) => {
  expect(plain(formatTime(time, language, cycle, 'America/New_York'))).toBe(text);
});

test('who wants a date object gets the day’s midnight on this device', () => {
  expect(toLocalDate('2024-01-01')).toEqual(new Date(2024, 0, 1));
  expect(toLocalDate('2024-01-01T09:30:00')).toEqual(new Date(2024, 0, 1, 9, 30));
  expect(toLocalDate('2024-01-01T09:30:00Z')).toEqual(new Date(Date.UTC(2024, 0, 1, 9, 30)));
  expect(toLocalDate('')).toBeNull();
});
