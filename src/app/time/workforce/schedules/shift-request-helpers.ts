import { WfmRequestStatus, WfmShiftRequestType } from './schedules';
import { ShiftRequestType } from './shift-request.records';

interface StatusRecord {
  readonly timestamp: string;
  readonly status: string;
  readonly request: { readonly id: string };
}

/** Of each request the newest record, and all that are still pending. */
export function latestShiftRequestStatuses<R extends StatusRecord>(
  records: readonly R[] | null | undefined,
): readonly R[] | null {
  if (!records?.length) return null;
  const sorted = [...records].sort(
    (a, b) => a.request.id.localeCompare(b.request.id) || Date.parse(b.timestamp) - Date.parse(a.timestamp),
  );
  return sorted.filter(
    ({ status, request }, at) => status === WfmRequestStatus.PENDING || request.id !== sorted[at - 1]?.request.id,
  );
}

/** What the server calls a request. */
export function shiftRequestTypeFromText(text: string | null | undefined): ShiftRequestType {
  if (text === 'UNASSIGNED_SHIFT') return WfmShiftRequestType.GIVE_TO_UNASSIGNED;
  return text === 'SHIFT_SWAP' ? WfmShiftRequestType.SWAP : WfmShiftRequestType.FILL_IN;
}
