import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppNavigationReady } from '../../core/app-state/app.actions';
import { FakeFlags } from '../../core/employee-data/employee-data.fixtures';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { pageShown } from '../../core/navigation/navigation.fixtures';
import { navigationFeature } from '../../core/navigation/navigation.state';
import { PayHubEffects } from '../hub/pay-hub.effects';
import { PAY_FEATURE } from '../pay.state';
import { payActions } from './pay-statements.actions';
import { PayStatementsEffects } from './pay-statements.effects';
import { payStatementsReducer } from './pay-statements.reducer';
import * as select from './pay-statements.selectors';

const MYSELF = '/api/v1/pay/employees/myself';
const figures = {
  summary: { TAXES: { amount: 790.85 }, NET_PAY: { amount: null } },
  earnings: [{ name: 'Bonus', amount: null }],
  taxes: null,
};
const statementAnswer = (payId: string | number, payDate = '2024-01-01T00:00:00Z') => ({
  payId,
  coid: 'C1',
  payDate,
  netPay: 10,
  hours: null,
});
const detailsAnswer = (payId: string | number) => ({
  ...statementAnswer(payId),
  insights: null,
  current: figures,
  ytd: figures,
});

describe('loading pay', () => {
  let peers: ReturnType<typeof gatewayForTests>;
  let server: HttpTestingController;
  let store: Store;

  beforeEach(() => {
    // the real Date: the store freezes what it holds, and with a fake date its whole class
    vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'requestAnimationFrame'],
    });
    peers = gatewayForTests();
    const flags = new FakeFlags();
    flags.on.next(['CORE_MYSELF_PAY_DETAILS_VIEW']);
    TestBed.configureTestingModule({
      providers: [
        ...peers.providers,
        provideState(navigationFeature),
        provideState(PAY_FEATURE, { payStatements: payStatementsReducer }),
        provideEffects(PayHubEffects, PayStatementsEffects),
        { provide: FeatureFlagsService, useValue: flags },
      ],
    });
    server = TestBed.inject(HttpTestingController);
    store = TestBed.inject(Store);
    store.dispatch(AppNavigationReady());
  });
  afterEach(() => void vi.useRealTimers());

  const sent = (path: string) => server.match(({ urlWithParams }) => urlWithParams.endsWith(`${MYSELF}/${path}`));
  const answer = (path: string, body: object) => sent(path).forEach((request) => request.flush(body));
  const details = (payId: string) => `companies/C1/pay-statements/${payId}`;
  const now = <T>(selector: (state: object) => T): T => store.selectSignal(selector)();
  const hasComeTo = (payId: string) => now(select.getPayStatementById({ payId }));

  it('opens the hub with one request for the summary and one for each statement’s details, and comes back with none', async () => {
    store.dispatch(pageShown('PayHubPage'));
    store.dispatch(pageShown('PayHubPage'));
    const summaries = sent('pay-summary');
    summaries[0]?.flush({
      summary: { nextPayDate: '2999-01-15T00:00:00Z', companies: null },
      statements: [statementAnswer(1), statementAnswer('P2')],
    });
    await vi.advanceTimersByTimeAsync(50);
    answer(details('1'), detailsAnswer(1));
    answer(details('P2'), detailsAnswer('P2'));
    store.dispatch(pageShown('PayHubPage'));
    expect([summaries.length, sent('pay-summary'), sent(details('1'))]).toEqual([1, [], []]);
    expect(now(select.getSummaryStatementsWithoutDetails)).toEqual([]);
    // a calendar day stays the same day west of Greenwich, an id is a text, and nothing is null
    expect(hasComeTo('1')).toMatchObject({ payId: '1', payDate: new Date(2024, 0, 1), details: { insights: [] } });
    expect(hasComeTo('1')).not.toHaveProperty('hours');
    expect(hasComeTo('1')?.details?.current).toMatchObject({ summary: { TAXES: { amount: 790.85 } }, earnings: [] });
  });

  it('pages on from its own last page, and begins anew when refreshed', () => {
    const page = (number: number) => `pay-statements?page=${number}&limit=30`;
    store.dispatch(pageShown('PayStatementsPage'));
    answer(
      page(1),
      Array.from({ length: 30 }, (_, index) => statementAnswer(index)),
    );
    store.dispatch(payActions.loadMorePayStatements());
    answer(page(2), [statementAnswer('last')]);
    expect([now(select.getPayStatementsTotal), now(select.getPayStatementsHasMore)]).toEqual([31, false]);
    store.dispatch(pageShown('PayStatementsPage'));
    store.dispatch(payActions.refreshPayStatements());
    const [refresh, ...others] = sent(page(1));
    expect([refresh?.request.headers.get('Cache-Control'), others]).toEqual(['no-cache', []]);
  });

  it.each([
    ['of another statement', detailsAnswer('P2')],
    ['without figures', { ...detailsAnswer('P1'), current: null }],
    ['of a proxy', { message: 'Please sign in' }],
  ])('takes an answer %s for a failure, which another visit mends', (_, wrong) => {
    const visit = pageShown('PayStatementDetailsPage', { coid: 'C1', id: 'P1' });
    const error = () => now(select.getPayStatementDetailsError({ payId: 'P1' }));
    store.dispatch(visit);
    answer(details('P1'), wrong);
    expect([hasComeTo('P1'), hasComeTo('P2'), !!error()]).toEqual([undefined, undefined, true]);
    store.dispatch(visit);
    expect(error()).toBeNull();
    answer(details('P1'), detailsAnswer('P1'));
    expect(hasComeTo('P1')?.details?.current.summary['TAXES']).toEqual({ amount: 790.85 });
  });

  it('leaves it to the server whether a statement is of the company that an address names', () => {
    store.dispatch(pageShown('PayStatementDetailsPage', { coid: 'C1', id: 'P1' }));
    answer(details('P1'), detailsAnswer('P1'));
    store.dispatch(pageShown('PayStatementDetailsPage', { coid: 'C2', id: 'P1' }));
    expect(sent('companies/C2/pay-statements/P1')).toHaveLength(1);
  });

  it('asks again for a summary whose next pay has come meanwhile', () => {
    store.dispatch(pageShown('PayHubPage'));
    answer('pay-summary', { summary: { nextPayDate: '2024-01-15', companies: [] }, statements: [] });
    store.dispatch(pageShown('PayHubPage'));
    expect(sent('pay-summary')).toHaveLength(1);
  });

  it('keeps the other companies when one tells no figures', () => {
    store.dispatch(pageShown('PayHubPage'));
    const companies = [
      { ...statementAnswer('P1'), current: null, ytd: null },
      { ...statementAnswer('P2'), current: figures.summary, ytd: figures.summary },
    ];
    answer('pay-summary', { summary: { companies }, statements: [] });
    expect(now(select.getPaySummary)?.companies).toMatchObject([{}, { current: { TAXES: { amount: 790.85 } } }]);
  });

  it('asks again for a PDF that is opened again, tells after 30 seconds that it doesn’t come, and then waits longer', () => {
    const key = { coid: 'C1', payId: 'P1' };
    const error = () => !!now(select.getPayStatementPdf({ statementId: 'P1' }))?.error;
    const load = (isSecondTry: boolean) =>
      store.dispatch(payActions.loadPayStatementPdf({ payload: { ...key, isSecondTry } }));
    load(false);
    const [dead] = sent(`${details('P1')}/pdf`);
    load(false);
    expect([dead?.cancelled, sent(`${details('P1')}/pdf`).length]).toEqual([true, 1]);
    vi.advanceTimersByTime(30_000);
    expect(error()).toBe(true);
    load(true);
    vi.advanceTimersByTime(50_000);
    expect([error(), sent(`${details('P1')}/pdf`).length]).toEqual([false, 1]);
  });

  it('drops what is on its way when the user signs out, and serves the next one', () => {
    store.dispatch(pageShown('PayHubPage'));
    const [late] = sent('pay-summary');
    peers.session.signedOut.next();
    expect([late?.cancelled, now(select.getPaySummary)]).toEqual([true, null]);
    store.dispatch(pageShown('PayHubPage'));
    expect(sent('pay-summary')).toHaveLength(1);
  });
});
