/*
 * Offers the tenant selectors as observables, so that callers need neither the store nor the
 * selectors. The service keeps no state: a getter passes its selector to the store, which emits
 * the present value on subscription and afterwards only values that differ from the last. A
 * missing tenant or service is an ordinary value here, null or undefined, except in
 * getQarnVanityUrl(), which turns it into an error.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map } from 'rxjs';
import { Tenant } from './tenant.model';
import {
  selectAccessCode,
  selectBenefitsArdentInitiationUrl,
  selectChatwellVanityUrl,
  selectCurrentTenant,
  selectCurrentTenantAlias,
  selectCurrentTenantId,
  selectHasTenant,
  selectHrsdApiGatewayUrl,
  selectIdentityUrl,
  selectPerformanceGatewayUrl,
  selectTenantRestored,
  selectWfmGatewayUrl,
  selectWorkforceMeridaneSsoUrl,
  selectWorkforceMeridaneWebUrl,
} from './tenant.selectors';

/** The current tenant and its service addresses as streams: the current value and every change. */
@Injectable({ providedIn: 'root' })
export class TenantDataService {
  private readonly store = inject(Store);

  getCurrentTenant(): Observable<Tenant | null> {
    return this.store.select(selectCurrentTenant);
  }
  getCurrentTenantId(): Observable<string | null> {
    return this.store.select(selectCurrentTenantId);
  }
  getCurrentTenantAlias(): Observable<string | null> {
    return this.store.select(selectCurrentTenantAlias);
  }
  /**
   * Prefers the address of OPPAUTHNINT and takes that of IDENTITY where the tenant has no such
   * address.
   */
  getCurrentTenantIdentityUrl(): Observable<string | undefined> {
    return this.store.select(selectIdentityUrl);
  }
  /**
   * Falls back to the mobile gateway, so undefined means that the tenant has neither address.
   */
  getCurrentTenantWfmGatewayUrl(): Observable<string | undefined> {
    return this.store.select(selectWfmGatewayUrl);
  }
  getHrsdApiGatewayUrl(): Observable<string | undefined> {
    return this.store.select(selectHrsdApiGatewayUrl);
  }
  getPerformanceGatewayUrl(): Observable<string | undefined> {
    return this.store.select(selectPerformanceGatewayUrl);
  }
  getCurrentTenantChatwellVanityUrl(): Observable<string | undefined> {
    return this.store.select(selectChatwellVanityUrl);
  }
  getWorkforceMeridaneSsoUrl(): Observable<string | undefined> {
    return this.store.select(selectWorkforceMeridaneSsoUrl);
  }
  getWorkforceMeridaneWebUrl(): Observable<string | undefined> {
    return this.store.select(selectWorkforceMeridaneWebUrl);
  }
  getBenefitsArdentInitiationUrl(): Observable<string | undefined> {
    return this.store.select(selectBenefitsArdentInitiationUrl);
  }
  /**
   * Before this is true, a missing tenant may only mean that the stored state hasn't been restored
   * yet. Clearing the tenant doesn't set it back.
   */
  getIsTenantStateRestored(): Observable<boolean> {
    return this.store.select(selectTenantRestored);
  }
  getTenantIsPopulated(): Observable<boolean> {
    return this.store.select(selectHasTenant);
  }
  getCurrentCompanyAccessCode(): Observable<string | null> {
    return this.store.select(selectAccessCode);
  }
  /** The web address of the tenant's workforce-management application; fails when the tenant has none. */
  getQarnVanityUrl(): Observable<string> {
    return this.store.select(selectWorkforceMeridaneWebUrl).pipe(
      map((url) => {
        // An error thrown in map ends the stream. Whoever subscribes before there is a tenant gets
        // the error and no later address, so wait for the tenant first.
        if (!url) throw new Error('The tenant has no workforce-management application.');
        return url;
      }),
    );
  }
}
