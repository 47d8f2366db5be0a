import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import {
  Observable,
  catchError,
  combineLatest,
  exhaustMap,
  first,
  map,
  merge,
  mergeMap,
  of,
  switchMap,
  takeUntil,
  tap,
  timeout,
} from 'rxjs';
import { AppShowMinAppDialog } from '../../core/app-state';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { AppLoadingService } from '../../core/overlays/app-loading.service';
import { compSettingsActions } from '../company-settings/comp-settings.actions';
import {
  selectCompSettingsLoading,
  selectMobileAppEnabled,
  selectTenantToAskAgain,
} from '../company-settings/comp-settings.selectors';
import { authActions } from '../session/auth.actions';
import { selectIdTokenValue } from '../session/auth.selectors';
import { ONE_SECOND, SETTINGS_LIMIT } from '../session/session-times';
import { TenantDataService } from '../tenant/tenant-data.service';
import { ClearTenant } from '../tenant/tenant.actions';
import {
  AuthStateReset,
  BrowserLoginContainerSuccess,
  BrowserLoginContainerSuccessCheck,
  BrowserLoginSuccess,
  BrowserSignInAwaitFlags,
  BrowserSignInFail,
  BrowserSignInPrecheck,
  BrowserSignInPrecheckFail,
  BrowserSignInPrecheckFlagsFailed,
  BrowserSignInPrecheckResolve,
  BrowserSignInStart,
  LoadPrecheckDependencies,
  PostLoginFlagsFailed,
  PostLoginFlagsLoaded,
} from './browser-sign-in.actions';
import { AccountError } from './oauth.constants';

const SETTLE_LIMIT = 5 * ONE_SECOND;

