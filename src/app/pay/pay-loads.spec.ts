import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { testAreaLoads } from '../core/navigation/area-loads.fixtures';
import { pageShown } from '../core/navigation/navigation.fixtures';
import { PayHubEffects } from './hub/pay-hub.effects';
import { PAY_FEATURE } from './pay.state';
import { payActions } from './statements/pay-statements.actions';
import { PayStatementsEffects } from './statements/pay-statements.effects';
import { payStatementsReducer } from './statements/pay-statements.reducer';
import * as select from './statements/pay-statements.selectors';

const statement = { payId: 'P1', coid: 'C1', payDate: '2024-01-01' };
const details = { ...statement, current: { summary: {} }, ytd: { summary: {} } };
const key = { coid: 'C1', payId: 'P1' };

testAreaLoads(
  [
    provideState(PAY_FEATURE, { payStatements: payStatementsReducer }),
    provideEffects(PayHubEffects, PayStatementsEffects),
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
  },
);
