import { Instant } from '../../../core/dates/time-kinds';
import { MemberOf } from '../shared/domain/named';
import { WfmApprovalStage, WfmShiftRequestType, WfmShiftSwapType } from './schedules';
import { ScheduleDayPart } from './schedule.records';

export type ShiftRequestType = MemberOf<typeof WfmShiftRequestType>;

/** Which coworkers could take over a shift. */
export interface ShiftMatchCriteria {
  readonly scheduleTeamId: string;
  readonly matchAvailability: boolean;
  readonly matchJob: boolean;
  readonly matchSeniority: boolean;
  readonly matchSwap: boolean;
  readonly greatToLeast: boolean;
  readonly scheduleDayPartIds: readonly string[];
}
export interface ShiftMatchPersona {
  readonly id: string;
  readonly preferredName: string;
}

/** A shift goes from one persona to another, or to nobody. */
interface ShiftChange {
  readonly scheduleDayPartId: string;
  readonly fromId: string;
  readonly toId: string | null;
}
export type ShiftRequestBody = {
  readonly changes: readonly ShiftChange[];
  readonly comment: string;
} & (
  | { readonly scheduleTeam: { readonly id: string } }
  | { readonly scheduleTeamId: string; readonly shiftSwapType: MemberOf<typeof WfmShiftSwapType> }
);

export type ShiftRequestStatus = 'PENDING' | 'APPROVED' | 'REJECTED' | 'CANCELLED';

interface Persona {
  readonly id: string;
  readonly preferredName: string;
}

/** What somebody has asked for: a swap, a fill-in, or to give a shift away. */
export interface ScheduleChangeRequest {
  readonly id: string;
  readonly status: ShiftRequestStatus;
  /** Whose turn it is. */
  readonly stage: MemberOf<typeof WfmApprovalStage>;
  readonly shiftRequestType: ShiftRequestType;
  readonly submitter: Persona;
  readonly submittedAt: Instant;
  readonly scheduleTeam: { readonly id: string; readonly name: string };
  readonly changes: readonly {
    readonly scheduleDayPart: Pick<ScheduleDayPart, 'id' | 'startTime' | 'endTime' | 'lmMap'>;
    readonly from: Persona;
    /** None when the shift is given away. */
    readonly to: Persona | null;
  }[];
  readonly comments: readonly { readonly name: string; readonly date: Instant; readonly content: string }[];
}

/** One step of a request's way: who was or is asked. */
export interface ShiftRequestApproval {
  readonly id: string;
  readonly request: { readonly id: string };
  readonly status: ShiftRequestStatus;
  readonly timestamp: Instant;
  readonly approver: Persona;
}

export interface ShiftRequests {
  readonly requests: readonly ScheduleChangeRequest[];
  readonly approvals: readonly ShiftRequestApproval[];
}

/** What whose turn it is can do; the submitter can take a request back. */
export type ShiftRequestDecision = 'APPROVE' | 'REJECT' | 'CANCEL';
