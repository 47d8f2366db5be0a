import { addDays, parseDay } from '../../../core/dates/calendar-day';
import { minutesInto, parseClock, toLocalText } from '../../../core/dates/clock-time';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { roundHalfUp } from '../../../core/numbers/rounding';
import { hoursAndMinutes } from './manual-amount';
import { WfmTimeOffUnit } from './time-off';
import { PartialDay, WfmTimeOffRequest } from './toa.model';

/** Written hours: no zone turns them. An end before the start lies on the next day. */
export function partialDayOf(day: CalendarDay, startTime: string, endTime: string): PartialDay | null {
  const [start, end] = [parseClock(startTime), parseClock(endTime)];
  if (!start || !end) return null;
  const minutes = minutesInto(end) - minutesInto(start);
  const endDay = minutes >= 0 ? day : addDays(day, 1);
  return {
    startDateTime: toLocalText(day, start),
    endDateTime: toLocalText(endDay, end),
    value: (minutes >= 0 ? minutes : minutes + 1440) / 60,
  };
}

/** Times that nobody has changed stay as they were written, with their hours: a break may have been left out of these. */
export function correctedPart(
  typed: PartialDay | null,
  request: Pick<WfmTimeOffRequest, 'startDate' | 'partialDay'> | null | undefined,
): PartialDay | null {
  const [day, written] = [parseDay(request?.startDate), request?.partialDay];
  const known = day && written && partialDayOf(day, written.startDateTime ?? '', written.endDateTime ?? '');
  return known && JSON.stringify(known) === JSON.stringify(typed) ? written : typed;
}

/** "1.5 days", "1 h 30 m": the duration that the server has worked out. */
export function accrualDurationFilter(
  value: number | null | undefined,
  unit: string,
  translate: (key: string) => string,
): string {
  if (unit === WfmTimeOffUnit.DAYS) {
    const isOne = value === 1 || value === -1;
    const key = `wfm.toa.page.timeOff.timeOffRequest.duration.${isOne ? 'day' : 'days'}`;
    return `${roundHalfUp(value ?? 0, 3)} ${translate(key)}`;
  }
  if (!value) return '0 h';
  const { hours, minutes } = hoursAndMinutes(value);
  return `${hours === 0 ? '' : `${hours} h `}${minutes === 0 ? '' : `${minutes} m`}`;
}
