import { expect, test } from 'vitest';
import { normalizeRetirementPlanDetail } from './retirement-api.service';
import { RetirementPlan, RetirementPlanRules as rules } from './retirement.model';

test.each([
  [' y ', 'Y'],
  [null, ''],
])('the goal rule %j is kept as %j', (eeGoalRule, expected) => {
  const read = normalizeRetirementPlanDetail({ eeGoalRule, deductionStartDate: '2024-01-01T00:00:00' });
  expect([read.eeGoalRule, read.deductionStartDate?.getDate(), read.deductionStopDate]).toEqual([expected, 1, null]);
});

test('a yearly goal without a maximum, and a plan without a goal, have nothing to set', () => {
  const settable = (eeGoalRule: string, eeMaxGoalAmt: number) =>
    rules.hasSettableGoal({ eeGoalRule, eeMaxGoalAmt } as RetirementPlan);
  expect([settable('Y', 0), settable('Y', 500), settable('M', 0), settable('Z', 500), settable('', 500)]).toEqual([
    false,
    true,
    true,
    false,
    false,
  ]);
});
