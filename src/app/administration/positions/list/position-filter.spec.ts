import { expect, test } from 'vitest';
import { NO_FILTER, countOf, fteProblem, selectionOf } from './position-filter';
import { SortTaps, afterTap, orderOf } from './position-sort';

test('a fourth tap on a header sorts upwards again, and another column begins anew', () => {
  let taps: SortTaps | null = null;
  const orders = ['title', 'title', 'title', 'title', 'fte', 'fte'].map((key) => {
    taps = afterTap(taps, key);
    return orderOf(taps).value;
  });
  expect(orders).toEqual(['ASC', 'DESC', 'ASC', 'ASC', 'ASC', 'DESC']);
});

test('what is set becomes codes and numbers; a title that two levels share gives both', () => {
  const levels = ['ORG1', 'ORG2'].map((orgTypeCode) => ({ orgTypeCode, orgTypeTitle: 'Unit' }));
  const choice = { ...NO_FILTER, statuses: ['ACTIVE', 'PROPOSED'], orgLevels: ['Unit'], fteFrom: '0', fteTo: '' };
  expect(selectionOf(choice, levels)).toEqual({
    statusValues: 'ACTIVE;PROPOSED',
    orgLevelValues: 'ORG1;ORG2',
    fteStart: 0,
    fteEnd: undefined,
    fromEffectiveDate: '',
    toEffectiveDate: '',
  });
  expect(countOf(choice)).toBe(4);
});

test.each([
  ['', '', null],
  ['0.5', '1', null],
  ['1', '0.5', 'vemp.positionStructure.filterDrawer.fteErrorMessage'],
  ['half', '', 'vemp.positionStructure.positions.addPositions.fteValidationError'],
])('an FTE from "%s" to "%s" has the problem %s', (fteFrom, fteTo, problem) => {
  expect(fteProblem({ ...NO_FILTER, fteFrom, fteTo })).toBe(problem);
});
