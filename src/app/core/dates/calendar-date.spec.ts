import { expect, test } from 'vitest';
import { formatDate, formatDateRange, toLocalDate } from './calendar-date';

// the tests run in New York, where the midnight of Greenwich is still the evening before
test('a day without a time stays that day, also in America', () => {
  expect(toLocalDate('2024-01-01')).toEqual(new Date(2024, 0, 1));
  expect(formatDate('2024-01-01', 'en-US')).toBe('Jan 1, 2024');
  expect(formatDate('2024-01-01', 'fr-CA', 'longDate')).toBe('1 janvier 2024');
});

test('a moment is told in the local time, or in the time zone that is asked for', () => {
  expect(formatDate('2024-01-01T02:00:00Z', 'en-US')).toBe('Dec 31, 2023');
  expect(formatDate('2024-01-01T02:00:00Z', 'en-US', 'MMM d', 'UTC')).toBe('Jan 1');
});

test('a range is one text; what is no date shows nothing', () => {
  expect(formatDateRange('2024-03-04', '2024-03-08', 'en-US')).toMatch(/^Mar 4\s–\s8, 2024$/);
  expect(formatDateRange('2024-03-04', null, 'en-US')).toBe('Mar 4, 2024');
  expect([formatDate(null, 'en-US'), formatDate('soon', 'en-US')]).toEqual(['', '']);
});
