import { isFte, toFte } from '../shared/fte';
import { PositionStatusCode, PositionsQuery } from '../shared/position-records';

/** What the user has set in the drawer, as it stands there. */
export interface FilterChoice {
  readonly statuses: readonly string[];
  /** Titles: two levels may have the same. */
  readonly orgLevels: readonly string[];
  readonly fteFrom: string;
  readonly fteTo: string;
  readonly dateFrom: string | null;
  readonly dateTo: string | null;
}
export const NO_FILTER: FilterChoice = {
  statuses: [],
  orgLevels: [],
  fteFrom: '',
  fteTo: '',
  dateFrom: null,
  dateTo: null,
};

export interface OrgLevel {
  readonly orgTypeCode: string;
  readonly orgTypeTitle: string;
}

export interface PositionFilterSelection {
  readonly statusValues: string;
  readonly orgLevelValues: string;
  readonly fteStart?: number;
  readonly fteEnd?: number;
  readonly fromEffectiveDate?: string;
  readonly toEffectiveDate?: string;
}

export const statusOptions = (hasProposed: boolean) => [
  { key: PositionStatusCode.ACTIVE, label: 'vemp.positionStructure.activeStatus' },
  { key: PositionStatusCode.INACTIVE, label: 'vemp.positionStructure.inactiveStatus' },
  ...(hasProposed ? [{ key: PositionStatusCode.PROPOSED, label: 'vemp.positionStructure.proposedStatus' }] : []),
];

/** An empty bound is none. */
const boundOf = (text: string): number | undefined => (text.trim() === '' ? undefined : toFte(text));

/** The key of what is wrong with the range, or null. */
export function fteProblem({ fteFrom, fteTo }: FilterChoice): string | null {
  if ([fteFrom, fteTo].some((text) => text.trim() && !isFte(text)))
    return 'vemp.positionStructure.positions.addPositions.fteValidationError';
  return (boundOf(fteFrom) ?? 0) > (boundOf(fteTo) ?? Infinity)
    ? 'vemp.positionStructure.filterDrawer.fteErrorMessage'
    : null;
}

export function selectionOf(choice: FilterChoice, levels: readonly OrgLevel[] = []): PositionFilterSelection {
  const codes = choice.orgLevels.flatMap((title) => levels.filter(({ orgTypeTitle }) => orgTypeTitle === title));
  return {
    statusValues: choice.statuses.join(';'),
    orgLevelValues: codes.map(({ orgTypeCode }) => orgTypeCode).join(';'),
    fteStart: boundOf(choice.fteFrom),
    fteEnd: boundOf(choice.fteTo),
    fromEffectiveDate: choice.dateFrom ?? '',
    toEffectiveDate: choice.dateTo ?? '',
  };
}

/** A range counts once. */
export const countOf = ({ statuses, orgLevels, fteFrom, fteTo, dateFrom, dateTo }: FilterChoice): number =>
  statuses.length + orgLevels.length + Number(!!(fteFrom.trim() || fteTo.trim())) + Number(!!(dateFrom || dateTo));

/** Without effective dating there are no dates to ask for. */
export function filtered(query: PositionsQuery, selection: PositionFilterSelection, hasDates: boolean): PositionsQuery {
  const { statusValues, fteStart, fteEnd, fromEffectiveDate, toEffectiveDate } = selection;
  const { fromEffectiveDate: _from, toEffectiveDate: _to, ...rest } = query;
  return {
    ...rest,
    statusFilter: statusValues,
    fteStart,
    fteEnd,
    ...(hasDates && { fromEffectiveDate, toEffectiveDate }),
  };
}
