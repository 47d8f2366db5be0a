/*
 * Loads the languages, reports a failed load if the user was waiting for it, and saves a newly
 * chosen language. A load ends in a success or a fail action, which the reducer stores. Saving is
 * described to Changes as what to send, what to say and which actions follow each outcome.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, filter, map, of, switchMap, withLatestFrom } from 'rxjs';
import { authActions } from '../../auth/session/auth.actions';
import { Changes } from '../../core/changes/changes.service';
import { LanguagesApiService } from '../../core/code-tables/languages-api.service';
import { showFailure } from '../../core/errors/toast.actions';
import { listIn } from '../../core/http/expected-answer';
import { AppLoadingService } from '../../core/overlays/app-loading.service';
import { LanguagePreference, LoadUserPreferenceData, userPreferenceActions } from './user-preference.state';

@Injectable()
export class UserPreferenceEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(LanguagesApiService);
  private readonly loading = inject(AppLoadingService);
  private readonly changes = inject(Changes);

  /**
   * Used twice: to start loads, and to look up how the latest one was asked for.
   */
  private readonly loads$ = this.actions$.pipe(ofType(LoadUserPreferenceData));

  /** switchMap: the newest load counts. */
  readonly load$ = createEffect(() =>
    this.loads$.pipe(
      switchMap(({ payload }) => {
        // Errors are caught inside the switchMap, so a failure ends this one request and the
        // effect goes on answering later loads.
        const languages$ = this.api.getLanguages<readonly LanguagePreference[]>();
        return (
          payload.showError ? this.loading.watchObservable(languages$, 'UserPreferenceEffects.load$') : languages$
        ).pipe(
          map((languages) => userPreferenceActions.loadDataSuccess({ payload: listIn(languages) })),
          catchError((error: unknown) => of(userPreferenceActions.loadDataFail({ payload: error }))),
        );
      }),
    ),
  );

  /**
   * The fail action doesn't say whether the user was waiting, so that comes from the latest load.
   * They belong together because switchMap has dropped any earlier request.
   */
  readonly tellLoadFailure$ = createEffect(() =>
    this.actions$.pipe(
      ofType(userPreferenceActions.loadDataFail),
      withLatestFrom(this.loads$),
      filter(([, { payload }]) => payload.showError),
      map(() => showFailure('mobile.error.landingErrorMessage')),
    ),
  );

  /** The server first: the next device is to speak the same language. */
  readonly updateLanguage$ = this.changes.on(userPreferenceActions.updateLanguage, ({ payload }) => ({
    send: () => this.api.updateLanguagePreference({ code: payload.code }),
    saved: 'mobile.settings.languageChanged',
    refused: 'mobile.core.error',
    // the server tells nobody which one it holds
    lookAt: { sentence: 'mobile.settings.languageUnanswered' },
    // A silent load: should it fail too, no second message appears.
    loadAnew: () => [LoadUserPreferenceData({ payload: { showError: false } })],
    // The session hears of the language only here, after the server has accepted it. Choosing EN
    // with en-US gives `legacyPellixLanguageCode` 'EN' and `isoCultureCode` 'en-US'.
    onSaved: () => {
      const { isoCultureCode, code } = payload;
      return [
        userPreferenceActions.updateLanguageSuccess({ payload }),
        authActions.languageChosen({ payload: { isoCultureCode, legacyPellixLanguageCode: code } }),
      ];
    },
    // Needs no payload: `isLanguagePreferenceUpdated` went to false when the change began and
    // simply stays so.
    onFailed: () => userPreferenceActions.updateLanguageFail(),
  }));
}
