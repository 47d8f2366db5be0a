import { CalendarDay } from '../../../core/dates/time-kinds';
import { SelmoNamed } from '../foundation/selmo-records';

/** What the clock on the wall shows, in milliseconds or as a text, stamped as if Greenwich had told it. */
export type SelmoWallTime = number | string;

/** What a part of a shift is booked to. */
type SelmoShiftField = 'job' | 'team' | 'dept' | 'project' | 'docket' | 'activity';
export interface SelmoShiftDetail extends Readonly<Partial<Record<SelmoShiftField, SelmoNamed | null>>> {
  readonly startTime: SelmoWallTime;
  readonly endTime: SelmoWallTime;
}

/** A shift, or an absence. */
export interface SelmoShift {
  readonly workDate: SelmoWallTime;
  readonly startTime?: SelmoWallTime | null;
  readonly endTime?: SelmoWallTime | null;
  readonly absent?: boolean;
  readonly absentTimeCode?: string | null;
  /** Of an absence that lasts a part of the day. */
  readonly ltaDetail?: { readonly timeCode: string } | null;
  readonly details?: readonly SelmoShiftDetail[];
  /** Others' shifts come with these in words. */
  readonly job?: string | null;
  readonly team?: string | null;
  readonly department?: string | null;
  readonly project?: string | null;
  readonly docket?: string | null;
}

/** Somebody as schedules name them. */
export interface SelmoScheduledEmployee {
  readonly empId: string;
  readonly empName: string;
  readonly fullName: string;
}
export interface SelmoEmployeeSchedule extends SelmoScheduledEmployee {
  readonly schedules?: readonly SelmoShift[] | null;
}

/** A shift that nobody has yet, and that the employee may take. */
export interface SelmoOpenShift {
  readonly workDate: SelmoWallTime;
  readonly startTime: SelmoWallTime;
  readonly endTime: SelmoWallTime;
  readonly jobString?: string | null;
  readonly teamString?: string | null;
  readonly activity?: string | null;
  readonly comment?: string | null;
  readonly shiftIds: readonly number[];
  /** Goes back with the claim as it came. */
  readonly bbShiftType: string;
}
export interface SelmoOpenShiftClaim {
  readonly ids: readonly number[];
  readonly bbType: string;
}

/** Whose schedule, from the first to the last day. */
export interface SelmoSchedulePeriod {
  readonly empName: string;
  readonly startDate: CalendarDay;
  readonly endDate: CalendarDay;
}
export const selmoPeriodKey = ({ empName, startDate, endDate }: SelmoSchedulePeriod): string =>
  [empName, startDate, endDate].join('|');

/** An employee's own period, with what they may take on beside it. */
export interface SelmoOwnSchedule {
  readonly schedules: readonly SelmoShift[];
  readonly billboardShifts?: readonly SelmoOpenShift[] | null;
  readonly holidays?: readonly { readonly workDate: SelmoWallTime; readonly name: string }[] | null;
}
/** The same day by day. */
export interface SelmoScheduleDay {
  readonly date: CalendarDay;
  readonly schedules: readonly SelmoShift[];
  readonly billboardShifts: readonly SelmoOpenShift[];
  readonly holiday: string | null;
}

/** Who works on a day: a team that the user leads, or, without a name, the user's coworkers. */
export interface SelmoDayList {
  readonly teamName: string | null;
  readonly date: CalendarDay;
}
export const selmoDayListKey = ({ teamName, date }: SelmoDayList): string => [date, teamName].join('|');
export interface SelmoDayPage {
  readonly schedules: readonly SelmoEmployeeSchedule[];
  readonly hasMore: boolean;
}

/** Where the user's schedule can be subscribed to. */
export interface SelmoCalendarSubscription {
  readonly url: string;
}
