import { expect, test } from 'vitest';
import { newPathOf, orderedUnitIds } from './move-path';

const levels = ['COMP', 'ORG1', 'LOC'].map((orgTypeCode) => ({ orgTypeCode, orgTypeTitle: orgTypeCode }));
const unit = (orgUnitName: string) => ({ orgUnitId: orgUnitName.toLowerCase(), orgUnitName });

test('the new place is read from the top down', () => {
  const [company, location] = [unit('Acme'), unit('North-East')];
  expect(newPathOf(levels, { COMP: company, LOC: location }, 'Clerk')).toBe('Acme / North / Clerk');
  expect(newPathOf(levels, { LOC: location }, 'Clerk')).toBe('North-East / Clerk');
  expect(newPathOf(levels, {}, 'Clerk')).toBeNull();
  const groups = [{ orgTypeCode: 'MAST', orgUnits: [unit('Group')] }];
  expect(orderedUnitIds(levels, { LOC: location, COMP: company }, groups)).toEqual(['group', 'acme', 'north-east']);
});
