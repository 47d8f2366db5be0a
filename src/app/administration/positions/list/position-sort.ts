import { ASCENDING, DESCENDING, SortOrder } from '../../shared/tree-search-query';

/** How often in a row a column's header was tapped. */
export interface SortTaps {
  readonly key: string;
  readonly count: number;
}
const ROUND = 3;

/** Upwards, downwards, upwards; then it begins anew. */
export const afterTap = (before: SortTaps | null, key: string): SortTaps => ({
  key,
  count: before?.key === key && before.count < ROUND ? before.count + 1 : 1,
});
export const orderOf = ({ count }: SortTaps): SortOrder => (count % 2 === 1 ? ASCENDING : DESCENDING);
