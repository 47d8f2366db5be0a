import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Observable, catchError, defaultIfEmpty, exhaustMap, filter, map, of, tap } from 'rxjs';
import { ShowTranslatedToast } from '../../core/errors/toast.actions';
import { LOGIN_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AuthDataService } from '../../core/session/session';
import { SessionRejected } from '../../core/session/session.actions';
import { SaveStateNow } from '../../core/storage-sync/storage-sync.actions';
import { SessionExpired, UnauthorizedRequest } from './auth.actions';
import { TokenRenewalService } from './token-renewal.service';

/** How a session goes on, and how it ends. */
@Injectable()
export class SessionEffects {
  private readonly actions$ = inject(Actions);
  private readonly session = inject(AuthDataService);
  private readonly renewal = inject(TokenRenewalService);
  private readonly navigation = inject(NavigationService);

  /** exhaustMap: many refused requests ask for one renewal. Its own failure is handled where it happens. */
  readonly renewAfterRefusal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(UnauthorizedRequest),
        exhaustMap(() => this.renewed()),
      ),
    { dispatch: false },
  );

  /** A session that is refused with fresh tokens is over; a renewal that fails for the network changes nothing. */
  readonly answerRejectedSession$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SessionRejected),
      exhaustMap(() =>
        this.renewed().pipe(
          map(() => null),
          defaultIfEmpty(SessionExpired()),
        ),
      ),
      filter((expired) => expired !== null),
    ),
  );

  /** The tokens leave the device at once, and the next person finds the sign-in page. */
  readonly leaveSession$ = createEffect(() =>
    this.session.onLogout().pipe(
      tap(() => this.navigation.setRootPage(LOGIN_PAGE)),
      map(() => SaveStateNow()),
    ),
  );

  readonly sayThatSessionEnded$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SessionExpired),
      map(() =>
        ShowTranslatedToast({ payload: { id: 'session-expired', translationKey: 'mobile.login.sessionExpired' } }),
      ),
    ),
  );

  private renewed(): Observable<unknown> {
    return this.renewal.renewRefused().pipe(catchError(() => of(null)));
  }
}
