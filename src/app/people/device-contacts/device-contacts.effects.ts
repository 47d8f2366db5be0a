import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, exhaustMap, filter, from, map, of, tap } from 'rxjs';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { DeviceFiles } from '../../platform';
import { DEVICE_CONTACTS, DeviceContact } from '../../platform/device-contacts';
import { toContactFile } from './contact-file';
import { DeviceContactsUtilsService, Person } from './device-contacts-utils.service';
import { contactsAddActions as add, contactsEditActions as edit } from './device-contacts.actions';

const FAILED = 'Error saving contact';
/** As a file: whether anybody saves it, the device doesn't tell. */
const HANDED_OVER = 'handed over';

const saved = (id: string, translationKey: string, { name }: DeviceContact) =>
  ShowTranslatedToast({
    payload: {
      id,
      translationKey,
      translationParams: { firstName: name?.givenName, lastName: name?.familyName },
      type: ToastType.Success,
    },
  });
const failed = (id: string) =>
  ShowTranslatedToast({ payload: { id, translationKey: 'mobile.profile.errorMessage', type: ToastType.Danger } });

/** Copies people into the device's address book. */
@Injectable()
export class DeviceContactsEffects {
  private readonly actions$ = inject(Actions);
  private readonly contacts = inject(DEVICE_CONTACTS);
  private readonly utils = inject(DeviceContactsUtilsService);
  private readonly files = inject(DeviceFiles);
  private readonly logger = inject(LoggerService);

  // exhaustMap, here and below: the second tap of a double tap would save the person twice
  readonly addContact$ = createEffect(() =>
    this.actions$.pipe(
      ofType(add.addContact),
      exhaustMap(({ payload }) =>
        from(this.save(payload)).pipe(
          filter((contact) => contact !== HANDED_OVER),
          map((contact) => (contact ? add.addContactSuccess({ payload: contact }) : edit.notAuthorized())),
          catchError((error: unknown) => of(add.addContactFail({ payload: error }))),
        ),
      ),
    ),
  );
  readonly addContactSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(add.addContactSuccess),
      map(({ payload }) => saved('AddContactSuccess', 'mobile.person.contactAddSuccess', payload)),
    ),
  );
  readonly addContactFail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(add.addContactFail),
      tap(({ payload }) => this.logger.error(FAILED, { error: payload })),
      map(() => failed('AddExistingContactFail')),
    ),
  );

  readonly editExistingContact$ = createEffect(() =>
    this.actions$.pipe(
      ofType(edit.editExistingContact),
      exhaustMap(({ payload }) =>
        from(this.merge(payload)).pipe(
          filter((contact) => contact !== HANDED_OVER),
          map((contact) =>
            contact.name ? edit.editExistingContactSuccess({ payload: contact }) : edit.notAuthorized(),
          ),
          catchError((error: unknown) => of(edit.editExistingContactFail({ payload: error }))),
        ),
      ),
    ),
  );
  readonly editExistingContactSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(edit.editExistingContactSuccess),
      map(({ payload }) => saved('EditExistingContactSuccess', 'mobile.person.contactEditSuccess', payload)),
    ),
  );
  readonly editExistingContactFail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(edit.editExistingContactFail),
      tap(({ payload }) => this.logger.error(FAILED, { error: payload })),
      map(() => failed('EditExistingContactFail')),
    ),
  );
  readonly notAuthorizedConsoleLog$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(edit.notAuthorized),
        tap(() => this.logger.error(FAILED)),
      ),
    { dispatch: false },
  );

  /** Null when the user doesn't let the app at the address book. */
  private async save(person: Person): Promise<DeviceContact | typeof HANDED_OVER | null> {
    const contact = this.utils.createContactObject(person);
    if (!this.contacts.isAvailable()) return this.handOver(contact);
    if ((await this.contacts.requestContactsAuthorization()) === 'GRANTED') return this.contacts.save(contact);
    this.logger.error('Error saving contact, Rejected Contact Permission');
    return null;
  }

  private async merge(person: Person): Promise<DeviceContact | typeof HANDED_OVER> {
    const contact = await this.utils.pickContact();
    // the system lets the user choose the entry that it is added to
    if (!contact) return this.handOver(this.utils.createContactObject(person));
    return this.contacts.save(this.utils.editContactObject(contact, person));
  }

  private async handOver(contact: DeviceContact): Promise<typeof HANDED_OVER> {
    const { givenName = '', familyName = '' } = contact.name ?? {};
    await this.files.save(`${givenName} ${familyName}.vcf`.replace(/[\\/:*?"<>|]/g, ''), toContactFile(contact));
    return HANDED_OVER;
  }
}
