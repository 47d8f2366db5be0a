import { ScheduleLaborMetricSetting, ShiftLaborMetrics } from './schedule.records';

export interface ShiftLaborMetric {
  readonly id?: string;
  readonly key: string;
  readonly value: string;
  readonly code: string;
  readonly description?: string | null;
}

/** What a shift is booked to. */
export const getShiftLaborMetrics = (
  lmMap: ShiftLaborMetrics | null | undefined,
  settings: readonly Pick<ScheduleLaborMetricSetting, 'laborMetric'>[],
): readonly ShiftLaborMetric[] =>
  Object.entries(lmMap ?? {}).map(([key, { code, description, laborMetric }]) => ({
    id: settings.find((setting) => setting.laborMetric.code === key)?.laborMetric.id ?? laborMetric?.id,
    key,
    value: code,
    code,
    description,
  }));
