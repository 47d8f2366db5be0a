import dayjs from 'dayjs';
import { expect, test } from 'vitest';
import { timeZoneAt } from '../clock/selmo-time-zone';
import { SelmoTimesheetsMinutesPipe, SelmoTimesheetsRatePipe } from '../shared/selmo-timesheet.pipes';
import { SelmoDateHelper } from './selmo-date-helper';
import { SelmoErrorHandler } from './selmo-error-handler';

const dates = new SelmoDateHelper();
const wednesday = new Date(2024, 2, 20, 14, 37, 8);

test.each([
  [dates.toDateParamFormat(wednesday), '20240320 000000'],
  [dates.toDateTimeParamFormat(wednesday), '20240320 143708'],
  [dates.toApiDateFormat(wednesday), '2024-03-20T14:00:00'],
  [dates.toIsoDateTimeString(wednesday, 'minutes'), '2024-03-20T14:37:00'],
  [dates.toIsoDateTimeString(wednesday, 'weeks'), dayjs(wednesday).format()],
  [dates.toIsoDateTimeString(null), null],
  [dates.toIsoDateTimeString('no date'), null],
  [dates.formatTime({ time12h: true }, wednesday), '2:37 PM'],
  [dates.formatTime({ time12h: true }, wednesday, false), '2:37'],
  [dates.formatTime({ time12h: false }, new Date(2024, 2, 20, 7, 5)), '7:05'],
  // what a clock on the wall showed stays what it showed
  [dates.toLocalZoneFromUtc('2024-03-20T14:00:00Z').format('YYYY-MM-DD HH:mm'), '2024-03-20 14:00'],
])('the server’s dates: %s', (written, expected) => {
  expect(written).toBe(expected);
});

test.each([
  [7, wednesday, [17, 23]],
  [1, new Date(2024, 2, 18), [18, 24]],
] as const)('a week that begins on weekday %i', (firstDay, now, [first, last]) => {
  const [start, end] = [new Date(2024, 2, first), new Date(2024, 2, last)].map((day) => day.getTime());
  expect(dates.getWeekRange(firstDay, now)).toEqual({ start, end });
});

test('messages: those of no day first, each with its day', () => {
  const messages = [
    { error: true, text: 'Date: 2024-03-18 Message: Too late ' },
    { text: 'Date: null Message: Nobody is free' },
    { error: false, text: 'Check your hours' },
  ];
  expect(new SelmoErrorHandler().formatValidationIssues({ messages })).toEqual({
    hasErrors: true,
    hasWarnings: true,
    messages: [{ text: 'Check your hours' }, { text: 'Nobody is free' }, { text: '2024-03-18 - Too late' }],
  });
  expect(new SelmoErrorHandler().formatValidationIssues({})).toMatchObject({ hasErrors: false, hasWarnings: false });
});

test('in January: summer time in Sydney, none in Kolkata, winter in New York', () => {
  const HOUR = 3_600_000;
  const expected: Readonly<Record<string, object>> = {
    'America/New_York': { tzOffset: -5 * HOUR, rightNowInDST: 'F', tzDSTObserved: 'T', rawOffset: -5 * HOUR },
    'Asia/Kolkata': { tzOffset: 5.5 * HOUR, rightNowInDST: 'F', tzDSTObserved: 'F', rawOffset: 5.5 * HOUR },
    'Australia/Sydney': { tzOffset: 11 * HOUR, rightNowInDST: 'T', tzDSTObserved: 'T', rawOffset: 10 * HOUR },
  };
  const { timeZone } = Intl.DateTimeFormat().resolvedOptions();
  expect(timeZoneAt(new Date(2024, 0, 15))).toEqual(expected[timeZone.replace('Calcutta', 'Kolkata')]);
});

test('minutes and rates on a timesheet', () => {
  const minutes = new SelmoTimesheetsMinutesPipe();
  expect([90, 120, 0].map((one) => minutes.transform({ minutes: one }))).toEqual(['1:30', '2', '0']);
  expect([120, 5].map((one) => minutes.transform({ minutes: one }, true))).toEqual(['2:00', '0:05']);
  const format = { currencySymbol: '$', currencyThousandsSeparator: ',', currencyDecimalsSeparator: '.' };
  const rates = [1234.5, 0, 1234567, 1.005].map((rate) => new SelmoTimesheetsRatePipe().transform({ rate }, format));
  expect(rates).toEqual(['$1,234.50', '$0.00', '$1,234,567.00', '$1.01']);
});
