import { Status } from '../../../../ui-kit/status/status.component';
import { wallDayOf } from '../selmo-shift';
import { SelmoShiftSwap, SelmoShiftSwapDecision, ShiftSwapStatus, shiftSwapType } from '../selmo-shift-swap.model';
import { wallTextOf } from './shift-part';

export const VIOLATION_ICONS: Readonly<Record<string, string>> = {
  APPROVED: 'checkmark-circle-outline',
  WARNING: 'warning-outline',
  ERROR: 'close-circle-outline',
};
export const SWAP_TYPES: Readonly<Record<number, string>> = {
  [shiftSwapType.GIVE]: 'selmo.schedule.shift_swap_inbox_give',
  [shiftSwapType.REQUEST]: 'selmo.schedule.shift_swap_inbox_request',
};

interface StatusLook {
  readonly look: Status;
  readonly label: string;
}
const STATUSES: Readonly<Record<number, StatusLook>> = {
  [ShiftSwapStatus.PENDING]: { look: 'pending', label: 'selmo.mob_pending' },
  [ShiftSwapStatus.ACCEPTED]: { look: 'approved', label: 'selmo.schedule.shift_swap_inbox_accepted' },
  [ShiftSwapStatus.EXCEPTION]: { look: 'declined', label: 'selmo.schedule.shift_swap_inbox_exception' },
  [ShiftSwapStatus.REJECTED]: { look: 'declined', label: 'selmo.schedule.shift_swap_inbox_rejected' },
};
export const statusOf = ({ busObjStatusId }: SelmoShiftSwap): StatusLook | undefined => STATUSES[busObjStatusId];

/** "Okafor, Daniel" → "OD" */
export function initialsOf(fullName: string): string {
  const given = fullName.lastIndexOf(', ');
  return fullName.charAt(0) + fullName.charAt(given < 0 ? 1 : given + 2);
}

/** The shifts that it is about, the requester's first. */
export function shownShifts({ requester, substitute, myShift, otherShift }: SelmoShiftSwap) {
  const offered = {
    shift: myShift,
    day: wallDayOf(myShift.affectedDate),
    name: requester.fullname,
    role: 'selmo.schedule.shift_swap_inbox_requestor',
    heading: 'selmo.schedule.shift_swap_inbox_shift_offered',
  };
  if (!otherShift) return [offered];
  const wanted = {
    shift: otherShift,
    day: wallDayOf(otherShift.affectedDate),
    name: substitute.fullname,
    role: 'selmo.schedule.co_worker',
    heading: 'selmo.schedule.shift_swap_inbox_shift_to_swap',
  };
  return [offered, wanted];
}

export function toDecision(swap: SelmoShiftSwap, branch: string, comment: string): SelmoShiftSwapDecision {
  const { busObjId: busobjId, workflowNode, type, myShift, otherShift } = swap;
  const textOf = (time: typeof myShift.startTime): string => wallTextOf(time) ?? '';
  return {
    busobjId,
    nodeId: workflowNode.nodeId,
    branch,
    comments: comment || null,
    dateAffected: textOf(myShift.affectedDate),
    startTime: textOf(myShift.startTime),
    ...(type === shiftSwapType.REQUEST &&
      otherShift && {
        substituteDateAffected: textOf(otherShift.affectedDate),
        substituteStartTime: textOf(otherShift.startTime),
      }),
  };
}
