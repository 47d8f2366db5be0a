import { TestBed } from '@angular/core/testing';
import { Store, provideStore } from '@ngrx/store';
import { expect, test } from 'vitest';
import { provideSlices } from '../../core/app-state/feature-slices';
import {
  BENEFITS_FEATURE,
  BENEFITS_REDUCERS,
  benefitsActions as actions,
  selectCompanyBenefit,
  selectMayHaveBenefits,
} from './benefits.state';

test('an open benefit keeps its periods when the list comes later, and nothing else that is no longer so', () => {
  TestBed.configureTestingModule({ providers: [provideStore(), provideSlices(BENEFITS_FEATURE, BENEFITS_REDUCERS)] });
  const store = TestBed.inject(Store);
  const key = { companyId: 'C1', deductionCode: 'DENT' };
  const listed = { deductionCode: 'DENT', benefitType: 'Dental', plan: 'Bright', employeeLastAmount: 1 };
  const details = { ...listed, coverageAmount: 500, deductionStart: '2024-01-01' };
  store.dispatch(actions.loadCompanyBenefitsDetailsSuccess({ payload: { companyId: 'C1', benefits: [details] } }));
  const payload = [{ companyId: 'C1', benefits: [{ ...listed, coveragePercent: 80 }] }];
  store.dispatch(actions.loadBenefitsSummariesSuccess({ payload }));
  expect(store.selectSignal(selectCompanyBenefit(key))()).toEqual({
    ...listed,
    coveragePercent: 80,
    deductionStart: '2024-01-01',
  });
});

test.each([
  ['after a failure nobody says that there are no benefits', { status: 500 }, true],
  ['a server that finds none has said so', { status: 404 }, false],
])('%s', (_, error, mayHave) => {
  const companySummaries = BENEFITS_REDUCERS.companySummaries(
    undefined,
    actions.loadBenefitsSummariesFail({ payload: { error } }),
  );
  expect(selectMayHaveBenefits({ benefits: { companySummaries } })).toBe(mayHave);
});
