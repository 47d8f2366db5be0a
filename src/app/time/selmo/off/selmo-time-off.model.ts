import { CalendarDay } from '../../../core/dates/time-kinds';
import { SelmoNamed } from '../foundation/selmo-records';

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

export interface SelmoTeamFilters {
  /** Codes with a comma between them. */
  readonly status: string;
  readonly sortBy: string;
  readonly teamNames: readonly string[];
}
/** Under which the requests that these filters find are kept. */
export const filterKey = ({ status, sortBy, teamNames }: SelmoTeamFilters): string =>
  JSON.stringify([status, sortBy, teamNames]);
