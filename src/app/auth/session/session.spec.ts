/*
 * Drives a session through its whole life against a fake HTTP backend and a fake clock: use and
 * renewal of tokens, refusals, sign-out, other tabs and a start from damaged storage. A test
 * restores a stored state, asks for a token with `ask`, collects the requests to the token address
 * with `renewals` and answers them by hand. The result is then read from the store, from what the
 * waiting callers got, and from the records that `app` keeps of actions, pages and messages to
 * other tabs.
 */
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppIsReady, storageSyncActions } from '../../core/app-state';
import { LOGIN_PAGE } from '../../core/navigation/navigation.model';
import { AuthDataService } from '../../core/session/session';
import { StateStorage } from '../../core/storage-sync/state-storage';
import { ISSUER, authForTests, jwt, tenant, tokenSet } from '../auth.fixtures';
import { ClearTenant } from '../tenant/tenant.actions';
import { authActions, SignOut } from './auth.actions';
import { selectAuthState, selectIsLoggedIn, selectTokens } from './auth.selectors';
import { TokenSet } from './token.model';

const NOW = Date.parse('2024-03-18T09:00:00Z');
const MINUTE = 60_000;
const TOKEN_ADDRESS = `${ISSUER}/token`;
/**
 * It brings no id token, so a renewal has to keep the one it finds. The lifetime is in seconds:
 * 600 are ten minutes.
 */
const fresh = { access_token: jwt({ sub: 'maya', name: 'fresh' }), refresh_token: jwt({ r: 2 }), expires_in: 600 };

