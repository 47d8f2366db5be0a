import { TestBed } from '@angular/core/testing';
import { Store, combineReducers, provideStore } from '@ngrx/store';
import { expect, test } from 'vitest';
import { BenefitKeywords } from './benefit-keywords.service';
import { BENEFITS_FEATURE, BENEFITS_REDUCERS, benefitsActions } from './benefits.state';

test('the search learns the names of the benefits as soon as they are there', () => {
  TestBed.configureTestingModule({
    providers: [provideStore({ [BENEFITS_FEATURE]: combineReducers(BENEFITS_REDUCERS) })],
  });
  const told: unknown[] = [];
  TestBed.inject(BenefitKeywords)
    .getSearchableKeywords('Benefits')
    .subscribe((keywords) => told.push(keywords));
  expect(told).toEqual([]);

  const benefit = { deductionCode: 'D', benefitType: 'Dental', plan: 'Bright', employeeLastAmount: 1 };
  const payload = ['C1', 'C2'].map((companyId) => ({ companyId, benefits: [benefit] }));
  TestBed.inject(Store).dispatch(benefitsActions.loadBenefitsSummariesSuccess({ payload }));
  expect(told).toEqual([{ Benefits: [{ value: 'Dental' }, { value: 'Bright' }] }]);
});
