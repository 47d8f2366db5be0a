import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { EMPTY, Observable, defer, exhaustMap, filter, from, map, switchMap, tap } from 'rxjs';
import {
  AppRateChoseDoNotRate,
  AppRateChoseRateNow,
  AppRateChoseRemindMeLater,
  AppReviewsState,
  RatingPromptChoice,
  ShowAppRatePrompt,
  ShowEnjoyingPellixPrompt,
  appReviewsFeature,
  getAppIsOffline,
} from '../../core/app-state';
import { AppStoreService } from '../../core/browser/app-store.service';
import { HOME_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { AuthDataService } from '../../core/session/session';
import { AnalyticsAgentService, StoreRating } from '../../platform';
import { DisplayFeedbackModal } from '../app-rating/feedback.actions';

/** Whoever comes back to the home page as often in one run has got something done. */
const VISITS = 5;
const REMINDER_AFTER = 30 * 24 * 3600 * 1000;

/** Asked until there is an answer; later means in a month. */
export const isRatingDue = ({ lastPromptTime, lastPromptChoice }: AppReviewsState, now: number): boolean =>
  lastPromptTime === null ||
  (lastPromptChoice === RatingPromptChoice.REMIND_ME_LATER && now - lastPromptTime >= REMINDER_AFTER);

/** Satisfied users are asked to rate the app, others to say what is wrong with it. */
@Injectable()
export class AppRateEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertsService);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly rating = inject(StoreRating);
  private readonly appStore = inject(AppStoreService);
  private readonly navigation = inject(NavigationService);
  private readonly session = inject(AuthDataService);
  private visits = 0;

  readonly askAfterVisits$ = createEffect(() =>
    this.navigation.onPagePushed().pipe(
      filter((pageId) => pageId === HOME_PAGE && ++this.visits === VISITS),
      concatLatestFrom(() => [
        this.store.select(appReviewsFeature.selectAppReviewsState),
        this.store.select(getAppIsOffline),
        this.session.getIsLoggedIn(),
      ]),
      filter(([, reviews, isOffline, isLoggedIn]) => isLoggedIn && !isOffline && isRatingDue(reviews, Date.now())),
      map(() => ShowEnjoyingPellixPrompt()),
    ),
  );

  /** exhaustMap, here and below: one question at a time. */
  readonly askWhetherTheyEnjoyIt$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ShowEnjoyingPellixPrompt),
      exhaustMap(() => {
        this.analytics.track({ eventName: 'AppReviewPromptViewed' });
        return this.alerts.askInPassing(
          { message: 'mobile.appReview.enjoying' },
          { later: 'mobile.appReview.notReally', confirm: 'mobile.appReview.yes', followsUser: true },
        );
      }),
      switchMap((answer): Observable<Action> => {
        if (answer === 'confirm') return this.follow('AppReviewPromptYes', ShowAppRatePrompt());
        // who has something to say is heard, and not asked again
        if (answer === 'later')
          return this.follow('AppReviewPromptNo', AppRateChoseDoNotRate(), DisplayFeedbackModal());
        this.analytics.track({ eventName: 'AppReviewPromptCancelled' });
        return EMPTY;
      }),
    ),
  );

  readonly askForRating$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ShowAppRatePrompt),
      exhaustMap(() =>
        this.alerts.askWhich(
          { message: 'mobile.appReview.rate' },
          {
            confirm: 'mobile.appReview.rateNow',
            later: 'mobile.appReview.later',
            cancel: 'mobile.appReview.noThanks',
            followsUser: true,
          },
        ),
      ),
      map((answer) => {
        if (answer === 'confirm') return AppRateChoseRateNow();
        return answer === 'cancel' ? AppRateChoseDoNotRate() : AppRateChoseRemindMeLater();
      }),
    ),
  );

  readonly rate$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AppRateChoseRateNow),
        switchMap(() => defer(() => this.rating.promptForRating())),
        tap((wasShown) => {
          if (!wasShown) void this.appStore.launchPellixAppPageOnAppMarket();
        }),
      ),
    { dispatch: false },
  );

  private follow(eventName: string, ...actions: readonly Action[]): Observable<Action> {
    this.analytics.track({ eventName });
    return from(actions);
  }
}
