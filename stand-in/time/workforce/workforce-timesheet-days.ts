/*
 * Builds the starting state of an employee's day and derives from it, on demand, the counted
 * lines, the minutes and the issues. periodAround and daysIn give the days of a two-week sheet,
 * freshDay fills each one, and callers then change that Day object in place. linesOf and issuesOf
 * only read a Day and store nothing, so their results follow each change of punches, edits, shift
 * or accepted issues. Calendar days are compared as text with < and >=, which needs the
 * year-month-day form of FIRST_PERIOD.
 */
import { addDays, daysBetween, daysOf, weekdayOf } from '../../../src/app/core/dates/calendar-day';
import { instantAt, minutesBetween } from '../../../src/app/core/dates/instant';
import type { CalendarDay, ClockTime, Instant } from '../../../src/app/core/dates/time-kinds';
import { CHOICES, type Persona } from './workforce-time';

// One timesheet day: what was clocked and typed, and what the company's rules make of it.

export const ZONES: Readonly<Record<string, string>> = { C1: 'America/Los_Angeles', C2: 'America/Toronto' };
const PERIOD = 14;
/**
 * A Monday. Each period starts a multiple of 14 days before or after it, so moving it shifts the
 * bounds of all sheets and the seed of variation.
 */
const FIRST_PERIOD = '2024-01-01' as CalendarDay;

export interface Period {
  readonly startDate: CalendarDay;
  readonly endDate: CalendarDay;
}
/** Two weeks, from Monday on. */
export function periodAround(day: CalendarDay): Period {
  // The remainder takes the sign of the day difference, so PERIOD is added for days before
  // FIRST_PERIOD. 2023-12-31 gives -1, then 13, and the period runs from 2023-12-18 to 2023-12-31.
  // Without it the start would fall after the day itself.
  const into = ((daysBetween(FIRST_PERIOD, day) % PERIOD) + PERIOD) % PERIOD;
  const startDate = addDays(day, -into);
  return { startDate, endDate: addDays(startDate, PERIOD - 1) };
}

export interface Choice {
  readonly id: string;
  readonly code: string;
  readonly description: string;
}
export interface Note {
  readonly id: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly text: string;
}
export interface Edit {
  readonly id: string;
  readonly timeEditType: string;
  readonly timeCode: Choice & Readonly<Record<string, unknown>>;
  readonly startTime?: string | null;
  readonly endTime?: string | null;
  /**
   * In minutes. An edit of money or distance may have none and then adds nothing to the totals.
   */
  readonly duration?: number | null;
  readonly currency?: number | null;
  readonly numeric?: number | null;
  /** Only of a public holiday. */
  readonly holidayEligible?: boolean;
  readonly notes: Note[];
  /**
   * Labor fields such as a location or a job travel along under their own names; linesOf passes
   * them on to the line.
   */
  readonly [labor: string]: unknown;
}
export interface DayPunch {
  readonly id: string;
  readonly type: string;
  readonly timestamp: string;
  readonly timestampRounded: string | null;
  readonly timestampUser: string | null;
  readonly timeZone: string;
  readonly lmMap: Readonly<Record<string, unknown>> | null;
  readonly notes: Note[];
}
export interface Day {
  readonly eeid: string;
  readonly date: CalendarDay;
  /**
   * Replaced or extended in place by the routes, so a Day must be the one shared object and not a
   * copy.
   */
  edits: Edit[];
  punches: DayPunch[];
  /** Clocked, but not counted yet. */
  unprocessed: DayPunch[];
  notes: Note[];
  shift: { readonly startTime: string; readonly endTime: string } | null;
  /** Issues that a manager has accepted as they are. */
  readonly accepted: Set<string>;
  /**
   * Starts at 1. A sheet can be submitted only with the versions that the days have at that
   * moment.
   */
  version: number;
}

/**
 * The rest is spread last, so a code can replace the defaults, as MEAL does with its data type and
 * currency format.
 */
export const timeCode = (
  id: string,
  code: string,
  description: string,
  rest: Readonly<Record<string, unknown>> = {},
) => ({
  id: `time-${id}`,
  code,
  description,
  timeCodeDataType: 'TIME',
  decimalPlaces: null,
  currencyFormat: null,
  numericUnit: null,
  startDate: null,
  endDate: null,
  ...rest,
});
/**
 * The order matters: freshDay and linesOf pick regular hours by position 0 and the public holiday
 * by position 5. Add new codes at the end.
 */
