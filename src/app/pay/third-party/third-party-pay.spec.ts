import { expect, test } from 'vitest';
import { ThirdPartyPayStatement, ThirdPartyPayYtdSummary } from './third-party-pay.model';
import {
  selectThirdPartyPayHistory,
  selectWithCurrencyOfStatements,
  thirdPartyPayActions as actions,
  thirdPartyPaysReducer as reduce,
} from './third-party-pay.state';

const statement = (payId: string, coid: string): ThirdPartyPayStatement => ({
  payId,
  coid,
  payDate: new Date(2023, 1, 1),
});
const answer = (coId: string, payId: string) =>
  actions.loadThirdPartyPayHistorySuccess({
    payload: { coId, year: '', statements: [statement(payId, coId)], page: 1, hasMore: false },
  });

test('another company on the hub: nothing of the one before stands there, nor comes late', () => {
  const first = { coId: 'C1', year: '' };
  const second = { coId: 'C2', year: '' };
  const summary = { coid: 'C1' } as ThirdPartyPayYtdSummary;
  let state = reduce(undefined, actions.loadThirdPartyPayHistory({ payload: first }));
  state = reduce(state, answer('C1', 'T1'));
  state = reduce(state, actions.loadThirdPartyPayYearsSuccess({ payload: { coId: 'C1', years: [2023] } }));
  state = reduce(state, actions.loadYtdSummaryByYear({ payload: { coId: 'C1', year: '2023' } }));
  expect([state.payHistory.ids, state.years]).toEqual([['T1'], [2023]]);

  // the page is on before its load has begun
  const root = { pay: { thirdPartyPays: state } };
  expect([selectThirdPartyPayHistory(first)(root), selectThirdPartyPayHistory(second)(root)]).toMatchObject([
    { total: 1, loading: false },
    { total: 0, loading: true },
  ]);

  state = reduce(state, actions.loadThirdPartyPayHistory({ payload: second }));
  expect([state.payHistory.ids, state.years, state.thirdPartyPayYtdSummariesByYear]).toEqual([[], null, {}]);
  const late = actions.loadYtdSummaryByYearSuccess({ payload: { coId: 'C1', year: '2023', summary } });
  state = reduce(reduce(state, answer('C1', 'T1')), late);
  expect([state.payHistory.ids, state.thirdPartyPayYtdSummariesByYear]).toEqual([[], {}]);
  expect(reduce(state, answer('C2', 'T2')).payHistory.ids).toEqual(['T2']);
});

test('the totals of a year are written as the company’s statements are', () => {
  const first = actions.loadThirdPartyPayHistory({ payload: { coId: 'C2', year: '' } });
  const currency = { currencyCode: 'CAD', currencySymbol: '$', cultureIsoCode: 'fr-CA' };
  const statements = [{ ...statement('T1', 'C2'), ...currency }];
  const payload = { coId: 'C2', year: '', statements, page: 1, hasMore: false };
  const state = reduce(reduce(undefined, first), actions.loadThirdPartyPayHistorySuccess({ payload }));
  const totals = { coid: 'C2', currencyCode: 'CAD', cultureIsoCode: null } as ThirdPartyPayYtdSummary;
  const inStore = { pay: { thirdPartyPays: state } };
  expect(selectWithCurrencyOfStatements(totals)(inStore)).toMatchObject(currency);
  const elsewhere = { ...totals, currencyCode: 'USD' };
  expect(selectWithCurrencyOfStatements(elsewhere)(inStore)).toBe(elsewhere);
});
