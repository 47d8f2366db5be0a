/*
 * Supplies the reference data about jobs: groups, organization levels, reasons for a change, pay
 * terms, pay groups and the jobs themselves. Most of it is constant, but jobsOn derives its list
 * from the titles found in the workforce and attaches pay scales whose dates depend on the day
 * passed in. Nothing is cached, so each call builds new objects.
 */
import { workforce } from './workforce';

interface Code {
  readonly code: string;
  readonly description: string;
}
interface PayStep {
  readonly stepNo: number;
  /** An hour's pay. */
  readonly stepAmount: number;
}
interface PayScale extends Code {
  /** Newest first. */
  readonly stepInfos: readonly { readonly effectiveDate: string; readonly paySteps: readonly PayStep[] }[];
}
export interface Job extends Code {
  readonly jobGroupCodes: readonly string[];
  readonly usePayScales: boolean;
  readonly payScalesCodes: readonly PayScale[];
}

export const jobGroups: readonly Code[] = [
  { code: 'LEAD', description: 'Management' },
  { code: 'OPS', description: 'Operations' },
  { code: 'PKG', description: 'Packaging' },
];

/** What the company's people are sorted by; each has a place on every level. */
export const orgLevels = [
  { level: '1', label: 'Division', codes: { OPS: 'Operations', SUP: 'Supply chain' } },
  { level: '2', label: 'Department', codes: { PACK: 'Packaging', PLAN: 'Planning', PLANT: 'Plant' } },
].map(({ codes, ...level }) => ({
  ...level,
  values: Object.entries(codes).map(([code, description]) => ({ description, code: { code } })),
}));

export const jobChangeReasons: readonly Code[] = [
  { code: 'MERIT', description: 'Merit increase' },
  { code: 'PROMO', description: 'Promotion' },
  { code: 'REORG', description: 'Reorganization' },
  { code: 'TRANS', description: 'Transfer' },
];

/**
 * A code has a meaning just within its own kind: "S" is both semi-monthly and salaried.
 */
export const terms = {
  payPeriod: { code: 'S', description: 'Semi-monthly' },
  fullTime: { code: 'F', description: 'Full time' },
  regular: { code: 'REG', description: 'Regular' },
  hourly: { code: 'H', description: 'Hourly' },
  salaried: { code: 'S', description: 'Salaried' },
} as const;

/**
 * For coid "X1" the codes are "X1-OFFICE" and "X1-PLANT". The count of 24 is two pay periods in
 * each of twelve months.
 */
export const payGroupsOf = (coid: string) =>
  ['Office', 'Plant'].map((description) => ({
    code: `${coid}-${description.toUpperCase()}`,
    description,
    payFrequencyCode: { ...terms.payPeriod, payPeriodCount: 24 },
  }));

/**
 * Each step is 8% above the one before, calculated from the unrounded first amount and then
 * rounded to cents: 20.5 gives 20.5, 22.14, 23.91 and 25.82.
 */
const steps = (first: number): PayStep[] =>
  [0, 1, 2, 3].map((at) => ({ stepNo: at + 1, stepAmount: Math.round(first * 1.08 ** at * 100) / 100 }));

/** `soon` is ten days ahead: the scale of the line leads isn't in force before. */
function payScales(today: string): Readonly<Record<string, PayScale>> {
  const year = Number(today.slice(0, 4));
  // Calculated in UTC, so a change to summer time can't shift the day: 2025-03-25 gives
  // 2025-04-04.
  const soon = new Date(Date.parse(today) + 10 * 86_400_000).toISOString().slice(0, 10);
  const plant = {
    code: 'PLANT',
    description: 'Plant scale',
    stepInfos: [
      { effectiveDate: `${year}-01-01`, paySteps: steps(21.5) },
      { effectiveDate: `${year - 1}-01-01`, paySteps: steps(20.5) },
    ],
  };
  const lead = {
    code: 'LEADS',
    description: 'Line lead scale',
    stepInfos: [{ effectiveDate: soon, paySteps: steps(26) }],
  };
  // The keys must match the job titles of the workforce letter for letter; a title without an
  // entry gets no scale.
  return { 'Forklift Operator': plant, 'Line Lead': lead, 'Line Scheduler': plant, 'Machine Operator': plant };
}

/** One for each title that somebody has. */
export function jobsOn(today: string): readonly Job[] {
  const scales = payScales(today);
  // Sorted before numbering, so the codes don't depend on the order of the people. A new title
  // does shift the codes of those after it.
  const titles = [...new Set(workforce.map(({ jobTitle }) => jobTitle))].sort();
  return titles.map((description, at) => {
    // One person with this title under that manager is enough. It matters just for titles that
    // don't already count as LEAD by their wording.
    const isInPackaging = workforce.some(({ jobTitle, manager }) => jobTitle === description && manager === '100130');
    const scale = scales[description];
    return {
      code: `J${String(at + 1).padStart(2, '0')}`,
      description,
      jobGroupCodes: [/Manager|President|Lead/.test(description) ? 'LEAD' : isInPackaging ? 'PKG' : 'OPS'],
      usePayScales: !!scale,
      payScalesCodes: scale ? [scale] : [],
    };
  });
}
