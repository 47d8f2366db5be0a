import { MIDNIGHT, parseClock } from '../core/dates/clock-time';
import { toLocalDate } from '../core/dates/date-format';
import { offsetAt, parseInstant } from '../core/dates/instant';

const DAY = 86_400_000;

/** 1 on the last day. An end without a time of day is that day's end: the campaign runs all through it. */
export function daysLeft(end: string): number {
  const isWholeDay = !parseInstant(end) && (parseClock(end) ?? MIDNIGHT) === MIDNIGHT;
  const last = toLocalDate(end);
  if (!last) return 0;
  if (isWholeDay) last.setHours(23, 59, 59, 999);
  // by the clocks on the wall: a day on which they are changed counts as one
  const written = (millis: number) => millis + offsetAt(millis);
  return Math.trunc((written(last.getTime()) - written(Date.now())) / DAY) + 1;
}
