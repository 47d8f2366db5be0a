import {
  HttpEvent,
  HttpHandlerFn,
  HttpInterceptorFn,
  HttpRequest,
  provideHttpClient,
  withFetch,
  withInterceptors,
} from '@angular/common/http';
import { EnvironmentProviders, Type, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { AppVersionInterceptor } from './interceptors/app-version.interceptor';
import { GatewayErrorInterceptor } from './interceptors/gateway-error.interceptor';
import { GatewaySessionInterceptor } from './interceptors/gateway-session.interceptor';
import { GatewayTokenInterceptor } from './interceptors/gateway-token.interceptor';
import { NoCacheInterceptor } from './interceptors/no-cache.interceptor';
import { OpenRequestsInterceptor } from './interceptors/open-requests.interceptor';
import { RequestTimeoutInterceptor } from './interceptors/request-timeout.interceptor';

interface Interceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>>;
}

// Asked for only when a request passes: what they inject needs the HTTP client itself.
const through =
  (interceptor: Type<Interceptor>): HttpInterceptorFn =>
  (request, next) =>
    inject(interceptor).intercept(request, next);

/** The HTTP client of every feature. The first interceptor sees a request first and its answer last. */
export function provideGatewayHttp(): EnvironmentProviders {
  return provideHttpClient(
    withFetch(),
    withInterceptors(
      [
        OpenRequestsInterceptor,
        GatewaySessionInterceptor,
        GatewayErrorInterceptor,
        AppVersionInterceptor,
        // around the token: a renewal that hangs must end the request, too
        RequestTimeoutInterceptor,
        NoCacheInterceptor,
        GatewayTokenInterceptor,
      ].map(through),
    ),
  );
}
