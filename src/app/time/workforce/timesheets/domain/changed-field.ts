import { LaborMetric } from '../../shared/domain/labor-metrics';

/** A key, or the name that a company has given its labor metric: the changes of a timesheet name both by a key. */
export function changedFieldLabel(
  fieldName: string,
  laborMetrics: readonly LaborMetric[],
  titleOf: (code: string) => string,
): string {
  const metric = laborMetrics.find(({ nameKey }) => nameKey === fieldName);
  return metric ? titleOf(metric.code) : `wfm.ta.${fieldName}`;
}
