/*
 * Keeps the app's company in step with the host application through four effects. Reaching the
 * login page without a company asks the host for one; the answer loads it, sends the user to the
 * workforce product or cancels the load. A company associated in the app travels the other way,
 * with its addresses added, and one that is cleared has its copies in the host removed. Failures
 * while asking the host are caught inside the single attempt, so the effect goes on listening.
 */
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  concatMap,
  exhaustMap,
  filter,
  firstValueFrom,
  from,
  ignoreElements,
  map,
  of,
  switchMap,
  take,
} from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { LoggerService } from '../../core/logging/logger.service';
import { LOGIN_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { HostTenant, QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { syncStorageKey } from '../../core/storage-sync/state-storage';
import { DataKeys, FilesWindow, QuillonProductId, QuillonStorageKey, clearHostCache } from '../../platform/quillon';
import { ExtendedAuthentication } from './extended-authentication.service';
import {
  ClearTenant,
  LoadQuillonTenant,
  LoadTenantSuccess,
  QuillonTenantUpserted,
  TenantAssociated,
  TenantLoadCancelled,
} from './tenant.actions';
import { TenantDataService } from './tenant-data.service';
import { Tenant, isTenant } from './tenant.model';
import { selectHasTenant } from './tenant.selectors';
import { TenantService } from './tenant.service';

/**
 * Overwrites the stored tokens while keeping the shape of the entry.
 */
const NO_TOKENS = { refreshToken: null, accessToken: null, idToken: null };

/** The company that the app shares with its host application: taken from there, registered there, forgotten there. */
@Injectable({ providedIn: 'root' })
export class HostTenantEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly persist = inject(QuillonPersistService);
  private readonly data = inject(QuillonDataService);
  private readonly extendedAuth = inject(ExtendedAuthentication);
  private readonly tenants = inject(TenantService);
  private readonly tenantData = inject(TenantDataService);
  private readonly window = inject(DOCUMENT).defaultView as FilesWindow;
  private readonly logger = inject(LoggerService);
  private readonly homeHub = inject(ENVIRONMENT).homeHub;
  private readonly storageKey = inject(syncStorageKey);

  /** Nobody needs to type a code that the host knows. */
  readonly askHostBeforeUser$ = createEffect(() =>
    this.navigation.onPagePushed().pipe(
      filter((pageId) => pageId === LOGIN_PAGE),
      concatLatestFrom(() => this.store.select(selectHasTenant)),
      filter(([, hasTenant]) => !hasTenant),
      map(() => LoadQuillonTenant()),
    ),
  );

  /**
   * `exhaustMap` ignores further requests while the host is being asked, and `take(1)` limits each
   * request to one answer. The `catchError` sits on the inner stream: on the outer one, the first
   * failure would end the effect's own stream. It also catches what `take` throws for a damaged
   * tenant.
   */
  readonly loadCurrentTenantQuillon$ = createEffect(() =>
    this.actions$.pipe(
      ofType(LoadQuillonTenant),
      exhaustMap(() =>
        this.persist.getCurrentTenant().pipe(
          take(1),
          switchMap((tenant) => this.take(tenant)),
          catchError((error: unknown) => {
            this.logger.warn('loadCurrentTenantQuillon$: error getting current tenant from event bus', { error });
            this.persist.handleFatalError(error);
            // Whoever waits for the load needs an end to it, so a failure is reported as a
            // cancelled load.
            return of(TenantLoadCancelled());
          }),
        ),
      ),
    ),
  );

  /**
   * `concatMap` registers companies one after another, so that a slow address lookup can't let an
   * older company overwrite a newer one.
   */
  readonly upsertTenant$ = createEffect(() =>
    this.actions$.pipe(
      ofType(TenantAssociated),
      concatMap(async ({ payload: { tmsTenant, companyAccessCode } }) => {
        const current = await firstValueFrom(this.tenantData.getCurrentTenant());
        // The company may be gone by now. Null is filtered out below, so nothing is registered and
        // no action follows.
        if (!current) return null;
        this.persist.upsertTenant(await this.toHostTenant(tmsTenant, companyAccessCode, current.id));
        return QuillonTenantUpserted();
      }),
      filter((action) => action !== null),
    ),
  );

  /** One call that fails keeps none of the others from being made. */
  readonly clearHostCopies$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ClearTenant),
        concatMap(async () => {
          // `allSettled` waits for all the calls and keeps their errors. Unlike `Promise.all`, it
          // doesn't give up at the first rejection, so the log entry below can name every one.
          const outcomes = await Promise.allSettled([
            this.data.setUserData(QuillonStorageKey.LOCAL_AUTH_ENABLED, false),
            this.data.setUserData(QuillonStorageKey.LOCAL_AUTH_SKIPPED, false),
            this.data.setUserData(DataKeys.HALVO.tokens, NO_TOKENS),
            this.data.deleteUserData(DataKeys.HALVO.featureFlags),
            this.data.deleteUserData(`${this.storageKey}--secure`),
            this.data.deleteUserData(`${this.storageKey}--nonsecure`),
            clearHostCache(this.window),
          ]);
          // Only the reasons of rejected calls are kept; an empty list means there is nothing to
          // log.
          const errors = outcomes.flatMap((one) => (one.status === 'rejected' ? [one.reason as unknown] : []));
          if (errors.length === 0) return;
          this.logger.error('[tenant-association-effects] clearTenant$ error during delete user data', {
            context: { errors },
          });
        }),
      ),
    { dispatch: false },
  );

  /**
   * Decides by the host's list of products. The app's own product comes first, so a company that
   * has both is loaded here and merely marked as having the workforce product, too.
   */
  private take(tenant: HostTenant): Observable<Action> {
    const { products, attributes } = tenant;
    if (products.includes(QuillonProductId.Halvo)) {
      // The product may be listed without attributes. The fallback then leaves `tmsTenant`
      // undefined for the check below, instead of failing on the destructuring.
      const { tmsTenant, companyAccessCode = '' } = attributes[QuillonProductId.Halvo] ?? {};
      // Thrown inside the `switchMap` of the load, whose `catchError` turns it into a complaint to
      // the host and a cancelled load.
      if (!isTenant(tmsTenant)) throw new Error('The host holds no usable tenant.');
      const halvridane = products.includes(QuillonProductId.Meridane);
      return of(LoadTenantSuccess({ payload: { tmsTenant, companyAccessCode, halvridane, timestamp: Date.now() } }));
    }
    // the company has the workforce product alone: the user is led there
    const vanityUrl = products.includes(QuillonProductId.Meridane) && attributes[QuillonProductId.Meridane]?.vanityUrl;
    // The user leaves the app on this path, so the finished promise must not put a value into the
    // stream of actions.
    if (vanityUrl) return from(this.extendedAuth.start(vanityUrl)).pipe(ignoreElements());
    this.logger.debug('[tenant-association-effects] Extended Auth No current Tenant so skipping extended auth');
    return of(TenantLoadCancelled());
  }

  private async toHostTenant(tmsTenant: Tenant, companyAccessCode: string, tenantId: string): Promise<HostTenant> {
    // Both addresses are looked up at the same time. A failed lookup gives undefined and costs the
    // company only that product, not its registration.
    const [qarnVanityUrl, chatwellVanityUrl] = await Promise.all([
      this.addressOf('qarnVanityUrl', this.tenantData.getQarnVanityUrl()),
      this.addressOf('chatwellVanityUrl', this.tenantData.getCurrentTenantChatwellVanityUrl()),
    ]);
    const { Halvo, Meridane, Chatwell } = QuillonProductId;
    // The access code decides whether this is a production company, and with it which home hub
    // address the host is given.
    const prod = this.tenants.isProductionTenant(companyAccessCode);
    const homeHubUrl = prod ? this.homeHub.production : this.homeHub.nonProduction;
    // Products and attributes are built from the same addresses and so agree. With a chat address
    // alone, the list holds the app's own product and the chat one, and no workforce attributes
    // are added: spreading undefined or an empty string adds nothing.
    return {
      name: tmsTenant.activationCode ?? '',
      products: [Halvo, ...(qarnVanityUrl ? [Meridane] : []), ...(chatwellVanityUrl ? [Chatwell] : [])],
      attributes: {
        parentProduct: Halvo,
        halvo: { tmsTenant, companyAccessCode, prod, homeHubUrl },
        ...(qarnVanityUrl && { meridane: { vanityUrl: qarnVanityUrl } }),
        ...(chatwellVanityUrl && { chatwell: { tenantId, vanityUrl: chatwellVanityUrl } }),
      },
    };
  }

  /**
   * Never fails because of the lookup: an error is logged and becomes an empty stream.
   * `firstValueFrom` would reject on that without the `defaultValue`, and the whole registration
   * would be lost.
   */
  private addressOf(name: string, url$: Observable<string | undefined>): Promise<string | undefined> {
    return firstValueFrom(
      url$.pipe(
        catchError((error: unknown) => {
          this.logger.error(`[AUTH] TenantAssociationEffects error getting ${name} from tenant`, { error });
          return EMPTY;
        }),
      ),
      { defaultValue: undefined },
    );
  }
}
