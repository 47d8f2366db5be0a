import { expect, test } from 'vitest';
import { parseDay } from './calendar-day';
import { parseClock } from './clock-time';
import { clockTimeAt, dayAt, instantAt, minutesBetween, parseInstant, toOffsetText } from './instant';

const NEW_YORK = 'America/New_York';

test.each([
  ['2024-05-01T09:30:00-04:00', '2024-05-01T13:30:00.000Z'],
  ['2024-05-01T09:30+0530', '2024-05-01T04:00:00.000Z'],
  ['2024-05-01T09:30:00.1234567Z', '2024-05-01T09:30:00.123Z'],
  [Date.UTC(2024, 4, 1), '2024-05-01T00:00:00.000Z'],
  // nobody says where
  ['2024-05-01T09:30:00', null],
  ['2024-05-01', null],
  [Number.NaN, null],
  [null, null],
])('%s is the moment %s', (value, instant) => {
  expect(parseInstant(value)).toBe(instant);
});

test.each([
  ['2024-07-01 09:30', NEW_YORK, '2024-07-01T13:30:00.000Z', '2024-07-01T09:30:00-04:00'],
  ['2024-07-01 09:30', 'Asia/Kolkata', '2024-07-01T04:00:00.000Z', '2024-07-01T09:30:00+05:30'],
  ['2024-07-01 00:00', 'UTC', '2024-07-01T00:00:00.000Z', '2024-07-01T00:00:00+00:00'],
  // the clocks are put forward: half past two never comes
  ['2024-03-10 02:30', NEW_YORK, '2024-03-10T07:30:00.000Z', '2024-03-10T03:30:00-04:00'],
  ['2024-03-10 03:00', NEW_YORK, '2024-03-10T07:00:00.000Z', '2024-03-10T03:00:00-04:00'],
  // and back: half past one comes twice
  ['2024-11-03 01:30', NEW_YORK, '2024-11-03T05:30:00.000Z', '2024-11-03T01:30:00-04:00'],
  ['2024-04-07 02:30', 'Australia/Sydney', '2024-04-06T15:30:00.000Z', '2024-04-07T02:30:00+11:00'],
])('%s in %s', (written, zone, moment, withOffset) => {
  const [day, time] = written.split(' ');
  const instant = instantAt(parseDay(day)!, parseClock(time)!, zone);
  expect(instant).toBe(moment);
  expect(toOffsetText(instant, zone)).toBe(withOffset);
});

test('without a zone the device’s own counts, and also for one that the device has never heard of', () => {
  const [day, time] = [parseDay('2024-07-01')!, parseClock('09:30')!];
  const instant = instantAt(day, time);
  expect(new Date(instant)).toEqual(new Date(2024, 6, 1, 9, 30));
  expect([dayAt(instant), clockTimeAt(instant)]).toEqual([day, time]);
  expect(instantAt(day, time, 'America/Newly_Founded')).toBe(instant);
});

test('what lies between two moments is real time, also while the clocks change', () => {
  const before = instantAt(parseDay('2024-03-10')!, parseClock('01:30')!, NEW_YORK);
  const after = instantAt(parseDay('2024-03-10')!, parseClock('03:30')!, NEW_YORK);
  expect(minutesBetween(after, before)).toBe(-60);
});
