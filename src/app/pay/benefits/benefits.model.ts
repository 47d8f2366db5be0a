import { formatMoney } from '../../core/numbers/money';
import { formatDecimal } from '../../core/numbers/number-formatter';

/** A deduction that buys the employee something. What the server leaves empty is missing here, never null. */
export interface CompanyBenefit {
  /** Tells it from the company's other benefits. */
  readonly deductionCode: string;
  readonly benefitType: string;
  readonly plan: string;
  readonly employeeLastAmount: number;
  readonly coverageAmount?: number;
  readonly coveragePercent?: number;
  readonly coverageRate?: number;
  readonly coverageDescription?: string;
  readonly coverageStart?: string;
  readonly coverageStop?: string;
  readonly deductionStart?: string;
  readonly deductionStop?: string;
}

export interface CompanyBenefitsSummary {
  readonly companyId: string;
  readonly seniorityDate?: string;
  readonly benefits?: readonly CompanyBenefit[];
}

/** What the benefit covers, in the first form that it has. */
export function formatCoverage(benefit: CompanyBenefit, language: string): string {
  if ('coverageAmount' in benefit) return formatMoney(benefit.coverageAmount ?? 0, language);
  if ('coveragePercent' in benefit) return `${formatDecimal(benefit.coveragePercent ?? 0, language, 2)} %`;
  if ('coverageRate' in benefit) return formatDecimal(benefit.coverageRate ?? 0, language, 4);
  return benefit.coverageDescription ?? '';
}
