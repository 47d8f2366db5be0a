import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, TimeoutError, catchError, map, switchMap, take, tap, throwError } from 'rxjs';
import { toQueryString } from '../http/query-string';
import { defaultRetryOptions, retryWithBackoff } from '../http/retry-with-backoff';
import { urlJoin } from '../http/url-join';
import { LogLevel, LoggerService } from '../logging/logger.service';
import { ApiBaseUrlToken } from '../session/session';
import { FeatureFlag, FeatureFlagSource } from './feature-flag.model';

export interface GatewayFlag {
  readonly key: string;
  readonly active: boolean;
}

const RESOURCE = 'api/v1/featureflags';
const NO_GATEWAY = 'Could not determine feature flags endpoint: No mobile gateway service instance.';

/** The gateway's feature flags. */
@Injectable({ providedIn: 'root' })
export class PxFeatureFlagsService {
  private readonly http = inject(HttpClient);
  private readonly logger = inject(LoggerService);
  private readonly gatewayUrl$ = inject(ApiBaseUrlToken).pipe(take(1));

  get(): Observable<FeatureFlag[]> {
    return this.gatewayUrl$.pipe(
      switchMap((gatewayUrl) => {
        if (!gatewayUrl) {
          this.logger.error(NO_GATEWAY);
          return throwError(() => new Error('Invalid gateway url.'));
        }
        return this.request('get', 'error', urlJoin(gatewayUrl, RESOURCE));
      }),
    );
  }

  /** Completes without a list when there is none. It isn't repeated by itself: the next sign-in asks anew. */
  getPreLogin(): Observable<FeatureFlag[]> {
    return this.gatewayUrl$.pipe(
      switchMap((gatewayUrl) => {
        if (!gatewayUrl) {
          this.logger.error(NO_GATEWAY);
          return EMPTY;
        }
        return this.http.get<GatewayFlag[]>(urlJoin(gatewayUrl, RESOURCE, 'pre-login')).pipe(
          map((flags) => this.normalizeGatewayFlags(flags)),
          tap((flags) =>
            this.logger.debug('Retrieved pre-login feature flags from server', { context: { featureFlags: flags } }),
          ),
          catchError((error: unknown) => {
            this.logger.warn('PxFeatureFlagsService: Error getting pre-login feature flags from server', { error });
            return EMPTY;
          }),
        );
      }),
    );
  }

  getQualifiedFeatureFlags(eeid: string, coid: string, ids: readonly string[]): Observable<FeatureFlag[]> {
    return this.gatewayUrl$.pipe(
      switchMap((gatewayUrl) => {
        if (!gatewayUrl) return throwError(() => new Error('Invalid gateway url.'));
        const url = urlJoin(gatewayUrl, RESOURCE + toQueryString({ qualifiedForEeid: eeid, qualifiedForCoid: coid }));
        return this.request('getQualifiedFeatureFlags', 'warn', url, { 'X-Feature-Flags': ids.join(',') });
      }),
    );
  }

  normalizeGatewayFlags(flags: readonly GatewayFlag[]): FeatureFlag[] {
    return flags.map(({ key, active }) => ({ id: key, value: active, source: FeatureFlagSource.SERVER }));
  }

  private request(
    method: string,
    failureLevel: LogLevel,
    url: string,
    headers: Record<string, string> = {},
  ): Observable<FeatureFlag[]> {
    return this.http.get<GatewayFlag[]>(url, { headers }).pipe(
      retryWithBackoff({
        ...defaultRetryOptions,
        // a sign-in waits for the flags: after a whole time-out the user is asked whether to try again
        retryIf: (error) => !(error instanceof TimeoutError),
        onRetry: (error) => this.logger.info(`PxFeatureFlagsService.${method}: Retrying request.`, { error }),
      }),
      map((flags) => this.normalizeGatewayFlags(flags)),
      tap((featureFlags) =>
        this.logger.debug('Retrieved user-specific feature flags from server.', { context: { featureFlags } }),
      ),
      catchError((error: unknown) => {
        this.logger.message(failureLevel, 'PxFeatureFlagsService: Error getting feature flags from server', { error });
        return throwError(() => error);
      }),
    );
  }
}
