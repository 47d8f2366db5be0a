import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { toDay } from '../../../core/dates/date-format';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { OrvoBadge } from '../../../../ds/orvo-badge';
import { SelmoAttestationState, SelmoEmployeeTimesheet, SelmoWorkSummary } from './selmo-timesheet.model';

export const workDayOf = ({ workDate }: Pick<SelmoWorkSummary, 'workDate'>): CalendarDay =>
  toDay(workDate, 'UTC') as CalendarDay;

/** The employee has still to say whether the hours are right. */
export const isUndecided = ({ timeAttestation }: SelmoWorkSummary): boolean =>
  timeAttestation?.state.name === SelmoAttestationState.PENDING ||
  timeAttestation?.state.name === SelmoAttestationState.SHOWN;

export const errorsOf = ({ exceptions }: SelmoWorkSummary): number => exceptions.filter(({ error }) => error).length;

export type SelmoDayStatus =
  | 'STATUS_ERROR'
  | 'STATUS_ERROR_PLURAL'
  | 'STATUS_REJECTED'
  | 'STATUS_APPROVED'
  | 'STATUS_RESOLVED'
  | 'STATUS_PENDING'
  | 'AUTH_ONLY';
const OF_ATTESTATION = {
  [SelmoAttestationState.REJECT]: 'STATUS_REJECTED',
  [SelmoAttestationState.APPROVE]: 'STATUS_APPROVED',
  [SelmoAttestationState.RESOLVED]: 'STATUS_RESOLVED',
  [SelmoAttestationState.PENDING]: 'STATUS_PENDING',
  [SelmoAttestationState.SHOWN]: 'STATUS_PENDING',
} as const;

/** What is said first of a day: its errors, then what its employee says to it. */
export function dayStatus(day: SelmoWorkSummary): SelmoDayStatus {
  const errors = errorsOf(day);
  if (errors > 0) return errors === 1 ? 'STATUS_ERROR' : 'STATUS_ERROR_PLURAL';
  return day.timeAttestation ? (OF_ATTESTATION[day.timeAttestation.state.name] ?? 'AUTH_ONLY') : 'AUTH_ONLY';
}

/** A line that says how something stands. */
export interface SelmoStatusLine {
  readonly icon: string;
  readonly text: string;
  readonly value?: number;
  readonly color: 'important' | 'warning' | 'success' | 'info';
}
const errorLine = (count: number): SelmoStatusLine => ({
  icon: 'clear-empty',
  text: count === 1 ? 'selmo.timesheets.status_error' : 'selmo.timesheets.status_error_plural',
  value: count,
  color: 'important',
});

export function dayStatusLine(day: SelmoWorkSummary): SelmoStatusLine {
  switch (dayStatus(day)) {
    case 'STATUS_ERROR':
    case 'STATUS_ERROR_PLURAL':
      return errorLine(errorsOf(day));
    case 'STATUS_REJECTED':
      return { icon: 'comment-filled', text: 'selmo.timesheets.emp_status_rejected', color: 'important' };
    case 'STATUS_PENDING':
      return { icon: 'help', text: 'selmo.timesheets.emp_status_pending', color: 'warning' };
    default:
      return day.authorized
        ? { icon: 'checkmark-circle-outline', text: 'selmo.mob_authorize', color: 'success' }
        : { icon: 'help', text: 'selmo.mob_unauthorized', color: 'info' };
  }
}

const REJECTED = [
  'selmo.timesheets.team_status_rejected_single_day',
  'selmo.timesheets.team_status_rejected_multi_day',
];
const PENDING = ['selmo.timesheets.team_status_pending_single_day', 'selmo.timesheets.team_status_pending_multi_day'];
const UNAUTHORIZED = [
  'selmo.timesheets.team_status_unauthorized_single_day',
  'selmo.timesheets.team_status_unauthorized_multi_day',
];
/** What a manager has to know first of somebody's week. Null while none of its days is over. */
export function weekStatusLine({ workSummaries }: SelmoEmployeeTimesheet, today: CalendarDay): SelmoStatusLine | null {
  const days = workSummaries.filter((day) => workDayOf(day) < today);
  const errors = days.reduce((total, day) => total + errorsOf(day), 0);
  if (errors > 0) return errorLine(errors);
  const count = (state: string) => days.filter(({ timeAttestation }) => timeAttestation?.state.name === state).length;
  const lines = [
    ['comment-filled', REJECTED, count(SelmoAttestationState.REJECT), 'important'],
    ['help', PENDING, count(SelmoAttestationState.PENDING), 'warning'],
    // shown to the employee, but not decided yet
    ['help', PENDING, count(SelmoAttestationState.SHOWN), 'warning'],
    ['help', UNAUTHORIZED, days.filter(({ authorized }) => !authorized).length, 'info'],
  ] as const;
  const [icon, [single, multi] = [], value, color] = lines.find(([, , found]) => found > 0) ?? [];
  if (icon) return { icon, text: (value === 1 ? single : multi) ?? '', value, color };
  if (days.length === 0) return null;
  // closed for good, or still open to changes
  const isFinal = days.every(({ readOnly }) => readOnly);
  return { icon: isFinal ? 'status-finalize' : 'status-in-progress', text: 'selmo.mob_authorize', color: 'success' };
}

@Component({
  selector: 'selmo-timesheet-status',
  imports: [OrvoBadge, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-badge
      [color]="line().color"
      [icon]="line().icon"
      [value]="line().text | transloco: { value: line().value }"
    />
  `,
})
export class SelmoTimesheetStatusComponent {
  readonly line = input.required<SelmoStatusLine>();
}
