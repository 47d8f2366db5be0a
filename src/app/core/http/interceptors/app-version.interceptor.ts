import { HttpErrorResponse, HttpEvent, HttpHandlerFn, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, throwError } from 'rxjs';
import { AppShowMinAppDialog } from '../../app-state/app.actions';
import { LoggerService } from '../../logging/logger.service';
import { AuthDataService } from '../../session/session';

/** The gateway answers 426 once it no longer supports this version of the app: the session ends, and the user learns why. */
@Injectable({ providedIn: 'root' })
export class AppVersionInterceptor {
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);
  private readonly session = inject(AuthDataService);

  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    return next(request).pipe(
      catchError((error: unknown) => {
        if (!(error instanceof HttpErrorResponse) || error.status !== 426) return throwError(() => error);
        this.logger.warn(`HttpResponseError ${error.status} (APP VERSION NOT SUPPORTED)`);
        this.session.logout();
        this.store.dispatch(AppShowMinAppDialog());
        // neither a value nor an error: nobody shows a message of their own
        return EMPTY;
      }),
    );
  }
}
