import { laborMetricValue } from '../components/labor-metric-entries';
import { BookedLaborMetrics, CustomLaborMetricValue } from '../core/timesheet.records';
import { LaborMetric, LaborMetricChoice, LaborMetricSetting, isChoice } from '../../shared/domain/labor-metrics';
import { getReservedLaborMetricTypes } from '../domain/reserved-labor-metrics';

type BookedValue = LaborMetricChoice | string | number | null;

const toSent = ({ id, code, description }: LaborMetricChoice): LaborMetricChoice => ({ id, code, description });

/** What a time entry is booked to, as the server wants it: the labor metrics that all companies have stand by themselves. */
export function bookedLaborMetrics(
  held: Readonly<Record<string, unknown>>,
  settings: readonly LaborMetricSetting[],
): BookedLaborMetrics {
  const reserved: Record<string, LaborMetricChoice> = {};
  const customLmValues: CustomLaborMetricValue[] = [];
  for (const [metricCode, field] of Object.entries(held)) {
    const value = laborMetricValue(field);
    if (value === null || value === '') continue;
    const fieldName = getReservedLaborMetricTypes(metricCode)?.fieldName;
    const setting = settings.find(({ laborMetric }) => laborMetric.code === metricCode);
    if (fieldName) {
      if (isChoice(value)) reserved[fieldName] = toSent(value);
    } else if (setting) {
      const { id, code } = setting.laborMetric;
      customLmValues.push({ value: isChoice(value) ? toSent(value) : value, laborMetric: { id, code } });
    }
  }
  return { ...reserved, ...(customLmValues.length > 0 && { customLmValues }) };
}

/** What an entry says of one labor metric. */
export function bookedValueOf(booked: BookedLaborMetrics, { id, code }: LaborMetric): BookedValue {
  const fieldName = getReservedLaborMetricTypes(code)?.fieldName;
  if (fieldName) return fieldName === 'timeCode' ? null : (booked[fieldName] ?? null);
  return booked.customLmValues?.find(({ laborMetric }) => String(laborMetric.id) === String(id))?.value ?? null;
}
