import { Injectable } from '@angular/core';
import { Weekday, addDays, daysBetween, weekOf } from '../../../core/dates/calendar-day';
import { clockTimeAt, dayAt, instantAt, parseInstant, toMillis } from '../../../core/dates/instant';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { ScheduleRange } from './schedule.records';

const DAYS_OF_WEEK = 7;

/** By the calendar of the device: a week has the same hours on both of its ends, also when the clocks are changed. */
function moveDays(millis: number, days: number): number {
  const instant = parseInstant(millis);
  if (!instant) return millis;
  return toMillis(instantAt(addDays(dayAt(instant), days), clockTimeAt(instant))) + (millis % 1000);
}

/** The same week, so many weeks later. */
export const moveWeeks = ({ from, to }: ScheduleRange, weeks: number): ScheduleRange => ({
  from: moveDays(from, weeks * DAYS_OF_WEEK),
  to: moveDays(to, weeks * DAYS_OF_WEEK),
});

/** "2024-05-01", as requests name it. */
export function toScheduleDay(millis: number, timeZone?: string): CalendarDay {
  const instant = parseInstant(millis);
  if (!instant) throw new RangeError(`${millis} is no moment`);
  return dayAt(instant, timeZone);
}

export const daysOf = ({ from, to }: ScheduleRange) => ({ startDate: toScheduleDay(from), endDate: toScheduleDay(to) });

/**
 * A moment by which another team's week is found: today, if the week on show holds it, else its middle. By its first day
 * a week that begins earlier would be the one before, each time anew.
 */
export function dayWithin(range: ScheduleRange | null): number | undefined {
  if (!range) return undefined;
  const { startDate, endDate } = daysOf(range);
  const today = toScheduleDay(Date.now());
  return startDate <= today && today <= endDate
    ? Date.now()
    : moveDays(range.from, Math.floor(daysBetween(startDate, endDate) / 2));
}

@Injectable({ providedIn: 'root' })
export class WfmScheduleDateHelper {
  /** The week around the moment that begins on this weekday (1 is a Monday), at the same time of day. */
  getWeekRange(firstWeekday: Weekday, reference = Date.now()): { readonly start: number; readonly end: number } {
    const day = toScheduleDay(reference);
    const start = moveDays(reference, daysBetween(day, weekOf(day, firstWeekday).start));
    return { start, end: moveDays(start, DAYS_OF_WEEK - 1) };
  }
}
