import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { provideSlices } from '../core/app-state/feature-slices';
import { CompanyDataFacade } from '../core/employee-data/companies/company-data.facade';
import { AuthManagementService } from '../auth/reauthentication/auth-management.service';
import { testAreaLoads } from '../core/navigation/area-loads.fixtures';
import { pageShown } from '../core/navigation/navigation.fixtures';
import { NavigationService } from '../core/navigation/navigation.service';
import { FormDialogs } from '../core/overlays/form-dialogs.service';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { directDepositActions } from './direct-deposit/direct-deposit.actions';
import { BenefitsEffects } from './benefits/benefits.effects';
import * as benefits from './benefits/benefits.state';
import { DirectDepositEffects } from './direct-deposit/direct-deposit.effects';
import {
  directDepositsReducer,
  getDirectDepositDetailError,
  getDirectDepositForEmployee,
} from './direct-deposit/direct-deposit.state';
import { PayHubEffects } from './hub/pay-hub.effects';
import { PAY_FEATURE } from './pay.state';
import { RetirementEffects } from './retirement/retirement.effects';
import * as retirement from './retirement/retirement.state';
import { payActions } from './statements/pay-statements.actions';
import { PayStatementsEffects } from './statements/pay-statements.effects';
import { payStatementsReducer } from './statements/pay-statements.reducer';
import * as select from './statements/pay-statements.selectors';

const isAskedAnew = true as const;
const statement = { payId: 'P1', coid: 'C1', payDate: '2024-01-01' };
const details = { ...statement, current: { summary: {} }, ytd: { summary: {} } };
const key = { coid: 'C1', payId: 'P1' };
const account = { companyId: 'C1', sequence: 1 };
const plan = { companyId: 'C1', deductionCode: '401K' };

testAreaLoads(
  [
    provideKeysAsTexts(),
    provideState(PAY_FEATURE, {
      directDeposits: directDepositsReducer,
      payStatements: payStatementsReducer,
      retirement: retirement.retirementReducer,
    }),
    provideSlices(benefits.BENEFITS_FEATURE, benefits.BENEFITS_REDUCERS),
    provideEffects(BenefitsEffects, DirectDepositEffects, PayHubEffects, PayStatementsEffects, RetirementEffects),
    { provide: CompanyDataFacade, useValue: {} },
    { provide: AuthManagementService, useValue: {} },
    { provide: FormDialogs, useValue: {} },
    { provide: NavigationService, useValue: {} },
  ],
  {
    'the pay summary': {
      ask: pageShown('PayHubPage'),
      refresh: payActions.refreshPaySummary(),
      path: '/pay-summary',
      answer: { summary: { companies: [] }, statements: [] },
      wrong: [{ summary: { companies: [] } }, { summary: { companies: [{}] }, statements: [] }],
      flag: 'CORE_MYSELF_PAY_DETAILS_VIEW',
      value: select.getPaySummary,
      error: select.getPaySummaryError,
    },
    'the list of statements': {
      ask: pageShown('PayStatementsPage'),
      refresh: payActions.refreshPayStatements(),
      path: '/pay-statements?page=1&limit=30',
      answer: [statement],
      wrong: [[{ ...statement, payDate: null }]],
      value: select.getPayStatementsTotal,
      error: select.getPayStatementsError,
    },
    'a statement’s details': {
      ask: pageShown('PayStatementDetailsPage', { coid: 'C1', id: 'P1' }),
      refresh: payActions.refreshPayStatementDetails({ payload: key }),
      path: '/companies/C1/pay-statements/P1',
      answer: details,
      wrong: [
        { ...details, payId: 'P2' },
        { ...details, current: null },
      ],
      value: select.getPayStatementById(key),
      error: select.getPayStatementDetailsError(key),
    },
    'one account of the direct deposits': {
      isAskedAnew,
      ask: directDepositActions.loadDirectDeposit({ payload: account }),
      path: '/companies/C1/direct-deposits/1',
      answer: { accountType: 'Checking', allocation: { type: 'Percent', value: 5 } },
      value: getDirectDepositForEmployee({ employeeId: 'myself', ...account }),
      error: getDirectDepositDetailError(account),
    },
    'the benefits of one company': {
      isAskedAnew,
      ask: benefits.LoadCompanyBenefitsDetails({ payload: { companyId: 'C1' } }),
      path: '/benefits/employees/myself/companies/C1',
      answer: { companyId: 'C1', benefits: [] },
      value: benefits.selectCompanyBenefitsSummary({ companyId: 'C1' }),
      error: (state) => benefits.selectCompanyBenefitsLoad({ companyId: 'C1' })(state).error,
      loading: (state) => benefits.selectCompanyBenefitsLoad({ companyId: 'C1' })(state).loading,
      beside: benefits.LoadCompanyBenefitsDetails({ payload: { companyId: 'C2' } }),
    },
    'the retirement plans': {
      isAskedAnew,
      ask: retirement.LoadPlanSummaries({}),
      path: '/retirement-plans',
      answer: { totals: [], plans: [plan] },
      value: (state) => retirement.selectAllRetirementPlans(state).length,
      error: retirement.selectRetirementPlansError,
    },
    'one retirement plan': {
      isAskedAnew,
      ask: retirement.LoadPlanDetails({ payload: plan }),
      path: '/companies/C1/retirement-plans/401K',
      answer: plan,
      value: retirement.selectRetirementPlanByKey(plan),
      error: (state) => retirement.selectRetirementPlanLoad(plan)(state).error,
      loading: (state) => retirement.selectRetirementPlanLoad(plan)(state).loading,
      beside: retirement.LoadPlanDetails({ payload: { ...plan, deductionCode: 'ROTH' } }),
    },
  },
);
