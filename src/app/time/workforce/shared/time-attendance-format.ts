import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { addDays, parseDay } from '../../../core/dates/calendar-day';
import { minutesInto, parseClock } from '../../../core/dates/clock-time';
import { formatDate, formatTime, toDay } from '../../../core/dates/date-format';
import { clockTimeAt, parseInstant, today } from '../../../core/dates/instant';
import { CalendarDay, ClockTime } from '../../../core/dates/time-kinds';
import { formatDecimal } from '../../../core/numbers/number-formatter';
import { roundHalfUp } from '../../../core/numbers/rounding';
import {
  LABOR_METRIC_VALUE_KEYS,
  LaborMetric,
  LaborMetricChoice,
  displayLaborMetricChoice,
} from './domain/labor-metrics';
import { isPunchField, punchNameKey } from './domain/punches';
import { WFM_HOURS_DECIMALS, WfmCurrencyFormat, WfmDurationDisplayOption, WfmProductArea } from './domain/timesheets';
import { WEEKDAY_KEYS } from './domain/weekdays';
import {
  EmploymentStatusPeriod,
  TimesheetDays,
  TimesheetIssue,
  TimesheetIssueType,
} from '../timesheets/timesheets-api.service';

interface KeyValue {
  readonly key: string;
  readonly value: string;
}

const CURRENCIES: Readonly<Record<WfmCurrencyFormat, readonly [string, number, string, string, string]>> = {
  // before, decimals, between thousands, before the decimals, behind
  US: ['$ ', 2, ',', '.', ''],
  CAEN: ['$ ', 2, ' ', '.', ''],
  CAFR: ['', 2, ' ', ',', ' $'],
  JP: ['¥ ', 0, ',', ',', ''],
};
const LABOR_METRIC_TITLES: Readonly<Record<string, string>> = {
  JOB: 'wfm.ta.page.manager.team.filters.job',
  LOCATION: 'wfm.ta.page.manager.team.filters.location',
  ORGLVL4: 'wfm.ta.domain.orgLevel4.entity',
  ORGLVL3: 'wfm.ta.domain.orgLevel3.entity',
  ORGLVL2: 'wfm.ta.domain.orgLevel2.entity',
  ORGLVL1: 'wfm.ta.domain.orgLevel1.entity',
  PROJECT: 'wfm.ta.domain.employee.job.project',
  SHIFT: 'wfm.ta.domain.employee.job.shift',
};
const EMPLOYMENT_STATUS: Readonly<Record<string, string>> = {
  LEAVE_OF_ABSENCE: 'wfm.ta.domain.employmentStatus.value.leaveOfAbsence',
  SUSPENDED: 'wfm.ta.domain.employmentStatus.value.suspended',
  ON_STRIKE: 'wfm.ta.domain.employmentStatus.value.onStrike',
  TERMINATED: 'wfm.ta.domain.employmentStatus.value.terminated',
  RELEASED: 'wfm.ta.domain.employmentStatus.value.released',
};
const own = (table: Readonly<Record<string, string>>, key: string): string | null =>
  Object.hasOwn(table, key) ? (table[key] ?? null) : null;

/** "9:05 pm" */
function toTwelveHours(time: ClockTime): string {
  const minutes = Math.floor(minutesInto(time));
  const hour = Math.floor(minutes / 60);
  return `${hour % 12 || 12}:${String(minutes % 60).padStart(2, '0')} ${hour < 12 ? 'am' : 'pm'}`;
}

/** Without a zone a time is read as it is written. */
const dayOf = (value: string, timeZone?: string): CalendarDay | null =>
  timeZone ? toDay(value, timeZone) : parseDay(value);

/** What the workforce product's values are called, and how they are written. */
@Injectable({ providedIn: 'root' })
export class TimeAttendanceFormat {
  private readonly texts = inject(TranslocoService);

