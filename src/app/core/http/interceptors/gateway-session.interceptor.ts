/*
 * Dispatches `rejected` when the gateway answers 401 at the path of its session, and leaves the
 * error to go on to the caller. The status is looked at first, so the gateway's address is read
 * just for a 401.
 */
import { HttpErrorResponse, HttpEvent, HttpHandlerFn, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, take, tap } from 'rxjs';
import { ApiBaseUrlToken } from '../../session/session';
import { sessionActions } from '../../session/session.actions';
import { beginsAtGatewayPath } from '../gateway-address';
import { HTTP_PATHS } from './http-paths';

@Injectable({ providedIn: 'root' })
export class GatewaySessionInterceptor {
  private readonly store = inject(Store);
  private readonly apiBaseUrl$ = inject(ApiBaseUrlToken);
  private readonly sessionPath = inject(HTTP_PATHS).session;

  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    return next(request).pipe(
      tap({
        error: (error: unknown) => {
          if (error instanceof HttpErrorResponse && error.status === 401) this.check(request.url);
        },
      }),
    );
  }

  private check(url: string): void {
    // One address is enough. A subscription left open would judge this old 401 again, and might
    // dispatch again, whenever the address changes.
    this.apiBaseUrl$.pipe(take(1)).subscribe((gatewayUrl) => {
      if (beginsAtGatewayPath(url, gatewayUrl, this.sessionPath)) this.store.dispatch(sessionActions.rejected());
    });
  }
}
