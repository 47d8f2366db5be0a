/*
 * Checks by tables of input and expected result which history entries count as in force, how
 * consent is read and turned round for a country, and at which address a form's list stands. No
 * store or component takes part.
 */
import { expect, test } from 'vitest';
import { TypeOfTax, WithholdingForm, activeForms, defaultHrefOf, hasAllowances } from './withholding.model';
import { hasConsented, withOtherChoice } from './year-end.model';

const form = (id: string, taxCode: string) => ({ id, taxCode }) as WithholdingForm;
const { FederalUSA, State } = TypeOfTax;

test.each([
  [
    'the newest of each tax code',
    [
      [FederalUSA, 'US'],
      [State, 'IL'],
    ],
    ['US', 'IL', 'US'],
    ['0', '1'],
  ],
  ['nothing without its history', [[State, 'IL']], ['US'], []],
  [
    'a code of two kinds once for each',
    [
      [FederalUSA, 'X'],
      [State, 'X'],
      [State, 'X'],
    ],
    ['X'],
    ['0', '0'],
  ],
  ['nothing while no form is in force', [], ['US'], []],
] as const)('in force: %s', (_, current, codes, expected) => {
  // Each id is the position in the history, so the expected ids tell which entry was picked: with
  // US, IL, US the second US has id 2 and must not appear, as the first match counts.
  const history = codes.map((code, at) => form(String(at), code));
  const inForce = current.map(([typeOfTax, taxCode]) => ({ typeOfTax, taxCode }));
  expect(activeForms(inForce, history).map(({ id }) => id)).toEqual(expected);
});

// A t4 of true is no agreement for the USA, and for CAN the other choice carries t4 alone.
test.each([
  [{ w2: false, w2PuertoRico: true }, 'USA', true, { w2: false, w2PuertoRico: false }],
  [{ w2: false, t4: true }, 'USA', false, { w2: true, w2PuertoRico: true }],
  [{ w2: true, t4: false }, 'CAN', false, { t4: true }],
])('with %o, somebody in %s has agreed: %s', (settings, country, agreed, other) => {
  expect([hasConsented(settings, country), withOtherChoice(settings, country)]).toEqual([agreed, other]);
});

// The cast kind has no list of its own and so gets the fallback address.
test.each([
  [TypeOfTax.FederalUSA, 2019, true, 'withholding-forms-usa?taxType=federal'],
  [TypeOfTax.FederalUSA, 2020, false, 'withholding-forms-usa?taxType=federal'],
  [TypeOfTax.State, 2024, true, 'withholding-forms-usa?taxType=state'],
  [TypeOfTax.Province, 2024, true, 'withholding-forms-canada?taxType=provincial'],
  ['LOCAL' as TypeOfTax, 2024, true, 'withholding-forms'],
])('a form of %s of %i has allowances: %s; it stands at %s', (typeOfTax, year, allowances, list) => {
  expect([hasAllowances({ typeOfTax, year }), defaultHrefOf({ typeOfTax })]).toEqual([allowances, list]);
});
