import { DOCUMENT, Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, switchMap, tap } from 'rxjs';
import { selectIsoCultureCode } from '../../auth/session/auth.selectors';
import { storageSyncActions } from '../../core/app-state';
import { closestLanguage } from '../../core/text/text.providers';

@Injectable()
export class LanguageEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly texts = inject(TranslocoService);
  private readonly document = inject(DOCUMENT);

  /** Until the user has chosen a language, that of the device holds. The texts come while the first page is fetched. */
  readonly followPreference$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(storageSyncActions.restore),
        switchMap(() => this.store.select(selectIsoCultureCode)),
        map((chosen) => closestLanguage(chosen ?? navigator.language)),
        tap((language) => this.texts.setActiveLang(language)),
        // switchMap: only the newest language counts
        switchMap((language) => this.texts.load(language)),
      ),
    { dispatch: false },
  );

  /** Screen readers and hyphenation go by it. */
  readonly tellDocument$ = createEffect(
    () => this.texts.langChanges$.pipe(tap((language) => (this.document.documentElement.lang = language))),
    { dispatch: false },
  );
}
