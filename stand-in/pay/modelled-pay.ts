/*
 * Reckons a whole paycheck from figures sent by the client. Earnings give the gross, the gross
 * gives percentage deductions, and both give each tax its own taxable base, so the steps cannot
 * change places. Sums are kept in whole cents and become dollars only in the answer. An unknown
 * pay frequency, deduction category or local tax, or a missing description, ends it with a 400.
 */
import { problem } from '../frame/answer';
import { findLocalTax } from './local-taxes';
import {
  type FederalElections,
  federalTax,
  hasStateTax,
  medicare,
  PAYS_A_YEAR,
  socialSecurity,
  stateTax,
} from './pay-taxes';
import { type Line, sum } from './payroll';
import { categoryOf } from './withholding-questions';

const toDollars = (cents: number): number => cents / 100;
/**
 * Null and missing count as 0. Rounding mends what floating point leaves: 19.99 times 100 falls
 * just short of 1999.
 */
const toCents = (dollars: unknown): number => Math.round(Number(dollars ?? 0) * 100);

interface AskedEarning {
  readonly description: string;
  readonly payType: string;
  readonly flatAmount: number | null;
  readonly hours: number | null;
  readonly payRate: number | null;
  /**
   * When true, the amount comes from the annual salary, and the hours, rate and flat amount here
   * do not count.
   */
  readonly regularPay: boolean;
  /**
   * Each of the five exemptions takes this earning out of the base of one kind of tax; it still
   * counts in the gross.
   */
  readonly exemptFromFIT: boolean;
  readonly exemptFromSOC: boolean;
  readonly exemptFromState: boolean;
  readonly exemptFromLocal: boolean;
  readonly exemptFromMED: boolean;
}
interface AskedDeduction {
  readonly description: string;
  readonly payType: string;
  readonly flatAmount: number | null;
  /**
   * A share of the gross, so 0.06 stands for 6%.
   */
  readonly rateOrPct: number | null;
  readonly taxCategory: { readonly code: string };
}
export interface Asked {
  /**
   * The salary is in dollars and for a year; the frequency has to be a key of PAYS.
   */
  readonly regularPay: { readonly payFrequency: string; readonly annualSalary: number };
  readonly earnings: readonly AskedEarning[];
  readonly deductions: readonly AskedDeduction[];
  readonly federalTaxSettings: Readonly<Record<string, unknown>>;
  readonly stateAbbreviation: string;
  readonly stateTaxSettings: Readonly<Record<string, unknown>>;
  readonly localTaxes: readonly { readonly taxCode: string }[];
}

/**
 * The number of pays in a year for each code. It divides the salary and also scales the federal
 * and state tax.
 */
const PAYS: Readonly<Record<string, number>> = { W: 52, B: 26, S: PAYS_A_YEAR, M: 12 };

/**
 * The settings arrive untyped, so each is converted here: money to cents, allowances to a plain
 * count. A missing count becomes 1, which federalTax treats as neutral because it reckons with one
 * less.
 */
const electionsOf = (settings: Readonly<Record<string, unknown>>): FederalElections => ({
  filingStatus: String(settings['filingStatus'] ?? 'S'),
  otherIncome: toCents(settings['otherIncome']),
  deductions: toCents(settings['deductionAmount']),
  dependents: toCents(settings['dependentAmount']),
  allowances: Number(settings['totalAllowancesClaimed'] ?? 1),
  extra: toCents(settings['additionalWithholding']),
});

