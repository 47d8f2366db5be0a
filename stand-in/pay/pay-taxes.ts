import type { Employee } from '../workforce';

export const PAYS_A_YEAR = 24;

/** What the employee told the tax office, all amounts in cents. */
export interface FederalElections {
  /** "S" alone, "M" married, "H" head of a household; "S2" and the like with two jobs. */
  readonly filingStatus: string;
  /** For a year. */
  readonly otherIncome?: number;
  readonly deductions?: number;
  readonly dependents?: number;
  /** Of elections from before 2020. */
  readonly allowances?: number;
  /** For each pay. */
  readonly extra?: number;
}

const BRACKETS = [
  [0, 0.1],
  [11_600, 0.12],
  [47_150, 0.22],
  [100_525, 0.24],
  [191_950, 0.32],
] as const;
const FREE_OF_TAX = 14_600;
const ALLOWANCE = 4_300;

/** A married couple has twice the room of a single person, somebody with two jobs half of it in each. */
const ROOM: Readonly<Record<string, number>> = { S: 1, M: 2, H: 1.5, S2: 0.5, M2: 1, H2: 0.75 };

const annualTax = (dollars: number, room: number): number =>
  BRACKETS.reduce((tax, [from, rate], at) => {
    const to = BRACKETS[at + 1]?.[0] ?? Infinity;
    return tax + Math.max(0, Math.min(dollars, to * room) - from * room) * rate * 100;
  }, 0);

/** What one pay has to bear, in cents. The payroll's people claim one allowance, or none since there are none. */
export function federalTax(taxed: number, elections: FederalElections, paysAYear = PAYS_A_YEAR): number {
  const { filingStatus, otherIncome = 0, deductions = 0, dependents = 0, allowances = 1, extra = 0 } = elections;
  const room = ROOM[filingStatus] ?? 1;
  const dollars = (taxed * paysAYear + otherIncome - deductions) / 100 - FREE_OF_TAX * room;
  const tax = annualTax(dollars - (allowances - 1) * ALLOWANCE, room);
  return Math.round(Math.max(0, tax - dependents) / paysAYear) + extra;
}

export const socialSecurity = (insured: number): number => Math.round(insured * 0.062);
export const medicare = (insured: number): number => Math.round(insured * 0.0145);

/** Of each dollar. The others have no income tax. */
const STATE_RATES: Readonly<Record<string, number>> = {
  CA: 0.0601,
  ID: 0.058,
  IL: 0.0495,
  MT: 0.0565,
  NY: 0.0554,
  OR: 0.0792,
  UT: 0.0465,
};
const STATE_ALLOWANCE = 2_775_00;

export const hasStateTax = (state: string): boolean => state in STATE_RATES;
export function stateTax(state: string, taxed: number, allowances = 1, paysAYear = PAYS_A_YEAR): number {
  const free = ((allowances - 1) * STATE_ALLOWANCE) / paysAYear;
  return Math.round(Math.max(0, taxed - free) * (STATE_RATES[state] ?? 0));
}

/** The plant manager never filled in the newer forms. */
export const keepsOldElections = ({ eeid }: Employee): boolean => eeid === '100112';
