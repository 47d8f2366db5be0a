import { DateText } from '../../../core/dates/time-kinds';
import { ASCENDING, SortOrder } from '../../shared/tree-search-query';

/** What is asked of a list of positions. Names are those of the service. */
export interface PositionsQuery {
  readonly structureId: string;
  /** The job's, or `WHOLE_STRUCTURE`. */
  readonly structureNodeId: string;
  /** From 1 on. */
  readonly pageNumber: number;
  readonly perPageCount: number;
  readonly sortField: string;
  readonly sortOrder: SortOrder;
  readonly searchValue: string;
  readonly fteStart?: number;
  readonly fteEnd?: number;
  readonly fromEffectiveDate?: string;
  readonly toEffectiveDate?: string;
  /** Keys joined by ";". */
  readonly statusFilter: string;
  /** Codes joined by ";". Only for a whole structure. */
  readonly orgLevelFilter?: string;
}
export const WHOLE_STRUCTURE = '';

export const firstQuery = (structureId: string, structureNodeId: string): PositionsQuery => ({
  structureId,
  structureNodeId,
  pageNumber: 1,
  perPageCount: 25,
  sortField: 'positionNumber',
  sortOrder: ASCENDING,
  searchValue: '',
  statusFilter: '',
});

export enum PositionStatusCode {
  ACTIVE = 'ACTIVE',
  INACTIVE = 'INACTIVE',
  PROPOSED = 'PROPOSED',
}
/** Rows carry texts, in every language the same. */
export const PROPOSED_STATUS = 'Proposed';
export const STATUS_LABELS: Readonly<Record<string, string>> = {
  Active: 'vemp.positionStructure.activeStatus',
  Inactive: 'vemp.positionStructure.inactiveStatus',
  [PROPOSED_STATUS]: 'vemp.positionStructure.proposedStatus',
};

export interface Incumbent {
  readonly incumbent: string;
  readonly employeeFte: number;
  readonly jobType: string | null;
}

export interface EffectivePeriod {
  readonly start: DateText;
  readonly end?: DateText;
}

export interface PositionListRow {
  readonly positionId: string;
  readonly positionNumber: string;
  readonly alternatePositionNumber: string;
  readonly title: string;
  readonly fte: number;
  readonly startDate: DateText;
  readonly effectivePeriod?: EffectivePeriod;
  readonly status: string;
  readonly incumbents: readonly Incumbent[];
  readonly employeeCount: number;
  readonly jobCode: string;
  readonly jobTitle: string;
  /** Levels separated by "/". */
  readonly path: string;
  readonly jobStructureNodeId?: string;
  readonly parentStructureNodeId?: string;
  readonly structureNodeId?: string;
  readonly structureId: string;
}

export interface PositionListPage {
  readonly list: readonly PositionListRow[];
  readonly totalCount: number;
}

export interface AssignedEmployee {
  readonly employeeNumber: string;
  readonly employeeName: string;
  readonly employeeFte: number;
  readonly jobType: string | null;
}

/** Who holds the position, now or on a day to come. Nobody: neither field. */
export interface MoveCheck {
  readonly currentEmployees?: readonly unknown[];
  readonly futureDatedEmployees?: readonly unknown[];
}

/** Whether a position still sits under its job node. */
export enum JobNodeStatus {
  FOUND = 'FOUND',
  NOT_FOUND = 'NOT_FOUND',
}
