import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, tap } from 'rxjs';
import { personPageActions } from '../../core/employee-data/people/employee.actions';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { ALTERNATE_PHONE_NUMBERS_PAGE } from '../people.pages';
import { HideAlternatePhoneNumberModal, TappedEditAlternatePhoneNumbers } from './alternate-phones.model';

const MODAL = 'alt-phone-numbers-modal';

@Injectable()
export class AlternatePhoneNumbersEffects {
  private readonly actions$ = inject(Actions);
  private readonly overlays = inject(OverlayOpener);
  private readonly modals = inject(ModalController);

  /** The page may be the first that is opened: the person and the rights come as on the page of their personal data. */
  readonly loadPersonOnPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(ALTERNATE_PHONE_NUMBERS_PAGE),
      map(({ params }) => personPageActions.navigatedToPersonal({ payload: { id: String(params['eeid']) } })),
    ),
  );

  readonly userClickedAddOrEditAlternatePhoneNumbers$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(TappedEditAlternatePhoneNumbers),
        tap(
          ({ payload: { employeeId, altPhoneNumber, type } }) =>
            void this.overlays.openModal(async () => ({
              id: MODAL,
              component: (await import('./alternate-phone-number-form')).AddAlternatePhoneNumbersComponent,
              componentProps: { employeeId, alternatePhoneNumber: altPhoneNumber, type },
              cssClass: 'lum-form',
            })),
        ),
      ),
    { dispatch: false },
  );

  readonly dismissAddOrEditAltPhoneNumberModal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(HideAlternatePhoneNumberModal),
        tap(() => void this.modals.dismiss(undefined, undefined, MODAL).catch(() => false)),
      ),
    { dispatch: false },
  );
}
