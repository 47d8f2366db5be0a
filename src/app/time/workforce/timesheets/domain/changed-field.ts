import { LaborMetric } from '../../shared/domain/labor-metrics';

/** A key, or the name that a company has given its labor metric: the changes of a timesheet name both by a key. */
export function changedFieldLabel(
  fieldName: string,
  laborMetrics: readonly LaborMetric[],
  titleOf: (code: string) => string,
): string {
  const metric = laborMetrics.find(({ nameKey }) => nameKey === fieldName);
  if (metric) return titleOf(metric.code);
  // those that no text names are a company's labor metrics, which may be on their way still, or have failed
  return fieldName.startsWith('domain.') ? `wfm.ta.${fieldName}` : titleOf(fieldName.split('.').at(-1) ?? '');
}
