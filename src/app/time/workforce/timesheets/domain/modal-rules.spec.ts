/*
 * Checks the rules behind several dialogs and charts of a timesheet: shares of a chart, days that
 * fit into a period, the moment of a missing punch, and which issues and resolutions are left
 * after filtering. Each test feeds plain data to a pure function and mostly compares a short text,
 * so that a failing row can be read at once.
 */
import { expect, test } from 'vitest';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { daysToCopy } from './copied-days';
import { momentOfMissingPunch, resolutionsOf } from './issue-resolution';
import { issuesByDate } from './team-issues';
import { chartData, getLaborMetricChartsData } from './timesheet-charts';

const shares = (...values: readonly number[]) => values.map((value) => ({ name: `${value}`, value }));

// In the first row the five largest keep their own share, and 80 and 90 become one of 170, sorted
// between 300 and 100 instead of going last. Shares of zero are dropped.
test.each([
  [shares(80, 600, 500, 100, 400, 300, 90), 'the rest is one, in its place', '600 500 400 300 170=others 100'],
  [shares(10, 50, 40, 20, 30), 'five stay', '50 40 30 20 10'],
  [shares(0, 50, 0, 0, 0, 0, 20), 'nothing counts for nothing', '50 20'],
])('a chart of %j: %s', (given, _, expected) => {
  const drawn = chartData(given, 'others').map(({ name, value }) => (name === `${value}` ? name : `${value}=${name}`));
  expect(drawn.join(' ')).toBe(expected);
});

// J1 gets 60 + 15 = 75 minutes. The plain text booked to the second line is no choice and adds
// nothing to the machine's chart, and a metric without bookings keeps its place with an empty
// chart. The id is a number in the setting and a text on the line, and they must still match.
test('time is counted for each labor metric that it is booked to', () => {
  const choice = (code: string) => ({ id: code, code, description: `the ${code}` });
  const setting = (code: string, id: number) => ({ display: true, laborMetric: { id, code, valueTypeNameKey: '' } });
  const own = (value: unknown) => [{ value: value as string, laborMetric: { id: '7' } }];
  const lines = [
    { duration: 60, job: choice('J1'), customLmValues: own(choice('M1')) },
    { duration: 30, job: choice('J2'), customLmValues: own('a text') },
    { duration: 15, job: choice('J1') },
  ];
  const charts = getLaborMetricChartsData(lines, [setting('JOB', 1), setting('MACHINE', 7), setting('LOCATION', 2)]);
  expect(charts.map(({ shares: drawn }) => drawn.map(({ name, value }) => `${name}: ${value}`))).toEqual([
    ['the J1 - J1: 75', 'the J2 - J2: 30'],
    ['the M1 - M1: 60'],
    [],
  ]);
});

// The period ends on 2024-03-24. Seven days from the 22nd would reach the 28th, so three fit;
// three days end exactly on the last day and are not cut short.
test.each([
  ['2024-03-01', '2024-03-07', '2024-03-22', 3, true],
  ['2024-03-01', '2024-03-03', '2024-03-22', 3, false],
  ['2024-03-01', '2024-03-01', '2024-03-24', 1, false],
])('of %s to %s, from %s on %i days are copied', (from, to, target, numDays, isCutShort) => {
  const [copyStartDate, copyEndDate, targetStartDate, periodEndDate] = [
    from,
    to,
    target,
    '2024-03-24',
  ] as CalendarDay[];
  expect(daysToCopy({ copyStartDate, copyEndDate, targetStartDate, periodEndDate })).toEqual({ numDays, isCutShort });
});

const timeZone = 'America/Los_Angeles';
// Los Angeles is seven hours behind UTC here. In the second row the start is 22:00 on the 15th, so
// an end at 06:00 moves to the 16th; in the third the end is 06:00 on the 16th, so a start at
// 22:00 moves back to the 15th. The date passed in counts only where neither time is known.
test.each([
  ['an end on the same day', { startTime: '2024-03-15T15:00:00Z' }, '16:30', '2024-03-15T23:30:00.000Z'],
  ['an end past midnight', { startTime: '2024-03-16T05:00:00Z' }, '06:00', '2024-03-16T13:00:00.000Z'],
  ['a start on the evening before', { endTime: '2024-03-16T13:00:00Z' }, '22:00', '2024-03-16T05:00:00.000Z'],
  ['a punch of a day without any', {}, '08:00', '2024-03-15T15:00:00.000Z'],
  ['no time', { startTime: '2024-03-15T15:00:00Z' }, null, null],
])('the missing punch is %s', (_, known, picked, expected) => {
  const issue = { type: 'MISSING', timeZone, ...known };
  expect(momentOfMissingPunch(issue, picked, '2024-03-15')).toBe(expected);
});

test('only what ends an issue is offered', () => {
  const types = [{ code: 'A', issueTypes: ['LATE'] }, { code: 'B', issueTypes: ['ABSENT'] }, { code: 'C' }];
  expect(resolutionsOf({ type: 'LATE' }, types).map(({ code }) => code)).toEqual(['A', 'C']);
});

// Both filters must pass: LATE is not an error here, so asking for errors of that type leaves
// nothing, not even an empty day. The 15th is given first to show the sorting, while LATE stays
// before ABSENT as given.
test.each([
  [{}, '03-14: LATE, ABSENT | 03-15: MISSING'],
  [{ errorOrException: 'ERROR' }, '03-15: MISSING'],
  [{ errorOrException: 'EXCEPTION', issueType: 'LATE' }, '03-14: LATE'],
  [{ errorOrException: 'ERROR', issueType: 'LATE' }, ''],
])('of a team’s issues %j leaves %s', (filters, expected) => {
  const issue = (date: string, type: string, error = false) => ({ date, issue: { type, error } });
  const all = [issue('03-15', 'MISSING', true), issue('03-14', 'LATE'), issue('03-14', 'ABSENT')];
  const text = issuesByDate(all, filters).map(
    ([date, items]) => `${date}: ${items.map((item) => item.issue.type).join(', ')}`,
  );
  expect(text.join(' | ')).toBe(expected);
});
