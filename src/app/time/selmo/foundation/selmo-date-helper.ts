import { Injectable } from '@angular/core';
import dayjs, { Dayjs } from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import { Weekday, weekOf } from '../../../core/dates/calendar-day';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { SelmoUserLocale } from './selmo-records';

dayjs.extend(utc);
dayjs.extend(timezone);
dayjs.extend(customParseFormat);

export type SelmoDate = Dayjs | Date | number | string;

/** How the server reads and writes dates. */
export const FORMATS = {
  ISO_DATE: 'YYYY-MM-DD',
  ISO_DATE_TIME: 'YYYY-MM-DD[T]HH:mm:ss.SSS',
  ISO_DATE_TIME_HOURS: 'YYYY-MM-DD[T]HH:[00]:[00]',
  ISO_DATE_TIME_MINUTES: 'YYYY-MM-DD[T]HH:mm:[00]',
  ISO_DATE_TIME_SECONDS: 'YYYY-MM-DD[T]HH:mm:ss',
  ISO_DATE_TIME_ZONE: 'YYYY-MM-DD[T]HH:mm:[00]Z',
  API_DATE_FORMAT: 'YYYY-MM-DD[T]HH:[00]:[00]',
  WORK_DATE_FORMAT: 'YYYYMMDD 000000',
  DATE_TIME_FORMAT: 'YYYYMMDD HHmmss',
} as const;
const REG_TIME = 'h:mm A';
const REG_TIME_NO_MERIDIEM = 'h:mm';
const MILITARY_TIME = 'H:mm';

/** Between the device's time and the server's, which writes what clocks on the wall show as if Greenwich told it. */
@Injectable({ providedIn: 'root' })
export class SelmoDateHelper {
  /** The midnights of the first and the last day of the week, in milliseconds. */
  getWeekRange(firstDay: Weekday, now: SelmoDate = Date.now()): { start: number; end: number } {
    const { start, end } = weekOf(this.toIsoDateString(now) as CalendarDay, firstDay);
    return { start: dayjs(start).valueOf(), end: dayjs(end).valueOf() };
  }

  toApiDateFormat(value: SelmoDate): string {
    return this.toDateFormat(value, FORMATS.API_DATE_FORMAT);
  }
  toDateParamFormat(value: SelmoDate): string {
    return this.toDateFormat(value, FORMATS.WORK_DATE_FORMAT);
  }
  toDateTimeParamFormat(value: SelmoDate): string {
    return this.toDateFormat(value, FORMATS.DATE_TIME_FORMAT);
  }
  toDateFormat(value: SelmoDate, pattern: string, isUtc = false): string {
    return (isUtc ? dayjs.utc(value) : dayjs(value)).format(pattern);
  }
  toIsoDateString(value: SelmoDate = Date.now(), isUtc = false): string {
    return this.toDateFormat(value, FORMATS.ISO_DATE, isUtc);
  }
  toIsoDateTimeString(value: SelmoDate | null | undefined, precision?: string): string | null {
    return this.toDateTimeValue(value)?.format(this.getIsoDateTimeFormat(precision)) ?? null;
  }

  /** Null for what is no date. */
  toDateTimeValue(value: SelmoDate | null | undefined, reparse = false, pattern?: string, zone?: string): Dayjs | null {
    if (value === null || value === undefined || value === '') return null;
    if (dayjs.isDayjs(value) && !reparse && !zone) return value;
    const parsed = dayjs(value, pattern);
    const moment = zone && parsed.isValid() ? parsed.tz(zone) : parsed;
    return moment.isValid() ? moment : null;
  }

  getIsoDateTimeFormat(precision?: string): string | undefined {
    const name = precision ? `ISO_DATE_TIME_${precision.toUpperCase()}` : 'ISO_DATE_TIME';
    return (FORMATS as Readonly<Record<string, string>>)[name];
  }

  formatTime(
    userLocale: Pick<SelmoUserLocale, 'time12h'> | null | undefined,
    value: SelmoDate | null | undefined,
    withMeridiem = true,
  ): string {
    const pattern = userLocale?.time12h ? (withMeridiem ? REG_TIME : REG_TIME_NO_MERIDIEM) : MILITARY_TIME;
    return this.toDateTimeValue(value)?.format(pattern) ?? '';
  }

  /** 14:00 in Greenwich becomes 14:00 here. */
  toLocalZoneFromUtc(value: SelmoDate): Dayjs {
    return dayjs(dayjs.utc(value).format(FORMATS.ISO_DATE_TIME));
  }
}
