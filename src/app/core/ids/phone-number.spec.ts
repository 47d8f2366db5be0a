import { FormControl } from '@angular/forms';
import { expect, test } from 'vitest';
import { displayPhoneNumber, normalizeNumberInput, normalizePhoneNumbers, phoneNumberValidators } from './phone-number';

test.each([
  ['206-555', 'USA', '206555'],
  ['(206) 555-0311', 'USA', '(206) 555-0311'],
  ['12065550311', 'CAN', '(206) 555-0311'],
  ['2065550311', '', '2065550311'],
  ['+33 1 23 45 67 89', 'FRA', '33123456789'],
  ['1234567890123456789', 'FRA', '123456789012345'],
])('typed "%s" of %s shows "%s"', (typed, country, shown) => {
  expect(normalizeNumberInput(typed, country)).toBe(shown);
});

test.each([
  ['+1 206 555 0311', '(206) 555-0311'],
  // ten digits, too
  ['+46 8 123 45 67', '+46 8 123 45 67'],
])('stored as "%s" it is shown as "%s", whatever country it is said to be of', (stored, shown) => {
  expect([null, 'USA'].map((country) => displayPhoneNumber(stored, country))).toEqual([shown, shown]);
});

test.each([
  ['', 'USA', true],
  ['(206) 555-0311', 'USA', true],
  ['555-0311', 'USA', false],
  ['20655503112', 'CAN', false],
  ['555-0311', 'FRA', true],
  ['ask Maya 12345', 'FRA', false],
  ['123', null, false],
])('"%s" is a number of %s: %s', (number, country, isValid) => {
  expect(phoneNumberValidators(country)(new FormControl(number)) === null).toBe(isValid);
});

test('a number that was taken out leaves neither country nor extension behind', () => {
  const phone = { type: 'Work', countryCode: 'USA', extension: 'x12' };
  expect(
    normalizePhoneNumbers([
      { ...phone, number: '(206) 555-0311' },
      { ...phone, number: '+46 8 123 45 67' },
      { ...phone, number: '' },
    ]),
  ).toEqual([
    { type: 'Work', number: '2065550311', countryCode: 'USA', extension: '12' },
    // a "+" that was stored stays: it tells whom a call reaches
    { type: 'Work', number: '+4681234567', countryCode: 'USA', extension: '12' },
    { type: 'Work', number: '', countryCode: '', extension: '' },
  ]);
});
