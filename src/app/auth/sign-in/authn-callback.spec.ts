import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppNavigationReady } from '../../core/app-state';
import { ShowTranslatedToast } from '../../core/errors/toast.actions';
import { pageShown } from '../../core/navigation/navigation.fixtures';
import { HOME_PAGE, LOGIN_PAGE } from '../../core/navigation/navigation.model';
import { AUTHN_CALLBACK_PAGE } from '../auth.pages';
import { authForTests, tenant, tokenSet } from '../auth.fixtures';
import {
  AuthNCodeExchange,
  AuthNDeepLinkCallback,
  BrowserSignInFail,
  browserSignInActions,
} from './browser-sign-in.actions';
import { stateOf } from './pkce';

const complete = { code: 'c', state: 's' };
const company = { currentTenant: { tenant: tenant({ supportedAuthTypes: ['authN'] }) } };
const signedIn = { ...company, auth: { tokens: tokenSet('good', Infinity) } };

describe('the authN service’s answer', () => {
  let app: ReturnType<typeof authForTests>;
  beforeEach(() => {
    app = authForTests();
    app.store.dispatch(AppNavigationReady());
  });
  const outcome = () => ({
    pages: app.pages,
    toasts: app.actions.filter(({ type }) => type === ShowTranslatedToast.type).length,
    exchanges: app.actions.filter(({ type }) => type === AuthNCodeExchange.type).length,
  });

  it.each([
    ['a code of nobody’s sign-in', company, complete, { pages: [], toasts: 1, exchanges: 1 }],
    ['a code, on a device without a company', {}, complete, { pages: [LOGIN_PAGE], toasts: 0, exchanges: 0 }],
    ['nothing', company, {}, { pages: [LOGIN_PAGE], toasts: 0, exchanges: 0 }],
    ['an error', company, { error: 'x' }, { pages: [LOGIN_PAGE], toasts: 1, exchanges: 0 }],
    ['an error, to a signed-in user', signedIn, { error: 'x' }, { pages: [HOME_PAGE], toasts: 0, exchanges: 0 }],
  ])('with %s', async (_, stored, queryParams, expected) => {
    app.restore(stored);
    app.store.dispatch(pageShown(AUTHN_CALLBACK_PAGE, {}, queryParams));
    await vi.waitFor(() => expect(outcome()).toEqual(expected));
  });

  it.each([
    ['a code opens the page that exchanges it', company, complete, [AUTHN_CALLBACK_PAGE]],
    ['nothing leads to the sign-in', company, {}, [LOGIN_PAGE]],
    ['nothing leaves a signed-in user signed in', signedIn, {}, [HOME_PAGE]],
  ])('through a link: %s', (_, stored, { code, state }: Partial<typeof complete>, pages) => {
    app.restore(stored);
    app.store.dispatch(AuthNDeepLinkCallback({ payload: { authorizationCode: code, state } }));
    expect(outcome()).toEqual({ pages, toasts: 0, exchanges: 0 });
  });

  it.each([
    ['ends the attempt that it answers', 'own', BrowserSignInFail({ payload: { message: 'AccountOnHold' } })],
    ['of nobody’s attempt ends none', 'other', browserSignInActions.identityBrowserClosed()],
  ])('through a link: an error %s', async (_, whose, end) => {
    const codeVerifier = 'v'.repeat(43);
    app.restore({ ...company, auth: { codeVerifier } });
    const state = whose === 'own' ? await stateOf(codeVerifier) : 'x';
    const payload = { state, error: 'access_denied', errorDescription: 'AccountOnHold' };
    app.store.dispatch(AuthNDeepLinkCallback({ payload }));
    await vi.waitFor(() => expect(app.actions).toContainEqual(end));
  });
});
