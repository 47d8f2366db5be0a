import { PayLine, PayStatement } from '../statements/pay-statements.model';

export const THIRD_PARTY_PAY_PAGE_SIZE = 50;

/** A pay that an outside payroll provider made out. */
export interface ThirdPartyPayStatement extends PayStatement {
  readonly sourceSystem?: string;
}

interface Totals {
  readonly coid: string;
  readonly companyName: string;
  readonly currencyCode: string;
  readonly currencySymbol?: string | null;
  readonly cultureIsoCode: string | null;
  readonly netPay?: number | null;
  readonly earningsSummary?: number | null;
  readonly deductionsSummary?: number | null;
  readonly taxesSummary?: number | null;
}

export interface ThirdPartyStatementDetail extends Totals {
  readonly payId: string;
  readonly payDate?: string;
  readonly sourceSystem: string | null;
  /** Taxes are shown only then. */
  readonly isPayrollInUsa: boolean | null;
  readonly beginPayPeriod: string | null;
  readonly endPayPeriod: string | null;
  readonly hours?: number | null;
  readonly earnings: readonly PayLine[] | null;
  readonly deductions: readonly PayLine[] | null;
  readonly employerDeductions?: readonly PayLine[] | null;
  readonly payDistributions: readonly PayLine[] | null;
  readonly taxes: readonly PayLine[] | null;
}

/** The totals of a year, in the shape of a statement: the same elements show them. */
export type ThirdPartyPayYtdSummary = Omit<ThirdPartyStatementDetail, 'payId'>;

export interface ThirdPartyPayStatementView extends Pick<Totals, 'currencyCode' | 'currencySymbol' | 'cultureIsoCode'> {
  readonly companyName: string;
  readonly dateRange?: { readonly start: string; readonly end: string };
  /** Totals by code, "TOTAL_HOURS" and "GROSS_PAY" among them. */
  readonly summary: Readonly<Record<string, { readonly amount: number } | undefined>>;
  readonly isPayrollInUsa: boolean;
  readonly isSourceSystemCorvenlo: boolean;
  readonly payDistributions: readonly PayLine[];
  readonly earnings: readonly PayLine[];
  readonly deductions: readonly PayLine[];
  readonly employerDeductions: readonly PayLine[];
  readonly taxes: readonly PayLine[];
}

/** This provider leaves figures out, or sends them negative, where there are none. */
export const isCorvenlo = (sourceSystem: string | null | undefined): boolean =>
  sourceSystem?.toUpperCase() === 'CORVENLO';

export function toStatementView(
  record: ThirdPartyStatementDetail | ThirdPartyPayYtdSummary,
): ThirdPartyPayStatementView {
  // a total that a provider doesn't tell must not read as $0.00
  const total = (amount: number | null | undefined) => (typeof amount === 'number' ? { amount } : undefined);
  const told = (lines: readonly PayLine[] | null | undefined) =>
    (lines ?? []).filter(({ amount }) => typeof amount === 'number');
  const { beginPayPeriod: start, endPayPeriod: end } = record;
  return {
    companyName: record.companyName,
    currencyCode: record.currencyCode,
    currencySymbol: record.currencySymbol,
    cultureIsoCode: record.cultureIsoCode,
    dateRange: start && end ? { start, end } : undefined,
    summary: {
      TOTAL_HOURS: total(record.hours),
      GROSS_PAY: total(record.earningsSummary),
      DEDUCTIONS: total(record.deductionsSummary),
      TAXES: total(record.taxesSummary),
      NET_PAY: total(record.netPay),
    },
    isPayrollInUsa: !!record.isPayrollInUsa,
    isSourceSystemCorvenlo: isCorvenlo(record.sourceSystem),
    payDistributions: told(record.payDistributions),
    earnings: told(record.earnings),
    deductions: told(record.deductions),
    employerDeductions: told(record.employerDeductions),
    taxes: told(record.taxes),
  };
}
