/*
 * Requests company data from the gateway and hands out what the store holds of it. The request
 * methods ask anew with each subscription and leave storing the answer to their callers. The
 * pre-login settings don't fail: a missing gateway, a failed request or an unusable answer ends in
 * fallBackSettings. getCompanyInfo passes its errors on instead, and loadCompanyInfo$ turns them
 * into an action.
 */
import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, catchError, defer, first, map, of, switchMap, throwIfEmpty } from 'rxjs';
import { urlJoin } from '../../core/http/url-join';
import { LoggerService } from '../../core/logging/logger.service';
import { AUTH_CLIENT_ID } from '../auth.tokens';
import { Tenant, getTenantGatewayUrl } from '../tenant/tenant.model';
import { selectGatewayUrl } from '../tenant/tenant.selectors';
import { CompanyInfo, PreLoginCompSettings } from './comp-settings.model';
import {
  selectCompSettings,
  selectUnifiedCompanyInfo,
  selectUnifiedCompanyInfoError,
  selectUnifiedCompanyInfoLoadedOn,
  selectUnifiedCompanyInfoTenantId,
} from './comp-settings.selectors';

/**
 * Checks just the one flag that decides on access; the other fields are taken as they come. Null
 * or a plain text gives false.
 */
const isSettings = (answer: unknown): answer is PreLoginCompSettings =>
  typeof (answer as Partial<PreLoginCompSettings> | null)?.mobileAppEnabled === 'boolean';

/** What the company lets its people do with the app. */
@Injectable({ providedIn: 'root' })
export class CompSettingsService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);

  /** Used when the settings can't be read: it lets people in. */
  readonly fallBackSettings: PreLoginCompSettings = { mobileAppEnabled: true, realmClientId: inject(AUTH_CLIENT_ID) };

  getPreLoginCompSettings(): Observable<PreLoginCompSettings> {
    return this.withGateway((gatewayUrl) => this.requestSettings(gatewayUrl));
  }

  /** For a tenant that isn't the current one yet. */
  getPreLoginCompSettingsFor(tenant: Tenant): Observable<PreLoginCompSettings> {
    // The gateway comes from the given tenant, not from the store, which still points to the
    // current one.
    return this.requestSettings(getTenantGatewayUrl(tenant), { 'X-Tenant-Id': tenant.id });
  }

  getCompanyInfo(): Observable<CompanyInfo> {
    // Without a gateway companyController throws inside switchMap, which makes it an error of the
    // stream.
    return this.withGateway((gatewayUrl) =>
      this.http.get<CompanyInfo>(urlJoin(companyController(gatewayUrl), 'current/info')),
    );
  }

  /**
   * Like the getters below, this follows the store without completing and sends no request. It
   * gives null until there are settings of the current tenant.
   */
  getCompSettings(): Observable<PreLoginCompSettings | null> {
    return this.store.select(selectCompSettings);
  }
  getUnifiedApiCompanyInfo(): Observable<CompanyInfo | null> {
    return this.store.select(selectUnifiedCompanyInfo);
  }
  getUnifiedApiCompanyInfoLoadedOn(): Observable<number | null> {
    return this.store.select(selectUnifiedCompanyInfoLoadedOn);
  }
  getUnifiedApiCompanyInfoError(): Observable<unknown> {
    return this.store.select(selectUnifiedCompanyInfoError);
  }
  getUnifiedApiCompanyInfoTenantId(): Observable<string | null> {
    return this.store.select(selectUnifiedCompanyInfoTenantId);
  }

  /** The gateway as it is now; this doesn't wait for one. */
  private withGateway<T>(request: (gatewayUrl: string | undefined) => Observable<T>): Observable<T> {
    // first() ends the look at the store, so a later change of gateway neither repeats the request
    // nor cancels it.
    return this.store.select(selectGatewayUrl).pipe(first(), switchMap(request));
  }

  private requestSettings(
    gatewayUrl: string | undefined,
    headers: Record<string, string> = {},
  ): Observable<PreLoginCompSettings> {
    // companyController throws without a gateway. defer turns that into an error of the stream,
    // which catchError below can answer; called directly, it would throw at the caller of
    // getPreLoginCompSettingsFor.
    return defer(() =>
      this.http.get<unknown>(urlJoin(companyController(gatewayUrl), 'master/settings/pre-login'), { headers }),
    ).pipe(
      map((answer) => {
        if (!isSettings(answer)) throw new Error('The answer holds no company settings.');
        return answer;
      }),
      throwIfEmpty(),
      catchError((error: unknown) => {
        // A request that completes without an answer arrives here too, by way of throwIfEmpty.
        this.logger.warn('CompSettingsService: Error getting pre-login comp settings from server.', { error });
        // Hand out this very object, never a copy: loadCompSettings$ recognises it by identity.
        return of(this.fallBackSettings);
      }),
    );
  }
}

/** Without a gateway the address would be one of the app's own, and a web server answers that with a page. */
function companyController(gatewayUrl: string | undefined): string {
  if (!gatewayUrl) throw new Error('There is no gateway without a tenant.');
  return urlJoin(gatewayUrl, '/api/v1/companies/');
}
