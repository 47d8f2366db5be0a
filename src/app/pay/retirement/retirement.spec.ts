import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store, provideState, provideStore } from '@ngrx/store';
import { expect, test } from 'vitest';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { PAY_FEATURE } from '../pay.state';
import { RetirementApiService, normalizeRetirementPlanDetail } from './retirement-api.service';
import { RetirementPlan, RetirementPlanRules as rules } from './retirement.model';
import {
  LoadPlanDetailsSuccess,
  RetirementPlanEmployeeEdited,
  retirementReducer,
  selectRetirementPlanByKey,
} from './retirement.state';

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

test.each([
  [500, undefined],
  [504, true],
])('a change that ends with status %i has failed; whether it was made is unknown: %s', (status, isUnanswered) => {
  TestBed.configureTestingModule({ providers: gatewayForTests().providers });
  const results: unknown[] = [];
  const plan = { companyId: 'C1', deductionCode: '401K' } as RetirementPlan;
  TestBed.inject(RetirementApiService)
    .updateRetirementPlanDetail(plan)
    .subscribe((result) => results.push(result));
  TestBed.inject(HttpTestingController)
    .expectOne(({ method }) => method === 'PUT')
    .flush(null, { status, statusText: 'Failed' });
  const messages = [expect.stringContaining(String(status))];
  expect(results).toEqual([{ status: 'Fail', messages, isRequestFailure: true, isUnanswered }]);
});

test('a contribution that was saved stands in the next form before the plan has come anew', () => {
  TestBed.configureTestingModule({
    providers: [provideStore(), provideState(PAY_FEATURE, { retirement: retirementReducer })],
  });
  const store = TestBed.inject(Store);
  const key = { companyId: 'C1', deductionCode: '401K' };
  const plan = { ...key, eePayPerContributionAmt: 0.06, eeGoalAmt: 500 } as RetirementPlan;
  store.dispatch(LoadPlanDetailsSuccess({ payload: plan }));
  store.dispatch(RetirementPlanEmployeeEdited({ retirementPlan: { ...plan, eePayPerContributionAmt: 0.07 } }));
  expect(store.selectSignal(selectRetirementPlanByKey(key))()?.eePayPerContributionAmt).toBe(0.07);
});
