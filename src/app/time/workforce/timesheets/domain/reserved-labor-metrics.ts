import { WfmCustomLaborMetricType, WfmReservedLaborMetric as metric } from '../../shared/domain/labor-metrics';
import { MemberOf } from '../../shared/domain/named';

type ReservedCode = MemberOf<typeof metric>;

/** Where a time entry holds each of the labor metrics that every company has. */
const FIELDS = {
  TIME_CODE: ['timeCode', 'Time Code'],
  PAY_TYPE: ['payType', 'Pay Type'],
  JOB: ['job', 'Job'],
  PROJECT: ['project', 'Project'],
  SHIFT: ['payShift', 'Pay Shift'],
  LOCATION: ['location', 'Location'],
  ORGLVL1: ['orgLevel1', 'Region'],
  ORGLVL2: ['orgLevel2', 'Division'],
  ORGLVL3: ['orgLevel3', 'Department'],
  ORGLVL4: ['orgLevel4', 'Branch'],
} as const satisfies Record<ReservedCode, readonly [string, string]>;

export interface ReservedLaborMetric {
  readonly code: ReservedCode;
  readonly fieldName: (typeof FIELDS)[ReservedCode][0];
  readonly nameKey: string;
  readonly valueType: string;
}

/** Nothing for a labor metric that the company has made itself. */
export function getReservedLaborMetricTypes(code: string): ReservedLaborMetric | undefined {
  if (!Object.hasOwn(FIELDS, code)) return undefined;
  const [fieldName, nameKey] = FIELDS[code as ReservedCode];
  return { code: code as ReservedCode, fieldName, nameKey, valueType: WfmCustomLaborMetricType.CHOICE_TYPE };
}