export const TIME_CODES = [
  timeCode('reg', 'REG', 'Regular hours'),
  timeCode('trn', 'TRN', 'Training'),
  timeCode('vac', 'VAC', 'Vacation'),
  timeCode('mea', 'MEAL', 'Meal allowance', { timeCodeDataType: 'CURRENCY', currencyFormat: 'US' }),
  timeCode('km', 'KM', 'Distance driven', { timeCodeDataType: 'NUMERIC', numericUnit: 'km', decimalPlaces: 1 }),
  timeCode('hol', 'HOL', 'Public holiday'),
] as const;
/**
 * paidMinutes and unpaidMinutes compare these objects by identity, so lines must carry these very
 * objects and not copies.
 */
export const PAY_TYPES = {
  regular: { id: 'pay-reg', code: 'REG', description: 'Regular' },
  timeOff: { id: 'pay-pto', code: 'PTO', description: 'Time off' },
  meal: { id: 'pay-meal', code: 'UNPAID', description: 'Unpaid meal' },
} as const;

/**
 * Turns a clock time at the company's place into an instant; the same 08:00 is a different instant
 * in each zone.
 */
const at = (day: CalendarDay, time: string, zone: string): Instant => instantAt(day, time as ClockTime, zone);
const isWorkingDay = (day: CalendarDay): boolean => weekdayOf(day) < 6;
/** The same on every run, and different from day to day. */
const variation = (day: CalendarDay, eeid: string): number => (daysBetween(FIRST_PERIOD, day) * 7 + Number(eeid)) % 5;

/** What stands on a day before anybody touches it. */
export function freshDay(persona: Persona, date: CalendarDay, today: CalendarDay, isHoliday = false): Day {
  const { coId } = persona.componentCompany;
  const { eeId } = persona.employee;
  const zone = ZONES[coId] ?? 'UTC';
  const isAway = eeId === '100326';
  const day: Day = {
    eeid: eeId,
    date,
    edits: [],
    punches: [],
    unprocessed: [],
    notes: [],
    shift: null,
    accepted: new Set(),
    version: 1,
  };
  // A day without a shift can't be late or absent, so weekends and the employee on leave show no
  // issues of that kind.
  if (!isWorkingDay(date) || isAway) return day;
  // A holiday gets its paid 480 minutes, also in the future, and no shift, so nobody counts as
  // absent on it.
  if (isHoliday) {
    const paid = { timeEditType: 'DURATION_EDIT', timeCode: TIME_CODES[5], duration: 480, holidayEligible: true };
    day.edits = [{ id: `holiday-${eeId}-${date}`, ...paid, notes: [] }];
    return day;
  }
  day.shift = { startTime: at(date, '08:00', zone), endTime: at(date, '16:30', zone) };
  // Today and later days have only a shift. Punches and typed hours exist just for days that are
  // over.
  if (date >= today) return day;
  const seed = variation(date, eeId);
  // Outside C1 the hours are typed: one edit of 450 minutes, or 7.5 hours, and no punches.
  if (coId !== 'C1') {
    day.edits = [
      { id: `edit-${eeId}-${date}`, timeEditType: 'DURATION_EDIT', timeCode: TIME_CODES[0], duration: 450, notes: [] },
    ];
    return day;
  }
  // The id is made of employee, day and type, so it is the same on each call. It stays unique
  // because a fresh day has each type at most once.
  const punch = (type: string, time: string): DayPunch => {
    const timestamp = at(date, time, zone);
    const parts = { timestampRounded: null, timestampUser: null, timeZone: zone, lmMap: null, notes: [] };
    return { id: `punch-${eeId}-${date}-${type}`, type, timestamp, ...parts };
  };
  // Seed 4 makes a day with four issues: 20 minutes late, a meal of 15 minutes, a break of 4, and
  // leaving 25 minutes early. Seed 3 gives a plain day from 07:53 to 16:33.
  const isBad = seed === 4;
  const all = [
    punch('CHECK_IN', isBad ? '08:20' : `07:5${seed}`),
    punch('MEAL_START', '12:00'),
    punch('MEAL_END', isBad ? '12:15' : '12:30'),
    ...(isBad ? [punch('BREAK_START', '14:30'), punch('BREAK_END', '14:34')] : []),
    punch('CHECK_OUT', isBad ? '16:05' : `16:3${seed}`),
  ];
  // the gate's clock tells its punches later
  const isLate = date === lastWorkingDayBefore(today);
  // On the last working day the first three punches count and the check-out waits in unprocessed.
  // Until it is processed, that day reports a missing check-out.
  day.punches = isLate ? all.slice(0, 3) : all;
  day.unprocessed = isLate ? all.slice(3) : [];
  return day;
}
/**
 * Steps back a day at a time, so from a Monday it passes Sunday and Saturday and ends on Friday.
 * It knows weekends only, not holidays.
 */
