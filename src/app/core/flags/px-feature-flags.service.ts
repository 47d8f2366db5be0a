import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, TimeoutError, catchError, map, switchMap, take, tap, throwError } from 'rxjs';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest, GatewayRequestOptions } from '../http/gateway-request';
import { LogLevel, LoggerService } from '../logging/logger.service';
import { ApiBaseUrlToken } from '../session/session';
import { FeatureFlag, FeatureFlagSource } from './feature-flag.model';

export interface GatewayFlag {
  readonly key: string;
  readonly active: boolean;
}

const NO_GATEWAY = 'Could not determine feature flags endpoint: No mobile gateway service instance.';

/** The gateway's feature flags. Without a gateway there is nothing to wait for: the sign-in has to say so. */
@Injectable({ providedIn: 'root' })
export class PxFeatureFlagsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);
  private readonly gatewayUrl$ = inject(ApiBaseUrlToken).pipe(take(1));

  get(): Observable<FeatureFlag[]> {
    return this.gatewayUrl$.pipe(
      tap((gatewayUrl) => {
        if (!gatewayUrl) this.logger.error(NO_GATEWAY);
      }),
      switchMap((gatewayUrl) => (gatewayUrl ? this.request('get', 'error') : noGateway())),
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
        return this.gateway.get<GatewayFlag[]>(gatewayPath`api/v1/featureflags/pre-login`, { keepError: true }).pipe(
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
    const options = {
      params: { qualifiedForEeid: eeid, qualifiedForCoid: coid },
      headers: { 'X-Feature-Flags': ids.join(',') },
    };
    return this.gatewayUrl$.pipe(
      switchMap((gatewayUrl) => (gatewayUrl ? this.request('getQualifiedFeatureFlags', 'warn', options) : noGateway())),
    );
  }

  normalizeGatewayFlags(flags: readonly GatewayFlag[]): FeatureFlag[] {
    return flags.map(({ key, active }) => ({ id: key, value: active, source: FeatureFlagSource.SERVER }));
  }

  private request(
    method: string,
    failureLevel: LogLevel,
    options: GatewayRequestOptions = {},
  ): Observable<FeatureFlag[]> {
    return this.gateway
      .get<GatewayFlag[]>(gatewayPath`api/v1/featureflags`, {
        ...options,
        caller: `PxFeatureFlagsService.${method}`,
        keepError: true,
        // a sign-in waits for the flags: after a whole time-out the user is asked whether to try again
        retryIf: (error) => !(error instanceof TimeoutError),
        onFailure: (error) =>
          this.logger.message(failureLevel, 'PxFeatureFlagsService: Error getting feature flags from server', {
            error,
          }),
      })
      .pipe(
        map((flags) => this.normalizeGatewayFlags(flags)),
        tap((featureFlags) =>
          this.logger.debug('Retrieved user-specific feature flags from server.', { context: { featureFlags } }),
        ),
      );
  }
}

const noGateway = (): Observable<never> => throwError(() => new Error('Invalid gateway url.'));
