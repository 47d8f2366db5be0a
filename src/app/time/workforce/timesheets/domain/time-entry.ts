import { addDays, parseDay } from '../../../../core/dates/calendar-day';
import { parseClock } from '../../../../core/dates/clock-time';
import { dayAt, instantAt, minutesBetween } from '../../../../core/dates/instant';
import { CalendarDay, Instant } from '../../../../core/dates/time-kinds';
import { roundHalfUp } from '../../../../core/numbers/rounding';
import { MemberOf } from '../../shared/domain/named';
import {
  WfmDurationDisplayOption,
  WfmTimeCodeEntryType,
  WfmTimeCodeValueType,
  WfmTimeEditType,
  WFM_HOURS_DECIMALS,
} from '../../shared/domain/timesheets';

export type TimeEditKind = MemberOf<typeof WfmTimeEditType>;

interface TimeCode {
  readonly code: string;
  readonly timeCodeDataType?: string | null;
  readonly startDate?: string | null;
  readonly endDate?: string | null;
}
type TimeCodeSettings =
  readonly { readonly timeCode: { readonly code: string }; readonly timeCodeEntryType: string }[] | null | undefined;

/** What is asked for with a time code. One that the company says nothing about takes a duration. */
export function timeEditKindOf(timeCode: TimeCode | null, settings: TimeCodeSettings): TimeEditKind | null {
  if (!timeCode) return null;
  if (timeCode.timeCodeDataType === WfmTimeCodeValueType.CURRENCY) return WfmTimeEditType.CURRENCY_EDIT;
  if (timeCode.timeCodeDataType === WfmTimeCodeValueType.NUMERIC) return WfmTimeEditType.NUMERIC_EDIT;
  const setting = settings?.find((one) => one.timeCode.code === timeCode.code);
  return setting?.timeCodeEntryType === WfmTimeCodeEntryType.HOURLY
    ? WfmTimeEditType.HOURLY_TIME_EDIT
    : WfmTimeEditType.DURATION_EDIT;
}

/** Only a time code with both of its days can be out of use. */
export function isOfferedOn(date: string | null, { startDate, endDate }: TimeCode): boolean {
  const [day, start, end] = [parseDay(date), parseDay(startDate), parseDay(endDate)];
  return !day || !start || !end || (start <= day && day <= end);
}

const LONGEST_DAY = 24 * 60;
const HOURS_DIGITS = 4;

export interface TypedDuration {
  readonly durationHour?: number | null;
  readonly durationMinute?: number | null;
  /** In place of both, where a company counts in decimal hours. */
  readonly durationHourMinute?: number | null;
}

/** Null for what can't be the time of one day. */
export function minutesOf(typed: TypedDuration, option: WfmDurationDisplayOption): number | null {
  if (option === WfmDurationDisplayOption.HOURS) {
    const hours = typed.durationHourMinute || 0;
    const isFinerThanCounted = roundHalfUp(hours, HOURS_DIGITS) !== hours;
    // a third of an hour can only be typed as about twenty minutes
    return hours > 0 && hours <= 24 && !isFinerThanCounted ? roundHalfUp(hours * 60, 0) : null;
  }
  const [hours, minutes] = [typed.durationHour || 0, typed.durationMinute || 0];
  const total = hours * 60 + minutes;
  const isWhole = Number.isInteger(hours) && Number.isInteger(minutes);
  return isWhole && total >= 1 && total <= LONGEST_DAY ? total : null;
}

/** As the form for it shows it. */
export function typedDurationOf(minutes: number, option: WfmDurationDisplayOption): TypedDuration {
  return option === WfmDurationDisplayOption.HOURS
    ? { durationHourMinute: roundHalfUp(minutes / 60, WFM_HOURS_DECIMALS) }
    : { durationHour: Math.floor(minutes / 60), durationMinute: minutes % 60 };
}

/** The moment at which the clocks of the day's place show what was picked, whichever day the picker was on. */
export function momentOn(day: CalendarDay, picked: string, zone?: string | null): Instant | null {
  const time = parseClock(picked);
  return time && instantAt(day, time, zone ?? undefined);
}

const SMALL_STEP = 6 * 60;

/**
 * The day of a corrected time that is close to the one before, also over midnight: from 23:56 to 0:00 are four minutes,
 * not a day back. Null where it is far from it.
 */
export function dayNearby(before: Instant, picked: string, zone?: string | null): CalendarDay | null {
  const day = dayAt(before, zone ?? undefined);
  const isNear = (moment: Instant | null) => moment && Math.abs(minutesBetween(before, moment)) <= SMALL_STEP;
  return [-1, 0, 1].map((days) => addDays(day, days)).find((one) => isNear(momentOn(one, picked, zone))) ?? null;
}

/**
 * Null while one of them is missing. What ends before it begins ends on the next day. On the day on which clocks go
 * forward an hour is missing: what was typed there may last no time at all, and is none either.
 */
export function hoursOn(
  day: CalendarDay,
  start: string | null,
  end: string | null,
  zone?: string | null,
): { readonly startTime: Instant; readonly endTime: Instant } | null {
  const [from, to] = [parseClock(start), parseClock(end)];
  if (!from || !to) return null;
  const startTime = momentOn(day, from, zone);
  const endTime = momentOn(to < from ? addDays(day, 1) : day, to, zone);
  return startTime && endTime && startTime < endTime ? { startTime, endTime } : null;
}

/** A text with as many decimals as the time code has, so that none gets lost on the way. */
export const numericAmount = (amount: number, decimalPlaces?: number | null): number | string =>
  decimalPlaces ? roundHalfUp(amount, decimalPlaces).toFixed(decimalPlaces) : amount;

const CURRENCY_UNITS: Readonly<Record<string, string>> = { US: '$', CAEN: '$', CAFR: '$', JP: '¥' };
export const currencyUnitOf = (format: string | null | undefined): string => CURRENCY_UNITS[format ?? ''] ?? '';
