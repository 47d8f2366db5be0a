import { provideEffects } from '@ngrx/effects';
import { combineReducers, provideState } from '@ngrx/store';
import { testChanges } from '../../../core/changes/changes.fixtures';
import { TIME_FEATURE } from '../../shared/time.state';
import { componentCompaniesReducer } from '../shared/component-companies.state';
import { TimeAttendanceFormat } from '../shared/time-attendance-format';
import { wfmCompanyActions } from '../shared/wfm-company.actions';
import { WfmBalanceTransactionsActions as actions } from './balance-transactions.state';
import { WfmBalanceTransactionsEffects, WfmBalancesEffects } from './balances.effects';
import { WfmPlannedTimeOffEffects } from './planned-time-off.effects';
import { WfmTimeOffRequestEffects } from './requests.effects';
import { WfmTimeOffRequestActions as request } from './requests.state';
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
const days = { startDate: '2024-05-06', endDate: '2024-05-08', comment: '' };
const requested = {
  before: adjusted.before,
  answer: { id: 'r1' },
  needsAnswer: true,
  isRefusedOnPage: true,
  loadsAnew: ['/tom/timeoff-requests/planned', '/tom/balances'],
} as const;

testChanges(
  [
    provideState(
      TIME_FEATURE,
      combineReducers({
        wfm: combineReducers({ componentCompanies: componentCompaniesReducer, toa: wfmTimeOffReducer }),
      }),
    ),
    provideEffects(
      WfmBalanceTransactionsEffects,
      WfmBalancesEffects,
      WfmPlannedTimeOffEffects,
      WfmTimeOffRequestEffects,
    ),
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
    'time off is asked for': {
      ...requested,
      begin: request.create({ payload: { requestCreate: { ...days, ...ofTom, policyId: 'p', timeCode: { id: '' } } } }),
      sends: '/toa/time-off-requests',
    },
    'a request is changed': {
      ...requested,
      begin: request.update({ payload: { ...ofTom, requestId: 'r1', requestUpdate: days } }),
      sends: '/toa/time-off-requests/r1',
    },
  },
);
