/*
 * Plays the sign-in from the user's tap to the tokens: the tests dispatch what user and browser
 * would cause, then check the addresses, requests, actions and state that follow. `app.opened`
 * collects the pages asked for, `app.actions` what was dispatched, and `http` holds requests until
 * a test answers them. The usual order is `start()`, `settings()`, `signIn()`, then a callback
 * action with the `state` taken from the opened address, then an answer to the token request. Time
 * is faked, so grace periods and time limits are passed by moving the clock.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { throwError } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { HOME_PAGE } from '../../core/navigation/navigation.model';
import { IDENTITY, ISSUER, authForTests, jwt, tenant } from '../auth.fixtures';
import { WEB_AUTHENTICATION_SESSION } from '../auth.tokens';
import { authActions } from '../session/auth.actions';
import { selectAuthState, selectCodeVerifier } from '../session/auth.selectors';
import { ClearTenant } from '../tenant/tenant.actions';
import { Tenant } from '../tenant/tenant.model';
import { AuthFlowEffects } from './auth-flow.effects';
import {
  AuthNCodeExchange,
  AuthNCodeReceived,
  AuthStateReset,
  BrowserLoginContainerSuccess,
  BrowserSignInFail,
  BrowserSignInStart,
  browserSignInActions,
  OidcCodeReceived,
  PostLoginFlagsFailed,
} from './browser-sign-in.actions';
import { KnownSignIns } from './known-sign-ins.service';
import { OpenIdConfigService } from './open-id-config.service';
import { stateOf } from './pkce';

/**
 * Unlike the issuer of `tenant()`, so an address or a callback that uses it can be told from one
 * of the current company.
 */
const FORMER = 'https://identity.example/oauth2/t/former';
/**
 * The `own-` endpoints show where an address came from: `own-authorize` can only be read from this
 * configuration, while a sign-in without a usable one goes to plain `/authorize`.
 */
const configOf = (issuerUri: string) => ({
  issuerUri,
  values: { authorization_endpoint: `${issuerUri}/own-authorize`, token_endpoint: `${issuerUri}/own-token` },
});
const authN = tenant({ supportedAuthTypes: ['authN'] });

