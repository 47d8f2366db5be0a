import { Weekday } from '../../../core/dates/calendar-day';
import { CalendarDay, Instant } from '../../../core/dates/time-kinds';
import { LaborMetric, LaborMetricChoice } from '../shared/domain/labor-metrics';
import { MemberOf } from '../shared/domain/named';
import { WfmScheduleStatus } from './schedules';

/** Stands for all of a persona's schedule teams at one company. */
export const ALL_TEAMS = 'ALL';

interface Identified {
  readonly id: string;
}

/** A range of a schedule: two moments, in milliseconds since 1970. */
export interface ScheduleRange {
  readonly from: number;
  readonly to: number;
}

/** People who are scheduled together. */
export interface ScheduleTeam {
  readonly id: string;
  readonly name: string;
  readonly coid: string;
  /** The persona through which the employee belongs to it; none for its managers. */
  readonly personaId?: string;
  readonly acknowledgementEnabled: boolean;
  readonly timezone: string;
  /** 1 is a Monday. */
  readonly startDayOfTheWeek: Weekday;
  readonly laborMetricDisplay: string;
}

export interface ScheduleTeamConfiguration {
  readonly id: string;
  readonly name: string;
  readonly timezone: string;
  readonly startDayOfTheWeek: Weekday;
  readonly laborMetricDisplay: string;
  /** Employees can see when their coworkers work. */
  readonly employeeTeamScheduleEnabled: boolean;
  readonly scheduleExists: boolean;
  readonly acknowledgementEnabled: boolean;
  readonly shiftSwappingEnabled: boolean;
  readonly employeeGiveawayShiftToUnassignedEnabled: boolean;
  readonly managerApprovalRequiredForShiftSwapEnabled: boolean;
  readonly inChargeShiftEnabled: boolean;
  readonly coverageEnabled: boolean;
  /** How many people are needed on each day of the week. */
  readonly coverage: readonly ScheduleCoverage[];
  readonly targetHoursEnabled: boolean;
  /** How many hours the team is meant to work in a week. */
  readonly targetHours: number | null;
  /** The days on which the cost is told; none when it isn't. */
  readonly scheduleCostDays: readonly number[];
  readonly scheduleCostType: 'HOURLY_PAY_RATE' | 'JOB_RATE';
  /** What a week may cost. */
  readonly scheduleBudget: number | null;
}
export interface ScheduleCoverage {
  /** 1 is a Monday. */
  readonly dayOfTheWeek: number;
  readonly required: number;
}

/** What a shift is booked to, by the code of the labor metric. */
export type ShiftLaborMetrics = Readonly<
  Record<string, LaborMetricChoice & { readonly laborMetric?: { readonly id: string } }>
>;

/** A shift. */
export interface ScheduleDayPart {
  readonly id: string;
  readonly startTime: Instant;
  readonly endTime: Instant;
  readonly inCharge: boolean;
  readonly lmMap: ShiftLaborMetrics;
  readonly note?: string | null;
  readonly scheduleTeam: Identified;
  readonly lastPersonaScheduleDay?: { readonly id: string | null };
  readonly complianceViolations?: readonly Identified[];
}
export interface PersonaScheduleDay {
  readonly id: string;
  readonly parts: readonly ScheduleDayPart[];
  readonly complianceViolations?: readonly { readonly id: string; readonly complianceRule: Identified }[];
}
export interface PersonaSchedule {
  /** None for the shifts that nobody has yet. */
  readonly persona?: { readonly id: string; readonly employee: SchedulePerson } | null;
  readonly days: readonly PersonaScheduleDay[];
}
export interface SchedulePerson {
  readonly eeId: string;
  readonly preferredName: string;
}
export interface ScheduleDay {
  readonly id: string;
  readonly date: CalendarDay;
  readonly totalMins: number;
  readonly note?: string | null;
  readonly status: MemberOf<typeof WfmScheduleStatus>;
  readonly schedule: Identified;
  readonly scheduleTeam: Identified;
  readonly personaSchedules: readonly PersonaSchedule[];
}
/** A week of a team. */
export interface Schedule {
  readonly id: string;
  readonly scheduleTeam: Identified;
  readonly startDate: CalendarDay;
  readonly endDate: CalendarDay;
  readonly status: MemberOf<typeof WfmScheduleStatus>;
  readonly scheduleDays: readonly ScheduleDay[];
  /** Who has said that they have seen it. Empty until it is posted. */
  readonly acknowledgements: readonly { readonly persona: Identified; readonly status: 'PENDING' | 'ACKNOWLEDGED' }[];
}
export type ScheduleAvailableForCopy = Pick<Schedule, 'id' | 'scheduleTeam' | 'startDate' | 'endDate'>;