/** Reckons as the payroll does: savings are free of income tax, benefits of all taxes, and nobody pays less than none. */
export function calculate(asked: Asked) {
  const paysAYear = PAYS[asked.regularPay.payFrequency];
  // Stops here because the salary is divided by this number below.
  if (!paysAYear) throw problem(400, 'No such pay frequency');
  const earnings = asked.earnings.map((earning) => {
    const { description: name, payType, flatAmount, hours, payRate } = earning;
    if (!name) throw problem(400, 'An earning has no description');
    // Number turns a null amount, number of hours or rate into 0.
    const amount = payType === 'FlatAmount' ? Number(flatAmount) : Number(hours) * Number(payRate);
    // A salary of 48,000 paid 24 times a year gives 200000 cents.
    const cents = earning.regularPay ? toCents(asked.regularPay.annualSalary / paysAYear) : toCents(amount);
    return { ...earning, name, cents };
  });
  const gross = sum(earnings);
  const deductions = asked.deductions.map(({ description: name, payType, flatAmount, rateOrPct, taxCategory }) => {
    if (!name || !categoryOf(taxCategory.code)) throw problem(400, 'A deduction has no name or no tax category');
    // Every percentage is taken of the full gross, not of what earlier deductions leave: 0.06 of
    // 200000 cents is 12000.
    const cents = payType === 'Percent' ? Math.round(gross * Number(rateOrPct)) : toCents(flatAmount);
    return { name, cents, category: taxCategory.code };
  });
  const freeOf = (...categories: readonly string[]): number =>
    sum(deductions.filter(({ category }) => categories.includes(category)));
  // The base of one tax: earnings without its exemption flag, less the deductions it leaves free.
  // With 200000 cents earned, 12000 saved under 401K and 5000 under 125, income tax sees 183000
  // but Social Security and Medicare 195000. The floor of 0 keeps large deductions from making a
  // negative tax.
  const taxedBy = (flag: keyof AskedEarning, ...free: readonly string[]): number =>
    Math.max(0, sum(earnings.filter((earning) => !earning[flag])) - freeOf(...free));

  const { federalTaxSettings: federal, stateTaxSettings: state, stateAbbreviation } = asked;
  const elections = electionsOf(federal);
  // Both counts are added, and stateTax frees one less than their sum, so the defaults of 1 and 0
  // free nothing. A sum of 3 at 24 pays frees 2 times 277500 over 24, or 23125 cents of each pay.
  const claimed = Number(state['totalAllowancesClaimed'] ?? 1) + Number(state['allowances'] ?? 0);
  // Additional withholding comes on top of the reckoned tax, unless the federal elections are used
  // for the state.
  const ofState =
    stateTax(stateAbbreviation, taxedBy('exemptFromState', '125', '401K'), claimed, paysAYear) +
    toCents(state['useFederalElections'] ? 0 : state['additionalWithholding']);
  // Every tax is reckoned first and the exempt ones are filtered out at the end. An exemption thus
  // removes the whole line with any additional withholding in it, and so does a state without
  // income tax. A tax that merely comes to 0 keeps its line.
  const taxes: readonly (Line & { readonly taxType: string; readonly isExempt?: unknown })[] = [
    {
      taxType: 'FIT',
      name: 'Federal income tax',
      isExempt: federal['fedTaxExempt'],
      cents: federalTax(taxedBy('exemptFromFIT', '125', '401K'), elections, paysAYear),
    },
    {
      taxType: 'SOC',
      name: 'Social Security',
      isExempt: federal['socTaxExempt'],
      cents: socialSecurity(taxedBy('exemptFromSOC', '125')),
    },
    {
      taxType: 'MED',
      name: 'Medicare',
      isExempt: federal['medicareTaxExempt'],
      cents: medicare(taxedBy('exemptFromMED', '125')),
    },
    {
      taxType: 'SIT',
      name: 'State income tax',
      isExempt: state['exempt'] || !hasStateTax(stateAbbreviation),
      cents: ofState,
    },
    ...asked.localTaxes.map(({ taxCode }) => {
      const tax = findLocalTax(taxCode);
      // Refuses the whole request, so a mistyped code does not pass for a tax of nothing.
      if (!tax) throw problem(400, `No such local tax: ${taxCode}`);
      const cents = Math.round(taxedBy('exemptFromLocal', '125', '401K') * tax.rate);
      // Marking an employer's tax as exempt lets the filter below drop it.
      return { taxType: 'LIT', name: tax.description, cents, isExempt: tax.isEmployerTax };
    }),
  ].filter(({ isExempt }) => !isExempt);

  // Passes on two fields only, so flags and categories stay out of the answer.
  const line = ({ name, cents }: Line) => ({ description: name, calculatedAmount: toDollars(cents) });
  return {
    netPayAmount: toDollars(gross - sum(deductions) - sum(taxes)),
    totalEarningAmount: toDollars(gross),
    totalDeductionAmount: toDollars(sum(deductions)),
    totalTaxAmount: toDollars(sum(taxes)),
    earnings: earnings.map(line),
    deductions: deductions.map(line),
    taxes: taxes.map((tax) => ({ ...line(tax), taxType: tax.taxType })),
  };
}
