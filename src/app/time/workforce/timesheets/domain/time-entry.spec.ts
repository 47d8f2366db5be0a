/*
 * Checks what becomes of typed durations, picked times and amounts on their way into a time entry,
 * and how a punch gets its moment and labor metrics. Most of the cases sit at edges: midnight, the
 * changes of the clocks, the 24 hours of a day, and values that are missing. Expected moments are
 * in UTC, while the picked times are those of New York.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { CalendarDay, Instant } from '../../../../core/dates/time-kinds';
import { availablePunches, laborMetricsOfPunch, momentOfPunch } from './punch-request';
import { hoursOn, isOfferedOn, minutesOf, numericAmount, timeEditKindOf, typedDurationOf } from './time-entry';

const DAY = '2026-05-04' as CalendarDay;
// One test freezes the clock; without this the tests after it would run at that moment too.
afterEach(() => vi.useRealTimers());

// A full day is the most and one minute the least. Fractions are refused even where the sum is
// whole: 8.5 hours and 30 minutes would be 540.
test.each([
  [24, 0, 1440],
  [24, 1, null],
  [0, 0, null],
  [null, null, null],
  [0, 1, 1],
  [null, 30, 30],
  [8.5, 30, null],
  [8, 30.5, null],
  [8.5, 30.5, null],
])('%s hours and %s minutes are %s minutes', (durationHour, durationMinute, minutes) => {
  expect(minutesOf({ durationHour, durationMinute }, 'HOURS_AND_MINUTES')).toBe(minutes);
});

// 0.33 hours are 19.8 minutes and count as 20, while 1.23456 has more than the four decimals that
// are accepted.
test.each([
  [7.5, 450],
  [0.33, 20],
  [null, null],
  [0, null],
  [1.23456, null],
  [25, null],
])('%s hours are %s minutes', (durationHourMinute, minutes) => {
  expect(minutesOf({ durationHourMinute }, 'HOURS')).toBe(minutes);
});

test('a duration that is only opened and saved stays what it was', () => {
  expect(typedDurationOf(90, 'HOURS_AND_MINUTES')).toEqual({ durationHour: 1, durationMinute: 30 });
  // Tries every minute of a day, because decimal hours are rounded for the form: with too few
  // decimals a minute would not come back, and with more than four minutesOf would refuse it.
  for (const option of ['HOURS', 'HOURS_AND_MINUTES'] as const) {
    for (let minutes = 1; minutes <= 1440; minutes++) {
      expect(minutesOf(typedDurationOf(minutes, option), option)).toBe(minutes);
    }
  }
});

// The kind of the time code goes first: a currency stays one even if its setting says HOURLY.
// Without a setting a duration is asked for.
test.each([
  ['TIME', 'HOURLY', 'HOURLY_TIME_EDIT'],
  ['TIME', 'DURATION', 'DURATION_EDIT'],
  ['TIME', null, 'DURATION_EDIT'],
  ['CURRENCY', 'HOURLY', 'CURRENCY_EDIT'],
  ['NUMERIC', null, 'NUMERIC_EDIT'],
])('a time code of kind %s that is entered as %s asks for a %s', (timeCodeDataType, timeCodeEntryType, kind) => {
  const settings = timeCodeEntryType ? [{ timeCode: { code: 'REG' }, timeCodeEntryType }] : null;
  expect(timeEditKindOf({ code: 'REG', timeCodeDataType }, settings)).toBe(kind);
});

test('a time code is offered within its days', () => {
  const of = (startDate: string | null, endDate: string | null) =>
    isOfferedOn(DAY, { code: 'REG', startDate, endDate });
  // The last day still counts. The code that starts in 2027 is offered already, as it has no end
  // and only a complete range can exclude a day.
  expect([of('2026-01-01', DAY), of('2026-01-01', '2026-05-03'), of('2027-01-01', null)]).toEqual([true, false, true]);
});

test('hours are those of the place, whatever the day of the picker and the zone of the device', () => {
  // Date and offset of the picked text must not matter: 08:00 is 12:00 UTC in May, though the text
  // says 2020 and -05:00.
  const picked = (from: string, to: string) => hoursOn(DAY, `2020-01-01T${from}:00-05:00`, to, 'America/New_York');
  expect(picked('08:00', '16:00')).toEqual({
    startTime: '2026-05-04T12:00:00.000Z',
    endTime: '2026-05-04T20:00:00.000Z',
  });
  // 06:00 is before 22:00, so the end goes to the next day.
  expect(picked('22:00', '06:00')).toEqual({
    startTime: '2026-05-05T02:00:00.000Z',
    endTime: '2026-05-05T10:00:00.000Z',
  });
  expect(hoursOn(DAY, '08:00', null)).toBeNull();
});

test('no hours lie in the one that is left out when clocks go forward', () => {
  // In New York the clocks skip from 2:00 to 3:00 on 10 March 2024, so 02:30 does not exist there.
  // A day later the same times are 45 minutes.
  const on = (day: string) => hoursOn(day as CalendarDay, '02:30', '03:15', 'America/New_York');
  expect([on('2024-03-10'), on('2024-03-11')?.endTime]).toEqual([null, '2024-03-11T07:15:00.000Z']);
});

// Without decimals the amount stays a number and is not rounded.
test('a number is sent with the decimals of its time code', () => {
  expect([numericAmount(3.14159, 2), numericAmount(3, 2), numericAmount(3.14159, 0)]).toEqual([
    '3.14',
    '3.00',
    3.14159,
  ]);
});

test('a company’s kinds of punches are offered in their own order; a plain punch is none of them', () => {
  const allowed = ['PUNCH', 'TRANSFER', 'CHECK_IN'].map((punchType) => ({ punchType }));
  expect([availablePunches(allowed), availablePunches(null)]).toEqual([['CHECK_IN', 'TRANSFER'], []]);
});

test('a punch is made on its day; without a time only today, and now', () => {
  // It is 11:00 on 4 May in New York, which makes that the only day on which a punch may lack a
  // time.
  vi.useFakeTimers({ now: new Date('2026-05-04T15:00:00Z') });
  const timeZone = 'America/New_York';
  const at = (time: string | null, date: string, before: string | null = null) =>
    momentOfPunch({ time, date, before: before as Instant | null, timeZone });
  // A new punch takes only the time from the picker and the day from its date.
  expect(at('2026-05-04T07:30:00-04:00', '2026-05-01')).toBe('2026-05-01T11:30:00.000Z');
  expect(at('2026-05-02T00:15:00-04:00', '2026-05-01', '2026-05-02T04:00:00.000Z')).toBe('2026-05-02T04:15:00.000Z');
  // over midnight, and back; 12 hours are a slip, and no other day
  expect(at('2026-05-01T00:00:00-04:00', '2026-05-01', '2026-05-02T03:56:00.000Z')).toBe('2026-05-02T04:00:00.000Z');
  // From 0:03 to 23:55 are eight minutes back, so the punch moves to 1 May although the picker
  // says the 2nd.
  expect(at('2026-05-02T23:55:00-04:00', '2026-05-01', '2026-05-02T04:03:00.000Z')).toBe('2026-05-02T03:55:00.000Z');
  // The punch was at 20:00, and 08:00 is more than six hours away on each day tried, so the picked
  // text is taken as it stands.
  expect(at('2026-05-01T08:00:00-04:00', '2026-05-01', '2026-05-02T00:00:00.000Z')).toBe('2026-05-01T12:00:00.000Z');
  // that hour comes twice
  expect(at('2026-11-01T01:30:00-05:00', '2026-11-01', '2026-11-01T05:30:00.000Z')).toBe('2026-11-01T06:30:00.000Z');
  expect([at(null, '2026-05-04'), at(null, '2026-05-01')]).toEqual(['2026-05-04T15:00:00.000Z', null]);
});

test('a transfer goes to what was entered, then to what the punch had, then to what is usual', () => {
  const choice = (code: string) => ({ id: code, code });
  const primaryChoices = {
    JOB: [choice('J1')],
    SITE: [choice('S1')],
    LINE: [choice('L1')],
    TIME_CODE: [choice('REG')],
  };
  const before = { SITE: 'S2', LINE: 'L2' };
  // The usual time code is left out, and an entered null is sent as an empty text instead of
  // falling back.
  expect(laborMetricsOfPunch({ primaryChoices, before, entered: { LINE: choice('L3'), LOT: null } })).toEqual({
    JOB: 'J1',
    SITE: 'S2',
    LINE: 'L3',
    LOT: '',
  });
});
