import { WorkflowResponse } from '../../../core/changes/workflow-response';
import { parseDay } from '../../../core/dates/calendar-day';
import { dayCount } from '../../../core/dates/day-count';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { roundHalfUp } from '../../../core/numbers/rounding';

export enum CorePtoPlanType {
  Hours = 'Hours',
  Currency = 'Currency',
}
/** Its hours can't run out. */
export const UNLIMITED_PLAN = 'UNLIM';

/** Two companies may use the same code for different plans. */
export interface PlanIdentifier {
  readonly planCode: string;
  readonly companyId: string;
}
export interface CorePtoPlan extends PlanIdentifier {
  readonly planName: string;
  readonly companyName: string;
  readonly type: CorePtoPlanType;
  readonly earned: number;
  readonly taken: number;
  readonly available: number;
  readonly isUnlimitedPto: boolean;
  readonly userCanView: boolean;
  readonly includeWeekends: boolean;
  readonly dailyHours: number;
}
export interface CorePtoSummary {
  readonly pendingRequests: number;
  readonly plans: readonly CorePtoPlan[];
}
export interface CorePtoRequest {
  readonly startDate: string;
  readonly endDate: string;
  readonly hoursRequested: number;
  readonly planName: string;
}
export interface NewCorePtoRequest {
  readonly hoursRequested: number;
  /** Local midnight of the day, in milliseconds. */
  readonly startDate: number;
  readonly endDate: number;
  readonly planCode: string;
  readonly planName: string;
  readonly companyId: string;
  readonly companyName: string;
  readonly notes?: string;
}
export interface CoreAccrual {
  readonly payDate: string;
  readonly planCode: string;
  readonly planName: string;
  readonly hours: number;
}
/** A refusal whose text is meant for the user. */
export interface CorePtoRefusal extends WorkflowResponse {
  readonly shouldDisplay?: boolean;
  readonly message?: string;
}

export const isSamePlan = (one: PlanIdentifier, other: PlanIdentifier | null | undefined): boolean =>
  one.planCode === other?.planCode && one.companyId === other.companyId;

/** The day as it is written, in the user's own zone. */
export const localMidnight = (day: CalendarDay): number => {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  return new Date(year, month - 1, date).getTime();
};

/** What the plan books for these days, as a form holds hours: 3 * 8.4 isn't 25.2. 0 while one of them is missing. */
export const scheduledHours = (
  start: CalendarDay | null | undefined,
  end: CalendarDay | null | undefined,
  { includeWeekends, dailyHours }: Pick<CorePtoPlan, 'includeWeekends' | 'dailyHours'>,
): number => (start && end && start <= end ? roundHalfUp(dayCount(start, end, includeWeekends) * dailyHours, 4) : 0);

/** A pay date is a day, whatever midnight the server writes behind it. */
export const yearOf = ({ payDate }: Pick<CoreAccrual, 'payDate'>): number =>
  Number((parseDay(payDate) ?? payDate).slice(0, 4));
