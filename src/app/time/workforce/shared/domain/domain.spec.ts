import { expect, test } from 'vitest';
import { CascadeDetail, LaborMetricChoice, cascadeMask, linkedChoices } from './labor-metrics';
import { WfmPunchTypeDefinitions, punchDefinition } from './punches';

const choice = (id: string): LaborMetricChoice => ({ id, code: id.toUpperCase(), description: id });
const level = (lmCode: string, id: string, cascadeDetails?: readonly CascadeDetail[]): CascadeDetail => ({
  lmCode,
  laborMetricChoice: choice(id),
  cascadeDetails,
});
const details = [
  level('SITE', 'plant', [level('JOB', 'pack', [level('LINE', 'one'), level('LINE', 'two')]), level('JOB', 'count')]),
  level('SITE', 'office', [level('JOB', 'plan')]),
];
const order = ['SITE', 'JOB', 'LINE'];
const chosen = (...ids: string[]) => Object.fromEntries(ids.map((id, at) => [order[at], { value: { id } }]));

test.each([
  ['nothing is chosen yet', {}, {}],
  ['the first level is unknown', chosen('moon'), {}],
  ['the first level decides about the second', chosen('plant'), { JOB: ['pack', 'count'] }],
  ['and the second about the third', chosen('plant', 'pack'), { JOB: ['pack', 'count'], LINE: ['one', 'two'] }],
  ['a choice that no longer fits ends it', chosen('office', 'pack'), { JOB: ['plan'] }],
  ['so does one with nothing below it', chosen('plant', 'count'), { JOB: ['pack', 'count'] }],
])('what is left to choose: %s', (_, selection, expected) => {
  const mask = cascadeMask(selection, details, order);
  expect(Object.fromEntries(Object.entries(mask).map(([code, left]) => [code, left.map(({ id }) => id)]))).toEqual(
    expected,
  );
  expect(cascadeMask(selection, details, ['SITE'])).toEqual({});
});

test('a choice brings along what is linked to it, and nothing else', () => {
  const selection = chosen('office', 'pack');
  expect(linkedChoices(selection, { value: { id: 'office' } }, details, order)).toEqual({ JOB: choice('plan') });
  expect(linkedChoices(selection, { value: { id: 'office' } }, details, null)).toEqual({});
  expect(linkedChoices(selection, { value: { id: 'moon' } }, details, order)).toEqual({});
});

test('every punch leads on, and one of another clock counts as none', () => {
  for (const { nextStatus, nextPrimaryStatus } of Object.values(WfmPunchTypeDefinitions)) {
    expect(nextStatus[0]).toBe(nextPrimaryStatus);
  }
  expect([punchDefinition('MEAL_START')?.nextStatus, punchDefinition('PUNCH')]).toEqual([['MEAL_END'], undefined]);
});
