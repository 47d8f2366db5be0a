import { expect, test } from 'vitest';
import { clockAt, minutesInto, parseClock, toLocalText, turnClock } from './clock-time';
import { CalendarDay } from './time-kinds';

test.each([
  ['9:30', '09:30'],
  ['0930', '09:30'],
  ['09:30:00.000', '09:30'],
  ['09:30:15', '09:30:15'],
  ['2024-05-01T22:15:00Z', '22:15'],
  ['2024-05-01', null],
  ['24:00', null],
  ['9:75', null],
  ['', null],
])('%s is %s on the clock', (text, time) => {
  expect(parseClock(text)).toBe(time);
});

test('the clock turns on past midnight, both ways', () => {
  const evening = parseClock('23:30')!;
  expect([turnClock(evening, 45), turnClock(evening, -1440), turnClock(clockAt(0), -0.5)]).toEqual([
    '00:15',
    '23:30',
    '23:59:30',
  ]);
  expect(minutesInto(parseClock('01:30:30')!)).toBe(90.5);
  expect(toLocalText('2024-05-01' as CalendarDay, evening)).toBe('2024-05-01T23:30:00');
});
