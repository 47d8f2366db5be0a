/**
 * Filters dated issues and groups them by day; within a day they keep the order in which they were
 * given.
 */
interface DatedIssue {
  readonly date: string;
  readonly issue: { readonly type: string; readonly error: boolean };
}
interface IssueFilters {
  readonly errorOrException?: string | null;
  readonly issueType?: string | null;
}

/**
 * An empty filter lets everything pass; a value other than ERROR selects what is not an error.
 */
const passes = ({ issue }: DatedIssue, { errorOrException, issueType }: IssueFilters): boolean =>
  (!errorOrException || (errorOrException === 'ERROR') === issue.error) && (!issueType || issueType === issue.type);

/** By day, the first first; no day without an issue that passes. */
export function issuesByDate<I extends DatedIssue>(
  items: readonly I[],
  filters: IssueFilters,
): readonly [string, I[]][] {
  const byDate = new Map<string, I[]>();
  // Sorting first matters, because the Map returns its days in order of insertion.
  for (const item of [...items].sort((a, b) => a.date.localeCompare(b.date))) {
    if (passes(item, filters)) byDate.set(item.date, [...(byDate.get(item.date) ?? []), item]);
  }
  return [...byDate];
}
