import { DOCUMENT, Injectable, inject } from '@angular/core';
import { createEffect } from '@ngrx/effects';
import { EMPTY, catchError, defer, from, switchMap } from 'rxjs';
import { AlertLoader } from '../../core/overlays/alert-loader';
import { FirstPage } from './first-page.service';

/** What the first page does without comes when it stands: on a bad connection it may be needed at any moment. */
@Injectable()
export class LaterScriptsEffects {
  private readonly firstPage = inject(FirstPage);
  private readonly alerts = inject(AlertLoader);
  private readonly document = inject(DOCUMENT);

  readonly fetchLaterScripts$ = createEffect(
    () =>
      from(this.firstPage.stands).pipe(
        switchMap(() => {
          // from here on the real font is fetched; index.html says for whom that has waited
          this.document.documentElement.classList.remove('first-start');
          return defer(() => Promise.all([this.alerts.load(), import('@ionic/angular/toast-controller')]));
        }),
        // whoever needs them asks for them again
        catchError(() => EMPTY),
      ),
    { dispatch: false },
  );
}
