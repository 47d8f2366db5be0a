/*
 * Watches the failures of a request and passes each to at most one listener, while the caller
 * still gets the error unchanged. What the problem report says comes first, then a 401, then a
 * status of 0 or from 500 up. For a 401 without a token header of its own, the address decides
 * whether the session or the analytics agent hears of it.
 */
import { HttpErrorResponse, HttpEvent, HttpHandlerFn, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, take, tap } from 'rxjs';
import { AnalyticsAgentService } from '../../../platform';
import { wantsNewSignIn } from '../../session/gateway-auth-errors';
import { ApiBaseUrlToken, AuthDataService } from '../../session/session';
import { beginsAtGatewayPath } from '../gateway-address';
import { toProblemDetails } from '../problem-details';
import { OWN_TOKEN_HEADER } from './gateway-token.interceptor';
import { HTTP_PATHS } from './http-paths';

/** Tells the session of refused credentials, and the analytics agent of every other failure of a peer. */
@Injectable({ providedIn: 'root' })
export class GatewayErrorInterceptor {
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly session = inject(AuthDataService);
  private readonly apiBaseUrl$ = inject(ApiBaseUrlToken);
  private readonly paths = inject(HTTP_PATHS).credentials;

  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    return next(request).pipe(tap({ error: (error: unknown) => this.report(request, error) }));
  }

  private report({ url, context }: HttpRequest<unknown>, error: unknown): void {
    // A failure that is no HTTP answer, such as a time-out, counts as status 0 and so goes to
    // analytics. A 404 meets none of the branches and is told to nobody.
    const status = error instanceof HttpErrorResponse ? error.status : 0;
    if (wantsNewSignIn(toProblemDetails(error)?.type)) this.session.recentSignInRequired();
    else if (status === 401 && context.get(OWN_TOKEN_HEADER)) this.session.unauthorizedRequestDetected();
    else if (status === 401) this.reportRefusal(url);
    else if (status === 0 || status >= 500) this.analytics.trackError();
  }

  private reportRefusal(url: string): void {
    // `take(1)` judges the refusal by one gateway address; without it, a later change of address
    // would report the same refusal again.
    this.apiBaseUrl$.pipe(take(1)).subscribe((gatewayUrl) => {
      const isListed = this.paths.some((path) => beginsAtGatewayPath(url, gatewayUrl, path));
      if (isListed) this.session.unauthorizedRequestDetected();
      else this.analytics.trackError();
    });
  }
}
