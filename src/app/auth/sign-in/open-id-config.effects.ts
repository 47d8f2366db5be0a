/*
 * Compares the issuer of the current tenant with the one in the store and dispatches a load when
 * they differ, or a clear when there is no current issuer. The load effect then fetches the
 * document and reports success or failure. A success writes the issuer into the store, which makes
 * the two equal and ends the round. Tenants that are AuthN only get no comparison result and no
 * request.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, combineLatest, distinctUntilChanged, filter, map, of, switchMap, take } from 'rxjs';
import { LOAD_STORAGE_FINISHED$ } from '../auth.tokens';
import { RefreshTenant } from '../tenant/tenant.actions';
import { selectIsAuthNOnly } from '../tenant/tenant.selectors';
import {
  ClearOpenIdConfig,
  LoadOpenIdConfig,
  LoadOpenIdConfigFailure,
  LoadOpenIdConfigSuccess,
} from './open-id-config.actions';
import { selectOpenIdConfigIssuerUri } from './open-id-config.reducer';
import { OpenIdConfigService } from './open-id-config.service';

/** Keeps the identity service's own description at hand. Sign-in works without it. */
@Injectable()
export class OpenIdConfigEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly openIdConfig = inject(OpenIdConfigService);
  /**
   * Nothing is compared before the stored state is back: until then the stored issuer could look
   * like null, and a configuration that the device already has would be loaded again.
   */
  private readonly storageLoaded$ = inject(LOAD_STORAGE_FINISHED$);

  /** Compares only when one of the two issuers changes: a failed load isn't tried again at once. */
  readonly maintainOpenIdConfigState$ = createEffect(() =>
    this.storageLoaded$.pipe(
      take(1),
      switchMap(() =>
        combineLatest([
          this.openIdConfig.currentTenantIssuerUri$,
          this.store.select(selectOpenIdConfigIssuerUri),
          this.store.select(selectIsAuthNOnly),
        ]),
      ),
      distinctUntilChanged((before, now) => before.every((value, index) => value === now[index])),
      filter(([issuerUri, stored, isAuthNOnly]) => !isAuthNOnly && issuerUri !== (stored ?? '')),
      map(([issuerUri]) => (issuerUri ? LoadOpenIdConfig({ payload: { issuerUri } }) : ClearOpenIdConfig())),
    ),
  );

  /**
   * Clearing is enough to reload: the stored issuer turns from a URI to null, the effect above
   * sees the difference to the tenant's issuer and dispatches the load.
   */
  readonly refreshOpenIdConfig$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RefreshTenant),
      map(() => ClearOpenIdConfig()),
    ),
  );

  /** switchMap: only the newest issuer's document is of use. */
  readonly loadOpenIdConfig$ = createEffect(() =>
    this.actions$.pipe(
      ofType(LoadOpenIdConfig),
      concatLatestFrom(() => this.store.select(selectIsAuthNOnly)),
      filter(([, isAuthNOnly]) => !isAuthNOnly),
      switchMap(([{ payload }]) =>
        this.openIdConfig.getOpenIdConfig(payload.issuerUri).pipe(
          map((values) => LoadOpenIdConfigSuccess({ payload: { ...payload, values, timestamp: Date.now() } })),
          catchError((error: unknown) => of(LoadOpenIdConfigFailure({ payload: { ...payload, error } }))),
        ),
      ),
    ),
  );
}
