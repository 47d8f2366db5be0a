import { CalendarDay } from '../../core/dates/time-kinds';

export enum InsightIndicator {
  EpsScore = 'epsScore',
  ExceptionMedian = 'exceptionMedian',
  FatigueHigh = 'fatigueHigh',
  FatigueLow = 'fatigueLow',
  InvoluntaryCompare = 'involuntaryCompare',
  OverallSingle = 'overallSingle',
  OverallDouble = 'overallDouble',
  OverallTriple = 'overallTriple',
  PayMedian = 'payMedian',
  TenureMedian = 'tenureMedian',
  VoluntaryCompare = 'voluntaryCompare',
}

/** Whom figures are about: one person, everybody below a manager, or those who report to the manager directly. */
export enum InsightScope {
  Employee = 'employee',
  Team = 'team',
  TeamDirectOnly = 'teamDirect',
}

export interface InsightsEmployeeRecord {
  readonly eeid: string;
  readonly coid?: string | null;
  readonly firstName: string;
  readonly lastName: string;
  readonly preferredName?: string | null;
  readonly jobTitle?: string | null;
  readonly photoId?: string | null;
}

export interface InsightsEntry {
  readonly scope: InsightScope;
  readonly numberOfEmployees: number;
  readonly indicators: readonly { readonly indicatorId: InsightIndicator }[];
}

export interface TeamInsights {
  readonly team: { readonly employee: InsightsEmployeeRecord };
  readonly parentTeam?: { readonly hasAccess: boolean; readonly employee: InsightsEmployeeRecord } | null;
  readonly lastUpdate: CalendarDay;
  readonly insights: readonly InsightsEntry[];
}

export interface InsightBucket {
  readonly category: { readonly type: string };
  readonly item: { readonly employeeCursor: number; readonly totalEmployees: number };
  readonly employees: readonly InsightsEmployeeRecord[];
}

export interface IndicatorInsights {
  readonly indicatorId: InsightIndicator;
  readonly score?: readonly { readonly date: CalendarDay; readonly value: number }[];
  /** The key of a text, and what it names. */
  readonly insightText?: { readonly insightId: string; readonly values: readonly string[] };
  readonly buckets: readonly InsightBucket[];
}

/** How the server calls the buckets when it is asked for more of their people. */
export const BUCKET_CODES: Readonly<Record<string, string>> = {
  payLow: 'PAY1',
  payMiddle: 'PAY2',
  payHigh: 'PAY3',
  tenureShort: 'TEN1',
  tenureMiddle: 'TEN2',
  tenureLong: 'TEN3',
};

const EMPLOYEES_AT_ONCE = 5;

/** The next people of a bucket: five at a time, the last time those who remain. */
export function nextEmployees({ item }: InsightBucket): { readonly start: number; readonly count: number } {
  const { employeeCursor: start, totalEmployees } = item;
  return { start, count: Math.min(EMPLOYEES_AT_ONCE, totalEmployees - start) };
}

/** With people who came late. Those who are there already, by a second tap or a change on the server, aren't listed twice. */
export function withMoreEmployees(
  insights: IndicatorInsights,
  type: string,
  more: readonly InsightsEmployeeRecord[],
): IndicatorInsights {
  const buckets = insights.buckets.map((bucket) => {
    if (bucket.category.type !== type) return bucket;
    const known = new Set(bucket.employees.map(({ eeid }) => eeid));
    const employees = [...bucket.employees, ...more.filter(({ eeid }) => !known.has(eeid))];
    return { ...bucket, employees, item: { ...bucket.item, employeeCursor: bucket.item.employeeCursor + more.length } };
  });
  return { ...insights, buckets };
}
