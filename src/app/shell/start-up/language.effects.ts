import { DOCUMENT, Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { switchMap, tap } from 'rxjs';
import { selectIsoCultureCode } from '../../auth/session/auth.selectors';
import { RestoreState } from '../../core/app-state';
import { closestLanguage } from '../../core/text/text.providers';

@Injectable()
export class LanguageEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly texts = inject(TranslocoService);
  private readonly document = inject(DOCUMENT);

  /** The language that the user has chosen, else that of the device. Known after the restore: no text is fetched before. */
  readonly followPreference$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(RestoreState),
        switchMap(() => this.store.select(selectIsoCultureCode)),
        tap((chosen) => this.texts.setActiveLang(closestLanguage(chosen ?? navigator.language))),
      ),
    { dispatch: false },
  );

  /** Screen readers and hyphenation go by it. */
  readonly tellDocument$ = createEffect(
    () => this.texts.langChanges$.pipe(tap((language) => (this.document.documentElement.lang = language))),
    { dispatch: false },
  );
}
