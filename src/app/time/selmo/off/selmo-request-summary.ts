import { minutesInto, parseClock } from '../../../core/dates/clock-time';
import { CalendarDay, earlierFirst } from '../../../core/dates/time-kinds';
import { roundHalfUp } from '../../../core/numbers/rounding';
import { Status } from '../../../ui-kit/status/status.component';
import { SelmoDayStatus, SelmoRequestDay, SelmoTimeOffRequest } from './selmo-time-off.model';

type Request = SelmoTimeOffRequest | null | undefined;
const distinct = <T>(values: readonly T[]): readonly T[] => [...new Set(values)];
const daysOf = (request: Request): readonly SelmoRequestDay[] => request?.days ?? [];

/** Worked out once for each request: the store puts another object in its place when it changes. */
function remembered<T>(read: (request: Request) => T): (request: Request) => T {
  const known = new WeakMap<SelmoTimeOffRequest, { readonly result: T }>();
  return (request) => {
    if (!request) return read(request);
    const entry = known.get(request) ?? { result: read(request) };
    known.set(request, entry);
    return entry.result;
  };
}

/** What a request says as a whole. Only its days have a status, a kind and a length of their own. */
export class SelmoTimeOffRequestUtils {
  static readonly STATUS_TYPES = {
    APPROVED: 'APPROVED',
    REJECTED: 'REJECTED',
    PENDING: 'PENDING',
    CANCEL_PENDING: 'CANCEL_PENDING',
    CANCEL_REJECTED: 'CANCEL_REJECTED',
    CANCEL_APPROVED: 'CANCEL_APPROVED',
  } as const satisfies Readonly<Record<SelmoDayStatus, SelmoDayStatus>>;
  static readonly STATUS_LABELS = {
    APPROVED: 'selmo.mob_top_approved',
    REJECTED: 'selmo.pto.rejected',
    PENDING: 'selmo.mob_pending',
    CANCEL_PENDING: 'selmo.mob_top_cancel_pending',
    CANCEL_REJECTED: 'selmo.mob_top_cancel_rejected',
    CANCEL_APPROVED: 'selmo.mob_top_cancel_approved',
    /** Its days stand differently. */
    MIXED: 'selmo.pto.mixed',
  } as const satisfies Readonly<Record<SelmoDayStatus | 'MIXED', string>>;
  static readonly SORT_TYPES = {
    DATE_SUBMITTED: 'DateSubmitted',
    DATE_REQUESTED_ASC: 'DateRequestedAsc',
    DATE_REQUESTED_DESC: 'DateRequestedDesc',
  } as const;

  /** Null without days. */
  static readonly statusLabel = remembered((request): string | null => {
    const [first, ...others] = distinct(daysOf(request).map(({ status }) => status));
    if (!first) return null;
    const { STATUS_LABELS } = SelmoTimeOffRequestUtils;
    return others.length > 0 ? STATUS_LABELS.MIXED : (STATUS_LABELS[first] ?? null);
  });

  static readonly types = remembered((request): string | null =>
    daysOf(request).length > 0 ? distinct(daysOf(request).map(({ type }) => type.locName)).join(',') : null,
  );

  /** Whole days are counted as days, parts of days in hours. Whoever ends before they begin works through the night. */
  static readonly timeOffDuration = remembered((request): { totalDays: number; totalHours: number } => {
    const minutes = daysOf(request).map(({ fullDay, from, to }) => {
      const [start, end] = [parseClock(from), parseClock(to)];
      if (fullDay || !start || !end) return 0;
      const length = minutesInto(end) - minutesInto(start);
      return length < 0 ? length + 24 * 60 : length;
    });
    return {
      totalDays: daysOf(request).filter(({ fullDay }) => fullDay).length,
      totalHours: roundHalfUp(minutes.reduce((sum, one) => sum + one, 0) / 60, 2),
    };
  });

  static dateFromTo(request: Request): { start: CalendarDay | null; end: CalendarDay | null } {
    const dates = daysOf(request)
      .map(({ date }) => date)
      .sort(earlierFirst);
    return { start: dates[0] ?? null, end: dates.at(-1) ?? null };
  }

  static submitDate(request: Request): CalendarDay | null {
    return (
      daysOf(request)
        .flatMap(({ submittedDate }) => submittedDate ?? [])
        .sort(earlierFirst)[0] ?? null
    );
  }

  /** A manager can still decide something. */
  static isPending(request: Request): boolean {
    const { PENDING, CANCEL_PENDING } = SelmoTimeOffRequestUtils.STATUS_TYPES;
    return daysOf(request).some(({ status }) => status === PENDING || status === CANCEL_PENDING);
  }
}

const { STATUS_LABELS } = SelmoTimeOffRequestUtils;
const LOOKS: Readonly<Record<string, Status>> = {
  [STATUS_LABELS.APPROVED]: 'approved',
  [STATUS_LABELS.REJECTED]: 'declined',
  [STATUS_LABELS.PENDING]: 'pending',
  [STATUS_LABELS.CANCEL_PENDING]: 'pending',
  [STATUS_LABELS.CANCEL_REJECTED]: 'declined',
  [STATUS_LABELS.CANCEL_APPROVED]: 'cancelled',
};
export const statusLook = (labelKey: string | null): Status => LOOKS[labelKey ?? ''] ?? 'draft';
