/*
 * Checks validators for dates, numbers and texts through tables of validator, input and expected
 * error name. Those rows call the validator on a lone control; the last test builds a real group,
 * because its validators read a sibling.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { describe, expect, test } from 'vitest';
import { DateValidators } from './date-validators';
import { FormValidators, siblingHasValue } from './form-validators';

/**
 * No errors give an empty string, which || turns into null, so a row can expect either a name or
 * null.
 */
const errorOf = (validator: (control: FormControl) => object | null, value: unknown) =>
  Object.keys(validator(new FormControl(value)) ?? {}).join() || null;

// With "day" the time is ignored, so midnight passes a minimum of noon. Note the direction of
// sameDay: it reports an error when the days are equal. Unreadable or missing dates give no error.
describe('dates', () => {
  const noon = '2024-05-06T12:00:00';
  test.each([
    [DateValidators.minDate(noon), null, null],
    [DateValidators.minDate(noon), '2024-05-06T11:59:59.999', 'minDate'],
    [DateValidators.minDate(noon, 'day'), '2024-05-06T00:00:00', null],
    [DateValidators.maxDate(noon), 'not a date', null],
    [DateValidators.maxDate(noon, 'month'), '2024-06-01', 'maxDate'],
    [DateValidators.sameDay(noon), '2024-05-06T23:59:00', 'sameDay'],
    [DateValidators.sameDay(noon), '2024-05-07T00:00:00', null],
    [DateValidators.sameDay(null), noon, null],
  ])('%#', (validator, value, expected) => expect(errorOf(validator, value)).toBe(expected));
});

describe('numbers and texts', () => {
  // The digits are weighted 3, 7, 1 in turn and must add up to a multiple of 10: 110000000 gives 3
  // + 7 = 10, while a final 1 makes it 11. The number 11000015 passes with its leading zero lost,
  // and 130000006 fails although its sum is 30.
  const routing = FormValidators.isValidRoutingNumber;
  const cents = FormValidators.validDecimalPlaces(2);
  // Reaching 100 is already the error: 60 + 39.99 passes, 60 + 40 doesn't. The row with three
  // times 33.3 makes sure that binary rounding doesn't hide a sum of 100.
  const rest = FormValidators.validSumOfPercents(60);
  test.each([
    [routing, '110000000', null],
    [routing, '110000001', 'isInvalid'],
    [routing, 11000015, null],
    [routing, '1100000000', 'isInvalid'],
    [routing, '130000006', 'isInvalid'],
    [routing, '', 'isInvalid'],
    [cents, '12.34', null],
    [cents, '12.', null],
    [cents, 0, null],
    [cents, '12.345', 'isInvalid'],
    [cents, '-1', 'isInvalid'],
    [cents, '.5', 'isInvalid'],
    [cents, null, 'isInvalid'],
    [rest, 39.99, null],
    [rest, 40, 'invalidSumOfPercents'],
    [rest, '', null],
    [FormValidators.validSumOfPercents(33.3 + 33.3 + 33.3), 0.1, 'invalidSumOfPercents'],
    [FormValidators.requiredLength(4), '1234', null],
    [FormValidators.requiredLength(4), 1234, 'invalidLength'],
  ])('%#', (validator, value, expected) => expect(errorOf(validator, value)).toBe(expected));
});

test('a field is compared with its neighbour, and required only while that one says so', () => {
  const isFlat = siblingHasValue('type', 'FLAT');
  const form = new FormGroup({
    type: new FormControl<string | null>(null),
    most: new FormControl<number | null>(null),
    amount: new FormControl<number | null>(null, [
      FormValidators.dynamicApply(isFlat, Validators.required),
      FormValidators.greaterThanSibling('most'),
    ]),
  });
  // Fields left out of the value go back to null, so nothing carries over from the call before.
  const errorsWith = (value: Partial<typeof form.value>) => {
    form.reset(value);
    // A change of a sibling doesn't run the validators of this field again, so they are run once
    // all fields hold their new values.
    form.controls.amount.updateValueAndValidity();
    return form.controls.amount.errors;
  };
  expect(errorsWith({})).toBeNull();
  expect(errorsWith({ type: 'FLAT' })).toEqual({ required: true });
  expect(errorsWith({ most: 5, amount: 6 })).toEqual({ greaterThanSibling: true });
  expect(errorsWith({ most: 5, amount: 5 })).toBeNull();
});
