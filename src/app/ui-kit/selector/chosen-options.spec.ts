import { expect, test } from 'vitest';
import { ChosenOptions } from './chosen-options';

const option = (value: string) => ({ value, label: { value } });

test('what was chosen before a search is still chosen after it; what never arrived is left out', () => {
  const before = new ChosenOptions(['z', 'a']);
  before.remember([option('a'), option('b')]);
  const after = before.toggled(option('b'));
  after.remember([option('c')]); // a search shows other options
  const chosen = after.toggled(option('c')).toggled(option('a')).toggled(option('a'));
  expect(chosen.count).toBe(4);
  expect(chosen.toOptions().map(({ value }) => value)).toEqual(['b', 'c', 'a']);
  expect(chosen.only(option('b')).toOptions()).toEqual([option('b')]);
});
