/** Names are those of the search service. */
export interface TreeSearchQuery {
  /** The structure whose tree is searched. */
  readonly id: string;
  readonly searchValue: string;
  readonly sortField: string;
  readonly sortOrder: SortOrder;
  /** From 1 on. */
  readonly pageNumber: number;
  readonly perPageCount: number;
}
export interface SortOrder {
  readonly value: 'ASC' | 'DESC';
  readonly apiValue: '' | '-';
}
export const ASCENDING: SortOrder = { value: 'ASC', apiValue: '' };
export const DESCENDING: SortOrder = { value: 'DESC', apiValue: '-' };

export interface TreeSearchHit {
  readonly structureNodeId: string;
  readonly parentStructureNodeId: string | null;
  readonly jobOrgUnitId: string;
  readonly orgUnitName: string;
  /** The level at which it stands. */
  readonly orgTypeName: string;
  readonly path: string;
}
export interface TreeSearchResult {
  readonly count: number;
  readonly data: readonly TreeSearchHit[];
}
