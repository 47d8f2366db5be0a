import { parseClock, minutesInto } from '../../../core/dates/clock-time';
import { CalendarDay, earlierFirst } from '../../../core/dates/time-kinds';
import { roundHalfUp } from '../../../core/numbers/rounding';
import { Status } from '../../../ui-kit/status/status.component';
import { SelmoNamed } from '../foundation/selmo-records';

/** The id of the modal in which time off is asked for. */
export const SELMO_REQUEST_FORM = 'selmo-time-off-request';

export type SelmoDayStatus =
  'APPROVED' | 'REJECTED' | 'PENDING' | 'CANCEL_PENDING' | 'CANCEL_REJECTED' | 'CANCEL_APPROVED';

export interface SelmoReason extends Partial<SelmoNamed> {
  readonly desc?: string | null;
}
export interface SelmoTimeOffType extends SelmoNamed {
  /** Only whole days of it can be taken. */
  readonly fullDay: boolean;
  /** It can be paid before it is taken. */
  readonly payCurrent: boolean;
  readonly reasonRequired?: boolean;
  readonly commentRequired?: boolean;
}

/** One day of a request: each is decided by itself. */
export interface SelmoRequestDay {
  readonly id: number;
  readonly date: CalendarDay;
  readonly status: SelmoDayStatus;
  readonly type: SelmoNamed;
  readonly fullDay: boolean;
  /** "0930", on part of a day only. */
  readonly from?: string | null;
  readonly to?: string | null;
  readonly reason?: SelmoReason | null;
  readonly payInAdv?: boolean | null;
  readonly empComment?: string | null;
  readonly submittedDate: CalendarDay | null;
  readonly conclusionComment?: string | null;
  readonly conclusionDate?: CalendarDay | null;
  readonly conclusionEmployeeApprover?: { readonly fullname: string } | null;
}
export interface SelmoTimeOffRequest {
  readonly id: number;
  readonly days: readonly SelmoRequestDay[];
}
/** A request as the requester's manager sees it. */
export interface SelmoApprovalRequest {
  readonly empName: string;
  readonly value: SelmoTimeOffRequest;
}

export interface SelmoBalance {
  readonly balName: string;
  readonly currentValue: number;
  readonly baltypName: string;
  /** What will be there when the year ends. */
  readonly yeBalance?: number | null;
}
/** How much of a type is left on a day; without a unit the type is not counted. */
export interface SelmoBalanceForType {
  readonly empbalValue?: number | null;
  readonly balTypeName?: string | null;
}

export interface SelmoRequestBody {
  readonly type: 'REQUEST';
  readonly days: readonly {
    readonly date: string;
    readonly type: SelmoNamed;
    readonly status: 'UNSUBMITTED';
    readonly fullDay: boolean;
    readonly from?: string | null;
    readonly to?: string | null;
    readonly reason: SelmoReason;
    readonly empComment: string;
    readonly payInAdv: boolean | null;
  }[];
}
export interface SelmoApproveBody {
  readonly todIdsToApprove: readonly number[];
  readonly todIdsToDeny: readonly number[];
  readonly comment: string | null;
  readonly pluginData?: { readonly 'es-zorvTimeOffPlannerPlugin': { readonly reliefStatus: string } };
}
/** What the planner's plug-in wants to know of an approval. */
export interface SelmoPluginData {
  readonly title?: string | null;
  readonly selection?: readonly SelmoNamed[] | null;
}

export const STATUS_LABELS: Readonly<Record<SelmoDayStatus, string>> = {
  APPROVED: 'selmo.mob_top_approved',
  REJECTED: 'selmo.pto.rejected',
  PENDING: 'selmo.mob_pending',
  CANCEL_PENDING: 'selmo.mob_top_cancel_pending',
  CANCEL_REJECTED: 'selmo.mob_top_cancel_rejected',
  CANCEL_APPROVED: 'selmo.mob_top_cancel_approved',
};
const MIXED = 'selmo.pto.mixed';
const LOOKS: Readonly<Record<string, Status>> = {
  [STATUS_LABELS.APPROVED]: 'approved',
  [STATUS_LABELS.REJECTED]: 'declined',
  [STATUS_LABELS.PENDING]: 'pending',
  [STATUS_LABELS.CANCEL_PENDING]: 'pending',
  [STATUS_LABELS.CANCEL_REJECTED]: 'declined',
  [STATUS_LABELS.CANCEL_APPROVED]: 'cancelled',
};
export const statusLook = (labelKey: string | null): Status => LOOKS[labelKey ?? ''] ?? 'draft';

/** Whose days a manager can still decide. */
export const OPEN_STATUSES: readonly SelmoDayStatus[] = ['PENDING', 'CANCEL_PENDING'];
export const isOpen = ({ status }: SelmoRequestDay): boolean => OPEN_STATUSES.includes(status);

type Request = SelmoTimeOffRequest | null | undefined;
const distinct = <T>(values: readonly T[]): readonly T[] => [...new Set(values)];

/** A request has no status of its own: that of its days, if they have the same. */
export function statusLabel(request: Request): string | null {
  const [first, ...others] = distinct((request?.days ?? []).map(({ status }) => status));
  if (!first) return null;
  return others.length > 0 ? MIXED : (STATUS_LABELS[first] ?? null);
}
export const typesOf = (request: Request): string =>
  distinct((request?.days ?? []).map(({ type }) => type.locName)).join(',');
export const isPending = (request: Request): boolean => (request?.days ?? []).some(isOpen);

export function dateFromTo(request: Request): { start: CalendarDay | null; end: CalendarDay | null } {
  const dates = (request?.days ?? []).map(({ date }) => date).sort(earlierFirst);
  return { start: dates[0] ?? null, end: dates.at(-1) ?? null };
}
export const submitDate = (request: Request): CalendarDay | null =>
  (request?.days ?? []).flatMap(({ submittedDate }) => submittedDate ?? []).sort(earlierFirst)[0] ?? null;

/** Whole days are counted as days, parts of days in hours. Whoever ends before they begin works through the night. */
export function timeOffDuration(request: Request): { totalDays: number; totalHours: number } {
  const days = request?.days ?? [];
  const minutes = days.map(({ fullDay, from, to }) => {
    const [start, end] = [parseClock(from), parseClock(to)];
    if (fullDay || !start || !end) return 0;
    const length = minutesInto(end) - minutesInto(start);
    return length < 0 ? length + 24 * 60 : length;
  });
  return {
    totalDays: days.filter(({ fullDay }) => fullDay).length,
    totalHours: roundHalfUp(minutes.reduce((sum, one) => sum + one, 0) / 60, 2),
  };
}

export const SELMO_SORTS = {
  DATE_SUBMITTED: 'DateSubmitted',
  DATE_REQUESTED_ASC: 'DateRequestedAsc',
  DATE_REQUESTED_DESC: 'DateRequestedDesc',
} as const;
export interface SelmoTeamFilters {
  /** Codes with a comma between them. */
  readonly status: string;
  readonly sortBy: string;
  readonly teamNames: readonly string[];
}
export const DEFAULT_FILTERS: SelmoTeamFilters = {
  status: 'PENDING,CANCEL_PENDING,APPROVED,CANCEL_REJECTED',
  sortBy: SELMO_SORTS.DATE_SUBMITTED,
  teamNames: [],
};
/** Under which the requests that these filters find are kept. */
export const filterKey = ({ status, sortBy, teamNames }: SelmoTeamFilters): string =>
  JSON.stringify([status, sortBy, teamNames]);
