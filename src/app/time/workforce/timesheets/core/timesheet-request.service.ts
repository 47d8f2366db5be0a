import { Injectable, inject } from '@angular/core';
import { Observable, filter, map, switchMap, take, takeUntil } from 'rxjs';
import { GatewayPath } from '../../../../core/http/gateway-address';
import { GatewayRequest, GatewayRequestOptions } from '../../../../core/http/gateway-request';
import { AuthDataService } from '../../../../core/session/session';
import { TimesheetsApiService } from '../timesheets-api.service';
import { asOfNow } from '../../../../core/http/as-of-now';

type Params = GatewayRequestOptions['params'];
type Send<T> = (options: GatewayRequestOptions) => Observable<T>;

/**
 * Requests about timesheets. Each waits until the company is known, names it and is sent once; an error comes as the
 * server sent it, since it may name a text.
 */
@Injectable()
export class TimesheetRequest {
  private readonly gateway = inject(GatewayRequest);
  private readonly session = inject(AuthDataService);
  private readonly wfmHelperService = inject(TimesheetsApiService);

  get<T>(path: GatewayPath, params?: Params): Observable<T> {
    return this.about((options) => this.gateway.get<T>(path, { ...options, params }));
  }
  post(path: GatewayPath, body: unknown, params?: Params): Observable<unknown> {
    return this.change((options) => this.gateway.post(path, body, { ...options, params }));
  }
  put(path: GatewayPath, body: unknown): Observable<unknown> {
    return this.change((options) => this.gateway.put(path, body, options));
  }
  delete(path: GatewayPath): Observable<unknown> {
    return this.change((options) => this.gateway.delete(path, options));
  }

  private about<T>(send: Send<T>): Observable<T> {
    return this.headers().pipe(switchMap((headers) => send({ headers, keepError: true })));
  }
  private change<T>(send: Send<T>): Observable<T> {
    return asOfNow(this.headers()).pipe(switchMap((headers) => send({ headers, keepError: true })));
  }

  private headers(): Observable<Readonly<Record<string, string>>> {
    return this.wfmHelperService.getCurrentTaCoid().pipe(
      filter(Boolean),
      take(1),
      map((coid) => ({ 'Content-Type': 'application/json', COID: coid })),
      // it must not go out for whoever signs in next
      takeUntil(this.session.onLogoutOrTenantCleared()),
    );
  }
}