/** What has to be there before the identity service's page opens, and after it has let the user in. */
@Injectable()
export class AuthBrowserFlowEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly flags = inject(FeatureFlagsService);
  private readonly tenant = inject(TenantDataService);
  private readonly logger = inject(LoggerService);
  private readonly loading = inject(AppLoadingService);
  /** A sign-in that still waits belongs to the company that the user has left. */
  private readonly tenantCleared$ = this.actions$.pipe(ofType(ClearTenant));
  private readonly versionRefused$ = this.actions$.pipe(ofType(AppShowMinAppDialog));

  readonly preCheckBrowserSignIn$ = createEffect(() =>
    this.actions$.pipe(
      ofType(authActions.signInRequested),
      concatLatestFrom(() => this.store.select(selectTenantToAskAgain)),
      mergeMap(([, tenantId]) => [
        AuthStateReset(),
        ...(tenantId === null ? [] : [compSettingsActions.load({ payload: { tenantId } })]),
        BrowserSignInPrecheck(),
      ]),
    ),
  );

  /**
   * The company's settings tell whether its people may use the app, and as which client: a sign-in waits for them a
   * little. switchMap: a newer request replaces the waiting one.
   */
  readonly checkCompany$ = createEffect(() =>
    this.actions$.pipe(
      ofType(BrowserSignInPrecheck),
      switchMap(() =>
        this.store.select(selectCompSettingsLoading).pipe(
          first((isLoading) => !isLoading),
          timeout({ first: SETTINGS_LIMIT, with: () => of(null) }),
          takeUntil(this.tenantCleared$),
        ),
      ),
      concatLatestFrom(() => this.store.select(selectMobileAppEnabled)),
      map(([, isEnabled]) =>
        isEnabled === false
          ? BrowserSignInFail({ payload: { message: AccountError.NO_ACCESS } })
          : LoadPrecheckDependencies(),
      ),
    ),
  );

  /** switchMap: a newer request replaces one that still waits for the old id token to go. */
  readonly loadDependenciesOnPrecheck$ = createEffect(() =>
    this.actions$.pipe(
      ofType(LoadPrecheckDependencies),
      concatLatestFrom(() => [
        this.flags.getFeatureFlagPreloginLoaded(),
        this.flags.getFeatureFlagsIsLoading(),
        this.startAction(),
      ]),
      tap(([, isLoaded, isLoading]) => {
        if (!isLoaded && !isLoading) this.flags.loadPreLoginFeatureFlags();
      }),
      switchMap(([, isLoaded, , start]) =>
        this.store.select(selectIdTokenValue).pipe(
          first((idToken) => !idToken),
          map(() => (isLoaded ? start : BrowserSignInAwaitFlags())),
          takeUntil(this.tenantCleared$),
        ),
      ),
    ),
  );

  readonly awaitFlags$ = createEffect(() =>
    this.actions$.pipe(
      ofType(BrowserSignInAwaitFlags),
      map(() => BrowserSignInPrecheckResolve()),
    ),
  );

  /** switchMap: a newer request replaces the waiting one. */
  readonly onPrecheckBrowserSignInResolve$ = createEffect(() =>
    this.actions$.pipe(
      ofType(BrowserSignInPrecheckResolve),
      switchMap(() =>
        this.loading.watchObservable(
          combineLatest([this.flags.getFeatureFlagPreloginLoaded(), this.flags.getFeatureFlagPreloginError()]).pipe(
            first(([isLoaded, error]) => isLoaded || !!error),
            switchMap(([isLoaded]) => (isLoaded ? this.startAction() : of(BrowserSignInPrecheckFlagsFailed()))),
            takeUntil(merge(this.tenantCleared$, this.versionRefused$)),
          ),
          'AuthFlowEffects.onPrecheckBrowserSignInResolve$',
        ),
      ),
    ),
  );

  /** The user has been told why there is no way in, and needs no second alert. */
  readonly forgetRefusedSignIn$ = createEffect(() => this.versionRefused$.pipe(map(() => AuthStateReset())));

  readonly precheckFlagsFailed$ = createEffect(() =>
    this.actions$.pipe(
      ofType(BrowserSignInPrecheckFlagsFailed),
      map(() => BrowserSignInPrecheckFail()),
    ),
  );

  readonly precheckBrowserSignInFail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(BrowserSignInPrecheckFail),
      tap(() =>
        this.logger.error('AuthBrowserFlowEffects precheckBrowserSignInFail$: Failed Browser Sign-In Pre-check!'),
      ),
      map(() => BrowserSignInFail({ payload: { message: null } })),
    ),
  );

  /** exhaustMap: one load, however often it is asked for. It ends without a value when the user is signed out. */
  readonly browserLoginSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(BrowserLoginSuccess),
      exhaustMap(() =>
        this.flags.loadPostLoginFeatureFlags().pipe(
          map(() => PostLoginFlagsLoaded()),
          catchError((error: unknown) => of(PostLoginFlagsFailed({ payload: { error } }))),
        ),
      ),
    ),
  );

  readonly confirmSignIn$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PostLoginFlagsLoaded),
      map(() => BrowserLoginContainerSuccessCheck()),
    ),
  );

  /** switchMap: only the latest sign-in is of interest. */
  readonly browserLoginContainerSuccessCheck$ = createEffect(() =>
    this.actions$.pipe(
      ofType(BrowserLoginContainerSuccessCheck),
      switchMap(() =>
        combineLatest([this.tenant.getIsTenantStateRestored(), this.flags.getFeatureFlagsIsLoading()]).pipe(
          first(([isRestored, isLoading]) => isRestored && !isLoading),
          // the user's own flags are there: a load that hangs must not keep the home page back
          timeout({ first: SETTLE_LIMIT, with: () => of(null) }),
          map(() => BrowserLoginContainerSuccess()),
        ),
      ),
    ),
  );

  private startAction(): Observable<ReturnType<typeof BrowserSignInStart>> {
    return combineLatest([
      this.flags.isOn(flag.IOS_ASWEBAUTHENTICATIONSESSION),
      this.tenant.getCurrentTenantIdentityUrl(),
      this.tenant.getCurrentTenantAlias(),
    ]).pipe(
      first(),
      map(([useWebAuthenticationSession, identityUrl, tenantAlias]) =>
        BrowserSignInStart({ payload: { useWebAuthenticationSession, identityUrl, tenantAlias } }),
      ),
    );
  }
}
