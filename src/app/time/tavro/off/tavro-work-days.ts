import { daysOf, weekdayOf } from '../../../core/dates/calendar-day';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { roundHalfUp } from '../../../core/numbers/rounding';
import {
  TavroRequest,
  TavroRequestBody,
  TavroRequestDay,
  daysToHours,
  fromTavroDate,
  toTavroDate,
} from './tavro-time-off.model';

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

const rowsOn = ({ requestDetails }: Pick<RequestDays, 'requestDetails'>, date: string): readonly TavroRequestDay[] =>
  requestDetails?.filter((row) => toTavroDate(fromTavroDate(row.date) as CalendarDay) === date) ?? [];
const sumOf = (rows: readonly TavroRequestDay[]): number =>
  rows.reduce((sum, { requestedHours }) => sum + requestedHours, 0);

/** In all: one date may hold several kinds of time off. */
export const requestedOn = (request: RequestDays, date: CalendarDay): number =>
  sumOf(rowsOn(request, toTavroDate(date)));

/**
 * The form knows one kind of time off, but a request that was made elsewhere may hold several. They stay, except on a date
 * that holds more than one and gets other hours: nobody knows which of them are meant.
 */
export function withStoredKinds(
  days: TavroRequestBody['requestDetails'],
  request: Pick<RequestDays, 'requestDetails'>,
): TavroRequestBody['requestDetails'] {
  const kinds = new Set(request.requestDetails?.map(({ requestType }) => requestType?.description));
  if (kinds.size < 2) return days;
  return days.flatMap((day) => {
    const rows = rowsOn(request, day.date);
    if (rows.length === 1) return { ...rows[0], ...day };
    const isUnchanged = roundHalfUp(sumOf(rows), 4) === roundHalfUp(day.requestedHours, 4);
    return isUnchanged ? rows.map((row) => ({ ...row, date: day.date })) : day;
  });
}

/** Whether the request was made for less than whole days, or leaves out some. Weekends are as they were asked for. */
export const isPartial = (request: RequestDays, dayHours: number): boolean =>
  workDaysOf(request.fromDate, request.toDate, false).some(
    ({ date, isWeekend }) => !isWeekend && requestedOn(request, date) !== dayHours,
  );
