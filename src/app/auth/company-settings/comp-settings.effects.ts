/*
 * Turns tenant changes and requests for company data into gateway calls, and the results into
 * actions for the reducer. A restored or newly chosen tenant becomes a load, and the load ends as
 * a success or a fall-back unless the tenant is cleared or left first. The record on the company
 * runs separately from loadCompanyInfo, and stops when the session ends. Nothing here writes
 * state: the actions carry the tenant id, by which the reducer files them.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, distinctUntilChanged, exhaustMap, filter, map, of, switchMap, takeUntil } from 'rxjs';
import { AuthDataService } from '../../core/session/session';
import { ClearTenant } from '../tenant/tenant.actions';
import { selectCurrentTenantId, selectCurrentTenantState } from '../tenant/tenant.selectors';
import { compSettingsActions } from './comp-settings.actions';
import { CompSettingsService } from './comp-settings.service';

/**
 * In followTenant$, distinctUntilChanged comes before the filter on undefined, so that a cleared
 * tenant counts as a change: "a", none, "a" loads twice. With the two swapped, choosing the same
 * tenant again would load nothing.
 */
@Injectable()
export class CompSettingsEffects {
  /**
   * Must stay above the effects: createEffect calls its function at once, while the fields are
   * being initialised.
   */
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly service = inject(CompSettingsService);
  private readonly session = inject(AuthDataService);

  /** At each start and with each new tenant: the company may have changed its mind. */
  readonly followTenant$ = createEffect(() =>
    this.store.select(selectCurrentTenantState).pipe(
      filter(({ restored }) => restored),
      map(({ tenant }) => tenant?.id),
      distinctUntilChanged(),
      filter((tenantId) => tenantId !== undefined),
      map((tenantId) => compSettingsActions.load({ payload: { tenantId } })),
    ),
  );

  /** switchMap: the settings of a tenant that was left are of no interest. */
  readonly loadCompSettings$ = createEffect(() =>
    this.actions$.pipe(
      ofType(compSettingsActions.load),
      switchMap(({ payload: { tenantId } }) =>
        this.service.getPreLoginCompSettings().pipe(
          map((value) => {
            const payload = { tenantId, value, timestamp: Date.now() };
            // Compared by identity: the service answers a failed request with this one object, so
            // no catchError is needed here. A copy of it would pass as a success and be kept for
            // the next run.
            const isFallBack = value === this.service.fallBackSettings;
            return isFallBack
              ? compSettingsActions.loadFallBack({ payload })
              : compSettingsActions.loadSuccess({ payload });
          }),
          takeUntil(this.actions$.pipe(ofType(ClearTenant))),
        ),
      ),
    ),
  );

  /** exhaustMap: pages that ask at the same time share one request. */
  readonly loadCompanyInfo$ = createEffect(() =>
    this.actions$.pipe(
      ofType(compSettingsActions.loadCompanyInfo),
      concatLatestFrom(() => this.store.select(selectCurrentTenantId)),
      exhaustMap(([, tenantId]) =>
        this.service.getCompanyInfo().pipe(
          map((value) =>
            compSettingsActions.loadCompanyInfoSuccess({ payload: { tenantId, value, timestamp: Date.now() } }),
          ),
          catchError((error: unknown) => of(compSettingsActions.loadCompanyInfoFail({ payload: { tenantId, error } }))),
          takeUntil(this.session.onLogoutOrTenantCleared()),
        ),
      ),
    ),
  );
}
