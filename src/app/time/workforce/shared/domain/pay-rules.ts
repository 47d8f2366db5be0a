import { WfmPayRuleType } from './timesheets';

/** A rule by which time is paid, as the company has set it. */
export interface PayRuleConfiguration {
  readonly payRule: {
    readonly payRuleType: string;
    readonly parameterMap?: Readonly<Record<string, { readonly value?: string | null } | undefined>> | null;
  };
}
export type PayRulesByType = Readonly<Record<string, readonly PayRuleConfiguration[] | undefined>>;

export function payRulesByType(rules: readonly PayRuleConfiguration[]): PayRulesByType {
  const types = new Set(rules.map(({ payRule }) => payRule.payRuleType));
  return Object.fromEntries(
    [...types].map((type) => [type, rules.filter(({ payRule }) => payRule.payRuleType === type)]),
  );
}

/** Managers may decide whether a public holiday is paid. The first rule for holidays says so. */
export const isHolidayEligibilityOverridden = (rules: PayRulesByType): boolean =>
  rules[WfmPayRuleType.PUBLIC_HOLIDAY]?.[0]?.payRule.parameterMap?.['eligibilityOverrideSelected']?.value === 'true';
