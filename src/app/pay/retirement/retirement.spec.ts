import { HttpTestingController } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Store, provideState, provideStore } from '@ngrx/store';
import { EMPTY } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { PageTitleService } from '../../core/browser/page-title.service';
import { Changes } from '../../core/changes/changes.service';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { NavigationService } from '../../core/navigation/navigation.service';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { PAY_FEATURE } from '../pay.state';
import { RetirementApiService, normalizeRetirementPlanDetail } from './retirement-api.service';
import { RetirementDetailPage } from './retirement-detail.page';
import { RetirementPlan, RetirementPlanRules as rules } from './retirement.model';
import {
  LoadPlanDetails,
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

test('the list names goal rules as the plans do, and empties none that it leaves out', () => {
  TestBed.configureTestingModule({ providers: gatewayForTests().providers });
  const plans: unknown[] = [];
  TestBed.inject(RetirementApiService)
    .getRetirementTotals()
    .subscribe((answer) => plans.push(...answer.plans));
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/retirement-plans'))
    .flush({ totals: [], plans: [{ deductionCode: 'A', eeGoalRule: ' y ' }, { deductionCode: 'B' }] });
  expect(plans).toEqual([{ deductionCode: 'A', eeGoalRule: 'Y' }, { deductionCode: 'B' }]);
});

test('whoever got no answer to a change edits what the plan holds by then', async () => {
  const open = vi.fn().mockResolvedValue(undefined);
  const key = { companyId: 'C1', deductionCode: '401K' };
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(PAY_FEATURE, { retirement: retirementReducer }),
      { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap(key) } } },
      { provide: Changes, useValue: { isRunning: () => signal(false) } },
      { provide: CompanyDataFacade, useValue: { getAllCompanies: () => EMPTY } },
      { provide: FormDialogs, useValue: { open } },
      { provide: NavigationService, useValue: {} },
      { provide: PageTitleService, useValue: { setTitleByKey: () => undefined } },
    ],
  });
  const store = TestBed.inject(Store);
  const plan = { ...key, deductionCountryCode: 'USA', eeUseEeRate: true } as RetirementPlan;
  store.dispatch(LoadPlanDetailsSuccess({ payload: plan }));
  const page = TestBed.runInInjectionContext(() => new RetirementDetailPage());
  store.dispatch(LoadPlanDetails({ payload: key }));
  page['actions']()[0].handler?.();
  const opened = vi.fn();
  void (open.mock.lastCall![0] as () => Promise<unknown>)().then(opened, opened);
  await new Promise((resolve) => setTimeout(resolve));
  expect(opened).not.toHaveBeenCalled();
  store.dispatch(LoadPlanDetailsSuccess({ payload: plan }));
  TestBed.tick();
  await vi.waitFor(() => expect(opened).toHaveBeenCalledOnce());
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