function lastWorkingDayBefore(today: CalendarDay): CalendarDay {
  const day = addDays(today, -1);
  return isWorkingDay(day) ? day : lastWorkingDayBefore(day);
}

interface Line {
  readonly startTime?: string | null;
  readonly endTime?: string | null;
  readonly duration?: number | null;
  readonly currency?: number | null;
  readonly numeric?: number | null;
  readonly timeCode: Choice;
  readonly payType: Choice;
  readonly location?: Choice;
  readonly job?: Choice;
}
const BREAKS = ['MEAL_START', 'BREAK_START'];
/**
 * A stretch of work ends with leaving or with the start of a meal or break.
 */
const ENDS = ['CHECK_OUT', 'CALL_BACK_OUT', ...BREAKS];

/** Work between the punches, meals, and what was typed. */
export function linesOf({ date, punches, edits }: Day): readonly Line[] {
  // Fridays are for counting the stock
  const at = weekdayOf(date) === 5 ? 1 : 0;
  // The first choice of each list, or the second on Fridays; undefined if the list is missing.
  const [location, job] = [CHOICES['LOCATION']?.[at], CHOICES['JOB']?.[at]];
  // Sorts a copy, since sort would otherwise reorder the punches of the stored day.
  const inOrder = [...punches].sort((a, b) => a.timestamp.localeCompare(b.timestamp));
  const clocked = inOrder.flatMap((punch, index): Line[] => {
    const next = inOrder[index + 1];
    // The last punch has nothing to end it, so an open stretch counts no minutes until the next
    // punch arrives.
    if (!next || punch.type === 'CHECK_OUT') return [];
    const isMeal = punch.type === 'MEAL_START';
    // Drops pairs that are not work, such as BREAK_START to BREAK_END, so a break is in no line at
    // all, while a meal gets an unpaid one. The day of seed 4 gives 220 + 135 + 91 = 446 paid
    // minutes and 15 unpaid.
    if (!isMeal && !ENDS.includes(next.type) && next.type !== 'TRANSFER') return [];
    const duration = Math.round(minutesBetween(punch.timestamp as Instant, next.timestamp as Instant));
    const payType = isMeal ? PAY_TYPES.meal : PAY_TYPES.regular;
    return [
      {
        startTime: punch.timestamp,
        endTime: next.timestamp,
        duration,
        timeCode: TIME_CODES[0],
        payType,
        location,
        job,
      },
    ];
  });
  // The id, the notes and the edit type stay behind. Only VAC is time off; a holiday counts as
  // regular pay.
  const typed = edits.map(({ notes: _, id: __, timeEditType: ___, ...edit }): Line => ({
    ...edit,
    payType: edit.timeCode.code === 'VAC' ? PAY_TYPES.timeOff : PAY_TYPES.regular,
  }));
  return [...clocked, ...typed];
}
/**
 * Everything but meals is paid here, so time off and holidays are included.
 */
export const paidMinutes = (day: Day): number => sum(linesOf(day).filter(({ payType }) => payType !== PAY_TYPES.meal));
export const unpaidMinutes = (day: Day): number =>
  sum(linesOf(day).filter(({ payType }) => payType === PAY_TYPES.meal));
const sum = (lines: readonly Line[]): number => lines.reduce((total, { duration }) => total + (duration ?? 0), 0);

