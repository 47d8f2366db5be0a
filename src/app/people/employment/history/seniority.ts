/*
 * Works out how long someone has been employed on a given day, by counting calendar months and
 * then taking back one that isn't complete.
 */
import { addMonths } from '../../../core/dates/calendar-day';
import { CalendarDay } from '../../../core/dates/time-kinds';

export interface Seniority {
  readonly years: number;
  readonly months: number;
}

/** Whole years and months; none before the first day. */
export function seniorityOn(day: CalendarDay, hired: CalendarDay): Seniority {
  const [year = 0, month = 0] = day.split('-').map(Number);
  const [hiredYear = 0, hiredMonth = 0] = hired.split('-').map(Number);
  const begun = (year - hiredYear) * 12 + month - hiredMonth;
  // From 2020-03-15 to 2024-03-10 begun is 48, but 48 months lead to 2024-03-15, past the day: 47
  // remain, which is 3 years and 11 months.
  const whole = Math.max(0, addMonths(hired, begun) > day ? begun - 1 : begun);
  return { years: Math.floor(whole / 12), months: whole % 12 };
}
