/** What the fields of tax elections take. */
export const TAX_LIMITS = {
  maxAllowances: 999,
  maxDependents: 999,
  maxAmount: 999_999_999.99,
  maxDependentsTotal: 999_999.99,
} as const;
