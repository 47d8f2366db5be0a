import { formatMoney } from '../../core/numbers/money';
import { formatDecimal, formatPercent } from '../../core/numbers/number-formatter';
import { ShownTexts } from '../../core/text/shown-texts';
import { PayFrequency } from '../statements/pay-statements.model';

/** What is paid in with each pay. */
export enum ContributionType {
  AMOUNT = 'Amount',
  /** Stored as a fraction: 0.05 is 5 %. */
  PERCENT = 'Percent',
  RATE = 'Rate',
  /** Another amount each time. */
  NONE = 'None',
}

export enum GoalRule {
  YEARLY = 'Y',
  CONTINUING = 'C',
  RECURRING = 'R',
  MONTHLY = 'M',
}
export const goalRulesWithGoal: readonly string[] = [
  GoalRule.YEARLY,
  GoalRule.MONTHLY,
  GoalRule.CONTINUING,
  GoalRule.RECURRING,
];

export const CANADA = 'CAN';
export const USA = 'USA';

export interface RetirementPlanKey {
  readonly deductionCode: string;
  readonly companyId: string;
}

export interface Contributions {
  readonly eeYtdContributionAmt: number;
  readonly erYtdContributionAmt: number;
  readonly combinedYtdContributionAmt: number;
}
/** A company may leave out what it doesn't know. */
export interface RetirementTotals extends Partial<Contributions> {
  readonly companyId: string;
}

/** One deduction in one company. Lists bring only the first part of it. */
export interface RetirementPlan extends RetirementPlanKey, Contributions {
  readonly employeeDescription: string;
  readonly isActive: boolean;
  readonly eePayPerContributionType: ContributionType;
  readonly eePayPerContributionAmt: number;
  readonly erPayPerContributionType: ContributionType;
  readonly erPayPerContributionAmt: number;

  /** Upper case; empty when the plan has none. */
  readonly eeGoalRule?: string;
  /** 0: the employee has set no goal. */
  readonly eeGoalAmt?: number;
  readonly eeMaxGoalAmt?: number;
  readonly eePayPerCapAmt?: number;
  readonly eeUseEeRule?: boolean;
  readonly eeUseEeRate?: boolean;
  readonly eeCalcRuleCodeDescription?: string;
  /** "None": the employer has no rule. */
  readonly erCalcRuleCodeDescription?: string;
  readonly payFrequency?: PayFrequency;
  readonly deductionCountryCode?: string;
  readonly deductionStartDate?: Date | null;
  readonly deductionStopDate?: Date | null;
}

export const RetirementPlanRules = {
  isYearlyGoalWithoutMax: (goalRule: string | undefined, maxGoal: number | undefined): boolean =>
    goalRule === (GoalRule.YEARLY as string) && maxGoal === 0,

  isBoundedAmountContribution: (
    kind: ContributionType,
    goalRule: string | undefined,
    maxGoal: number | undefined,
  ): boolean => kind === ContributionType.AMOUNT && !RetirementPlanRules.isYearlyGoalWithoutMax(goalRule, maxGoal),

  hasSettableGoal: ({ eeGoalRule, eeMaxGoalAmt }: RetirementPlan): boolean =>
    goalRulesWithGoal.includes(eeGoalRule ?? '') &&
    !RetirementPlanRules.isYearlyGoalWithoutMax(eeGoalRule, eeMaxGoalAmt),

  isContributionEditable: ({ eeUseEeRate, eeUseEeRule, eePayPerContributionType }: RetirementPlan): boolean =>
    (!!eeUseEeRate || !!eeUseEeRule) && eePayPerContributionType !== ContributionType.NONE,
};

/** What is paid in with each pay, in words. */
export function perPayText(
  type: ContributionType,
  amount: number | null | undefined,
  language: string,
  texts: ShownTexts,
): string {
  const value = amount ?? 0;
  switch (type) {
    case ContributionType.AMOUNT:
      return formatMoney(value, language);
    case ContributionType.RATE:
      return formatDecimal(value, language, 4);
    case ContributionType.PERCENT:
      return formatPercent(value, language);
    case ContributionType.NONE:
      return texts.translate('mobile.common.varies');
    default:
      return '';
  }
}