describe('a session', () => {
  let app: ReturnType<typeof authForTests>;
  let http: HttpTestingController;
  let session: AuthDataService;

  beforeEach(() => {
    vi.useFakeTimers({ now: NOW });
    // Uses of a refresh token are counted in localStorage. Many tests start at the same NOW with
    // the same 'old' token, and a count left behind would make `begin` arrive at 2, after which
    // `repeat` says no.
    localStorage.clear();
    app = authForTests();
    ({ http } = app);
    session = TestBed.inject(AuthDataService);
  });
  afterEach(() => void vi.useRealTimers());

  const start = (tokens: TokenSet | null) =>
    app.restore({ currentTenant: { tenant: tenant() }, auth: { tokens }, app: {} });
  const startExpired = () => start(tokenSet('old', NOW));
  // The object is returned at once and filled in later: it stays empty as long as the caller
  // waits, then holds either the token or the failure.
  const ask = () => {
    const seen: { token?: string; failed?: true } = {};
    session
      .getUsableAccessToken()
      .subscribe({ next: (token) => (seen.token = token), error: () => (seen.failed = true) });
    return seen;
  };
  /** Those that have gone out once storage was looked at. */
  const renewals = async (): Promise<TestRequest[]> => {
    await vi.advanceTimersByTimeAsync(0);
    // `match` takes what it finds off the controller's list, so a request is handed out once and
    // the next call sees newer ones alone.
    return http.match(TOKEN_ADDRESS);
  };
  const isSignedIn = () => app.store.selectSignal(selectIsLoggedIn)();
  const tokens = () => app.store.selectSignal(selectTokens)();

  it('sends a token that still counts as it is', async () => {
    // One millisecond is left, much less than LONGEST_EXPIRY_MARGIN, and the token still goes out
    // without a renewal.
    start(tokenSet('good', NOW + 1));
    expect(ask().token).toBe(tokens()?.accessToken?.value);
    expect(await renewals()).toEqual([]);
  });

  it('renews an expired token once for all who wait, and keeps the new refresh token at once', async () => {
    startExpired();
    const waiting = [ask(), ask(), ask()];
    const [renewal, ...more] = await renewals();
    expect(more).toEqual([]);
    expect(Object.fromEntries(new URLSearchParams(renewal.request.body as string))).toEqual({
      grant_type: 'refresh_token',
      refresh_token: jwt({ refresh: 'old' }),
      client_id: 'orvo-mobile-gateway-cl',
    });
    renewal.flush(fresh);
    // Three callers waited for the one answer; the fourth asks after it and is served from the
    // store without another request.
    expect([...waiting, ask()].map(({ token }) => token)).toEqual(Array(4).fill(fresh.access_token));
    expect(tokens()).toMatchObject({
      refreshToken: { value: fresh.refresh_token },
      idToken: { value: jwt({ id: 'old' }) },
    });
    // The old refresh token is used up by now. Were the new one not stored straight away, a reload
    // would start with one that no longer works.
    expect(app.actions.at(-1)).toEqual(storageSyncActions.saveNow());
  });

  it.each([null, { value: 'no JWT', sub: 'maya', expireTime: Infinity }])(
    'renews when it starts with %o',
    async (accessToken) => {
      // The second value has no end by its own account, so expiry alone would let it through; that
      // it isn't a JWT is what calls for the renewal.
      start({ ...tokenSet('old', NOW), accessToken });
      const waiting = ask();
      (await renewals())[0].flush(fresh);
      expect(waiting.token).toBe(fresh.access_token);
    },
  );

  const json = { 'Content-Type': 'application/problem+json' };
  const gatewayProblem = { type: '/error.mobile-gateway.expired-refresh-token-error', title: 'Expired' };
  // The first three answers are a verdict on the token or the client and end the session. The
  // others say nothing about the token, so the caller fails but the user stays signed in, even
  // where the status is 400 or 200.
  it.each([
    ['a refusal', { error: 'invalid_grant' }, { status: 400 }, false],
    ['a refusal in the gateway’s words', gatewayProblem, { status: 400, headers: json }, false],
    ['an unknown client', null, { status: 401 }, false],
    ['a proxy’s page', '<html>', { status: 400 }, true],
    ['a sick server', null, { status: 503 }, true],
    ['an overloaded server', { error: 'slow_down' }, { status: 429 }, true],
    ['a hotel’s page', 'welcome', { status: 200 }, true],
    ['an answer without tokens', {}, { status: 200 }, true],
  ])('after %s the session has ended or goes on', async (_, body, answer, staysSignedIn) => {
    startExpired();
    const waiting = ask();
    // `flush` throws if a status other than 200 comes without a statusText.
    (await renewals())[0].flush(body, { statusText: 'answer', ...answer });
    expect([waiting.failed, isSignedIn()]).toEqual([true, staysSignedIn]);
  });

  it('survives a lost connection, and the next request tries again', async () => {
    startExpired();
    const waiting = ask();
    (await renewals())[0].error(new ProgressEvent('error'));
    expect([waiting.failed, isSignedIn()]).toEqual([true, true]);
    // The error has closed the first request, so nothing is on its way. `begin` counts a second
    // use within eight seconds but doesn't refuse it.
    ask();
    expect(await renewals()).toHaveLength(1);
  });

  describe('whose renewal gets no answer', () => {
    const pass = async (milliseconds: number) => {
      await vi.advanceTimersByTimeAsync(milliseconds);
      return http.match(TOKEN_ADDRESS);
    };

    it.each([
      ['the second', 1],
      ['the first, after half a minute,', 0],
    ])('sends the same token once more, never a third time, and %s answer counts', async (_, which) => {
      startExpired();
      const waiting = ask();
      // The first request goes out at once and the repetition within four seconds, inside the
      // eight that LAST_REPETITION allows.
      const sent = [...(await pass(0)), ...(await pass(4_000))];
      expect(sent.map(({ request }) => request.body as string)).toEqual(Array(2).fill(sent[0].request.body));
      // The answer comes after 4 + 1 = 5 seconds or after 4 + 26 = 30, and no third request may
      // show up until then.
      expect(await pass(which ? 1_000 : 26_000)).toEqual([]);
      // One of the two fails first. The caller must go on waiting, for the other can still bring
      // the tokens.
      sent[1 - which].error(new ProgressEvent('error'));
      expect([waiting, isSignedIn()]).toEqual([{}, true]);
      sent[which].flush(fresh);
      expect(waiting.token).toBe(fresh.access_token);
    });

    it('counts the request that was on its way before a reload', async () => {
      startExpired();
      ask();
      expect(await pass(2_000)).toHaveLength(1);

      // This drops the injector with all that services hold in memory, while localStorage stays,
      // as in a reload.
      TestBed.resetTestingModule();
      ({ http } = app = authForTests());
      session = TestBed.inject(AuthDataService);
      startExpired();
      ask();
      // The count left in storage is two seconds old, so the new start raises it from 1 to 2.
      // `repeat` asks for a count of 1, and ten more seconds bring no further request.
      expect([await pass(0), await pass(10_000)]).toMatchObject([[{}], []]);
    });

    it('fails at once without a connection: nothing is on its way then', async () => {
      startExpired();
      const waiting = ask();
      (await pass(0))[0].error(new ProgressEvent('error'));
      expect([waiting.failed, await pass(10_000)]).toEqual([true, []]);
    });
  });

  it('ends without a request once the refresh token has expired, too', async () => {
    // The third argument is the end of the refresh token. With both ends reached there is nothing
    // left to send.
    start(tokenSet('old', NOW, NOW));
    const waiting = ask();
    expect([await renewals(), waiting.failed, isSignedIn()]).toEqual([[], true, false]);
  });

  it('is not brought back by a renewal that answers after the sign-out', async () => {
    startExpired();
    const waiting = ask();
    const [renewal] = await renewals();
    session.logout();
    // All three hold in the same turn as the sign-out: the request is cancelled, the caller is
    // told and the tokens are gone.
    expect([renewal.cancelled, waiting.failed, tokens()]).toEqual([true, true, null]);
  });

  it('goes on with a new sign-in, though a renewal of the one before answers after it', async () => {
    startExpired();
    const waiting = ask();
    const [renewal] = await renewals();
    const payload = { ...tokenSet('new', NOW + MINUTE), idToken: { value: jwt({ auth_time: 1 }) } };
    app.store.dispatch(authActions.tokensReceived({ payload }));
    // `flush` throws on a cancelled request, so the renewal is still open here. Its answer must be
    // dropped, or it would replace the tokens of the new sign-in.
    renewal.flush(fresh);
    expect([waiting.token, tokens()]).toEqual([payload.accessToken?.value, payload]);
  });

  it('renews a token that the gateway refuses, but not again and again', async () => {
    start(tokenSet('revoked', NOW + 60 * MINUTE));
    session.unauthorizedRequestDetected();
    // The second refusal arrives while the first renewal runs, and exhaustMap in
    // `renewAfterRefusal$` ignores it.
    session.unauthorizedRequestDetected();
    const waiting = ask();
    const [renewal, ...more] = await renewals();
    // The token has an hour left by its own time, yet the caller has to wait: it was refused, and
    // a renewal is running.
    expect([more, waiting.token]).toEqual([[], undefined]);
    renewal.flush(fresh);
    expect(waiting.token).toBe(fresh.access_token);

    // the late answers to requests with the old token
    session.unauthorizedRequestDetected();
    expect(await renewals()).toEqual([]);
    // With the clock an hour back, a pause taken from the plain difference of two times would last
    // an hour longer. Five seconds on, a renewal is expected all the same.
    vi.setSystemTime(NOW - 60 * MINUTE); // the phone's clock is put right
    // a server that refuses whatever it gets is asked more and more seldom
    for (const [seconds, count] of [
      [5, 1],
      [5, 0],
      [5, 1],
      [15, 0],
    ]) {
      vi.advanceTimersByTime(seconds * 1_000);
      session.unauthorizedRequestDetected();
      const again = await renewals();
      again.forEach((request) => request.flush(fresh));
      expect(again).toHaveLength(count);
    }
  });

  it('tells of its end once, however many requests ask for it', () => {
    start(tokenSet('good', NOW + MINUTE));
    const ends = { logout: 0, logoutOrCleared: 0 };
    session.onLogout().subscribe(() => ends.logout++);
    session.onLogoutOrTenantCleared().subscribe(() => ends.logoutOrCleared++);
    session.logout();
    session.logout();
    expect(ends).toEqual({ logout: 1, logoutOrCleared: 1 });
    // Clearing the tenant counts although the session is over already, but it is no second logout.
    app.store.dispatch(ClearTenant());
    expect(ends).toEqual({ logout: 1, logoutOrCleared: 2 });
  });

  it('tells the other tabs of its end at once, and shows the sign-in page only when that is stored', async () => {
    let tellStored = (): void => undefined;
    const stored = new Promise<void>((resolve) => (tellStored = resolve));
    // Holds the storing open until `tellStored` is called, so that what happens before it can be
    // told from what happens after.
    vi.spyOn(TestBed.inject(StateStorage), 'flush').mockReturnValue(stored);
    start(tokenSet('good', NOW + MINUTE));
    // `showSignOut$` leaves the choice of the page to the start until the app is ready, and no
    // page would come without this.
    app.store.dispatch(AppIsReady());
    session.logout();
    await vi.advanceTimersByTimeAsync(1_000);
    expect([app.pages, app.otherTabs.told]).toEqual([[], [null]]);
    tellStored();
    await vi.advanceTimersByTimeAsync(0);
    expect(app.pages).toEqual([LOGIN_PAGE]);
  });

  describe('with another tab of the browser', () => {
    beforeEach(startExpired);

    const others = tokenSet('other', NOW + MINUTE);

    it('tells it of a renewal and of the sign-out', async () => {
      ask();
      (await renewals())[0].flush(fresh);
      session.logout();
      await vi.advanceTimersByTimeAsync(0);
      // A sign-out is told twice, before and after it is stored. Only the first two messages are
      // compared, so the repetition doesn't matter.
      expect(app.otherTabs.told.slice(0, 2)).toMatchObject([{ accessToken: { value: fresh.access_token } }, null]);
    });
    it('goes on with the tokens that the other has stored, and asks for none', async () => {
      app.otherTabs.stored = others;
      const waiting = ask();
      // What the other tab has stored is looked at before a request goes out, and its tokens have
      // a minute left.
      expect([await renewals(), waiting.token, tokens()]).toMatchObject([[], others.accessToken?.value, others]);
    });
    it('renews the newer ones of two that have expired', async () => {
      const [older, newer] = [tokenSet('older', NOW - 2), tokenSet('newer', NOW - 1)];
      // Both orders are tried, so that neither the own tokens nor the stored ones win by their
      // place: NOW - 1 beats NOW - 2.
      for (const [own, stored] of [
        [older, newer],
        [newer, older],
      ]) {
        start(own);
        app.otherTabs.stored = stored;
        ask();
        const [renewal] = await renewals();
        expect(renewal.request.body).toContain(newer.refreshToken?.value);
        // Ends this renewal, so that the next round doesn't join one that is still running.
        renewal.error(new ProgressEvent('error'));
      }
    });
    it('lives on when its own renewal is refused because the other was faster', async () => {
      const waiting = ask();
      const [renewal] = await renewals();
      app.otherTabs.news.next(others);
      // Taken alone, this answer ends a session. The tokens adopted a moment before are what keeps
      // it alive and serve the caller.
      renewal.flush({ error: 'invalid_grant' }, { status: 400, statusText: 'no' });
      expect([waiting.token, isSignedIn()]).toEqual([others.accessToken?.value, true]);
    });
    it('starts anew with the session of somebody else, and after a sign-out, and writes nothing before', async () => {
      app.otherTabs.news.next(others);
      // These tokens belong to the same user, so they are adopted and no new start is needed.
      expect(app.otherTabs.joined).toBe(0);
      const stranger = { ...others, accessToken: { value: jwt({}), sub: 'tom', expireTime: Infinity } };
      // Empties the record, so that the last expectation covers just what follows.
      app.actions.length = 0;
      app.otherTabs.news.next(stranger);
      app.otherTabs.news.next(null);
      await vi.advanceTimersByTimeAsync(0);
      // The stranger and the sign-out each ask for a new start, which makes 2. `adoptTokens$`
      // passes on the stranger's tokens as well, but the state must keep `others`.
      expect([app.otherTabs.joined, tokens()]).toMatchObject([2, others]);
      expect(app.actions).not.toContainEqual(storageSyncActions.saveNow());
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
    // Access or refresh token make a session, an id token alone doesn't. In the last row the
    // refresh token ended long ago and still counts: its end is looked at when a token is needed.
    // `stateRestored` has to be true even for rubbish, since `joinOtherTab$` does nothing before
    // that.
    expect({ isLoggedIn, stateRestored }).toEqual({ isLoggedIn: refreshToken !== null, stateRestored: true });
    expect(tokens()?.refreshToken ?? null).toEqual(refreshToken);
  });

  it.each([SignOut(), authActions.sessionExpired(), ClearTenant()])('leaves no secret behind after $type', (end) => {
    // The code verifier belongs to a sign-in under way and has to go with the tokens, whichever of
    // the three actions ends the session.
    app.restore({ auth: { tokens: tokenSet('good', NOW + MINUTE), codeVerifier: 'verifier' } });
    app.store.dispatch(end);
    expect(app.store.selectSignal(selectAuthState)()).toMatchObject({
      isLoggedIn: false,
      tokens: null,
      codeVerifier: null,
    });
  });
});
