import { TranslocoService } from '@jsverse/transloco';
import { provideEffects } from '@ngrx/effects';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { DeviceBiometrics } from '../../platform';
import { ISSUER, authForTests, jwt, tenant, tokenSet } from '../auth.fixtures';
import { authActions, SignOut } from '../session/auth.actions';
import { selectEnrolledInLocalAuth, selectIsLoggedIn } from '../session/auth.selectors';
import { ClearTenant } from '../tenant/tenant.actions';
import { localAuthActions } from './local-auth.actions';
import { LocalAuthEffects } from './local-auth.effects';

describe('a sign-in with finger or face', () => {
  let app: ReturnType<typeof authForTests>;
  /** What the device keeps. */
  let kept: string | null;
  let isOwner: boolean;

  beforeEach(async () => {
    [kept, isOwner] = [null, true];
    app = authForTests({}, [
      provideEffects(LocalAuthEffects),
      { provide: TranslocoService, useValue: { translate: (key: string) => key } },
      {
        provide: DeviceBiometrics,
        useValue: {
          kind: () => Promise.resolve('touch'),
          verify: () => Promise.resolve(isOwner),
          keep: (secret: string) => Promise.resolve(void (kept = secret)),
          open: () => (isOwner ? Promise.resolve(kept) : Promise.reject(new Error('Cancelled'))),
          forget: () => Promise.resolve(void (kept = null)),
        },
      },
    ]);
    app.restore({ currentTenant: { tenant: tenant() }, auth: { tokens: tokenSet('first', Infinity) } });
    app.store.dispatch(localAuthActions.enableBiometricSignIn());
    await vi.waitFor(() => expect(isEnrolled()).toBe(true));
  });
  // whatever still waits belongs to the company
  afterEach(() => app.store.dispatch(ClearTenant()));
  const isEnrolled = () => app.store.selectSignal(selectEnrolledInLocalAuth)();
  const isSignedIn = () => app.store.selectSignal(selectIsLoggedIn)();
  const asksForPassword = () => app.actions.some(({ type }) => type === authActions.signInRequested.type);
  const fresh = { access_token: jwt({ sub: 'maya' }), refresh_token: jwt({ refresh: 'next' }), expires_in: 600 };

  it('gets a new session for what the device keeps, which is renewed with it', async () => {
    app.store.dispatch(SignOut());
    expect(kept).toBe(jwt({ refresh: 'first' }));
    app.store.dispatch(authActions.biometricSignInRequested());
    const renewal = await vi.waitFor(() => app.http.expectOne(`${ISSUER}/token`));
    expect(new URLSearchParams(renewal.request.body as string).get('refresh_token')).toBe(jwt({ refresh: 'first' }));
    renewal.flush(fresh);
    await vi.waitFor(() => expect(kept).toBe(fresh.refresh_token));
    expect(isSignedIn()).toBe(true);
  });

  it('leads to the password when the identity service refuses it', async () => {
    app.store.dispatch(SignOut());
    app.store.dispatch(authActions.biometricSignInRequested());
    const renewal = await vi.waitFor(() => app.http.expectOne(`${ISSUER}/token`));
    renewal.flush({ error: 'invalid_grant' }, { status: 400, statusText: 'No' });
    expect([isSignedIn(), asksForPassword(), isEnrolled()]).toEqual([false, true, true]);
  });

  it.each([
    ['no answer comes', false],
    ['the connection breaks', true],
  ])('asks again when %s', async (_, isCut) => {
    vi.useFakeTimers();
    app.store.dispatch(SignOut());
    app.store.dispatch(authActions.biometricSignInRequested());
    await vi.advanceTimersByTimeAsync(0);
    const first = app.http.expectOne(`${ISSUER}/token`);
    if (isCut) first.error(new ProgressEvent('error'));
    await vi.advanceTimersByTimeAsync(4_000);
    vi.useRealTimers();
    app.http.expectOne(`${ISSUER}/token`).flush(fresh);
    await vi.waitFor(() => expect(isSignedIn()).toBe(true));
  });

  it('asks nobody when the user gives up', async () => {
    app.store.dispatch(SignOut());
    isOwner = false;
    app.store.dispatch(authActions.biometricSignInRequested());
    await new Promise((resolve) => setTimeout(resolve));
    app.http.expectNone(`${ISSUER}/token`);
    expect([isSignedIn(), asksForPassword()]).toEqual([false, false]);
  });

  it.each([
    ['the user doesn’t want it any more', () => localAuthActions.disableBiometricSignIn()],
    ['the device gets another company', () => ClearTenant()],
    [
      'somebody else signs in',
      () => {
        const tokens = tokenSet('other', Infinity);
        return authActions.tokensReceived({
          payload: { ...tokens, accessToken: { ...tokens.accessToken!, sub: 'priya' } },
        });
      },
    ],
  ])('is forgotten when %s', async (_, action) => {
    app.store.dispatch(action());
    await vi.waitFor(() => expect([kept, !!isEnrolled()]).toEqual([null, false]));
  });
});
