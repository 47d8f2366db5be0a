import { expect, test } from 'vitest';
import { formatAmount, knownLocale, parseDigits } from './number-formats';

const cents = parseDigits('1.2-2')!;

test.each([
  ['en-US', 'USD', 'symbol', '$1,234.50'],
  ['en-US', 'CAD', 'symbol', 'CA$1,234.50'],
  ['en-US', 'CAD', 'symbol-narrow', '$1,234.50'],
  ['en-US', 'USD', 'code', 'USD1,234.50'],
  ['en-US', 'USD', 'CUSTOM', 'CUSTOM1,234.50'],
  ['fr-CA', 'USD', 'code', '1 234,50 USD'],
  // half a code, as it is being typed
  ['en-US', 'US', 'symbol', 'US1,234.50'],
])('in %s, %s shown as "%s" is %s', (locale, code, display, text) => {
  expect(formatAmount(1234.5, locale, cents, code, display).replace(/\s/g, ' ')).toBe(text);
});

test('half-typed digits and languages count as none', () => {
  expect(['', '1', '1.', '1.2-', '1.4-2', '0.2-4', '1.2-99'].map(parseDigits)).toEqual(Array(7).fill(null));
  expect(['en-us', 'fr', 'e', 'en-', 'xx'].map(knownLocale)).toEqual(['en-US', 'fr', null, null, null]);
});
