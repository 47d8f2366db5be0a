import { HttpEvent, HttpHandlerFn, HttpRequest } from '@angular/common/http';
import { Injectable, computed, signal, untracked } from '@angular/core';
import { Observable, defer, finalize } from 'rxjs';

/** Whether an answer is still to come, whoever waits for it. */
@Injectable({ providedIn: 'root' })
export class OpenRequestsInterceptor {
  private readonly count = signal(0);
  readonly areThere = computed(() => this.count() > 0);

  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    // requests may begin while a template is drawn
    const add = (one: number): void => untracked(() => this.count.update((count) => count + one));
    return defer(() => {
      add(1);
      return next(request).pipe(finalize(() => add(-1)));
    });
  }
}
