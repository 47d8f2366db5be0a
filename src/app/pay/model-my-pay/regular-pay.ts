import { roundHalfUp } from '../../core/numbers/rounding';
import { MmpPayFrequency, RegularPayFields } from './model-my-pay.model';

export const PAY_FREQUENCIES = [
  { code: MmpPayFrequency.WEEKLY, translationKey: 'pellix.Weekly', paysAYear: 52 },
  { code: MmpPayFrequency.BIWEEKLY, translationKey: 'pellix.Biweekly', paysAYear: 26 },
  { code: MmpPayFrequency.SEMIMONTHLY, translationKey: 'pellix.Semimonthly', paysAYear: 24 },
  { code: MmpPayFrequency.MONTHLY, translationKey: 'pellix.Monthly', paysAYear: 12 },
] as const;

const paysAYear = (frequency: MmpPayFrequency): number =>
  PAY_FREQUENCIES.find(({ code }) => code === frequency)?.paysAYear ?? 0;

const hoursAYear = ({ payFrequency, scheduledHours }: RegularPayFields): number =>
  (scheduledHours ?? 0) * paysAYear(payFrequency);

/** The salary is what the hours come to. The rate of a known salary was rounded: its own hours lead back to it. */
export function withPayRate(fields: RegularPayFields, known?: RegularPayFields): RegularPayFields {
  const hours = hoursAYear(fields);
  if (fields.payRate === null || !hours) return fields;
  const isKnown = known && known.payRate === fields.payRate && hoursAYear(known) === hours;
  return { ...fields, annualSalary: (isKnown && known.annualSalary) || roundHalfUp(fields.payRate * hours, 2) };
}

/** Other hours at the same rate are another salary. */
export const withScheduledHours = withPayRate;

export const withSalary = (fields: RegularPayFields): RegularPayFields =>
  fields.annualSalary === null || !hoursAYear(fields)
    ? fields
    : { ...fields, payRate: roundHalfUp(fields.annualSalary / hoursAYear(fields), 4) };

/** The year's work and its salary stay: each pay has another part of them. */
export const atAnotherFrequency = (fields: RegularPayFields, payFrequency: MmpPayFrequency): RegularPayFields => ({
  ...fields,
  payFrequency,
  scheduledHours: fields.scheduledHours === null ? null : roundHalfUp(hoursAYear(fields) / paysAYear(payFrequency), 2),
});
