import { roundHalfUp } from '../../../core/numbers/rounding';
import { FederalTaxSettings, FilingStatus, StateTaxSettings, W4Elections } from '../model-my-pay.model';
import { Choice } from './select-field.component';

/** The elections of either side, as the form reads them. */
export type W4Settings = W4Elections &
  Partial<Pick<FederalTaxSettings, 'fedTaxExempt' | 'socTaxExempt' | 'medicareTaxExempt'>> &
  Partial<Pick<StateTaxSettings, 'exempt'>>;

/** What the calculation takes for a person who has chosen no filing status. */
export const NO_FILING_STATUS = 'T';
const MARRIED_FILING_JOINTLY = 'M';

/** Step 3 of the Form W-4 of 2026. */
const CREDIT_FOR_CHILD = 2200;
const CREDIT_FOR_OTHER_DEPENDENT = 500;

export const calculateDependentAmount = (children: number, others: number, otherCredits: number): number =>
  roundHalfUp(children * CREDIT_FOR_CHILD + others * CREDIT_FOR_OTHER_DEPENDENT + otherCredits, 2);

/** Whether the settings carry an exemption, from whichever federal tax. */
export const isExemptFromTaxes = ({ fedTaxExempt, socTaxExempt, medicareTaxExempt }: W4Settings): boolean =>
  !!fedTaxExempt || !!socTaxExempt || !!medicareTaxExempt;

type Statuses = readonly FilingStatus[] | null | undefined;

export const choicesOf = (statuses: Statuses): readonly Choice[] =>
  (statuses ?? []).map(({ filingStatusCode: value, text }) => ({ value, text }));

export const getFederalFilingStatusByTwoJobsFilingStatusCode = (statuses: Statuses, code: string | null | undefined) =>
  code ? statuses?.find(({ twoJobsFilingStatusCode }) => twoJobsFilingStatusCode === code) : undefined;

/** The status that the person has chosen, without the box for two jobs. */
export const getFilingStatusCode = (statuses: Statuses, code: string | null | undefined): string =>
  getFederalFilingStatusByTwoJobsFilingStatusCode(statuses, code)?.filingStatusCode ?? code ?? '';

/** Only who files jointly has a spouse whose job and income count. */
export const hasSpouse = (statuses: Statuses, code: string | null | undefined): boolean =>
  getFilingStatusCode(statuses, code) === MARRIED_FILING_JOINTLY;

/** What the calculation takes for the chosen status and the box for two jobs. */
export function filingStatusFor(statuses: Statuses, chosen: string | null, hasTwoJobs: boolean | null): string {
  if (!chosen) return NO_FILING_STATUS;
  const status = statuses?.find(({ filingStatusCode }) => filingStatusCode === chosen);
  return (hasTwoJobs && status?.twoJobsFilingStatusCode) || chosen;
}
