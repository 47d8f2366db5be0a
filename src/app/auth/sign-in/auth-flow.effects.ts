import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import {
  Observable,
  catchError,
  combineLatest,
  concat,
  concatMap,
  defer,
  delay,
  exhaustMap,
  filter,
  first,
  firstValueFrom,
  from,
  fromEvent,
  map,
  merge,
  mergeMap,
  of,
  switchMap,
  takeUntil,
} from 'rxjs';
import { storageSyncActions } from '../../core/app-state';
import { LoggerService } from '../../core/logging/logger.service';
import { StateStorage } from '../../core/storage-sync/state-storage';
import { SystemBrowser } from '../../platform';
import { WEB_AUTHENTICATION_SESSION } from '../auth.tokens';
import { SignOut, authActions } from '../session/auth.actions';
import { selectAccessTokenSub, selectCodeVerifier } from '../session/auth.selectors';
import { UsableTokenSet } from '../session/token-response';
import { TokenService } from '../session/token.service';
import { ClearTenant } from '../tenant/tenant.actions';
import { selectIsAuthNOnly } from '../tenant/tenant.selectors';
import { AuthorizationRequestService } from './authorization-request.service';
import {
  AuthNCallback,
  AuthNCodeExchange,
  AuthNCodeReceived,
  BrowserLoginSuccess,
  BrowserSignIn,
  BrowserSignInFail,
  BrowserSignInStart,
  browserSignInActions,
  IdentityBrowserOpened,
  OidcCodeReceived,
} from './browser-sign-in.actions';
import { KnownSignIns } from './known-sign-ins.service';
import { accountErrorIn } from './oauth.constants';
import { OpenIdConfigService } from './open-id-config.service';
import { createCodeVerifier } from './pkce';

/** In milliseconds. */
const ANSWERED_WITHIN = 500;

const signInFailed = (message: string | null = null): Action => BrowserSignInFail({ payload: { message } });

