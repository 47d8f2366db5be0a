import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, exhaustMap, filter, from, map, mergeMap, of, tap } from 'rxjs';
import { SaveStateNow, getAppIsReady } from '../../core/app-state';
import { ShowTranslatedToast } from '../../core/errors/toast.actions';
import { LOGIN_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AuthDataService } from '../../core/session/session';
import { SessionRejected } from '../../core/session/session.actions';
import { BrowserLoginSuccess } from '../sign-in/browser-sign-in.actions';
import { SessionExpired, SignOut, TokensAdopted, TokensRenewed, UnauthorizedRequest } from './auth.actions';
import { selectAuthState, selectTokens } from './auth.selectors';
import { OtherTabs } from './other-tabs.service';
import { TokenRenewalService } from './token-renewal.service';
import { TokenSet } from './token.model';

/** How a session goes on, and how it ends. */
@Injectable()
export class SessionEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly session = inject(AuthDataService);
  private readonly renewal = inject(TokenRenewalService);
  private readonly navigation = inject(NavigationService);
  private readonly otherTabs = inject(OtherTabs);

  /**
   * Whether the session is over is for the identity service to say: the renewal finds out. A refusal can also be the late
   * answer to a token that has been replaced meanwhile. exhaustMap: many refused requests ask for one renewal.
   */
  readonly renewAfterRefusal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(UnauthorizedRequest, SessionRejected),
        exhaustMap(() => this.renewal.renewRefused().pipe(catchError(() => EMPTY))),
      ),
    { dispatch: false },
  );

  /** The tokens leave the device at once, and the next person finds the sign-in page. */
  readonly leaveSession$ = createEffect(() =>
    this.session.onLogout().pipe(
      concatLatestFrom(() => this.store.select(getAppIsReady)),
      tap(([, isReady]) => {
        // until then the start chooses the page, and keeps the one that was asked for
        if (isReady) this.navigation.setRootPage(LOGIN_PAGE);
      }),
      map(() => SaveStateNow()),
    ),
  );

  readonly tellTokens$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(TokensRenewed, BrowserLoginSuccess),
        concatLatestFrom(() => this.store.select(selectTokens)),
        tap(([, tokens]) => this.otherTabs.tell(tokens)),
      ),
    { dispatch: false },
  );

  readonly tellSignOut$ = createEffect(() => this.session.onLogout().pipe(tap(() => this.otherTabs.tell(null))), {
    dispatch: false,
  });

  readonly followOtherTabs$ = createEffect(() =>
    this.otherTabs.news.pipe(
      concatLatestFrom(() => this.store.select(selectTokens)),
      mergeMap(([tokens, own]) => {
        if (!own) return EMPTY;
        return tokens ? of(TokensAdopted({ payload: tokens })) : this.followSignOut(own);
      }),
    ),
  );

  /** What this tab knows of nobody, or of somebody else, must not be stored over the new session. */
  readonly joinOtherTab$ = createEffect(
    () =>
      this.otherTabs.news.pipe(
        filter((tokens) => tokens !== null),
        concatLatestFrom(() => this.store.select(selectAuthState)),
        filter(([{ accessToken }, own]) => own.stateRestored && own.tokens?.accessToken?.sub !== accessToken?.sub),
        tap(() => this.otherTabs.join()),
      ),
    { dispatch: false },
  );

  readonly sayThatSessionEnded$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SessionExpired),
      map(() =>
        ShowTranslatedToast({ payload: { id: 'session-expired', translationKey: 'mobile.login.sessionExpired' } }),
      ),
    ),
  );

  /** A tab that slept hears of it late. Somebody may have signed in since, whose session must not end with the old one. */
  private followSignOut({ accessToken }: TokenSet): Observable<Action> {
    return from(this.renewal.storedTokens()).pipe(
      mergeMap((stored) => {
        if ((stored?.accessToken?.expireTime ?? 0) <= (accessToken?.expireTime ?? 0)) return of(SignOut());
        this.otherTabs.join();
        return EMPTY;
      }),
    );
  }
}
