import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, tap } from 'rxjs';
import { personPageActions } from '../../core/employee-data/people/employee.actions';
import { PhoneNumber } from '../../core/ids/phone-number';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { ALTERNATE_PHONE_NUMBERS_PAGE } from '../people.pages';
import { ProfileToEdit } from '../profile/profile-to-edit.service';
import { TappedEditAlternatePhoneNumbers, isAlternateOf } from './alternate-phones.model';

const MODAL = 'alt-phone-numbers-modal';

@Injectable()
export class AlternatePhoneNumbersEffects {
  private readonly actions$ = inject(Actions);
  private readonly dialogs = inject(FormDialogs);
  private readonly profiles = inject(ProfileToEdit);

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
        tap(({ payload: { employeeId, altPhoneNumber, type } }) => {
          let alternatePhoneNumber: PhoneNumber | undefined;
          const load = async () => {
            if (altPhoneNumber) alternatePhoneNumber = await this.newest(employeeId, { ...altPhoneNumber, type });
            return (await import('./alternate-phone-number-form')).AddAlternatePhoneNumbersComponent;
          };
          void this.dialogs.open(load, {
            id: MODAL,
            componentProps: () => ({ employeeId, alternatePhoneNumber, type }),
          });
        }),
      ),
    { dispatch: false },
  );

  /** A form that was closed may still be saving. */
  private async newest(employeeId: string, altPhoneNumber: PhoneNumber): Promise<PhoneNumber> {
    const { phoneNumbers } = await this.profiles.newest(employeeId);
    const phone = phoneNumbers?.find((one) => isAlternateOf(altPhoneNumber, one));
    if (!phone) throw new Error('The number is gone.');
    return phone;
  }
}
