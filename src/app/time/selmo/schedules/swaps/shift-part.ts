import { addDays } from '../../../../core/dates/calendar-day';
import { toLocalText } from '../../../../core/dates/clock-time';
import { CalendarDay, ClockTime } from '../../../../core/dates/time-kinds';
import { SelmoShift } from '../selmo-schedule.model';
import { wallClockOf, wallDayOf } from '../selmo-shift';

type MaybeWallTime = SelmoShift['startTime'];
export const SHIFT_SIDES = ['start', 'end'] as const;
export type ShiftSide = (typeof SHIFT_SIDES)[number];

export interface ChosenTime {
  readonly day: CalendarDay;
  readonly time: ClockTime;
  /** The key of what is wrong with it. */
  readonly error: string | null;
}
/** What is swapped of a shift: all of it, or less. */
export type ShiftPart = Readonly<Record<ShiftSide, ChosenTime>>;
/** The same for others, as the clock on the wall shows it: "2024-05-01T09:00:00". */
export type SwapTime = Readonly<Record<ShiftSide, string>>;

export const END_TIME_NOT_LATER = 'selmo.pto.request_end_time_not_later';
const OUTSIDE: Readonly<Record<ShiftSide, string>> = {
  start: 'selmo.schedule.shift_start_time_error',
  end: 'selmo.schedule.shift_end_time_error',
};

const textOf = ({ day, time }: Pick<ChosenTime, 'day' | 'time'>): string => toLocalText(day, time);
export const swapTimeOf = ({ start, end }: ShiftPart): SwapTime => ({ start: textOf(start), end: textOf(end) });
export const isWrong = ({ start, end }: ShiftPart): boolean => !!start.error || !!end.error;

/** Shifts know no seconds. */
const minuteOf = (time: MaybeWallTime): ClockTime | null =>
  (wallClockOf(time)?.slice(0, 5) ?? null) as ClockTime | null;
/** What a clock and a calendar on the wall show: "2024-05-01T09:00:00". */
export function wallTextOf(time: MaybeWallTime): string | null {
  const [day, clock] = [wallDayOf(time), minuteOf(time)];
  return day && clock && toLocalText(day, clock);
}

/** Null for what nobody can swap: an absence, or a shift without times. */
export function wholeShift({ startTime, endTime, ltaDetail }: SelmoShift): ShiftPart | null {
  const read = (wall: MaybeWallTime): ChosenTime | null => {
    const [day, time] = [wallDayOf(wall), minuteOf(wall)];
    return day && time && { day, time, error: null };
  };
  const [start, end] = [read(startTime), read(endTime)];
  return ltaDetail || !start || !end ? null : { start, end };
}

/**
 * The user has chosen another time. A clock alone doesn't tell the day: a shift that goes past midnight can begin on its
 * second day, and end on its first.
 */
export function changeTime(whole: ShiftPart, part: ShiftPart, side: ShiftSide, time: ClockTime): ShiftPart {
  const { day: ownDay } = whole[side];
  const days = [ownDay, addDays(ownDay, side === 'start' ? 1 : -1)];
  const { start: first, end: last } = swapTimeOf(whole);
  const day = days.find((one) => first <= toLocalText(one, time) && toLocalText(one, time) <= last);
  if (!day) return { ...part, [side]: { ...part[side], time, error: OUTSIDE[side] } };

  const next: ShiftPart = { ...part, [side]: { day, time, error: null } };
  const { start, end } = swapTimeOf(next);
  // the message stands where the user has just been, and goes as soon as the order is right
  if (start >= end) return { ...next, [side]: { ...next[side], error: END_TIME_NOT_LATER } };
  const other = side === 'start' ? 'end' : 'start';
  return next[other].error === END_TIME_NOT_LATER ? { ...next, [other]: { ...next[other], error: null } } : next;
}
