import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';

const error = (key: string): ValidationErrors => ({ [key]: true });

const ROUTING_WEIGHTS = [3, 7, 1, 3, 7, 1, 3, 7];
/** The banks' districts: the first two digits. */
const ROUTING_DISTRICTS: readonly (readonly [from: number, to: number])[] = [
  [0, 12],
  [21, 32],
  [61, 72],
  [80, 80],
];

/** ABA routing transit number. Leading zeros may be missing, as spreadsheets drop them. */
function isRoutingNumber(value: unknown): boolean {
  if (!value || (typeof value !== 'string' && typeof value !== 'number')) return false;
  const text = String(value).padStart(9, '0');
  if (!/^\d{9}$/.test(text)) return false;
  const district = Number(text.slice(0, 2));
  const sum = ROUTING_WEIGHTS.reduce((total, weight, i) => total + weight * Number(text[i]), 0);
  return (
    ROUTING_DISTRICTS.some(([from, to]) => district >= from && district <= to) &&
    (10 - (sum % 10)) % 10 === Number(text[8])
  );
}

/** Compares with another field of the same group; an empty field of its own counts as 0. */
const againstSibling =
  (name: string, key: string, isWrong: (own: never, sibling: never) => boolean): ValidatorFn =>
  ({ parent, value }: AbstractControl<unknown>) => {
    const sibling: unknown = parent?.get(name)?.value;
    return sibling != null && isWrong((value ?? 0) as never, sibling as never) ? error(key) : null;
  };

export const FormValidators = {
  isValidRoutingNumber: (({ value }) => (isRoutingNumber(value) ? null : error('isInvalid'))) satisfies ValidatorFn,

  validDecimalPlaces: (places: number): ValidatorFn => {
    const form = new RegExp(`^(?:0|[1-9]\\d*)\\.?\\d{0,${places}}$`);
    return ({ value }) => (form.test(String(value)) ? null : error('isInvalid'));
  },

  /** Below 100 together with what is given elsewhere. */
  validSumOfPercents:
    (given: number): ValidatorFn =>
    ({ value }) =>
      // without the binary noise of sums: three times 33.3 and 0.1 are 100
      Number((Number(given) + Number(value ?? 0)).toFixed(8)) < 100 ? null : error('invalidSumOfPercents'),

  requiredLength:
    (length: number): ValidatorFn =>
    ({ value }: AbstractControl<unknown>) =>
      typeof value === 'string' && value.length === length ? null : error('invalidLength'),

  greaterThanSibling: (name: string): ValidatorFn =>
    againstSibling(name, 'greaterThanSibling', (own, other) => own > other),
  lessThanSibling: (name: string): ValidatorFn => againstSibling(name, 'lessThanSibling', (own, other) => own < other),

  /** Runs the validator only while the condition holds. */
  dynamicApply:
    (condition: (control: AbstractControl) => boolean, validator: ValidatorFn): ValidatorFn =>
    (control) =>
      condition(control) ? validator(control) : null,
};

/** A condition for `dynamicApply`: another field of the same group holds exactly this value. */
export const siblingHasValue =
  (name: string, value: unknown) =>
  ({ parent }: AbstractControl): boolean => {
    const sibling = parent?.get(name);
    return !!sibling && sibling.value === value;
  };
export { siblingHasValue as siblingValueEquals };
