import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Action, Store } from '@ngrx/store';
import { provideMockStore } from '@ngrx/store/testing';
import { BehaviorSubject, NEVER, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { CountriesService } from '../../core/code-tables/countries.service';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { TenantIdToken } from '../../core/session/session';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { SelectorService } from '../../ui-kit/selector/selector.service';
import * as actions from './model-my-pay.actions';
import { ModelMyPayDetailComponent } from './model-my-pay-detail.component';
import { paySettings } from './model-my-pay.fixtures';
import { LocalTax, RegularPaySettings } from './model-my-pay.model';
import { ModelMyPayCompanyDataService, ModelMyPayConfig } from './model-my-pay.module';
import { MODEL_MY_PAY_FEATURE, levyraReducer, modelMyPayReducer } from './model-my-pay.reducer';
import { ModelMyPayTaxInputsService } from './model-my-pay.services';

const companies = [
  { id: 'C1', name: 'Here', country: 'USA' },
  { id: 'C2', name: 'There', country: 'CAN' },
];

async function pageOf(settings: RegularPaySettings, coid = 'C1') {
  const modelMyPay = [
    actions.LoadModelMyPay({ companyId: 'C1' }),
    actions.LoadModelMyPaySuccess({ companyId: 'C1', settings, taxCategories: [] }),
  ].reduce(modelMyPayReducer, modelMyPayReducer(undefined, { type: '' }));
  const initialState = { [MODEL_MY_PAY_FEATURE]: { modelMyPay, levyra: levyraReducer(undefined, { type: '' }) } };
  const queryParamMap = new BehaviorSubject(convertToParamMap({ coid }));
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideMockStore({ initialState }),
      { provide: ActivatedRoute, useValue: { queryParamMap } },
      // without the application's header
      { provide: ModelMyPayConfig, useValue: { isWeb: () => of(true) } },
      {
        provide: ModelMyPayCompanyDataService,
        useValue: {
          getAllCompanies: () => of(companies),
          getDefaultCompanyId: () => of('C1'),
          getCompanyCountry: (company: { coid: string }) =>
            of(companies.find(({ id }) => id === company.coid)?.country),
        },
      },
      { provide: CompanyDataFacade, useValue: { getError: () => of(null) } },
      { provide: CountriesService, useValue: { getStateOptionsForCountry: () => of([]) } },
      { provide: ModelMyPayTaxInputsService, useValue: {} },
      { provide: TenantIdToken, useValue: NEVER },
      { provide: SelectorService, useValue: {} },
    ],
  });
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  const fixture = TestBed.createComponent(ModelMyPayDetailComponent);
  await fixture.whenStable();
  const sent = () => dispatch.mock.calls.splice(0).map(([action]) => (action as unknown as Action).type);
  sent();
  const page = fixture.componentInstance as unknown as {
    readonly form: FormGroup;
    updateStateTaxInfo(state: string): void;
  };
  const element = fixture.nativeElement as HTMLElement;
  // the last parts of the form are drawn after the first ones
  if (coid === 'C1')
    await vi.waitFor(() => expect(element.querySelector('pxa-model-my-pay-state-taxes')).not.toBeNull());
  await fixture.whenStable();
  return {
    page,
    sent,
    element,
    calculate: async () => {
      element.querySelector<HTMLElement>('[data-automation=calculate]')!.click();
      await fixture.whenStable();
      return sent().includes(actions.CalculatePayStatement.type);
    },
  };
}

test('a new tax form is a change: without its answers nothing is calculated', async () => {
  const { regularPay, federalTaxSettings } = paySettings();
  const isOld = { ...federalTaxSettings, has2020FederalW4: false };
  const settings = paySettings({ regularPay: { ...regularPay, payRate: null }, federalTaxSettings: isOld });
  const { calculate, element } = await pageOf(settings);
  element.querySelector<HTMLElement>('[data-automation=try-new-form-button]')!.click();
  expect(await calculate()).toBe(false);
});

test('what is missing stops a calculation only where the user has changed something', async () => {
  const { regularPay } = paySettings();
  const { page, calculate, element } = await pageOf(paySettings({ regularPay: { ...regularPay, payRate: null } }));
  expect(page.form.invalid).toBe(true);
  expect(await calculate()).toBe(true);
  page.form.markAsDirty();
  expect(await calculate()).toBe(false);
  expect(element.querySelector('[role=alert]')?.textContent).toContain('mobile.forms.checkAnswers');
});

test('another state is loaded, and takes the local taxes away until the first one is back', async () => {
  const last = { address: '1 Main St', localTaxes: [{ taxCode: 'T' } as LocalTax] };
  const { page, sent } = await pageOf(paySettings({ workAddress: last.address, localTaxes: last.localTaxes }));
  const loads = [actions.LoadStateTaxInputs, actions.LoadFederalFilingStatuses, actions.LoadCountiesWithTaxes].map(
    ({ type }) => type,
  );
  page.updateStateTaxInfo('IL');
  expect(sent()).toEqual(loads);
  page.updateStateTaxInfo('NY');
  expect(sent()).toEqual([...loads, actions.SelectLocalTaxes.type]);
  page.updateStateTaxInfo('IL');
  expect(TestBed.inject(Store).dispatch).toHaveBeenLastCalledWith(actions.SelectLocalTaxes(last));
});

test('a company elsewhere has nothing to model', async () => {
  const { element } = await pageOf(paySettings(), 'C2');
  expect(element.textContent).toContain('pellix.ModelMyPayUSOnly');
  expect(element.querySelector('form')).toBeNull();
});
