import { CalendarDay } from '../../../../core/dates/time-kinds';
import { LaborMetric, LaborMetricChoice } from '../../shared/domain/labor-metrics';
import { named } from '../../shared/domain/named';
import { TimesheetConfigGroup, WfmPunch } from '../../shared/domain/punch';
import { TimesheetIssue } from '../timesheets-api.service';

// What the gateway tells of timesheets. Moments are texts with an offset; durations are minutes.

/** Which timesheet the pages are about. */
export interface EmployeeTimesheetFilters {
  readonly personaId: string | null;
  readonly startDate: CalendarDay | null;
  readonly endDate: CalendarDay | null;
  /** The day on the day page. */
  readonly currentDate: CalendarDay | typeof ALL_DAYS;
}
export const ALL_DAYS = 'all';

export interface WrittenNote {
  readonly id: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly text: string;
}

export interface TimeCodeChoice extends LaborMetricChoice {
  readonly timeCodeDataType?: string | null;
  readonly decimalPlaces?: number | null;
  readonly currencyFormat?: string | null;
  readonly numericUnit?: string | null;
  /** Within which it can be chosen. */
  readonly startDate?: string | null;
  readonly endDate?: string | null;
}

export interface CustomLaborMetricValue {
  readonly value: LaborMetricChoice | string | number | null;
  readonly laborMetric: Partial<LaborMetric>;
}

/** What time was booked to. */
export interface BookedLaborMetrics {
  readonly payType?: LaborMetricChoice | null;
  readonly job?: LaborMetricChoice | null;
  readonly project?: LaborMetricChoice | null;
  readonly payShift?: LaborMetricChoice | null;
  readonly location?: LaborMetricChoice | null;
  readonly orgLevel1?: LaborMetricChoice | null;
  readonly orgLevel2?: LaborMetricChoice | null;
  readonly orgLevel3?: LaborMetricChoice | null;
  readonly orgLevel4?: LaborMetricChoice | null;
  readonly customLmValues?: readonly CustomLaborMetricValue[] | null;
}

export interface TimeAmount extends BookedLaborMetrics {
  readonly timeCode?: TimeCodeChoice | null;
  readonly startTime?: string | null;
  readonly endTime?: string | null;
  readonly duration?: number | null;
  readonly currency?: number | null;
  readonly numeric?: number | null;
}

/** Time that somebody entered. */
export interface TimeEdit extends TimeAmount {
  readonly id: string;
  readonly timeEditType: string;
  /** Only of a public holiday: whether it is paid. */
  readonly holidayEligible?: boolean | null;
  readonly notes?: readonly WrittenNote[] | null;
}

export interface TimesheetPunch extends WfmPunch {
  readonly id: string;
  /** What counts. */
  readonly time: string;
  readonly notes?: readonly WrittenNote[] | null;
}

export interface TimesheetDayIssue extends TimesheetIssue {
  readonly id: string;
  /** Else it is only a warning. */
  readonly error: boolean;
}

export interface TimesheetDayPart {
  readonly edits: readonly TimeEdit[];
  readonly punches: readonly TimesheetPunch[];
  readonly issues: readonly TimesheetDayIssue[];
  readonly totalAttendance: number;
  readonly scheduleStartTime?: string | null;
  readonly scheduleEndTime?: string | null;
}

export interface TimesheetDay {
  readonly date: CalendarDay;
  readonly timeZone: string;
  readonly status: string;
  readonly type: string;
  readonly canEdit: boolean;
  readonly canEditPunches: boolean;
  readonly canAddNotes: boolean;
  readonly canChangeSchedule: boolean;
  readonly notes: readonly WrittenNote[];
  readonly holidayDetails: readonly { readonly description: string }[];
  readonly parts: readonly TimesheetDayPart[];
  /** What the rules of the company made of the day. */
  readonly details: readonly TimeAmount[];
}

/** What the user may do with the period as it stands. */
export const TimesheetAction = named('SUBMIT', 'COPY_FROM', 'APPROVE', 'UNAPPROVE', 'REJECT');

/** Tells the server which state of the day the user has seen. */
export interface AggregateDay {
  readonly date: CalendarDay;
  readonly version: number;
}

export interface TimesheetMinutes {
  readonly paid: number;
  readonly unpaid: number;
}

/** The pay period around a day. */
export interface EmployeeTimesheet {
  readonly personaId: string;
  readonly startDate: CalendarDay;
  readonly endDate: CalendarDay;
  readonly previousEndDate: CalendarDay | null;
  readonly nextStartDate: CalendarDay | null;
  readonly actions: readonly string[];
  readonly minutes: TimesheetMinutes;
  readonly aggregateDays: readonly AggregateDay[];
  readonly days: readonly TimesheetDay[];
}

