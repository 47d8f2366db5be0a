import { provideEffects } from '@ngrx/effects';
import { combineReducers, provideState } from '@ngrx/store';
import { of } from 'rxjs';
import { AuthManagementService } from '../auth/reauthentication/auth-management.service';
import { testChanges } from '../core/changes/changes.fixtures';
import { CompanyDataFacade } from '../core/employee-data/companies/company-data.facade';
import { FakeFlags } from '../core/employee-data/employee-data.fixtures';
import { FeatureFlagsService } from '../core/flags/feature-flags.service';
import { FormDialogs } from '../core/overlays/form-dialogs.service';
import { TenantIdToken } from '../core/session/session';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { directDepositActions } from './direct-deposit/direct-deposit.actions';
import { DirectDepositEffects } from './direct-deposit/direct-deposit.effects';
import {
  DirectDeposit,
  DirectDepositAccountType,
  DirectDepositAllocationType,
} from './direct-deposit/direct-deposit.model';
import { directDepositsReducer } from './direct-deposit/direct-deposit.state';
import { PAY_FEATURE } from './pay.state';
import { RetirementEffects } from './retirement/retirement.effects';
import { RetirementPlan } from './retirement/retirement.model';
import { EditRetirementPlanEmployee, retirementReducer } from './retirement/retirement.state';
import { WithholdingFormsEffects } from './tax-forms/withholding-forms.effects';
import { WithholdingFormSubmitEffects } from './tax-forms/withholding-submission.effects';
import { SubmitW4Form, taxFormsActions } from './tax-forms/withholding.actions';
import { withholdingFormsReducer } from './tax-forms/withholding.reducer';
import { YearEndTaxFormsEffects } from './tax-forms/year-end-tax-forms.effects';
import { ToggleElectronicConsent, yearEndTaxFormsReducer } from './tax-forms/year-end.state';

const directDeposit: DirectDeposit = {
  companyId: 'C1',
  sequence: 1,
  active: true,
  inPrenote: false,
  accountType: DirectDepositAccountType.Checking,
  routingNumber: '110000000',
  accountNumber: '000123451',
  countryCode: 'USA',
  allocation: { type: DirectDepositAllocationType.DollarAmount, value: 50 },
};
const accounts = '/employees/myself/direct-deposits';
const account = '/companies/C1/direct-deposits/1';
const { addDirectDeposit, editDirectDeposit, activateDirectDeposit, inactivateDirectDeposit, deleteDirectDeposit } =
  directDepositActions;
const answer = { status: 'Applied' };
const reads = { [accounts]: { companies: [{ companyId: 'C1', directDeposits: [directDeposit] }] } };
// an applied change may come without an answer of its own
const ofAccounts = { reads, loadsAnew: [accounts], isContested: true } as const;
const form = { payload: { taxCode: 'USFIT', formId: 'W4', formData: {} } };
const ofForm = { sends: '/tax-codes/USFIT/fe-forms/W4', answer, failsOnPage: true } as const;

testChanges(
  [
    provideKeysAsTexts(),
    provideState(PAY_FEATURE, {
      directDeposits: directDepositsReducer,
      retirement: retirementReducer,
      taxForms: combineReducers({
        withholdingForms: withholdingFormsReducer,
        yearEndTaxForms: yearEndTaxFormsReducer,
      }),
    }),
    provideEffects(
      DirectDepositEffects,
      RetirementEffects,
      WithholdingFormsEffects,
      WithholdingFormSubmitEffects,
      YearEndTaxFormsEffects,
    ),
    { provide: AuthManagementService, useValue: {} },
    { provide: CompanyDataFacade, useValue: { getHomeCompanyCountryCode: () => of('USA') } },
    { provide: FeatureFlagsService, useValue: new FakeFlags() },
    { provide: FormDialogs, useValue: {} },
    { provide: TenantIdToken, useValue: of('T1') },
  ],
  {
    'add an account': {
      begin: addDirectDeposit({
        payload: {
          directDeposit: {
            companyId: 'C1',
            accountType: DirectDepositAccountType.Checking,
            routingNumber: '110000000',
            accountNumber: '000123452',
            depositType: DirectDepositAllocationType.Percent,
            amount: 10,
          },
        },
      }),
      sends: '/companies/C1/direct-deposits',
      ...ofAccounts,
    },
    'change an account': {
      begin: editDirectDeposit({ payload: { directDeposit } }),
      sends: account,
      ...ofAccounts,
    },
    'activate an account': {
      begin: activateDirectDeposit({ payload: { directDeposit } }),
      sends: `${account}/activate`,
      ...ofAccounts,
    },
    'inactivate an account': {
      begin: inactivateDirectDeposit({ payload: { directDeposit } }),
      sends: `${account}/inactivate`,
      ...ofAccounts,
    },
    'delete an account': {
      begin: deleteDirectDeposit({ payload: { directDeposit } }),
      sends: account,
      ...ofAccounts,
    },
    'change a retirement contribution': {
      begin: EditRetirementPlanEmployee({
        retirementPlan: { companyId: 'C1', deductionCode: '401K' } as RetirementPlan,
      }),
      sends: '/companies/C1/retirement-plans/401K',
      answer,
      loadsAnew: ['/companies/C1/retirement-plans/401K', '/employees/myself/retirement-plans'],
      isContested: true,
    },
    'file a W-4': {
      ...ofForm,
      begin: SubmitW4Form(form),
      loadsAnew: ['/pay/w4/current', '/pay/w4/history/all', '/pay/w4/pending/count'],
    },
    'file a TD1': {
      ...ofForm,
      begin: taxFormsActions.submitTD1Form(form),
      loadsAnew: ['/pay/w4/current', '/pay/w4/history/all', '/pay/w4/pending/count'],
    },
    'change the electronic consent': {
      begin: ToggleElectronicConsent({ payload: { currentConsentSettings: { w2: false }, countryCode: 'USA' } }),
      sends: '/settings/econsent',
      isSilent: true,
      loadsAnew: ['/year-end/summary/usa'],
    },
  },
);
