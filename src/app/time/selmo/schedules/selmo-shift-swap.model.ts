import { CalendarDay } from '../../../core/dates/time-kinds';
import { SelmoEmployeeLookup } from '../foundation/selmo-records';
import { SelmoWallTime } from './selmo-schedule.model';

export const ShiftSwapStatus = { PENDING: 0, ACCEPTED: 99, REJECTED: -99, EXCEPTION: -98 } as const;
/** A shift is given away, or swapped for a coworker's. */
export const shiftSwapType = { GIVE: 1, REQUEST: 2 } as const;
/** What the comparison of two schedules is for. */
export const selmoShiftSwapMode = { selectShift: 'SELECT_SHIFT', review: 'REVIEW' } as const;

/** What coworkers can be narrowed by beside the two yes-or-no questions. */
export const filterSelectNames = {
  TEAM: 'team',
  DEPARTMENT: 'department',
  PROJECT: 'project',
  DOCKET: 'docket',
} as const;
export type SelmoFilterType = (typeof filterSelectNames)[keyof typeof filterSelectNames];
export const FilterChips = {
  JOB_QUALIFIED: 'jobQualified',
  NOT_SCHEDULED: 'notScheduled',
  ...filterSelectNames,
} as const;
export interface SelmoCoworkerFilters extends Readonly<Record<SelmoFilterType, string | null>> {
  readonly jobQualified: boolean;
  readonly notScheduled: boolean;
}
/** Who could take the shift. Times are those of the wall: "2024-05-01T09:00:00". */
export interface SelmoSubstituteSearch extends SelmoCoworkerFilters {
  readonly workDate: CalendarDay;
  readonly startTime: string;
  readonly endTime: string;
}

/** What can be chosen in a filter. */
export interface SelmoFilterOption {
  readonly locName: string;
  readonly locDesc: string;
}
export interface SelmoFilterSearch {
  readonly filterType: SelmoFilterType;
  readonly searchTokens: string | null;
  readonly workDate: CalendarDay;
}

interface SwapShift {
  readonly affectedDate: SelmoWallTime;
  readonly startTime: SelmoWallTime;
  readonly endTime: SelmoWallTime;
}
/** A request that waits for a decision. */
export interface SelmoShiftSwap {
  readonly busObjId: number;
  readonly busObjStatusId: number;
  readonly type: number;
  readonly requester: Omit<SelmoEmployeeLookup, 'id'>;
  readonly substitute: SelmoEmployeeLookup;
  readonly myShift: SwapShift;
  /** The coworker's; none when the shift is given away. */
  readonly otherShift?: SwapShift | null;
  readonly comments?: string | null;
  readonly violations?: readonly { readonly violationType: string; readonly violationMessage: string }[] | null;
  readonly workflowNode: {
    readonly nodeId: number;
    /** The first one denies, the second one approves: each with its code and its label. */
    readonly branches: readonly (readonly [code: string, label: string])[];
  };
}
export interface SelmoShiftSwapDecision {
  /** As the server writes it. */
  readonly busobjId: number;
  readonly nodeId: number;
  readonly branch: string;
  readonly comments: string | null;
  readonly dateAffected: string;
  readonly startTime: string;
  readonly substituteDateAffected?: string;
  readonly substituteStartTime?: string;
}

interface SentShift {
  readonly startTime: string;
  readonly endTime: string;
}
/** Times are those of the wall: "2024-05-01T09:00:00". */
export interface ShiftSwapDto {
  readonly type: number;
  readonly substitute: SelmoEmployeeLookup;
  readonly myShift: SentShift;
  readonly otherShift: SentShift;
  readonly comments: string;
  readonly clientDate: string;
}
