/*
 * Checks which texts count as calendar days and how days are read and written. The last test
 * changes the active locale in the store that the tests share, and therefore sets it to en-US at
 * its end.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { parseIsoDate } from './date-reading';
import { designSystemStore } from './design-system-store';
import { daysInMonth, formatIsoDate, isValidIsoDate } from './iso-date';

afterEach(() => vi.restoreAllMocks());

test.each([
  ['2024-02-29', true],
  ['2023-02-29', false],
  ['2024-13-01', false],
  ['2024-05-00', false],
  ['2024-5-1', false],
])('%s is a real day: %s', (text, real) => {
  expect(isValidIsoDate(text)).toBe(real);
});

test('February may have 29 days until the year is known', () => {
  expect([daysInMonth(2), daysInMonth(2, 2023), daysInMonth(12, 2023)]).toEqual([29, 28, 31]);
});

test('a day stays the same day there and back', () => {
  // Clocks in the United States change on the first two days, and the Date constructor would take
  // the year 99 for 1999.
  for (const day of ['2024-03-10', '2024-11-03', '0099-12-31']) expect(formatIsoDate(parseIsoDate(day))).toBe(day);
});

test('other texts are warned about, and read as a short date of the locale', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  expect(parseIsoDate('2023-02-29').getTime()).toBeNaN();
  expect(warn).toHaveBeenCalledExactlyOnceWith('2023-02-29 is not a valid ISO 8601 date string.');
  expect(formatIsoDate(parseIsoDate('05/01/2024'))).toBe('2024-05-01');
  // Reading the one slashed date added two warnings to the first.
  expect(warn).toHaveBeenCalledTimes(3);

  designSystemStore.set('activeLocale', 'en-GB');
  // The date locale follows the active one with a delay, so reading at once could still put the
  // month first.
  await expect.poll(() => designSystemStore.get('dateLocale')).toBe('en-GB');
  expect(formatIsoDate(parseIsoDate('05/01/2024'))).toBe('2024-01-05');
  designSystemStore.set('activeLocale', 'en-US');
  await expect.poll(() => designSystemStore.get('dateLocale')).toBe('en-US');
});