/** Pay types that the company counts together. */
export interface PayTypeSummary {
  readonly name: string;
  readonly payTypes: readonly LaborMetricChoice[];
}

export interface EmployeeTimesheetConfigGroup extends TimesheetConfigGroup {
  readonly id?: string;
  readonly name?: string;
  readonly timeCodeDisplayType?: string | null;
  readonly payTypeDisplayType?: string | null;
  readonly attestationRequired?: boolean | null;
  readonly attestationMessage?: string | null;
  readonly showHolidays?: boolean | null;
  readonly timeCodeSettings?:
    readonly { readonly timeCode: { readonly code: string }; readonly timeCodeEntryType: string }[] | null;
  readonly payTypeSummaries?: readonly PayTypeSummary[] | null;
}

export interface IssueResolutionType {
  readonly code: string;
  readonly nameKey: string;
  /** The kinds of issues that it ends. */
  readonly issueTypes?: readonly string[] | null;
}

export interface CompanyShift {
  readonly id: string;
  readonly name: string;
  /** "08:00" */
  readonly startTime: string;
  readonly endTime: string;
}

/** What was done to a time edit or a punch. */
export interface TimesheetChange {
  readonly type: string;
  readonly date: CalendarDay;
  readonly timeZone: string;
  readonly currentEdit: Partial<TimeAmount> & {
    readonly createdTimestamp: string;
    readonly createdBy: string;
    readonly punch?: { readonly type: string } | null;
    readonly timestamp?: string | null;
  };
  readonly changes: readonly {
    /** What follows "wfm.ta." in the key of its name. */
    readonly fieldName: string;
    readonly previous?: unknown;
    readonly current?: unknown;
  }[];
}
export interface TimesheetHistory {
  readonly id: string;
  readonly history: readonly TimesheetChange[];
}
/** Under which a period's changes are kept. */
export const timesheetHistoryId = (startDate: string, endDate: string): string => `${startDate}|${endDate}`;

export interface TimesheetCompanyPreferences {
  readonly displayPreferences?: { readonly durationDisplayOption?: string | null } | null;
}

export interface TimesheetTeam {
  readonly id: string;
  readonly name: string;
  readonly delegatedTeam?: boolean | null;
  readonly adminTeam?: boolean | null;
}
export interface TimesheetPayGroup {
  readonly id: string;
  readonly description: string;
}

/** By what the timesheets of a team can be filtered. */
export interface TeamTimesheetChoices {
  readonly configGroups: readonly { readonly id: string; readonly name: string }[];
  readonly payGroups: readonly TimesheetPayGroup[];
}

export interface TeamTimesheetFilters {
  /** Several are joined by commas. */
  readonly teamIds?: string | null;
  readonly configGroupId?: string | null;
  readonly payGroupId?: string | null;
  readonly bucket?: string | null;
  readonly employmentStatus?: string | null;
  readonly startDate?: CalendarDay | null;
  readonly endDate?: CalendarDay | null;
}

/** A member of the team with what stands on the timesheet. */
export interface TeamTimesheetRow {
  readonly personaId: string;
  /** Of the HR product: "100318". */
  readonly eeId: string;
  readonly coId: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly totalMinutes: number;
  readonly exceptionTotal: number;
  readonly errorTotal: number;
}
export interface TeamTimesheet {
  readonly startDate: CalendarDay;
  readonly endDate: CalendarDay;
  readonly previousEndDate: CalendarDay | null;
  readonly nextStartDate: CalendarDay | null;
  readonly bucketSummary: {
    readonly employeeTimesheetSummaryRows: readonly TeamTimesheetRow[];
  };
  readonly minutes: TimesheetMinutes;
  /** What the team's time went to: totals by time code, by pay type, and by each labor metric's choices. */
  readonly timeCodes: readonly MinutesOfChoice[];
  readonly payTypes: readonly MinutesOfChoice[];
  readonly laborMetrics: readonly { readonly laborMetric: LaborMetric; readonly choices: readonly MinutesOfChoice[] }[];
}
export interface MinutesOfChoice {
  readonly choice: LaborMetricChoice;
  readonly minutes: number;
}

export interface ChangeHistoryFilters {
  readonly changeType?: string | null;
  readonly updatedBy?: string | null;
  readonly fields?: string | null;
}
export interface TimesheetIssueFilters {
  readonly errorOrException?: string | null;
  readonly issueType?: string | null;
}

/** An issue that nobody has dealt with yet, with whose it is. */
export interface TeamTimesheetIssue {
  readonly date: CalendarDay;
  readonly persona: { readonly id: string; readonly firstName: string; readonly lastName: string };
  readonly issue: TimesheetDayIssue;
}