export const ISSUE_TYPES = [
  { code: 'MISSING_CHECK_OUT', nameKey: 'wfm.ta.domain.timesheetIssue.type.missingCheckOut' },
  { code: 'MISSING_CHECK_IN', nameKey: 'wfm.ta.domain.timesheetIssue.type.missingCheckIn' },
  { code: 'LATE', nameKey: 'wfm.ta.domain.timesheetIssue.type.late' },
  { code: 'ABSENT', nameKey: 'wfm.ta.domain.timesheetIssue.type.absent' },
  { code: 'LEFT_EARLY', nameKey: 'wfm.ta.domain.timesheetIssue.type.leftEarly' },
  { code: 'SHORT_BREAK', nameKey: 'wfm.ta.domain.timesheetIssue.type.shortBreak' },
];

/**
 * In minutes. Types that aren't listed have no minimum and are never short.
 */
const SHORTEST: Readonly<Record<string, number>> = { MEAL_START: 30, BREAK_START: 10 };
const shortBreaks = (punches: readonly DayPunch[]) =>
  punches.flatMap((start, index) => {
    // The end is simply the next punch in the array, so the punches have to be in the order of
    // time.
    const [end, shortest] = [punches[index + 1], SHORTEST[start.type]];
    const isShort = end && shortest && minutesBetween(start.timestamp as Instant, end.timestamp as Instant) < shortest;
    return isShort ? [{ type: start.type, start, end, number: 1 }] : [];
  });

/** What doesn't fit together, or not with the shift. */
export function issuesOf({ eeid, date, punches, edits, shift, accepted }: Day, today: CalendarDay, zone: string) {
  // Today is left out too, so a day still being worked doesn't count as lacking its check-out.
  if (date >= today) return [];
  const first = punches.find(({ type }) => type === 'CHECK_IN');
  const last = punches.find(({ type }) => type === 'CHECK_OUT');
  // The rest comes last and may replace the id. Short breaks do so with the punch type, which lets
  // a short meal and a short break of one day be accepted separately.
  const issue = (type: string, error: boolean, rest: Readonly<Record<string, unknown>>) => ({
    id: `issue-${eeid}-${date}-${type}`,
    type,
    error,
    timeZone: zone,
    ...rest,
  });
  // Measured only with both a shift and a check-in. Up to 5 minutes are let pass, and an early
  // arrival gives a negative number that never exceeds them.
  const lateBy = first && shift ? minutesBetween(shift.startTime as Instant, first.timestamp as Instant) : 0;
  const leftEarlyBy =
    last && shift ? Math.round(minutesBetween(last.timestamp as Instant, shift.endTime as Instant)) : 0;
  return [
    ...(first && !last ? [issue('MISSING_CHECK_OUT', true, { startTime: first.timestamp, endTime: null })] : []),
    ...(last && !first ? [issue('MISSING_CHECK_IN', true, { startTime: null, endTime: last.timestamp })] : []),
    ...(lateBy > 5
      ? [issue('LATE', false, { startTime: shift?.startTime, endTime: first?.timestamp, duration: Math.round(lateBy) })]
      : []),
    ...shortBreaks(punches).map(({ type, start, end, number }) =>
      issue(`SHORT_BREAK`, false, {
        id: `issue-${eeid}-${date}-${type}`,
        startTime: start.timestamp,
        endTime: end.timestamp,
        breakType: type === 'MEAL_START' ? 'meal' : 'break',
        breakIdentifier: String(number),
        duration: Math.round(minutesBetween(start.timestamp as Instant, end.timestamp as Instant)),
      }),
    ),
    ...(shift && last && leftEarlyBy > 5
      ? [issue('LEFT_EARLY', false, { startTime: last.timestamp, endTime: shift.endTime, duration: leftEarlyBy })]
      : []),
    ...(shift && !punches.length && !edits.length
      ? [issue('ABSENT', false, { startTime: shift.startTime, endTime: shift.endTime })]
      : []),
  ].filter(({ id }) => !accepted.has(id));
}

export const daysIn = ({ startDate, endDate }: Period): readonly CalendarDay[] =>
  daysOf({ start: startDate, end: endDate });
