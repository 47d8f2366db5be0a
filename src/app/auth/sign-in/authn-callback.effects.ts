import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { catchError, EMPTY, exhaustMap, filter, first, map, mergeMap, tap } from 'rxjs';
import { showFailure } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { HOME_PAGE, LOGIN_PAGE, NavigationEvent } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AUTHN_CALLBACK_PAGE, OAUTH_CALLBACK_PAGE } from '../auth.pages';
import { selectCodeVerifier, selectIsLoggedIn, selectIsReauthenticating } from '../session/auth.selectors';
import {
  AuthNCodeExchange,
  AuthNDeepLinkCallback,
  BrowserSignInFail,
  browserSignInActions,
  OidcCallback,
  OidcCodeReceived,
} from './browser-sign-in.actions';
import { accountErrorIn } from './oauth.constants';
import { OpenIdConfigService } from './open-id-config.service';
import { stateOf } from './pkce';

const text = (value: unknown): string | undefined => (typeof value === 'string' && value !== '' ? value : undefined);

export const oidcCallbackOf = (query: Readonly<Record<string, unknown>>): OidcCallback => ({
  authorizationCode: text(query['code']),
  issuerUri: text(query['iss']),
  state: text(query['state']),
  error: text(query['error']),
  errorDescription: text(query['error_description']),
});

const signInWentWrong = (): Action => showFailure('mobile.login.genericMobileErrorMessage');

/** What the identity service sends back, on whichever way it comes. */
@Injectable()
export class AuthNCallbackEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly openIdConfig = inject(OpenIdConfigService);
  private readonly logger = inject(LoggerService);

  readonly navigatedToOAuthCallbackPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(OAUTH_CALLBACK_PAGE),
      map(({ queryParams }) => OidcCodeReceived({ payload: oidcCallbackOf(queryParams) })),
    ),
  );

  /** exhaustMap: a callback is answered once. */
  readonly navigatedToAuthNCallbackPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(AUTHN_CALLBACK_PAGE),
      exhaustMap((event) =>
        this.openIdConfig.currentTenantIdentityUrl$.pipe(
          // pages are announced once the start is complete: a device without a company by then has none to wait for
          first(),
          concatLatestFrom(() => this.store.select(selectIsLoggedIn)),
          mergeMap(([authNUrl, isLoggedIn]) => this.answerOf(event, authNUrl, isLoggedIn)),
        ),
      ),
    ),
  );

  /** A signed-in user who proves who they are stays on their page. */
  readonly deviceAuthNCallback$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthNDeepLinkCallback),
      concatLatestFrom(() => this.store.select(selectIsReauthenticating)),
      filter(([, isReauthenticating]) => isReauthenticating),
      mergeMap(([{ payload }]) => {
        const { authorizationCode, state } = payload;
        if (!authorizationCode || !state) return EMPTY;
        return this.openIdConfig.currentTenantIdentityUrl$.pipe(
          first(Boolean),
          map((authNUrl) => AuthNCodeExchange({ payload: { authorizationCode, state, authNUrl } })),
          catchError((error: unknown) => {
            this.logger.error(`AuthNCallback: Caught error in authNCallback$ effect: ${JSON.stringify(error)}`);
            return EMPTY;
          }),
        );
      }),
    ),
  );

  /** The identity service let nobody in: the attempt ends here, and the user learns why. */
  readonly endRefusedSignIn$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthNDeepLinkCallback),
      filter(({ payload }) => !payload.authorizationCode || !payload.state),
      concatLatestFrom(() => this.store.select(selectCodeVerifier)),
      mergeMap(async ([{ payload }, codeVerifier]) => {
        const { error, errorDescription, state } = payload;
        // anybody can open a link of the app: only an answer to this device's own request ends it
        if (!error || !codeVerifier || (await stateOf(codeVerifier)) !== state)
          return browserSignInActions.identityBrowserClosed();
        this.logger.error(`Identity callback error. Code: ${error}, Description: ${errorDescription}`);
        return BrowserSignInFail({ payload: { message: accountErrorIn([error, errorDescription]) } });
      }),
    ),
  );

  readonly updateRootPage$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthNDeepLinkCallback),
        concatLatestFrom(() => [this.store.select(selectIsReauthenticating), this.store.select(selectIsLoggedIn)]),
        tap(([{ payload }, isReauthenticating, isLoggedIn]) => {
          const { authorizationCode: code, state } = payload;
          if (!code || !state) {
            this.logger.info('AuthNCallback: Received invalid authorization code.');
            if (!isReauthenticating) this.navigation.setRootPage(isLoggedIn ? HOME_PAGE : LOGIN_PAGE);
          } else if (!isReauthenticating) {
            this.navigation.setRootPage(AUTHN_CALLBACK_PAGE, { queryParams: { code, state } });
          }
        }),
      ),
    { dispatch: false },
  );

  /** Somebody who is signed in has lost nothing. Anybody else wanted to sign in and has to know that it failed. */
  readonly explainRefusedCallback$ = createEffect(() =>
    this.actions$.pipe(
      ofType(browserSignInActions.callbackRefused),
      concatLatestFrom(() => this.store.select(selectIsLoggedIn)),
      filter(([, isLoggedIn]) => !isLoggedIn),
      map(() => signInWentWrong()),
    ),
  );

  handleCallbackError(code: string, description: string | undefined): Action {
    this.logger.error(`Identity callback error. Code: ${code}, Description: ${description}`);
    return signInWentWrong();
  }

  private answerOf({ queryParams }: NavigationEvent, authNUrl: string, isLoggedIn: boolean): Action[] {
    const [authorizationCode, state] = [text(queryParams['code']), text(queryParams['state'])];
    if (authorizationCode && state && authNUrl)
      return [AuthNCodeExchange({ payload: { authorizationCode, state, authNUrl } })];
    this.logger.warn('AuthNCallbackPage did not get passed an authorization code.');
    this.navigation.setRootPage(isLoggedIn ? HOME_PAGE : LOGIN_PAGE);
    // anybody can send a signed-in user here: that is no failure of theirs
    if (isLoggedIn) return [];
    const error = text(queryParams['error']);
    return error ? [this.handleCallbackError(error, text(queryParams['error_description']))] : [];
  }
}