/** From the opening of the identity service's page to the tokens. */
@Injectable()
export class AuthFlowEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly stateStorage = inject(StateStorage);
  private readonly browser = inject(SystemBrowser);
  private readonly webAuthenticationSession = inject(WEB_AUTHENTICATION_SESSION, { optional: true });
  private readonly authorization = inject(AuthorizationRequestService);
  private readonly openIdConfig = inject(OpenIdConfigService);
  private readonly tokenService = inject(TokenService);
  private readonly signIns = inject(KnownSignIns);
  private readonly logger = inject(LoggerService);
  private readonly sub = this.store.selectSignal(selectAccessTokenSub);
  private readonly codeVerifier = this.store.selectSignal(selectCodeVerifier);

  readonly createCodeVerifier$ = createEffect(() =>
    this.actions$.pipe(
      ofType(BrowserSignInStart),
      map(({ payload }) =>
        browserSignInActions.codeVerifierCreated({ payload: { ...payload, codeVerifier: createCodeVerifier() } }),
      ),
    ),
  );

  /** switchMap: a newer sign-in has a verifier of its own, the page of the older one can't come back. */
  readonly openIdentityPage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(browserSignInActions.codeVerifierCreated),
      switchMap(({ payload }) =>
        defer(() => this.openIdentityPage(payload.codeVerifier, payload)).pipe(
          switchMap((outcome) => outcome),
          catchError((error: unknown) => {
            this.logger.error('AuthFlowEffects: the identity page could not be opened.', { error });
            return of(signInFailed());
          }),
        ),
      ),
    ),
  );

  /**
   * Android's browser has also gone when its page has led back here: then the answer is accepted by now, or will be in a
   * moment. A browser that goes back may show this page as it was left, waiting.
   */
  readonly identityBrowserClosed$ = createEffect(() =>
    merge(
      this.browser.closed.pipe(
        delay(ANSWERED_WITHIN),
        filter(() => this.codeVerifier() !== null),
      ),
      fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(filter(({ persisted }) => persisted)),
    ).pipe(map(() => browserSignInActions.identityBrowserClosed())),
  );

  readonly forgetOpenSignIns$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ClearTenant),
        concatMap(() => this.signIns.forgetOpen().catch(() => undefined)),
      ),
    { dispatch: false },
  );

  /** exhaustMap: a code is looked at once. */
  readonly checkOidcCode$ = createEffect(() =>
    this.actions$.pipe(
      ofType(OidcCodeReceived),
      exhaustMap(({ payload }) =>
        combineLatest([
          this.signIns.pendingVerifier(payload.state),
          this.openIdConfig.isOwnIssuer(payload.issuerUri),
        ]).pipe(
          mergeMap(([codeVerifier, isOwnIssuer]) => {
            const { authorizationCode, error, errorDescription } = payload;
            if (!codeVerifier || !isOwnIssuer) return this.refuse(payload);
            if (authorizationCode && !error) return this.accept({ authorizationCode, codeVerifier });
            this.logger.error(`Identity callback error. Code: ${error}, Description: ${errorDescription}`);
            return [signInFailed(accountErrorIn([error, errorDescription]))];
          }),
        ),
      ),
    ),
  );

  readonly takeAuthNCode$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthNCodeReceived),
      mergeMap(({ payload: { authorizationCode = '', state = '' } }) =>
        this.openIdConfig.currentTenantIdentityUrl$.pipe(
          first(),
          map((authNUrl) => AuthNCodeExchange({ payload: { authorizationCode, state, authNUrl } })),
        ),
      ),
    ),
  );

  /** exhaustMap: a code is looked at once. */
  readonly checkAuthNCode$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthNCodeExchange),
      exhaustMap(({ payload: { authorizationCode, state, authNUrl } }) =>
        from(this.signIns.pendingVerifier(state)).pipe(
          mergeMap((codeVerifier) =>
            codeVerifier && authorizationCode
              ? this.accept({ authorizationCode, codeVerifier, authNUrl })
              : this.refuse({ authorizationCode, state }),
          ),
        ),
      ),
    ),
  );

  /** exhaustMap: a code works once, and the request that carries it isn't cancelled. */
  readonly exchangeCode$ = createEffect(() =>
    this.actions$.pipe(
      ofType(browserSignInActions.codeAccepted),
      exhaustMap(({ payload: { authorizationCode, codeVerifier, authNUrl } }) =>
        (authNUrl
          ? this.tokenService.exchangeAuthNCode(authorizationCode, codeVerifier, authNUrl)
          : this.tokenService.exchangeOidcCode(authorizationCode, codeVerifier)
        ).pipe(
          mergeMap((tokens) =>
            concat(
              [
                ...this.endOfOthers(tokens),
                authActions.tokensReceived({ payload: tokens }),
                storageSyncActions.saveNow(),
              ],
              // a reload of the first page that opens must find them
              defer(() => this.stateStorage.flush()).pipe(map(() => BrowserLoginSuccess())),
            ),
          ),
          catchError((error: unknown) => {
            this.logger.error('AuthFlowEffects: the authorization code could not be exchanged.', { error });
            const answer: unknown = error instanceof HttpErrorResponse ? error.error : null;
            return of(signInFailed(accountErrorIn(Object.values(answer ?? {}))));
          }),
          takeUntil(this.actions$.pipe(ofType(ClearTenant))),
        ),
      ),
    ),
  );

  /** The system's own sign-in window gives back the address at which the sign-in ended. */
  handleASWebAuthenticationSuccess(callbackUrl: string, isAuthN: boolean): Action {
    const query = callbackUrl.split('#')[0]?.split('?')[1];
    if (query === undefined) {
      const message = 'Missing Authorization Code!';
      this.logger.error('AuthBrowserFlowEffects handleASWebAuthenticationSuccess()', { error: new Error(message) });
      return signInFailed(message);
    }
    const parameters = new URLSearchParams(query);
    const get = (name: string): string | undefined => parameters.get(name) ?? undefined;
    const authorizationCode = get('code');
    const [error, errorDescription] = [get('error'), get('error_description')];
    if (isAuthN && error && !authorizationCode) {
      this.logger.error(`Identity callback error. Code: ${error}, Description: ${errorDescription}`);
      return signInFailed(accountErrorIn([error, errorDescription]));
    }
    if (isAuthN) return AuthNCodeReceived({ payload: { authorizationCode, state: get('state') ?? '' } });
    return OidcCodeReceived({
      payload: {
        authorizationCode,
        issuerUri: get('iss'),
        state: get('state'),
        error,
        errorDescription,
      },
    });
  }

  private async openIdentityPage(codeVerifier: string, signIn: BrowserSignIn): Promise<Observable<Action>> {
    const address = await this.authorization.addressFor(codeVerifier, signIn);
    // a browser unloads this page, a phone may end the app: the callback finds only what is stored
    await Promise.all([this.stateStorage.flush(), this.signIns.begin(codeVerifier)]);
    const openSession = signIn.useWebAuthenticationSession && this.webAuthenticationSession;
    if (!openSession) {
      await this.browser.openForReturn(address);
      return of(IdentityBrowserOpened());
    }
    const isAuthN = await firstValueFrom(this.store.select(selectIsAuthNOnly));
    const callback = defer(() => openSession(address)).pipe(
      map((callbackUrl) =>
        callbackUrl === null
          ? browserSignInActions.identityBrowserClosed()
          : this.handleASWebAuthenticationSuccess(callbackUrl, isAuthN),
      ),
      // not every shell has that window
      catchError((error: unknown) => {
        this.logger.warn('AuthFlowEffects: the system has no sign-in window, so a browser takes its place.', { error });
        return from(this.browser.openForReturn(address)).pipe(map(() => IdentityBrowserOpened()));
      }),
    );
    return concat(of(IdentityBrowserOpened()), callback);
  }

  private accept(payload: ReturnType<typeof browserSignInActions.codeAccepted>['payload']): Action[] {
    void this.signIns.complete(payload.codeVerifier, payload.authorizationCode);
    return [browserSignInActions.codeAccepted({ payload })];
  }

  private refuse({ state = '', authorizationCode }: AuthNCallback): Observable<Action> {
    const isRepeated = defer(() => this.signIns.isRepeated(state, authorizationCode));
    const repeated = isRepeated.pipe(
      filter(Boolean),
      map(() => browserSignInActions.completedSignInRepeated()),
    );
    return concat(of(browserSignInActions.callbackRefused()), repeated);
  }

  /** Another tab may have signed somebody else in meanwhile, of whom nothing may stay here. */
  private endOfOthers({ accessToken }: UsableTokenSet): Action[] {
    const sub = this.sub();
    return sub !== null && sub !== accessToken.sub ? [SignOut()] : [];
  }
}
