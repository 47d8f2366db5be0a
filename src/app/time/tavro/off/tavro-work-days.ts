import { daysOf, weekdayOf } from '../../../core/dates/calendar-day';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { roundHalfUp } from '../../../core/numbers/rounding';
import { TavroRequest, TavroRequestBody, daysToHours, toTavroDate } from './tavro-time-off.model';

export const WORK_DAY_ID_PREFIX = 'workDay';
/** A range that nobody means: the form would draw a field for each of its days. */
export const MOST_DAYS = 366;
const FRIDAY = 5;

export interface WorkDay {
  readonly id: string;
  readonly date: CalendarDay;
  readonly isWeekend: boolean;
  /** Its amount follows from the kind of day. */
  readonly isReadonly: boolean;
}

/** The days of a request. Whole days count as the company's working day, at weekends nobody needs time off. */
export const workDaysOf = (start: CalendarDay, end: CalendarDay, isPartial: boolean): readonly WorkDay[] =>
  daysOf({ start, end })
    .slice(0, MOST_DAYS)
    .map((date, index) => {
      const isWeekend = start !== end && weekdayOf(date) > FRIDAY;
      return { id: `${WORK_DAY_ID_PREFIX}${index}`, date, isWeekend, isReadonly: isWeekend || !isPartial };
    });

/** Amounts are those of the fields: days when `dayHours` is given, else hours. */
export function toRequestDetails(
  days: readonly WorkDay[],
  amounts: Readonly<Record<string, number | null>>,
  dayHours?: number,
): TavroRequestBody['requestDetails'] {
  return days
    .map(({ id, date }) => ({
      date: toTavroDate(date),
      // 7.75 hours are no even part of a day: what comes back must be the same
      requestedHours: dayHours ? roundHalfUp(daysToHours(amounts[id] ?? 0, dayHours), 4) : (amounts[id] ?? 0),
    }))
    .filter(({ requestedHours }) => requestedHours > 0);
}

type RequestDays = Pick<TavroRequest, 'requestDetails' | 'fromDate' | 'toDate'>;

export const requestedOn = ({ requestDetails }: RequestDays, date: CalendarDay): number | undefined =>
  requestDetails?.find((day) => day.date.includes(date) || day.date === toTavroDate(date))?.requestedHours;

/** Whether the request was made for less than whole days, or leaves out some. Weekends are as they were asked for. */
export const isPartial = (request: RequestDays, dayHours: number): boolean =>
  workDaysOf(request.fromDate, request.toDate, false).some(
    ({ date, isWeekend }) => !isWeekend && requestedOn(request, date) !== dayHours,
  );
