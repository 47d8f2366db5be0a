import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, tap } from 'rxjs';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { OpenLocalTaxes } from '../model-my-pay.actions';

const MODAL = 'model-my-pay-local-taxes';

/** Opens the local taxes of an address. */
@Injectable()
export class LocalTaxesEffects {
  private readonly actions$ = inject(Actions);
  private readonly overlays = inject(OverlayOpener);
  private readonly document = inject(DOCUMENT);

  readonly openLocalTaxes$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(OpenLocalTaxes),
        // an address that was searched for from there shows in the same modal
        filter(() => !this.document.getElementById(MODAL)),
        tap(
          ({ selectedState }) =>
            void this.overlays.openModal(async () => ({
              component: (await import('./local-taxes.modal')).ModelMyPayLocalTaxesModalComponent,
              componentProps: { selectedState },
              id: MODAL,
              cssClass: 'lum-form',
            })),
        ),
      ),
    { dispatch: false },
  );
}
