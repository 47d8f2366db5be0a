import { DOCUMENT, Injectable, Injector, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  asapScheduler,
  catchError,
  concatMap,
  defer,
  exhaustMap,
  filter,
  map,
  observeOn,
  retry,
  tap,
} from 'rxjs';
import { storageSyncActions, getAppIsReady } from '../../core/app-state';
import { ShowTranslatedToast } from '../../core/errors/toast.actions';
import { LOGIN_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AppLoadingService } from '../../core/overlays/app-loading.service';
import { AuthDataService } from '../../core/session/session';
import { sessionActions } from '../../core/session/session.actions';
import { StateStorage } from '../../core/storage-sync/state-storage';
import { BrowserLoginSuccess } from '../sign-in/browser-sign-in.actions';
import { authActions } from './auth.actions';
import { selectAuthState, selectTokens } from './auth.selectors';
import { OtherTabs } from './other-tabs.service';
import { TokenRenewalService } from './token-renewal.service';

/** How a session goes on, and how it ends. */
@Injectable()
export class SessionEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly session = inject(AuthDataService);
  private readonly renewal = inject(TokenRenewalService);
  private readonly navigation = inject(NavigationService);
  private readonly otherTabs = inject(OtherTabs);
  private readonly storage = inject(StateStorage);
  private readonly loading = inject(AppLoadingService);
  private readonly document = inject(DOCUMENT);
  private readonly injector = inject(Injector);

  /**
   * Whether the session is over is for the identity service to say: the renewal finds out. A refusal can also be the late
   * answer to a token that has been replaced meanwhile. exhaustMap: many refused requests ask for one renewal.
   */
  readonly renewAfterRefusal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(authActions.unauthorizedRequest, sessionActions.rejected),
        exhaustMap(() => this.renewal.renewRefused().pipe(catchError(() => EMPTY))),
      ),
    { dispatch: false },
  );

  /** What was typed stays on the page behind the question. exhaustMap: several requests ask one. */
  readonly offerNewSignIn$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(authActions.recentSignInRequired),
        exhaustMap(async () => {
          const { AuthManagementService } = await import('../reauthentication/auth-management.service');
          await this.injector.get(AuthManagementService).offerNewSignIn();
        }),
        // without a connection the question doesn't come, nor would the sign-in
        retry(),
      ),
    { dispatch: false },
  );

  readonly leaveSession$ = createEffect(() =>
    this.session.onLogout().pipe(
      tap(() => {
        // they asked the user of before; what explains the end of the session comes after this
        for (const alert of this.document.querySelectorAll('ion-alert')) void alert.dismiss();
      }),
      map(() => storageSyncActions.saveNow()),
    ),
  );

  readonly tellTokens$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(authActions.tokensRenewed, BrowserLoginSuccess),
        concatLatestFrom(() => this.store.select(selectTokens)),
        tap(([, tokens]) => this.otherTabs.tell(tokens)),
      ),
    { dispatch: false },
  );

  /**
   * The sign-in page comes once the end is stored: a step back from there brings a start, which goes by that. The other
   * tabs hear of it twice, for one that started in between may have found the tokens.
   */
  readonly showSignOut$ = createEffect(
    () =>
      this.session.onLogout().pipe(
        concatLatestFrom(() => this.store.select(getAppIsReady)),
        // the storage hears of it in this turn, too
        observeOn(asapScheduler),
        // this tab may be closed before all is stored; plain storage knows of the end by now, and each start obeys it
        tap(() => this.otherTabs.tell(null)),
        concatMap(([, isReady]) =>
          this.loading
            .watchObservable(
              defer(() => this.storage.flush()),
              'sign-out',
            )
            .pipe(map(() => isReady)),
        ),
        concatLatestFrom(() => this.session.getIsLoggedIn()),
        tap(([isReady, isLoggedIn]) => {
          this.otherTabs.tell(null);
          // until it is ready the start chooses the page, and keeps the one that was asked for
          if (isReady && !isLoggedIn) this.navigation.setRootPage(LOGIN_PAGE);
        }),
      ),
    { dispatch: false },
  );

  readonly adoptTokens$ = createEffect(() =>
    this.otherTabs.news.pipe(
      filter((tokens) => tokens !== null),
      map((payload) => authActions.tokensAdopted({ payload })),
    ),
  );

  /**
   * What this tab knows of nobody, of somebody else or of a session that has ended must not be stored over what holds by
   * now: it writes nothing and starts anew. It may have slept meanwhile, and hear late of a sign-out.
   */
  readonly joinOtherTab$ = createEffect(
    () =>
      this.otherTabs.news.pipe(
        concatLatestFrom(() => this.store.select(selectAuthState)),
        filter(([tokens, own]) => own.stateRestored && own.tokens?.accessToken?.sub !== tokens?.accessToken?.sub),
        tap(() => this.otherTabs.join()),
      ),
    { dispatch: false },
  );

  readonly sayThatSessionEnded$ = createEffect(() =>
    this.actions$.pipe(
      ofType(authActions.sessionExpired),
      map(() =>
        ShowTranslatedToast({ payload: { id: 'session-expired', translationKey: 'mobile.login.sessionExpired' } }),
      ),
    ),
  );
}
