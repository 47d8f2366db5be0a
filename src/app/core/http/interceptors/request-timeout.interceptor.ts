import { HttpEvent, HttpHandlerFn, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, timeout } from 'rxjs';
import { ENVIRONMENT } from '../../configuration/environment';

/** Ends a request that gets no answer in time. Its header "timeout" sets another limit in milliseconds, or "none". */
@Injectable({ providedIn: 'root' })
export class RequestTimeoutInterceptor {
  private readonly defaultLimit = inject(ENVIRONMENT).defaultRequestTimeout;

  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    const wanted = request.headers.get('timeout');
    if (wanted === 'none') return next(request);
    const limit = Number(wanted);
    // `each`, since the event "sent" comes at once and is no answer
    return next(request).pipe(timeout({ each: limit > 0 ? limit : this.defaultLimit }));
  }
}
