import { AbstractControl, ValidationErrors } from '@angular/forms';
import { addDays } from '../../../core/dates/calendar-day';
import { minutesInto, parseClock } from '../../../core/dates/clock-time';
import { instantAt, toMillis } from '../../../core/dates/instant';
import { CalendarDay, ClockTime } from '../../../core/dates/time-kinds';

/** What the clock on the wall shows, in milliseconds as the server writes it: as if Greenwich had told it. */
export const wallMillis = (day: CalendarDay, time: ClockTime): number => toMillis(instantAt(day, time, 'UTC'));

/** Pickers write the hour that they show, in whatever zone. */
export const pickedTime = (value: string | null | undefined): ClockTime | null => parseClock(value);

/** Both times or neither: one alone says nothing. */
export const needsOther =
  (other: string) =>
  (control: AbstractControl<string | null>): ValidationErrors | null =>
    !control.value && control.parent?.get(other)?.value ? { required: true } : null;

/** An end before the start is of the next day. */
export function wallSpan(
  day: CalendarDay,
  start: ClockTime | null,
  end: ClockTime | null,
): { readonly start: number | null; readonly end: number | null } {
  const endDay = start && end && end < start ? addDays(day, 1) : day;
  return { start: start && wallMillis(day, start), end: end && wallMillis(endDay, end) };
}

/** From one time of day to the next one that the clock shows so. */
export const minutesFromTo = (start: ClockTime, end: ClockTime): number =>
  (minutesInto(end) - minutesInto(start) + 24 * 60) % (24 * 60);