describe('a sign-in', () => {
  let app: ReturnType<typeof authForTests>;
  let http: HttpTestingController;

  // The clock is faked before the app is built, so that timers started while it is being set up
  // already run on it.
  beforeEach(() => {
    vi.useFakeTimers();
    app = authForTests();
    ({ http } = app);
  });
  afterEach(() => void vi.useRealTimers());

  // `stored` is spread last, so it can add a slice, such as `openIdConfig`, or replace one of the
  // two given here.
  const start = (current: Tenant | null = tenant(), stored: object = {}) =>
    app.restore({ currentTenant: { tenant: current }, auth: { preferences: {} }, ...stored });
  // `expectOne` throws unless exactly one open request matches, and an answered request no longer
  // counts. Calling this twice therefore also proves that the app has asked twice.
  const settings = (values: object = {}) =>
    http
      .expectOne(({ url }) => url.endsWith('settings/pre-login'))
      .flush({ mobileAppEnabled: true, realmClientId: 'realm-client', ...values });
  const state = () => app.store.selectSignal(selectAuthState)();
  // Undefined while nothing has been dispatched, hence the `?.` where it is polled.
  const last = () => app.actions.at(-1);
  /** Up to the identity service's page; gives what it is asked. */
  async function signIn(): Promise<{ address: string; query: Record<string, string> }> {
    app.store.dispatch(authActions.signInRequested());
    // The address is ready only after asynchronous steps, so it can't be read straight after the
    // dispatch.
    await vi.waitUntil(() => app.opened.length > 0);
    // Taken out rather than read, so that a later wait for `app.opened` isn't met by this old
    // address.
    const url = app.opened.pop()!;
    return { address: url.origin + url.pathname, query: Object.fromEntries(url.searchParams) };
  }
  // `match` also removes what it finds from the open requests. A second call gives only those made
  // since, so keep the result if it is needed twice.
  const tokenRequests = () => http.match(({ method }) => method === 'POST');

  it('asks for a code with a challenge, and exchanges it with the verifier at the tenant’s own address', async () => {
    start(tenant(), { openIdConfig: configOf(ISSUER) });
    settings();
    const { address, query } = await signIn();
    expect([address, query]).toMatchObject([
      `${ISSUER}/own-authorize`,
      {
        response_type: 'code',
        client_id: 'realm-client',
        code_challenge_method: 'S256',
        scope: /offline_access/,
        max_age: '315360000',
      },
    ]);
    // Read before the code comes back, because the exchange wipes it from the state.
    const verifier = app.store.selectSignal(selectCodeVerifier)()!;
    // The service may learn only the challenge at this point. The verifier proves later that the
    // code is redeemed by the app that asked for it.
    expect(JSON.stringify(query)).not.toContain(verifier);

    // The issuer comes back with a slash at its end and must still count as the same one as
    // `ISSUER`.
    app.store.dispatch(
      OidcCodeReceived({ payload: { authorizationCode: 'c', state: query['state'], issuerUri: `${ISSUER}/` } }),
    );
    // An emptied verifier marks the code as taken for exchange; from here on the token request can
    // be picked up.
    await vi.waitUntil(() => state().codeVerifier === null);
    const [request] = tokenRequests();
    expect(request.request.url).toBe(`${ISSUER}/own-token`);
    // `toEqual` on the decoded form also fails on an additional field. The `redirect_uri` has to
    // repeat that of the first request, as OAuth demands.
    expect(Object.fromEntries(new URLSearchParams(request.request.body as string))).toEqual({
      grant_type: 'authorization_code',
      code: 'c',
      code_verifier: verifier,
      client_id: 'realm-client',
      redirect_uri: query['redirect_uri'],
    });
    request.flush({ access_token: jwt({ sub: 'maya' }), expires_in: 600 });
    await vi.waitUntil(() => last()?.type === BrowserLoginContainerSuccess.type);
    expect([state().isLoggedIn, app.pages]).toEqual([true, [HOME_PAGE]]);
  });

  // Neither the stored configuration nor the `realm-client` of the settings may have a say here:
  // address and client are those of the authN service.
  it('goes to the authN service where a company signs in there alone', async () => {
    start(authN, { openIdConfig: configOf(FORMER) });
    settings();
    const { address, query } = await signIn();
    expect([address, query['client_id']]).toEqual([`${IDENTITY}/authorize`, '3d6f8a21-5b7c-4e90-a1d2-c4e6f8b0a2d4']);
    const payload = { authorizationCode: 'c', state: query['state'], authNUrl: IDENTITY };
    app.store.dispatch(AuthNCodeExchange({ payload }));
    await vi.waitUntil(() => state().codeVerifier === null);
    const [request] = tokenRequests();
    expect(request.request.url).toBe(`${IDENTITY}/token`);
    expect(request.request.body).toContain('audience=https%3A%2F%2Fsignin.orvo.example');
  });

  it('asks for a code where it will exchange it, on the older hosts too', async () => {
    const url = 'https://identity.eu.orvo.example';
    start(tenant({ supportedAuthTypes: ['authN'], instances: [{ serviceCode: 'identity', url }] }));
    // Not awaited yet: the call runs up to its first wait, which dispatches the request. The clock
    // can then be moved past the time limit for the settings, which nobody answers in this test.
    const signedIn = signIn();
    vi.advanceTimersByTime(3_000);
    const { address, query } = await signedIn;
    // The payload names no service address, so the app has to find the `/v2` address for the
    // exchange by itself, and it must be the one that gave the code.
    app.store.dispatch(AuthNCodeReceived({ payload: { authorizationCode: 'c', state: query['state'] } }));
    await vi.waitUntil(() => state().codeVerifier === null);
    expect([address, tokenRequests()[0].request.url]).toEqual([`${url}/v2/authorize`, `${url}/v2/token`]);
  });

  it('can start anew after the user has closed the identity service’s page', async () => {
    start();
    settings();
    await signIn();
    // The page has to be known as open first; otherwise its closing would have nothing to end.
    await vi.waitUntil(() => state().identityBrowserOpened);
    app.browserClosed.next();
    // A closed page ends the sign-in only after a short delay, which is over within this second.
    vi.advanceTimersByTime(1_000);
    expect(state()).toMatchObject({ isAuthenticating: false, identityBrowserOpened: false });
  });

  it('isn’t given up where the browser has gone because its page has led back', async () => {
    start();
    settings();
    const { query } = await signIn();
    app.browserClosed.next();
    // Still within the delay after the closing: the code that arrives now must keep the sign-in
    // alive.
    vi.advanceTimersByTime(100);
    app.store.dispatch(OidcCodeReceived({ payload: { authorizationCode: 'c', state: query['state'] } }));
    await vi.waitUntil(() => state().codeVerifier === null);
    // A second closing, after the code has been taken, must not count either, even when the full
    // delay has passed.
    app.browserClosed.next();
    vi.advanceTimersByTime(1_000);
    expect(app.actions).not.toContainEqual(browserSignInActions.identityBrowserClosed());
  });

  // The stored configuration belongs to `FORMER` and the tenant to `ISSUER`. The mismatch rules
  // out `own-authorize`, and the address is built from the tenant's issuer.
  it('never goes to the company that the device belonged to before', async () => {
    start(tenant(), { openIdConfig: configOf(FORMER) });
    settings();
    expect((await signIn()).address).toBe(`${ISSUER}/authorize`);
  });

  describe('that comes back', () => {
    let own: string;
    beforeEach(async () => {
      start();
      settings();
      own = (await signIn()).query['state']!;
    });
    // The list is emptied in place, so entry 0 is the callback dispatched here and entry 1 the
    // app's first reaction to it, which is what the tests compare.
    const comeBack = async (payload: Parameters<typeof OidcCodeReceived>[0]['payload']) => {
      app.actions.length = 0;
      app.store.dispatch(OidcCodeReceived({ payload }));
      await vi.waitUntil(() => app.actions.length > 1);
      return app.actions[1];
    };

    // The payloads are functions because the table is built before `beforeEach` has set `own`. A
    // refused callback must leave the pending verifier alone: the real one that follows still
    // leads to one token request.
    it.each([
      ['another state', () => ({ authorizationCode: 'c', state: 'foreign' })],
      ['no state', () => ({ authorizationCode: 'c' })],
      ['another issuer', () => ({ authorizationCode: 'c', state: own, issuerUri: FORMER })],
      ['an error of somebody else’s', () => ({ error: 'access_denied', state: 'foreign' })],
    ])('with %s is refused, and the real one still counts', async (_, payload) => {
      expect(await comeBack(payload())).toEqual(browserSignInActions.callbackRefused());
      expect(tokenRequests()).toEqual([]);
      await comeBack({ authorizationCode: 'c', state: own });
      expect(tokenRequests()).toHaveLength(1);
    });

    // The first callback uses up the pending sign-in, so the same code and state are refused the
    // second time and no second request is made.
    it('twice is exchanged once', async () => {
      await comeBack({ authorizationCode: 'c', state: own });
      expect(await comeBack({ authorizationCode: 'c', state: own })).toEqual(browserSignInActions.callbackRefused());
      expect(tokenRequests()).toHaveLength(1);
    });

    // The description comes from outside, so it isn't shown as it stands: `AccountOnHold` is
    // passed on as a message, while the free text with markup becomes null.
    it.each([
      [{ error: 'access_denied', errorDescription: 'AccountOnHold' }, 'AccountOnHold'],
      [{ error: 'server_error', errorDescription: '<b>Call 555-0100</b>' }, null],
    ])('with %o says so in the app’s own words', async (answer, message) => {
      expect(await comeBack({ ...answer, state: own })).toEqual(BrowserSignInFail({ payload: { message } }));
    });

    // The same holds for the answer to the token request. `NoAccess` in a JSON body is kept, and
    // an HTML page with status 502 gives null; both end the attempt so that the user can tap
    // again.
    it.each([
      [{ error: 'access_denied', error_description: 'NoAccess' }, 403, 'NoAccess'],
      ['<html>', 502, null],
    ])('but gets no tokens (%o) fails and can start anew', async (body, status, message) => {
      await comeBack({ authorizationCode: 'c', state: own });
      tokenRequests()[0].flush(body, { status, statusText: 'no' });
      expect(last()).toEqual(BrowserSignInFail({ payload: { message } }));
      expect(state()).toMatchObject({ isLoggedIn: false, isAuthenticating: false });
    });

    it('is complete only with the user’s own flags', async () => {
      // Set before the callback, since the flags are fetched once the tokens are there. Valid
      // tokens alone must not open a page.
      app.flags.postLogin = throwError(() => new Error('no flags'));
      await comeBack({ authorizationCode: 'c', state: own });
      tokenRequests()[0].flush({ access_token: jwt({ sub: 'maya' }) });
      await vi.waitUntil(() => last()?.type === PostLoginFlagsFailed.type);
      expect(app.pages).toEqual([]);
    });
  });

  describe('before it leaves the app', () => {
    const tap = () => app.store.dispatch(authActions.signInRequested());
    const failed = BrowserSignInFail({ payload: { message: null } });
    beforeEach(() => {
      start();
      settings();
    });

    it('waits for flags that are on their way, and asks for none twice', async () => {
      app.flags.loaded.next(false);
      app.flags.loading.next(true);
      tap();
      // Checked in the same turn as the tap: the sign-in is marked as running, yet no page is open
      // and no second load was begun for flags already under way.
      expect([state().isAuthenticating, app.opened, app.flags.preLoginLoads]).toEqual([true, [], 0]);
      app.flags.loaded.next(true);
      await vi.waitUntil(() => app.opened.length === 1);
    });
    // The flags arrive after the company has gone. If the waiting sign-in were still alive, it
    // would go on for a company that the app no longer has.
    it('is dropped with its company', () => {
      app.flags.loaded.next(false);
      tap();
      app.store.dispatch(ClearTenant());
      app.flags.loaded.next(true);
      expect([last()?.type, state().isAuthenticating]).toEqual([AuthStateReset.type, false]);
    });
    // With flags neither loaded nor loading, the sign-in itself starts one load, and an error
    // there ends it instead of leaving it waiting.
    it('loads flags that are missing, and fails with them', () => {
      app.flags.loaded.next(false);
      tap();
      expect(app.flags.preLoginLoads).toBe(1);
      app.flags.error.next('no flags');
      expect([last(), state().isAuthenticating]).toEqual([failed, false]);
    });
  });

  // The settings are asked for again at each tap while the app is closed. Three answers are given
  // in turn: closed at the start, closed at the first tap, which ends in `NoAccess`, and open at
  // the second, which leads to the page.
  it('ends where the company has closed the app to its people, until it opens it', async () => {
    start();
    settings({ mobileAppEnabled: false });
    app.store.dispatch(authActions.signInRequested());
    settings({ mobileAppEnabled: false });
    expect(last()).toEqual(BrowserSignInFail({ payload: { message: 'NoAccess' } }));
    app.store.dispatch(authActions.signInRequested());
    settings();
    await vi.waitUntil(() => app.opened.length === 1);
  });

  it('is not held up for long by settings that hang', async () => {
    start();
    app.store.dispatch(authActions.signInRequested());
    expect(app.opened).toEqual([]);
    // After three seconds the sign-in goes on without the settings, and so with a built-in client
    // instead of `realm-client`.
    vi.advanceTimersByTime(3_000);
    await vi.waitUntil(() => app.opened.length === 1);
    expect(app.opened[0].searchParams.get('client_id')).toBe('orvo-mobile-gateway-cl');
  });

  // An instance address comes from tenant data. One with a `javascript:` scheme must not be
  // opened, so the attempt ends in a failure.
  it('fails with a text where the tenant names no web address', async () => {
    start(tenant({ instances: [{ serviceCode: 'identity', url: 'javascript:alert(1)//' }] }));
    app.store.dispatch(authActions.signInRequested());
    await vi.waitUntil(() => last()?.type === BrowserSignInFail.type);
    expect(app.opened).toEqual([]);
  });

  it('knows that the system’s own window is open, until it gives the code back', async () => {
    // The module from `beforeEach` has already been used and takes no more providers, so it is
    // reset and the app is built anew with the session provided.
    TestBed.resetTestingModule();
    let giveBack = (_: string): void => undefined;
    // The promise stays open until the test calls `giveBack`, as the system's window does until
    // the user has finished.
    const useValue = () => new Promise<string>((resolve) => (giveBack = resolve));
    TestBed.configureTestingModule({ providers: [{ provide: WEB_AUTHENTICATION_SESSION, useValue }] });
    app = authForTests();
    start();
    const payload = { useWebAuthenticationSession: true, identityUrl: IDENTITY, tenantAlias: 'acme' };
    app.store.dispatch(BrowserSignInStart({ payload }));
    await vi.waitUntil(() => state().identityBrowserOpened);
    // The state `s` belongs to no sign-in. The test waits only for the code to be passed on, which
    // happens before its state is judged.
    giveBack('app://oauth-callback?code=c&state=s');
    await vi.waitUntil(() => app.actions.some(({ type }) => type === OidcCodeReceived.type));
  });

  it('goes on in a browser where the system has no window of its own', async () => {
    TestBed.resetTestingModule();
    // A rejection stands for a system without such a window; the same start must then end in one
    // ordinary page in `app.opened`.
    const useValue = () => Promise.reject(new Error('not implemented'));
    TestBed.configureTestingModule({ providers: [{ provide: WEB_AUTHENTICATION_SESSION, useValue }] });
    app = authForTests();
    start();
    const payload = { useWebAuthenticationSession: true, identityUrl: IDENTITY, tenantAlias: 'acme' };
    app.store.dispatch(BrowserSignInStart({ payload }));
    await vi.waitUntil(() => app.opened.length === 1);
  });

  // The state is derived from the verifier, so it matches in both cases. Restoring another company
  // makes the lookup give undefined, while under the same company it gives the verifier back.
  it.each([
    ['with the company that it was begun at', 'other', undefined],
    ['while another tab waits for it, too', 'own', 'verifier'],
  ])('is known %s', async (_, company, known) => {
    start();
    const signIns = TestBed.inject(KnownSignIns);
    await signIns.begin('verifier');
    if (company === 'other') start(tenant({ id: 'another company' }));
    expect(await signIns.pendingVerifier(await stateOf('verifier'))).toBe(known);
  });

  it('comes to nothing once its company is left, and whoever ends it learns who is signed in', async () => {
    start();
    const signIns = TestBed.inject(KnownSignIns);
    await signIns.begin('verifier');
    await signIns.forgetOpen();
    const state = await stateOf('verifier');
    // A forgotten sign-in yields no verifier, and a code for it counts as repeated although none
    // was ever exchanged.
    expect([await signIns.pendingVerifier(state), await signIns.isRepeated(state, 'code')]).toEqual([undefined, true]);
  });

  // The rows cover decoding (`a%2Bb` becomes `a+b`), a fragment that must not end up in the
  // description, an authN address with a second `?`, where the code ends at `c` and the state is
  // empty, and an address with neither code nor error.
  it.each([
    ['app://oauth-callback?code=a%2Bb&iss=i&state=s', false, { authorizationCode: 'a+b', issuerUri: 'i', state: 's' }],
    ['app://oauth-callback?error=e&error_description=d%20d#x', false, { error: 'e', errorDescription: 'd d' }],
    ['app://authn-callback?code=c?state=s', true, { authorizationCode: 'c', state: '' }],
    ['app://oauth-callback', false, { message: 'Missing Authorization Code!' }],
  ])('reads %s as the system’s own window gives it back', (url, isAuthN, payload) => {
    // The expected type follows from the row: a `message` means failure, otherwise `isAuthN`
    // decides which of the two code actions is due.
    expect(TestBed.inject(AuthFlowEffects).handleASWebAuthenticationSuccess(url, isAuthN)).toEqual({
      type: ('message' in payload ? BrowserSignInFail : isAuthN ? AuthNCodeReceived : OidcCodeReceived).type,
      payload,
    });
  });

  // Slashes at the end go in both cases and the letter case stays. Only the first host, matched
  // regardless of case, gets `/v2`.
  it.each([
    ['https://Identity.EU.orvo.example//', 'https://Identity.EU.orvo.example/v2'],
    ['https://identity.acme.example/', 'https://identity.acme.example'],
  ])('finds the identity service of %s at %s', (url, upgraded) => {
    expect(TestBed.inject(OpenIdConfigService).updateIdentityUrl(url)).toBe(upgraded);
  });
});
