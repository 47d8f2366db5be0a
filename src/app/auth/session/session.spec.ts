import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AuthDataService } from '../../core/session/session';
import { SaveStateNow } from '../../core/storage-sync/storage-sync.actions';
import { ISSUER, authForTests, jwt, tenant, tokenSet } from '../auth.fixtures';
import { ClearTenant } from '../tenant/tenant.actions';
import { SessionExpired, SignOut } from './auth.actions';
import { selectAuthState, selectIsLoggedIn, selectTokens } from './auth.selectors';
import { TokenSet } from './token.model';

const NOW = Date.parse('2024-03-18T09:00:00Z');
const MINUTE = 60_000;
const TOKEN_ADDRESS = `${ISSUER}/token`;
const fresh = { access_token: jwt({ sub: 'maya', name: 'fresh' }), refresh_token: jwt({ r: 2 }), expires_in: 600 };

describe('a session', () => {
  let app: ReturnType<typeof authForTests>;
  let http: HttpTestingController;
  let session: AuthDataService;

  beforeEach(() => {
    vi.useFakeTimers({ now: NOW });
    app = authForTests();
    ({ http } = app);
    session = TestBed.inject(AuthDataService);
  });
  afterEach(() => void vi.useRealTimers());

  const start = (tokens: TokenSet | null) =>
    app.restore({ currentTenant: { tenant: tenant() }, auth: { tokens }, app: {} });
  const startExpired = () => start(tokenSet('old', NOW));
  const ask = () => {
    const seen: { token?: string; failed?: true } = {};
    session
      .getUsableAccessToken()
      .subscribe({ next: (token) => (seen.token = token), error: () => (seen.failed = true) });
    return seen;
  };
  const renewals = (): TestRequest[] => http.match(TOKEN_ADDRESS);
  const isSignedIn = () => app.store.selectSignal(selectIsLoggedIn)();
  const tokens = () => app.store.selectSignal(selectTokens)();

  it('sends a token that still counts as it is', () => {
    start(tokenSet('good', NOW + 1));
    expect(ask().token).toBe(tokens()?.accessToken?.value);
    expect(renewals()).toEqual([]);
  });

  it('renews an expired token once for all who wait, and keeps the new refresh token at once', () => {
    startExpired();
    const waiting = [ask(), ask(), ask()];
    const [renewal, ...more] = renewals();
    expect(more).toEqual([]);
    expect(Object.fromEntries(new URLSearchParams(renewal.request.body as string))).toEqual({
      grant_type: 'refresh_token',
      refresh_token: jwt({ refresh: 'old' }),
      client_id: 'orvo-mobile-gateway-cl',
    });
    renewal.flush(fresh);
    expect([...waiting, ask()].map(({ token }) => token)).toEqual(Array(4).fill(fresh.access_token));
    expect(tokens()).toMatchObject({
      refreshToken: { value: fresh.refresh_token },
      idToken: { value: jwt({ id: 'old' }) },
    });
    expect(app.actions.at(-1)).toEqual(SaveStateNow());
  });

  it.each([null, { value: 'no JWT', sub: 'maya', expireTime: Infinity }])(
    'renews when it starts with %o',
    (accessToken) => {
      start({ ...tokenSet('old', NOW), accessToken });
      const waiting = ask();
      renewals()[0].flush(fresh);
      expect(waiting.token).toBe(fresh.access_token);
    },
  );

  const json = { 'Content-Type': 'application/problem+json' };
  const gatewayProblem = { type: '/error.mobile-gateway.expired-refresh-token-error', title: 'Expired' };
  it.each([
    ['a refusal', { error: 'invalid_grant' }, { status: 400 }, false],
    ['a refusal in the gateway’s words', gatewayProblem, { status: 400, headers: json }, false],
    ['an unknown client', null, { status: 401 }, false],
    ['a proxy’s page', '<html>', { status: 400 }, true],
    ['a sick server', null, { status: 503 }, true],
    ['an overloaded server', { error: 'slow_down' }, { status: 429 }, true],
    ['a hotel’s page', 'welcome', { status: 200 }, true],
    ['an answer without tokens', {}, { status: 200 }, true],
  ])('after %s the session has ended or goes on', (_, body, answer, staysSignedIn) => {
    startExpired();
    const waiting = ask();
    renewals()[0].flush(body, { statusText: 'answer', ...answer });
    expect([waiting.failed, isSignedIn()]).toEqual([true, staysSignedIn]);
  });

  it('survives a lost connection, and the next request tries again', () => {
    startExpired();
    const waiting = ask();
    renewals()[0].error(new ProgressEvent('error'));
    expect([waiting.failed, isSignedIn()]).toEqual([true, true]);
    ask();
    expect(renewals()).toHaveLength(1);
  });

  it('ends without a request once the refresh token has expired, too', () => {
    start(tokenSet('old', NOW, NOW));
    expect(ask().failed).toBe(true);
    expect([renewals(), isSignedIn()]).toEqual([[], false]);
  });

  it('is not brought back by a renewal that answers after the sign-out', () => {
    startExpired();
    const waiting = ask();
    const [renewal] = renewals();
    session.logout();
    expect([renewal.cancelled, waiting.failed, tokens()]).toEqual([true, true, null]);
  });

  it('renews a token that the gateway refuses, but not again and again', () => {
    start(tokenSet('revoked', NOW + 60 * MINUTE));
    session.unauthorizedRequestDetected();
    session.unauthorizedRequestDetected();
    const waiting = ask();
    const [renewal, ...more] = renewals();
    expect([more, waiting.token]).toEqual([[], undefined]);
    renewal.flush(fresh);
    expect(waiting.token).toBe(fresh.access_token);

    session.unauthorizedRequestDetected();
    expect(renewals()).toEqual([]);
    vi.setSystemTime(NOW - 60 * MINUTE); // the phone's clock is put right
    vi.advanceTimersByTime(MINUTE);
    session.unauthorizedRequestDetected();
    expect(renewals()).toHaveLength(1);
  });

  it('tells of its end once, however many requests ask for it', () => {
    start(tokenSet('good', NOW + MINUTE));
    const ends = { logout: 0, logoutOrCleared: 0 };
    session.onLogout().subscribe(() => ends.logout++);
    session.onLogoutOrTenantCleared().subscribe(() => ends.logoutOrCleared++);
    session.logout();
    session.logout();
    expect(ends).toEqual({ logout: 1, logoutOrCleared: 1 });
    app.store.dispatch(ClearTenant());
    expect(ends).toEqual({ logout: 1, logoutOrCleared: 2 });
  });

  describe('with another tab of the browser', () => {
    beforeEach(startExpired);

    it('shares renewals and the sign-out', () => {
      ask();
      renewals()[0].flush(fresh);
      session.logout();
      expect(app.otherTabs.told).toMatchObject([{ accessToken: { value: fresh.access_token } }, null]);
    });
    it('goes on with the tokens that the other has got, also when its own renewal is refused for that', () => {
      const waiting = ask();
      const others = tokenSet('other', NOW + MINUTE);
      app.otherTabs.news.next(others);
      renewals()[0].flush({ error: 'invalid_grant' }, { status: 400, statusText: 'no' });
      expect([waiting.token, isSignedIn()]).toEqual([others.accessToken?.value, true]);
      expect(app.otherTabs.told).toEqual([]);
    });
    it('takes no tokens of somebody else, and follows a sign-out', () => {
      const stranger = { ...tokenSet('x', NOW), accessToken: { value: jwt({}), sub: 'tom', expireTime: NOW + MINUTE } };
      app.otherTabs.news.next(stranger);
      expect(tokens()?.accessToken?.sub).toBe('maya');
      app.otherTabs.news.next(null);
      expect([isSignedIn(), tokens()]).toEqual([false, null]);
    });
  });

  it.each([
    ['nothing', undefined, null],
    ['the empty records of a signed-out run', { accessToken: undefined }, null],
    ['a text', 'tokens', null],
    ['tokens of the wrong kind', { accessToken: { value: 7, expireTime: 1 }, refreshToken: ['x'] }, null],
    ['an id token alone', { idToken: { value: 'x' } }, null],
    [
      'one token that can be used',
      { refreshToken: { value: 'x', expireTime: 1 }, idToken: 5 },
      { value: 'x', expireTime: 1 },
    ],
  ])('starts from %s without harm', (_, stored, refreshToken) => {
    start(stored as never);
    const { isLoggedIn, stateRestored } = app.store.selectSignal(selectAuthState)();
    expect({ isLoggedIn, stateRestored }).toEqual({ isLoggedIn: refreshToken !== null, stateRestored: true });
    expect(tokens()?.refreshToken ?? null).toEqual(refreshToken);
  });

  it.each([SignOut(), SessionExpired(), ClearTenant()])('leaves no secret behind after $type', (end) => {
    app.restore({ auth: { tokens: tokenSet('good', NOW + MINUTE), codeVerifier: 'verifier' } });
    app.store.dispatch(end);
    expect(app.store.selectSignal(selectAuthState)()).toMatchObject({
      isLoggedIn: false,
      tokens: null,
      codeVerifier: null,
    });
  });
});
