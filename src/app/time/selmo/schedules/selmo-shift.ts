import { DayRange, daysOf } from '../../../core/dates/calendar-day';
import { toDay } from '../../../core/dates/date-format';
import { clockTimeAt, instantAt, minutesBetween, now, parseInstant } from '../../../core/dates/instant';
import { CalendarDay, ClockTime } from '../../../core/dates/time-kinds';
import { SelmoOwnSchedule, SelmoScheduleDay, SelmoShift, SelmoWallTime } from './selmo-schedule.model';

type MaybeTime = SelmoWallTime | null | undefined;

/** What calendars and clocks on the wall show, wherever the device is. */
export const wallDayOf = (time: MaybeTime): CalendarDay | null => toDay(time, 'UTC');
export const wallClockOf = (time: MaybeTime): ClockTime | null => {
  const moment = parseInstant(time);
  return moment && clockTimeAt(moment, 'UTC');
};

export const isOffShift = ({ absent, ltaDetail }: SelmoShift): boolean => !!absent || !!ltaDetail;
/** Of an absence: whether it lasts all day. */
export const isFullDay = (shift: SelmoShift): boolean => isOffShift(shift) && !shift.ltaDetail;
export const offCode = ({ absentTimeCode, ltaDetail }: SelmoShift): string =>
  absentTimeCode ?? ltaDetail?.timeCode ?? '';
/** Whether a sheet could tell more than the row: of an absence mostly nothing is known but its code. */
export const hasDetails = (shift: SelmoShift): boolean => !isFullDay(shift) && !!shift.details?.length;
export const hasMultipleDetails = ({ details }: SelmoShift): boolean => (details?.length ?? 0) > 1;

/** By the device's clock: shifts are at the place where their employee is. */
export function hasStarted({ startTime }: SelmoShift): boolean {
  const [day, time] = [wallDayOf(startTime), wallClockOf(startTime)];
  return !!day && !!time && instantAt(day, time) <= now();
}

export const scheduledMinutes = (shifts: readonly SelmoShift[]): number =>
  shifts.reduce((total, { startTime, endTime }) => {
    const [start, end] = [parseInstant(startTime), parseInstant(endTime)];
    return start && end ? total + minutesBetween(start, end) : total;
  }, 0);

/** Each day of the period, also those without anything. */
export function toScheduleDays(schedule: SelmoOwnSchedule, period: DayRange): SelmoScheduleDay[] {
  const on = (date: CalendarDay) => (entry: { readonly workDate: SelmoWallTime }) => wallDayOf(entry.workDate) === date;
  return daysOf(period).map((date) => ({
    date,
    schedules: schedule.schedules.filter(on(date)),
    billboardShifts: schedule.billboardShifts?.filter(on(date)) ?? [],
    holiday: schedule.holidays?.find(on(date))?.name ?? null,
  }));
}
