/*
 * Works out the issuer of the current tenant and the endpoints to use for it. Endpoints come from
 * the stored configuration if it was loaded for that very issuer, otherwise they are built from
 * the URLs passed in. The effects use the same issuer to decide what to load and call this service
 * for the request. Asking for an endpoint starts no request.
 */
import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { Observable, catchError, combineLatest, distinctUntilChanged, first, map, of, throwError } from 'rxjs';
import { urlJoin } from '../../core/http/url-join';
import { LoggerService } from '../../core/logging/logger.service';
import { selectCurrentTenantAlias, selectIdentityUrl } from '../tenant/tenant.selectors';
import { LEGACY_IDENTITY_HOSTS } from './oauth.constants';
import { OpenIdConfiguration } from './open-id-config.model';
import { selectOpenIdConfigState } from './open-id-config.reducer';

/** The identity service's second version answers under a path of its own on these hosts. */
function updateIdentityUrl(url: string): string {
  // Slashes at the end would keep a listed host from matching. A URL that already ends in "/v2" no
  // longer ends with a host from the list and comes back unchanged, so a second call adds nothing.
  const trimmed = url.replace(/\/+$/, '');
  return LEGACY_IDENTITY_HOSTS.some((host) => trimmed.toLowerCase().endsWith(host)) ? urlJoin(trimmed, 'v2') : trimmed;
}

const issuerOf = (identityUrl: string, alias: string): string =>
  urlJoin(updateIdentityUrl(identityUrl), 'oauth2/t', alias);

/**
 * An empty string stands for no issuer as long as the URL or the alias is missing; the effects
 * then clear what is stored instead of loading.
 */
const selectIssuerUri = createSelector(selectIdentityUrl, selectCurrentTenantAlias, (identityUrl, alias) =>
  identityUrl && alias ? issuerOf(identityUrl, alias) : '',
);

/** A configuration counts only for the issuer that it was loaded for. */
const selectOwnConfig = createSelector(selectOpenIdConfigState, selectIssuerUri, (config, issuerUri) =>
  issuerUri && config.issuerUri === issuerUri ? config.values : null,
);

/** Where the tenant's identity service authorises and gives tokens. */
@Injectable({ providedIn: 'root' })
export class OpenIdConfigService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);

  /**
   * Two URLs that differ only in slashes at the end become the same here, hence the second check
   * for changes.
   */
  readonly currentTenantIdentityUrl$: Observable<string> = this.store.select(selectIdentityUrl).pipe(
    map((url) => (url ? updateIdentityUrl(url) : '')),
    distinctUntilChanged(),
  );
  readonly currentTenantIssuerUri$: Observable<string> = this.store.select(selectIssuerUri);

  updateIdentityUrl(url: string): string {
    return updateIdentityUrl(url);
  }

  getOpenIdConfig(issuerUri: string): Observable<OpenIdConfiguration> {
    return this.http.get<OpenIdConfiguration>(urlJoin(issuerUri, '.well-known/openid-configuration')).pipe(
      catchError((error: unknown) => {
        // Logged here but passed on: the effect needs the error to dispatch the failure.
        this.logger.warn('OpenIdConfigService: Error getting OpenID Configuration from server.', { error });
        return throwError(() => error);
      }),
    );
  }

  /**
   * The arguments serve only the fallback and its log entry. The configuration is that of the
   * store's current tenant, whoever is asked about.
   */
  getSafeAuthorizationEndpoint(identityUrl: string, alias: string): Observable<string> {
    return this.fromOwnConfig((config) => {
      if (config?.authorization_endpoint) return config.authorization_endpoint;
      this.logger.warn(
        `OpenID Config not available, using fallback authorization endpoint: ${updateIdentityUrl(identityUrl)}`,
      );
      return urlJoin(issuerOf(identityUrl, alias), 'authorize');
    });
  }

  getAuthNEndpoint(authNUrl: string): Observable<string> {
    return this.fromOwnConfig((config) => config?.authorization_endpoint ?? urlJoin(authNUrl, 'authorize'));
  }

  getTokenEndpoint(issuerUri: string): Observable<string> {
    return this.fromOwnConfig((config) => config?.token_endpoint ?? urlJoin(issuerUri, 'token'));
  }

  /** A callback may name who issued its code. Anybody can open the callback address, so another issuer is refused. */
  isOwnIssuer(issuerUri: string | undefined): Observable<boolean> {
    // Naming the issuer is optional, so a callback without one passes.
    if (issuerUri === undefined) return of(true);
    const plain = (uri: string) => uri.replace(/\/+$/, '');
    // Either the computed issuer or the one in the loaded document may match. An empty one is left
    // out, or it would equal an empty issuer in the callback while no company is chosen.
    return combineLatest([this.currentTenantIssuerUri$, this.store.select(selectOwnConfig)]).pipe(
      first(),
      map(([own, config]) => [own, config?.issuer].some((uri) => !!uri && plain(uri) === plain(issuerUri))),
    );
  }

  /**
   * Gives one value from the present state and completes. It doesn't wait for a running load: the
   * choice is then made with null and falls back.
   */
  private fromOwnConfig(choose: (config: OpenIdConfiguration | null) => string): Observable<string> {
    return this.store.select(selectOwnConfig).pipe(first(), map(choose));
  }
}
