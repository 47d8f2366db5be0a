import { provideEffects } from '@ngrx/effects';
import { combineReducers, provideState } from '@ngrx/store';
import { testChanges } from '../../../core/changes/changes.fixtures';
import { TIME_FEATURE } from '../../shared/time.state';
import { componentCompaniesReducer } from '../shared/component-companies.state';
import { TimeAttendanceFormat } from '../shared/time-attendance-format';
import { wfmCompanyActions } from '../shared/wfm-company.actions';
import { WfmBalanceTransactionsActions as actions } from './balance-transactions.state';
import { WfmBalanceTransactionsEffects, WfmBalancesEffects } from './toa-lists.effects';
import { wfmTimeOffReducer } from './toa.reducer';

const body = { transactionType: 'MANUAL', effectiveDate: '2024-03-18', value: -7.5, notes: '' } as const;
const ofTom = { personaId: 'tom' };
const company = { id: 'c1', coId: 'C1', name: 'Northlake' };
const adjusted = {
  before: [
    wfmCompanyActions.loadSuccess({ payload: { sourceProduct: 'toa', wfmProductComponentCompanies: [company] } }),
    wfmCompanyActions.chooseCompany({ payload: { product: 'toa', companyId: company.id } }),
  ],
  answer: {},
  loadsAnew: ['/tom/balance-transactions', '/tom/balances'],
};

testChanges(
  [
    provideState(
      TIME_FEATURE,
      combineReducers({
        wfm: combineReducers({ componentCompanies: componentCompaniesReducer, toa: wfmTimeOffReducer }),
      }),
    ),
    provideEffects(WfmBalanceTransactionsEffects, WfmBalancesEffects),
    { provide: TimeAttendanceFormat, useValue: { getErrorMessageTranslated: () => undefined } },
  ],
  {
    'a balance is adjusted': {
      ...adjusted,
      begin: actions.createManualTransaction({ payload: { body: { ...body, ...ofTom, policyId: 'p' } } }),
      sends: '/toa/balance-transactions',
    },
    'an adjustment is changed': {
      ...adjusted,
      begin: actions.updateManualTransaction({ payload: { ...ofTom, id: 'b1', body } }),
      sends: '/toa/balance-transactions/b1',
    },
    'an adjustment is deleted': {
      ...adjusted,
      begin: actions.deleteManualTransaction({ payload: { ...ofTom, id: 'b1' } }),
      sends: '/toa/balance-transactions/b1',
    },
  },
);
