import { TestBed } from '@angular/core/testing';
import { TranslocoService } from '@jsverse/transloco';
import { expect, test } from 'vitest';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { TimeAttendanceFormat } from './time-attendance-format';

function format(texts: Readonly<Record<string, string>> = {}): TimeAttendanceFormat {
  TestBed.configureTestingModule({ providers: [provideKeysAsTexts()] });
  TestBed.inject(TranslocoService).setTranslation(texts, 'en-US');
  return TestBed.inject(TimeAttendanceFormat);
}

test.each([
  [0, '0h 0m', '0.00 h'],
  [45, '0h 45m', '0.75 h'],
  [61, '1h 1m', '1.02 h'],
  [120, '2h 0m', '2.00 h'],
])('%d minutes', (minutes, text, decimal) => {
  const own = format({ 'mobile.time.hours': 'h' });
  expect([own.getHourMinutesForTotalMinutes(minutes), own.getHourMinutesForTotalMinutes(minutes, 'HOURS')]).toEqual([
    text,
    decimal,
  ]);
});

test.each([
  ['US', '$ 1,234.50', '$ -5.00'],
  ['CAEN', '$ 1 234.50', '$ -5.00'],
  ['CAFR', '1 234,50 $', '-5,00 $'],
  ['JP', '¥ 1,235', '¥ -5'],
  ['EUR', null, null],
])('money in %s', (currency, amount, debt) => {
  const own = format();
  expect([own.currencyFormat(1234.5, currency), own.currencyFormat(-5, currency)]).toEqual([amount, debt]);
});

test.each([
  ['2024-05-01T22:00:00.0000', '2024-05-02T06:00:00.0000', undefined, '10:00 pm - 6:00 am (+1d)'],
  ['2024-05-01T13:05:00.0000', '2024-05-01T13:30:00.0000', undefined, '1:05 pm - 1:30 pm'],
  // past midnight in Greenwich, and the same evening in New York
  ['2024-05-01T23:00:00Z', '2024-05-02T01:00:00Z', 'America/New_York', '7:00 pm - 9:00 pm'],
])('from %s to %s', (start, end, zone, text) => {
  expect(format().formatTime(start, end, zone)).toBe(text);
});

test.each([
  ['01', '01', ' (-1d)', ' (-1d)'],
  ['01', '02', ' (-1d)', ''],
  ['01', '03', ' (-1d)', ' (+1d)'],
  ['02', '02', '', ''],
  ['02', '03', '', ' (+1d)'],
  ['03', '03', ' (+1d)', ' (+1d)'],
])('seen from May 2nd, May %s to May %s', (from, to, startMark, endMark) => {
  const text = format().formatTimeBasedOffCurrentDate(`2024-05-${from}T07:00`, `2024-05-${to}T08:00`, '2024-05-02');
  expect(text).toBe(`7:00 am${startMark} - 8:00 am${endMark}`);
});

test('an issue with one of its times names it, and what is missing', () => {
  const own = format({ late: 'Late by {{duration}} after {{breakType}}' });
  expect(own.getIssueText({ type: 'X', endTime: '2024-05-01T17:00:00' })).toEqual([
    { key: 'time', value: '5:00 pm' },
    { key: 'missingPunch', value: 'wfm.ta.page.manager.timesheet.issues.missingPunch' },
  ]);
  const issue = { type: 'LATE', duration: 0, breakType: 'a $& break' };
  expect(own.getIssueLabel(issue, [{ code: 'LATE', nameKey: 'late' }])).toBe('Late by 0h 0m after a $& break');
  expect(own.getIssueLabel(issue, [])).toBe('LATE');
});

test('the last status that has begun by a day holds, and the later of two that begin together', () => {
  const own = format({ 'wfm.ta.domain.employmentStatus.value.suspended': 'Suspended' });
  const days = ['2024-05-01', '2024-05-02', '2024-05-03'].map((date) => ({ date }));
  const periods = [
    { startDate: '2024-05-02', status: 'ON_STRIKE' },
    { startDate: '2024-05-02', status: 'SUSPENDED' },
  ];
  const statusOn = (date: string) => own.getEmployeeStatusObj(periods, { days }, date);
  expect(days.map(({ date }) => statusOn(date)?.status)).toEqual(['', 'Suspended', 'Suspended']);
  expect(statusOn('2024-05-04')).toBeUndefined();
});

test('a failure is told in the server’s own words, when the app has them', () => {
  const own = format({
    'wfm.toa.tooMuch': 'Only {{days | number}} days are left for {{name}}.',
    'wfm.ta.late': 'Too late',
  });
  const failure = (translationKey?: string) => ({ error: { translationKey, arguments: { days: '$&2', name: 'Ann' } } });
  expect(own.getErrorMessageTranslated(failure('tooMuch'), 'TOA')).toBe('Only $&2 days are left for Ann.');
  expect(own.getErrorMessageTranslated(failure('late'), 'TA')).toBe('Too late');
  for (const silent of [failure('unheardOf'), failure(), new Error('500'), null]) {
    expect(own.getErrorMessageTranslated(silent, 'SCHED')).toBeUndefined();
  }
});

test.each([
  ['JOB', undefined, 'wfm.ta.page.manager.team.filters.job'],
  ['LOT', 'custom.lot', 'Lot number'],
  ['LOT', 'custom.unknown', 'LOT'],
  ['domain.x', undefined, 'X'],
])('labor metric %s is called', (code, nameKey, title) => {
  const metrics = nameKey ? [{ laborMetric: { code, nameKey, valueTypeNameKey: '' } }] : [];
  const own = format({ 'wfm.ta.custom.lot': 'Lot number', 'wfm.ta.domain.x': 'X' });
  expect(own.getTaLaborMetricTitle(code, metrics)).toBe(title);
});

test.each([
  ['2024-05-01T14:05:30', '14:05', '02:05 pm'],
  ['0:30', '00:30', '12:30 am'],
  ['soon', '', ''],
])('the time of day of %s, in both forms', (value, time, twelveHours) => {
  const own = format();
  expect(own.formatISODateTime(value)).toBe(time);
  expect(own.convert24HourTo12Hour(time)).toBe(twelveHours);
});

test('a shift that ends before it begins ends on the next day', () => {
  const own = format();
  expect([own.isEndTimeOnNextDay('22:00', '06:00'), own.isEndTimeOnNextDay('09:00', '17:00')]).toEqual([true, false]);
});

test('a shift is told with the day on which it begins where it is worked', () => {
  const evening = ['2024-05-02T02:00:00Z', '2024-05-02T08:00:00Z'] as const;
  expect(format().formatDateTime(...evening, 'America/New_York')).toBe('Wed, May 1, 10:00 pm - 4:00 am (+1d)');
});