  getHourMinutesForTotalMinutes(
    totalMinutes: number,
    displayType: string = WfmDurationDisplayOption.HOURS_AND_MINUTES,
  ): string {
    if (displayType === (WfmDurationDisplayOption.HOURS_AND_MINUTES as string)) {
      return `${Math.floor(totalMinutes / 60)}h ${totalMinutes % 60}m`;
    }
    const hours = roundHalfUp(totalMinutes / 60, WFM_HOURS_DECIMALS);
    return `${formatDecimal(hours, this.texts.getActiveLang(), WFM_HOURS_DECIMALS)} ${this.texts.translate('mobile.time.hours')}`;
  }

  currencyFormat(value: number, currency: string): string | null {
    if (!Object.hasOwn(CURRENCIES, currency)) return null;
    const [before, decimals, thousands, point, behind] = CURRENCIES[currency as WfmCurrencyFormat];
    const [whole = '', fraction] = roundHalfUp(value, decimals).toFixed(decimals).split('.');
    const grouped = whole.replace(/\B(?=(\d{3})+$)/g, thousands);
    return `${before}${fraction ? grouped + point + fraction : grouped}${behind}`;
  }

  getPunchType(type: string): string | null {
    return punchNameKey(type);
  }
  isValidPunch(fieldName: string): boolean {
    return isPunchField(fieldName);
  }
  getLaborMetricValueType(valueType: string): string | null {
    return own(LABOR_METRIC_VALUE_KEYS, valueType);
  }

  /** A key, a text, or the code itself: callers translate it once more, which leaves the last two as they are. */
  getTaLaborMetricTitle(code: string, laborMetrics: readonly { readonly laborMetric: LaborMetric }[] = []): string {
    const fixed = own(LABOR_METRIC_TITLES, code);
    if (fixed) return fixed;
    if (laborMetrics.length === 0) return code.includes('domain') ? this.known(`wfm.ta.${code}`) || code : code;
    const nameKey = laborMetrics.find(({ laborMetric }) => laborMetric.code === code)?.laborMetric.nameKey;
    return (nameKey && this.known(`wfm.ta.${nameKey}`)) || code;
  }
  /** The schedule's labor metrics are those of the timesheet. */
  getSchedLaborMetricTitle(code: string): string {
    return this.getTaLaborMetricTitle(code);
  }
  laborMetricDisplayFilter(choice: Pick<LaborMetricChoice, 'code' | 'description'>, displayType?: string | null) {
    return displayLaborMetricChoice(choice, displayType);
  }

  getIssueText({ startTime, endTime, timeZone }: TimesheetIssue): readonly KeyValue[] {
    if (startTime && endTime) return [{ key: 'time', value: this.formatTime(startTime, endTime, timeZone) }];
    const time = startTime || endTime;
    if (!time) return [];
    return [
      { key: 'time', value: this.clock(time, timeZone) },
      { key: 'missingPunch', value: 'wfm.ta.page.manager.timesheet.issues.missingPunch' },
    ];
  }
  /** An issue of a type that nobody has described is called by its type. */
  getIssueLabel(issue: TimesheetIssue, issueTypes: readonly TimesheetIssueType[]): string {
    const nameKey = issueTypes.find(({ code }) => code === issue.type)?.nameKey;
    if (!nameKey) return issue.type;
    const { breakType, breakIdentifier, timeCode, duration } = issue;
    return this.texts.translate(nameKey, {
      breakType: breakType ?? '',
      breakIdentifier: breakIdentifier ?? '',
      timeCode: timeCode?.code ?? '',
      duration: typeof duration === 'number' ? this.getHourMinutesForTotalMinutes(duration) : '',
    });
  }

  /** "10:00 pm - 6:00 am (+1d)" */
  formatTime(start: string, end: string, timeZone?: string): string {
    const [from, to] = [dayOf(start, timeZone), dayOf(end, timeZone)];
    const isNextDay = from && to && addDays(from, 1) === to;
    return `${this.clock(start, timeZone)} - ${this.clock(end, timeZone)}${isNextDay ? ' (+1d)' : ''}`;
  }
  /** The same, seen from another day. */
  formatTimeBasedOffCurrentDate(start: string, end: string, current: string, timeZone?: string): string {
    const day = dayOf(current, timeZone);
    const before = day && addDays(day, -1);
    const [from, to] = [dayOf(start, timeZone), dayOf(end, timeZone)];
    const markOf = (one: CalendarDay | null) => (one === before ? ' (-1d)' : one === day ? '' : ' (+1d)');
    const isOnBoth = from === before || from === day;
    // a range that ends the day before has begun there as well
    const endMark = !isOnBoth || (from === day && to !== day) ? ' (+1d)' : markOf(to);
    return `${this.clock(start, timeZone)}${markOf(from)} - ${this.clock(end, timeZone)}${endMark}`;
  }