/** An employee's week, over all of their teams at one company. */
export interface EmployeeSchedule {
  readonly personaId: string;
  /** The teams that the employee manages. */
  readonly teamManagerships: readonly Identified[];
  readonly days: readonly EmployeeScheduleDay[];
  /** One for each team that has a schedule for the week. */
  readonly schedules: readonly { readonly scheduleTeam: Identified; readonly posted: boolean }[];
}
/** Whether the employee has said that they have seen a team's schedule of the week. */
export interface ScheduleAcknowledgement {
  readonly scheduleTeam: Identified;
  readonly acknowledged: boolean;
}
export interface EmployeeScheduleDay {
  readonly id: string;
  readonly date: CalendarDay;
  readonly parts: readonly ScheduleDayPart[];
}

/** What coworkers see of a team's week. */
export interface CoworkerSchedule {
  readonly days: readonly {
    readonly date: CalendarDay;
    readonly coworkers: readonly { readonly employee: SchedulePerson; readonly parts: readonly ScheduleDayPart[] }[];
  }[];
}

export interface ScheduleTemplate {
  readonly id: string;
  readonly name: string;
}
export interface ScheduleTeamMember {
  readonly id: string;
  readonly persona: { readonly id: string; readonly employee: { readonly eeId: string } };
  readonly preferredName: string;
  readonly teamName: string;
}
export interface ScheduleLaborMetricSetting {
  readonly available: boolean;
  readonly required: boolean;
  readonly laborMetric: LaborMetric & { readonly id: string };
}
/** Its id holds the team's as well: "17|42". */
export interface ScheduleLaborMetricChoice extends LaborMetricChoice {
  readonly id: string;
  readonly sortBy: number | string;
}
export interface ComplianceRule {
  readonly id: string;
  readonly errorType: string;
  /** A key of `ComplianceRuleType`. */
  readonly type: string;
  readonly name: string;
}
export interface ComplianceRuleType {
  readonly code: string;
  readonly nameKey: string;
}
export interface Skill {
  readonly id: string;
  readonly name: string;
}

/** What people earn, as far as a schedule's cost needs it. */
export interface PersonaRates {
  readonly personaRates: readonly {
    readonly personaUuid: string;
    readonly hourlyPayRates: readonly PayRate[];
    readonly jobRates: readonly (PayRate & { readonly code: string })[];
  }[];
}
export interface PayRate {
  readonly validFrom: string;
  /** None for the one that holds now. */
  readonly validTo?: string | null;
  readonly value: number;
}

/** What a manager sends to change a schedule's shifts. */
export interface ShiftRequest {
  readonly schedule: Pick<Schedule, 'id' | 'scheduleTeam' | 'startDate' | 'endDate' | 'status'>;
  readonly scheduleDayParts: readonly {
    readonly id: string | null;
    readonly note: string | null;
    readonly inCharge: boolean;
    readonly startTime: Instant;
    readonly endTime: Instant;
    readonly scheduleDay: Identified;
    readonly scheduleTeam: Identified;
    readonly lmMap: Readonly<Record<string, LaborMetricChoice>>;
    readonly lastPersonaScheduleDay: { readonly id: string | null };
    readonly personaScheduleDay: { readonly id: string | null };
  }[];
}
