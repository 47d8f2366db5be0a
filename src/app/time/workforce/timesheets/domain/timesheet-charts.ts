import { LaborMetricChoice, LaborMetricSetting, isChoice } from '../../shared/domain/labor-metrics';
import { getReservedLaborMetricTypes } from './reserved-labor-metrics';

/** A part of a chart, in minutes. */
export interface Share {
  readonly name: string;
  readonly value: number;
}
/** What a line of a timesheet says of where its time went. */
interface BookedLine {
  readonly duration?: number | null;
  readonly customLmValues?:
    readonly { readonly value: unknown; readonly laborMetric: { id?: string | number } }[] | null;
}
/** One labor metric of the company, and what was booked to each of its choices. */
export interface LaborMetricChart {
  readonly code: string;
  readonly nameKey?: string;
  readonly shares: readonly Share[];
}

/** More can't be told apart. */
const MOST_SHARES = 5;

export const sortingFunction = (a: Share, b: Share): number => b.value - a.value;

/** The largest stay, all others become one. */
export function amalgamateData(shares: readonly Share[], others: string): readonly Share[] {
  if (shares.length <= MOST_SHARES) return shares;
  const sorted = [...shares].sort(sortingFunction);
  const value = sorted.slice(MOST_SHARES).reduce((sum, share) => sum + share.value, 0);
  return [...sorted.slice(0, MOST_SHARES), { name: others, value }];
}
/** As a chart draws them: nothing that comes to nothing, the largest first. */
export const chartData = (shares: readonly Share[], others: string): readonly Share[] =>
  [
    ...amalgamateData(
      shares.filter(({ value }) => value > 0),
      others,
    ),
  ].sort(sortingFunction);

/** What each line counts for, added up by what it says. */
export function addUp<L extends BookedLine>(lines: readonly L[], nameOf: (line: L) => string | null): readonly Share[] {
  const totals = new Map<string, number>();
  for (const line of lines) {
    const name = nameOf(line);
    if (name !== null) totals.set(name, (totals.get(name) ?? 0) + (line.duration ?? 0));
  }
  return [...totals].map(([name, value]) => ({ name, value }));
}

export const choiceName = ({ description, code }: LaborMetricChoice): string =>
  [description, code].filter(Boolean).join(' - ');

/** By labor metric, in the company's order. */
export const getLaborMetricChartsData = (
  lines: readonly BookedLine[],
  settings: readonly LaborMetricSetting[],
): readonly LaborMetricChart[] =>
  settings.map(({ laborMetric: { id, code, nameKey } }) => {
    const fieldName = getReservedLaborMetricTypes(code)?.fieldName;
    const shares = addUp(lines, (line) => {
      const value = fieldName
        ? (line as Readonly<Record<string, unknown>>)[fieldName]
        : line.customLmValues?.find(({ laborMetric }) => String(laborMetric.id) === String(id))?.value;
      return isChoice(value) ? choiceName(value) : null;
    });
    return { code, nameKey, shares };
  });
