import { FormControl } from '@angular/forms';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addPhoneRules, followPhone } from './phone-rules';

const phone = (number = '', countryCode = '', extension = '') => {
  const fields = {
    number: new FormControl(number),
    countryCode: new FormControl(countryCode),
    extension: new FormControl(extension),
  };
  addPhoneRules(fields);
  followPhone(fields).subscribe();
  return fields;
};

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test('a new number needs its country at once, and is written as that country does', () => {
  const { number, countryCode } = phone();
  number.setValue('2065550311');
  expect(countryCode.errors).toEqual({ required: true });
  countryCode.setValue('USA');
  expect([number.value, number.valid, countryCode.valid]).toEqual(['(206) 555-0311', true, true]);
  countryCode.setValue('FRA');
  expect(number.value).toBe('2065550311');
});

test('an emptied number takes its country along, unless another is typed', () => {
  const { number, countryCode } = phone('(206) 555-0311', 'USA');
  number.setValue('');
  vi.advanceTimersByTime(400);
  number.setValue('253');
  vi.advanceTimersByTime(600);
  expect([countryCode.value, number.errors]).toEqual(['USA', { phoneNumber: true }]);
  number.setValue('');
  vi.advanceTimersByTime(600);
  expect([countryCode.value, countryCode.valid, number.valid]).toEqual(['', true, true]);
});

test('a country can be chosen before there is a number', () => {
  const { countryCode } = phone();
  countryCode.setValue('USA');
  vi.advanceTimersByTime(600);
  expect(countryCode.value).toBe('USA');
});

test('an extension needs a number, which stays a number of its country', () => {
  const { number, extension } = phone('', 'USA');
  extension.setValue('12');
  expect(number.errors).toEqual({ required: true });
  number.setValue('555');
  extension.setValue('');
  expect(number.errors).toEqual({ phoneNumber: true });
});
