import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  defaultIfEmpty,
  exhaustMap,
  filter,
  map,
  merge,
  mergeMap,
  of,
  switchMap,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { failAs } from '../../core/logging/fail-as';
import { LoggerService } from '../../core/logging/logger.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { runningInQuillon } from '../../core/session/session';
import { StateStorage } from '../../core/storage-sync/state-storage';
import { APP_IS_READY$, EMM_APP_CONFIG_SETTINGS_DETECTED$, PLATFORM_RESUME$, USE_ACCESS_CODE } from '../auth.tokens';
import { CompSettingsService } from '../company-settings/comp-settings.service';
import { ONE_HOUR } from '../session/session-times';
import { AuthStateReset } from '../sign-in/browser-sign-in.actions';
import {
  ClearTenant,
  LoadTenantByAccessCode,
  LoadTenantFail,
  LoadTenantSuccess,
  RefreshTenant,
  TenantAssociated,
  TenantLoadCancelled,
} from './tenant.actions';
import { Tenant } from './tenant.model';
import { selectCurrentTenantState, selectHasTenant, selectTenantLoading } from './tenant.selectors';
import { TenantService, toLookupErrorType } from './tenant.service';

/** Of what is known of a company, in milliseconds. */
const LONGEST_AGE = 24 * ONE_HOUR;

/** Turns a company access code into the current tenant, and forgets that tenant again. */
@Injectable()
export class TenantAssociationEffects {
  private readonly actions$ = inject(Actions);
  private readonly tenantService = inject(TenantService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly logger = inject(LoggerService);
  private readonly storage = inject(StateStorage);
  private readonly store = inject(Store);
  private readonly settings = inject(CompSettingsService);
  private readonly alerts = inject(AlertsService);
  private readonly isInHost = inject(runningInQuillon);
  private readonly appIsReady$ = inject(APP_IS_READY$);
  private readonly managedSettings$ = inject(EMM_APP_CONFIG_SETTINGS_DETECTED$);
  private readonly useAccessCode = inject(USE_ACCESS_CODE);

  /** Where a company manages its devices, it can name itself: nobody has to type its code. */
  readonly takeManagedCode$ = createEffect(() =>
    this.managedSettings$.pipe(
      switchMap((settings) =>
        this.appIsReady$.pipe(
          take(1),
          map(() => settings['companyAccessCode']),
        ),
      ),
      concatLatestFrom(() => [this.store.select(selectHasTenant), this.store.select(selectTenantLoading)]),
      filter(([code, hasTenant, isLoading]) => this.useAccessCode && !!code && !hasTenant && !isLoading),
      map(([code]) => LoadTenantByAccessCode({ payload: { companyAccessCode: String(code) } })),
    ),
  );

  /** exhaustMap: one tap, one lookup. */
  readonly loadTenant$ = createEffect(() =>
    this.actions$.pipe(
      ofType(LoadTenantByAccessCode),
      exhaustMap(({ payload: { companyAccessCode } }) =>
        this.tenantService.lookupTenantByAccessCode(companyAccessCode).pipe(
          mergeMap((tmsTenant) => this.mayBeUsed(tmsTenant).pipe(map((isEnabled) => ({ tmsTenant, isEnabled })))),
          mergeMap(({ tmsTenant, isEnabled }) =>
            isEnabled
              ? [
                  LoadTenantSuccess({ payload: { tmsTenant, companyAccessCode, timestamp: Date.now() } }),
                  TenantAssociated({ payload: { tmsTenant, companyAccessCode } }),
                ]
              : [TenantLoadCancelled()],
          ),
          // an unsupported version of the app ends the request without a value; the user is told elsewhere
          defaultIfEmpty(TenantLoadCancelled()),
          failAs(this.logger, 'loadTenant$ effect: error looking up tenant by access code.', (error) =>
            LoadTenantFail({ payload: { companyAccessCode, errorType: toLookupErrorType(error) } }),
          ),
        ),
      ),
    ),
  );

  /**
   * A company's services can move. What can't be looked up stays as it is, and so does a company whose code has gone to
   * another. Inside the host, that is the host's business. exhaustMap: one lookup at a time.
   */
  readonly refreshOldTenant$ = createEffect(() =>
    merge(this.appIsReady$.pipe(take(1)), inject(PLATFORM_RESUME$)).pipe(
      concatLatestFrom(() => this.store.select(selectCurrentTenantState)),
      filter(([, { loadedOn }]) => !this.isInHost && loadedOn !== null && Date.now() - loadedOn > LONGEST_AGE),
      exhaustMap(([, { tenant, accessCode }]) =>
        this.tenantService.lookupTenantByAccessCode(accessCode ?? '').pipe(
          filter(({ id }) => id === tenant?.id),
          mergeMap((tmsTenant) => {
            const payload = { tmsTenant, companyAccessCode: accessCode ?? '', timestamp: Date.now() };
            const hasMoved = JSON.stringify(tmsTenant) !== JSON.stringify(tenant);
            return [LoadTenantSuccess({ payload }), ...(hasMoved ? [RefreshTenant()] : [])];
          }),
          catchError(() => EMPTY),
          takeUntil(this.actions$.pipe(ofType(ClearTenant))),
        ),
      ),
    ),
  );

  /** The sign-in needs them: with a bad connection they are better under way while the user reads the page. */
  readonly loadPreLoginFlags$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(TenantAssociated),
        tap(() => this.flags.loadPreLoginFeatureFlags()),
      ),
    { dispatch: false },
  );

  /** Tokens that the device kept because their company couldn't be read may be those of another company. */
  readonly forgetFormerUser$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(TenantAssociated),
        tap(() => this.storage.forgetUser()),
      ),
    { dispatch: false },
  );

  /** The session itself ends with the tenant, in the same change of the state. */
  readonly clearTenant$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ClearTenant),
      tap(() => this.flags.clearFeatureFlags()),
      map(() => AuthStateReset()),
    ),
  );

  /** Inside the host application only where the company has agreed to it. */
  private mayBeUsed(tenant: Tenant): Observable<boolean> {
    if (!this.isInHost) return of(true);
    return this.settings.getPreLoginCompSettingsFor(tenant).pipe(
      take(1),
      map(({ quillonMobileAppEnabled }) => quillonMobileAppEnabled === true),
      tap((isEnabled) => {
        if (!isEnabled) void this.tellNotEnabled();
      }),
    );
  }

  private async tellNotEnabled(): Promise<void> {
    await this.alerts.ask(
      {
        header: 'mobile.quillon.authentication.quillonNotEnabledHeader',
        message: 'mobile.quillon.authentication.quillonNotEnabledMessage',
      },
      { cancel: 'pellix.CloseButton', followsUser: true },
    );
    this.store.dispatch(ClearTenant());
  }
}
