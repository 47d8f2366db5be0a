import { MemberOf } from '../../shared/domain/named';
import { WfmTimesheetStatus as status } from '../../shared/domain/timesheets';

type Status = MemberOf<typeof status>;

const STATUS_NAMES: Readonly<Partial<Record<Status, string>>> = {
  NOT_SUBMITTED: 'wfm.ta.domain.timesheet.status.notSubmitted',
  SUBMITTED: 'wfm.ta.domain.timesheet.status.submitted',
  APPROVED: 'wfm.ta.domain.timesheet.status.approved',
  PARTIALLY_APPROVED: 'wfm.ta.domain.timesheet.status.partiallyApproved',
  REJECTED: 'wfm.ta.domain.timesheet.status.rejected',
  EXPORTED: 'wfm.ta.domain.timesheet.status.exported',
  RETRO_NOT_SUBMITTED: 'wfm.ta.domain.timesheet.status.retroNotSubmitted',
  RETRO_SUBMITTED: 'wfm.ta.domain.timesheet.status.retroSubmitted',
  RETRO_APPROVED: 'wfm.ta.domain.timesheet.status.retroApproved',
  RETRO_REJECTED: 'wfm.ta.domain.timesheet.status.retroRejected',
};
/** One such day is enough for the whole period, the first of these before the others. */
const LEFT_TO_DO = [status.RETRO_NOT_SUBMITTED, status.NOT_SUBMITTED, status.RETRO_REJECTED, status.REJECTED];

interface Period {
  readonly days?: readonly { readonly status?: string | null }[] | null;
}

/** How the period stands as a whole: what somebody still has to do counts for more than what is done. */
export function periodStatus(period: Period | null | undefined): Status | null {
  const statuses = (period?.days ?? []).map((day) => day.status);
  return LEFT_TO_DO.find((one) => statuses.includes(one)) ?? (statuses[0] as Status | null | undefined) ?? null;
}

/** The key of the period's status. */
export function periodStatusKey(period: Period | null | undefined): string {
  const found = periodStatus(period);
  return (found && Object.hasOwn(STATUS_NAMES, found) && STATUS_NAMES[found]) || 'pellix.Loading';
}
