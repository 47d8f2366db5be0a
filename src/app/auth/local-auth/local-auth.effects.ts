import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  concat,
  concatMap,
  defer,
  exhaustMap,
  filter,
  firstValueFrom,
  map,
  mergeMap,
  of,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import { storageSyncActions } from '../../core/app-state';
import { showFailure } from '../../core/errors/toast.actions';
import { isUnanswered } from '../../core/http/retry-with-backoff';
import { LoggerService } from '../../core/logging/logger.service';
import { StateStorage } from '../../core/storage-sync/state-storage';
import { DeviceBiometrics, SecureStorage } from '../../platform';
import { authActions } from '../session/auth.actions';
import { selectEnrolledInLocalAuth, selectTokens } from '../session/auth.selectors';
import { REPETITION, repeatedOnce } from '../session/token-renewal.service';
import { TokenSet } from '../session/token.model';
import { TokenService, isRefreshRefused } from '../session/token.service';
import { BrowserLoginSuccess, BrowserSignInFail } from '../sign-in/browser-sign-in.actions';
import { ClearTenant } from '../tenant/tenant.actions';
import { BiometricsService } from './biometrics.service';
import { localAuthActions } from './local-auth.actions';

/** Who has enrolled: another user of the device must neither get their session nor put one in its place. */
const OWNER_KEY = 'orvo-local-auth';

/**
 * A sign-out leaves no token in the app's own storage. Whoever signs in with their finger or face gets a new session for
 * the refresh token that the device keeps behind them.
 */
@Injectable()
export class LocalAuthEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly device = inject(DeviceBiometrics);
  private readonly biometrics = inject(BiometricsService);
  private readonly secure = inject(SecureStorage);
  private readonly tokenService = inject(TokenService);
  private readonly storage = inject(StateStorage);
  private readonly texts = inject(TranslocoService);
  private readonly logger = inject(LoggerService);

  /** exhaustMap, here and below: the device asks once. */
  readonly enable$ = createEffect(() =>
    this.actions$.pipe(
      ofType(localAuthActions.enableBiometricSignIn),
      exhaustMap(() =>
        defer(() => this.enroll()).pipe(
          filter(Boolean),
          map(() => authActions.localAuthEnrollmentChanged({ payload: { isEnrolled: true } })),
          catchError((error: unknown) => {
            this.logger.error('LocalAuthEffects: the sign-in could not be kept.', { error });
            return of(showFailure('mobile.core.error'));
          }),
        ),
      ),
    ),
  );

  readonly skip$ = createEffect(() =>
    this.actions$.pipe(
      ofType(localAuthActions.skipEnrollment),
      map(() => localAuthActions.enrollmentSkipped()),
    ),
  );

  readonly disable$ = createEffect(() =>
    this.actions$.pipe(
      ofType(localAuthActions.disableBiometricSignIn),
      concatMap(() => this.forget()),
      map(() => authActions.localAuthEnrollmentChanged({ payload: { isEnrolled: false } })),
    ),
  );

  readonly forgetWithTenant$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ClearTenant),
        concatMap(() => this.forget()),
      ),
    { dispatch: false },
  );

  /** A refresh token works once. concatMap: the newest is kept last. */
  readonly keepNewest$ = createEffect(() =>
    this.actions$.pipe(
      ofType(authActions.tokensReceived, authActions.tokensRenewed),
      concatLatestFrom(() => this.store.select(selectEnrolledInLocalAuth)),
      filter(([, isEnrolled]) => isEnrolled === true),
      concatMap(([{ payload }]) => this.keepFor(payload)),
    ),
  );

  readonly signIn$ = createEffect(() =>
    this.actions$.pipe(
      ofType(authActions.biometricSignInRequested),
      exhaustMap(() =>
        defer(() => this.device.open(this.prompt(), this.texts.translate('pellix.Cancel'))).pipe(
          // the user has given up, and finds the page as it was
          catchError(() => EMPTY),
          switchMap((refreshToken) => (refreshToken ? this.renewWith(refreshToken) : this.enrollAnew())),
          takeUntil(this.actions$.pipe(ofType(ClearTenant, authActions.signInRequested))),
        ),
      ),
    ),
  );

  private prompt(): string {
    return this.texts.translate('mobile.reauth.confirmNow');
  }

  private async enroll(): Promise<boolean> {
    const { success } = await this.biometrics.verify(this.prompt());
    const tokens = success ? await firstValueFrom(this.store.select(selectTokens)) : null;
    if (!tokens?.accessToken || !tokens.refreshToken) return false;
    await this.secure.set(OWNER_KEY, { sub: tokens.accessToken.sub });
    await this.device.keep(tokens.refreshToken.value);
    return true;
  }

  private async forget(): Promise<void> {
    await Promise.allSettled([this.device.forget(), this.secure.set(OWNER_KEY, {})]);
  }

  private keepFor({ accessToken, refreshToken }: TokenSet): Observable<Action> {
    return defer(async () => {
      const owner = (await this.secure.get(OWNER_KEY)) as { readonly sub?: unknown } | null;
      const isOwner = !!accessToken && owner?.sub === accessToken.sub;
      if (isOwner && refreshToken) await this.device.keep(refreshToken.value);
      else if (!isOwner) await this.forget();
      return isOwner;
    }).pipe(
      filter((isOwner) => !isOwner),
      map(() => authActions.localAuthEnrollmentChanged({ payload: { isEnrolled: false } })),
      catchError((error: unknown) => {
        // the next biometric sign-in is refused then, and the browser takes its place
        this.logger.warn('LocalAuthEffects: the renewed sign-in could not be kept.', { error });
        return EMPTY;
      }),
    );
  }

  /** The device has dropped what it kept, because its owner has changed their fingerprints for example. */
  private enrollAnew(): Observable<Action> {
    return of(
      authActions.localAuthEnrollmentChanged({ payload: { isEnrolled: false } }),
      authActions.signInRequested(),
    );
  }

  private renewWith(value: string): Observable<Action> {
    const refreshToken = { value, expireTime: Number.MAX_SAFE_INTEGER };
    const renewed = this.tokenService.renew({ accessToken: null, refreshToken, idToken: null });
    // an answer that gets lost would cost the password: any later use of the token counts as a theft
    const answer = repeatedOnce(renewed, timer(REPETITION), isUnanswered).pipe(
      mergeMap((tokens) =>
        concat(
          [authActions.tokensReceived({ payload: tokens }), storageSyncActions.saveNow()],
          // a restart must find them
          defer(() => this.storage.flush()).pipe(map(() => BrowserLoginSuccess())),
        ),
      ),
      catchError((error: unknown) =>
        of(isRefreshRefused(error) ? authActions.signInRequested() : BrowserSignInFail({ payload: { message: null } })),
      ),
    );
    return concat(of(authActions.biometricSignInStarted()), answer);
  }
}