  /** "Mon, May 4" */
  getDayDate(date: string, timeZone?: string): string {
    return formatDate(date, this.texts.getActiveLang(), 'EEE, MMM d', timeZone);
  }
  /** The names' keys. The server counts the days of a week from 1, a Sunday. */
  getWeekdays(): readonly string[] {
    return WEEKDAY_KEYS;
  }
  /** "Mon, May 4, 9:00 am - 5:00 pm" */
  formatDateTime(start: string, end: string, timeZone?: string): string {
    return `${this.getDayDate(start, timeZone)}, ${this.formatTime(start, end, timeZone)}`;
  }

  formatISODateTime(value: string | null | undefined): string {
    return parseClock(value)?.slice(0, 5) ?? '';
  }
  /** With two digits and in English, as its readers expect it. */
  convert24HourTo12Hour(time: string): string {
    const clock = parseClock(time);
    return clock ? toTwelveHours(clock).padStart('12:00 am'.length, '0') : '';
  }
  isEndTimeOnNextDay(start: string, end: string): boolean {
    const [from, to] = [parseClock(start), parseClock(end)];
    return from !== null && to !== null && to < from;
  }
  isUntilCurrentDay(date: string): boolean {
    const day = parseDay(date);
    return day !== null && day <= today();
  }

  getEmployeeStatusObj(
    periods: readonly EmploymentStatusPeriod[],
    timesheet: TimesheetDays,
    date: string,
  ): EmploymentStatusPeriod | undefined {
    const days = new Set((timesheet.days ?? []).map((day) => day.date));
    if (!days.has(date)) return undefined;
    const seen = [...days].slice(0, [...days].indexOf(date) + 1);
    let running: EmploymentStatusPeriod = { startDate: '', status: 'ACTIVE' };
    for (const day of seen) {
      running = periods.filter(({ startDate }) => Date.parse(startDate) <= Date.parse(day)).at(-1) ?? running;
    }
    const { startDate, status } = running;
    return { status: this.getEmployeeStatusTranslationString(status), startDate };
  }
  getEmployeeStatusTranslationString(status: string): string {
    const key = own(EMPLOYMENT_STATUS, status);
    return key ? this.texts.translate(key) : '';
  }

  /** What the server itself says of a failure; nothing when it says nothing, or names a text that the app lacks. */
  getErrorMessageTranslated(response: unknown, product: WfmProductArea): string | undefined {
    const { error } = (response ?? {}) as {
      error?: { translationKey?: string | null; arguments?: Readonly<Record<string, string | number>> | null } | null;
    };
    if (!error?.translationKey) return undefined;
    const area = { TOA: 'toa', TA: 'ta', SCHED: 'sched' }[product];
    // some texts also say how a number is written, as their own application understands it
    const values = Object.entries(error.arguments ?? {}).flatMap(([name, value]) => [
      [name, value] as const,
      [`${name} | number`, value] as const,
    ]);
    return this.known(`wfm.${area}.${error.translationKey}`, Object.fromEntries(values));
  }

  /** "9:05 pm" in English, and as the user's language tells it otherwise. */
  clock(value: string, timeZone?: string): string {
    const language = this.texts.getActiveLang();
    if (!language.startsWith('en')) return formatTime(value, language, null, timeZone);
    const moment = timeZone ? parseInstant(value) : null;
    const time = moment ? clockTimeAt(moment, timeZone) : parseClock(value);
    return time ? toTwelveHours(time) : '';
  }

  private known(key: string, values?: Readonly<Record<string, string | number>>): string | undefined {
    const text = this.texts.translate<string>(key, values);
    return text === key ? undefined : text;
  }
}
