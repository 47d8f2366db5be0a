/*
 * Asks caches to check with the server before they answer a GET whose address contains a listed
 * fragment. Other requests pass through unchanged.
 */
import { HttpEvent, HttpHandlerFn, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { HTTP_PATHS } from './http-paths';

export const NO_CACHE_HEADERS = { 'Cache-Control': 'no-cache', Pragma: 'no-cache' } as const;

@Injectable({ providedIn: 'root' })
export class NoCacheInterceptor {
  private readonly paths = inject(HTTP_PATHS).noCache;

  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    // A fragment also covers longer addresses: "/api/v1/featureflags" takes in
    // "/api/v1/featureflags/pre-login".
    const isListed = request.method === 'GET' && this.paths.some((fragment) => request.url.includes(fragment));
    return next(isListed ? request.clone({ setHeaders: NO_CACHE_HEADERS }) : request);
  }
}
