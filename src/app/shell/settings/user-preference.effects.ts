import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, concatMap, filter, map, of, switchMap, withLatestFrom } from 'rxjs';
import { authActions } from '../../auth/session/auth.actions';
import { LanguagesApiService } from '../../core/code-tables/languages-api.service';
import { ShowTranslatedToast, ToastType, showFailure } from '../../core/errors/toast.actions';
import { AppLoadingService } from '../../core/overlays/app-loading.service';
import { LanguagePreference, LoadUserPreferenceData, userPreferenceActions } from './user-preference.state';

@Injectable()
export class UserPreferenceEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(LanguagesApiService);
  private readonly loading = inject(AppLoadingService);

  private readonly loads$ = this.actions$.pipe(ofType(LoadUserPreferenceData));

  /** switchMap: the newest load counts. */
  readonly load$ = createEffect(() =>
    this.loads$.pipe(
      switchMap(({ payload }) => {
        const languages$ = this.api.getLanguages<readonly LanguagePreference[]>();
        return (
          payload.showError ? this.loading.watchObservable(languages$, 'UserPreferenceEffects.load$') : languages$
        ).pipe(
          map((languages) => userPreferenceActions.loadDataSuccess({ payload: languages })),
          catchError((error: unknown) => of(userPreferenceActions.loadDataFail({ payload: error }))),
        );
      }),
    ),
  );

  readonly tellLoadFailure$ = createEffect(() =>
    this.actions$.pipe(
      ofType(userPreferenceActions.loadDataFail),
      withLatestFrom(this.loads$),
      filter(([, { payload }]) => payload.showError),
      map(() => showFailure('mobile.error.landingErrorMessage')),
    ),
  );

  /** The server first: the next device is to speak the same language. concatMap: the last choice holds. */
  readonly updateLanguage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(userPreferenceActions.updateLanguage),
      concatMap(({ payload }) =>
        this.api.updateLanguagePreference({ code: payload.code }).pipe(
          map(() => userPreferenceActions.updateLanguageSuccess({ payload })),
          catchError(() => of(userPreferenceActions.updateLanguageFail())),
        ),
      ),
    ),
  );

  readonly speakLanguage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(userPreferenceActions.updateLanguageSuccess),
      concatMap(({ payload: { isoCultureCode, code } }) => [
        authActions.languageChosen({ payload: { isoCultureCode, legacyPellixLanguageCode: code } }),
        ShowTranslatedToast({
          payload: {
            id: 'LanguageChanged',
            translationKey: 'mobile.settings.languageChanged',
            type: ToastType.Success,
          },
        }),
      ]),
    ),
  );

  readonly tellUpdateFailure$ = createEffect(() =>
    this.actions$.pipe(
      ofType(userPreferenceActions.updateLanguageFail),
      map(() => showFailure('mobile.core.error')),
    ),
  );
}
