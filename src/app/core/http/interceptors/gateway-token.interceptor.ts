import { HttpContextToken, HttpEvent, HttpHandlerFn, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, map, of, switchMap, take, takeUntil } from 'rxjs';
import { ApiBaseUrlToken, AuthDataService } from '../../session/session';
import { isBelowAddress } from '../gateway-address';
import { HTTP_PATHS } from './http-paths';

/** For the request that brings a new token: it can't wait for one, also where the gateway's address covers its own. */
export const GOES_WITHOUT_TOKEN = new HttpContextToken(() => false);
/**
 * A service that the tenant keeps beside the gateway may want the token under a header of its own, with nothing else in
 * it. The request says so: the address can't, since the gateway may stand in for the service.
 */
export const OWN_TOKEN_HEADER = new HttpContextToken<string | undefined>(() => undefined);

/**
 * Sends the user's access token along, to the tenant's gateway and nowhere else. The token is read for each send: a
 * repeated request takes the renewed one.
 */
@Injectable({ providedIn: 'root' })
export class GatewayTokenInterceptor {
  private readonly session = inject(AuthDataService);
  private readonly apiBaseUrl$ = inject(ApiBaseUrlToken);
  private readonly openPaths = inject(HTTP_PATHS).beforeSignIn;

  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    const ownHeader = request.context.get(OWN_TOKEN_HEADER);
    if (ownHeader) return this.withToken(request, (token) => ({ [ownHeader]: token })).pipe(switchMap(next));
    return this.apiBaseUrl$.pipe(
      take(1),
      switchMap((gatewayUrl) => (this.needsToken(gatewayUrl, request) ? this.withToken(request) : of(request))),
      switchMap((signed) => next(signed)),
    );
  }

  private needsToken(gatewayUrl: string, request: HttpRequest<unknown>): boolean {
    if (request.context.get(GOES_WITHOUT_TOKEN) || request.headers.has('Authorization')) return false;
    if (!isBelowAddress(gatewayUrl, request.url)) return false;
    return !this.openPaths.some((path) => isBelowAddress(gatewayUrl + path, request.url));
  }

  private withToken(
    request: HttpRequest<unknown>,
    toHeaders = (token: string): Record<string, string> => ({ Authorization: `Bearer ${token}` }),
  ): Observable<HttpRequest<unknown>> {
    return this.session.getIsLoggedIn().pipe(
      take(1),
      switchMap((isLoggedIn) => (isLoggedIn ? this.session.getUsableAccessToken() : of(''))),
      take(1),
      map((token) => (token ? request.clone({ setHeaders: toHeaders(token) }) : request)),
      // a request of somebody who has left must not go out under the name of whoever comes next
      takeUntil(this.session.onLogoutOrTenantCleared()),
    );
  }
}
