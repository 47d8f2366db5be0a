import { describe, expect, test } from 'vitest';
import { parseClock } from '../../../../core/dates/clock-time';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { SelmoShift } from '../selmo-schedule.model';
import { SelmoShiftSwap } from '../selmo-shift-swap.model';
import { compareDays } from './compared-days';
import { END_TIME_NOT_LATER, ShiftSide, changeTime, swapTimeOf, wholeShift } from './shift-part';
import { initialsOf, toDecision } from './shift-swap-review';

const utc = (text: string): number => Date.parse(`${text}Z`);
const shiftAt = (start: string, end: string, workDate = start.slice(0, 10)): SelmoShift => ({
  workDate: utc(`${workDate}T00:00`),
  startTime: utc(start),
  endTime: utc(end),
});
const DAY_SHIFT = shiftAt('2024-03-05T09:00', '2024-03-05T17:00');
const NIGHT_SHIFT = shiftAt('2024-03-05T22:00', '2024-03-06T06:00');

describe('the part of a shift that is swapped', () => {
  /** "start 13:00": what the user chooses, one after the other. */
  function choose(shift: SelmoShift, ...choices: readonly string[]) {
    const whole = wholeShift(shift)!;
    const part = choices.reduce((before, choice) => {
      const [side, time] = choice.split(' ');
      return changeTime(whole, before, side as ShiftSide, parseClock(time)!);
    }, whole);
    return [swapTimeOf(part).start.slice(0, 16), swapTimeOf(part).end.slice(0, 16), part.start.error, part.end.error];
  }
  const NO_START = 'selmo.schedule.shift_start_time_error';
  const NO_END = 'selmo.schedule.shift_end_time_error';

  test.each([
    ['nothing', [], ['2024-03-05T22:00', '2024-03-06T06:00', null, null]],
    ['a start after midnight', ['start 01:00'], ['2024-03-06T01:00', '2024-03-06T06:00', null, null]],
    ['and back', ['start 01:00', 'start 23:00'], ['2024-03-05T23:00', '2024-03-06T06:00', null, null]],
    ['an end before midnight', ['end 23:30'], ['2024-03-05T22:00', '2024-03-05T23:30', null, null]],
    ['a start outside', ['start 12:00'], ['2024-03-05T12:00', '2024-03-06T06:00', NO_START, null]],
  ])('of a night shift: %s', (_, choices, expected) => expect(choose(NIGHT_SHIFT, ...choices)).toEqual(expected));

  test.each([
    ['an end outside', ['end 08:00'], [null, NO_END]],
    ['no time at all', ['start 12:00', 'end 12:00'], [null, END_TIME_NOT_LATER]],
    ['the wrong order, told where the user was last', ['end 12:00', 'start 13:00'], [END_TIME_NOT_LATER, null]],
    ['the order put right on the other side', ['end 12:00', 'start 13:00', 'end 14:00'], [null, null]],
    ['what is outside stays so', ['start 08:00', 'end 14:00'], [NO_START, null]],
  ])('of a day shift: %s', (_, choices, expected) => expect(choose(DAY_SHIFT, ...choices).slice(2)).toEqual(expected));

  test('an absence can’t be swapped', () => {
    expect(wholeShift({ ...DAY_SHIFT, ltaDetail: { timeCode: 'SICK' } })).toBeNull();
    expect(wholeShift({ workDate: DAY_SHIFT.workDate, absent: true })).toBeNull();
  });
});

describe('two schedules side by side', () => {
  const day = '2024-03-05' as CalendarDay;
  const timeOf = (start: string, end: string) => ({ start: `${start}:00`, end: `${end}:00` });
  const nothing = { schedule: [], chosen: null };
  const whole = timeOf('2024-03-05T09:00', '2024-03-05T17:00');

  test('five weeks, whatever the clocks do meanwhile', () => {
    const days = compareDays(day, nothing, nothing);
    expect([days[0]?.date, days[14]?.date, days[34]?.date, days.length]).toEqual([
      '2024-02-20',
      '2024-03-05',
      '2024-03-25',
      35,
    ]);
    expect(days[0]?.rows).toEqual([0]);
  });

  test('a whole shift is marked itself, of a part the times stand above it', () => {
    const left = { schedule: [DAY_SHIFT], chosen: whole };
    const part = timeOf('2024-03-05T12:00', '2024-03-05T17:00');
    const [marked] = compareDays(day, left, nothing).slice(14);
    expect([marked?.left.shifts[0]?.isChosen, marked?.left.part]).toEqual([true, null]);
    const [above] = compareDays(day, { ...left, chosen: part }, nothing).slice(14);
    expect([above?.left.shifts[0]?.isChosen, above?.left.part]).toEqual([false, part]);
  });

  test('what is swapped after midnight belongs to the day of its shift', () => {
    const chosen = timeOf('2024-03-06T01:00', '2024-03-06T06:00');
    const days = compareDays('2024-03-06' as CalendarDay, { schedule: [NIGHT_SHIFT], chosen }, nothing);
    expect(days.filter(({ left }) => left.isChosen).map(({ date }) => date)).toEqual(['2024-03-05']);
  });

  test('a day has a row for each shift of either side', () => {
    const three = { schedule: [DAY_SHIFT, NIGHT_SHIFT, DAY_SHIFT], chosen: whole };
    const [shown] = compareDays(day, three, { schedule: [DAY_SHIFT], chosen: null }).slice(14);
    expect([shown?.rows, shown?.right.shifts.length, shown?.right.isChosen]).toEqual([[0, 1, 2], 1, false]);
  });
});

describe('a decision', () => {
  const late = { affectedDate: utc('2024-03-05T00:00'), startTime: utc('2024-03-05T23:30'), endTime: 0 };
  const swap: SelmoShiftSwap = {
    busObjId: 7,
    busObjStatusId: 0,
    type: 2,
    requester: { name: 'OKAFORD', fullname: 'Okafor, Daniel' },
    substitute: { id: '2', name: 'NAIRP', fullname: 'Nair, Priya' },
    myShift: late,
    otherShift: { ...late, startTime: utc('2024-03-05T00:15') },
    workflowNode: { nodeId: 3, branches: [] },
  };

  test('names both shifts by the clock on the wall', () => {
    expect(toDecision(swap, 'OK', '')).toEqual({
      busobjId: 7,
      nodeId: 3,
      branch: 'OK',
      comments: null,
      dateAffected: '2024-03-05T00:00:00',
      startTime: '2024-03-05T23:30:00',
      substituteDateAffected: '2024-03-05T00:00:00',
      substituteStartTime: '2024-03-05T00:15:00',
    });
  });
  test('on a shift that is given away names that one only', () => {
    const given = toDecision({ ...swap, type: 1, otherShift: null }, 'OK', 'Fine.');
    expect(given).not.toHaveProperty('substituteStartTime');
    expect(given.comments).toBe('Fine.');
  });
  test.each([
    ['Okafor, Daniel', 'OD'],
    ['Prince', 'Pr'],
  ])('initials of %s', (name, initials) => expect(initialsOf(name)).toBe(initials));
});
