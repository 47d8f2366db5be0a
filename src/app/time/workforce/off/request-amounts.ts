import { addDays } from '../../../core/dates/calendar-day';
import { minutesInto, parseClock, toLocalText } from '../../../core/dates/clock-time';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { roundHalfUp } from '../../../core/numbers/rounding';
import { WfmTimeOffUnit } from './time-off';
import { PartialDay } from './toa.model';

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
  const hours = Math.floor(value);
  const minutes = Math.round((value - hours) * 60);
  return `${hours === 0 ? '' : `${hours} h `}${minutes === 0 ? '' : `${minutes} m`}`;
}
