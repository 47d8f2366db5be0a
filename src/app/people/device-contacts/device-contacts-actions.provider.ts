import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, distinctUntilChanged, map, take } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { PersonAction, PersonActionProvider } from '../../core/pages/person-links';
import { DEVICE_CONTACTS } from '../../platform/device-contacts';
import { VIEW_PERSONAL_INFO } from '../profile/profile-rights';
import { contactsAddActions, contactsEditActions } from './device-contacts.actions';

/** Offers to keep a colleague in the device's address book. */
@Injectable({ providedIn: 'root' })
export class DeviceContactsActionsProvider implements PersonActionProvider {
  private readonly store = inject(Store);
  private readonly employees = inject(EmployeeDataService);
  private readonly myself = inject(MyselfDataService);
  private readonly contacts = inject(DEVICE_CONTACTS);
  private readonly rights = inject(PersonRights);

  getActions(employeeId: string): Observable<readonly PersonAction[]> {
    const isThere$ = this.employees.getPxProfile(employeeId).pipe(map(Boolean), distinctUntilChanged());
    // what the user may not see can't be taken along either
    const mayView$ = this.rights.has(employeeId, VIEW_PERSONAL_INFO);
    return combineLatest([isThere$, this.myself.isMyself(employeeId), mayView$]).pipe(
      map(([isThere, isMyself, mayView]) => (isThere && !isMyself && mayView ? this.actionsFor(employeeId) : [])),
    );
  }

  private actionsFor(id: string): readonly PersonAction[] {
    const { addContact } = contactsAddActions;
    const { editExistingContact } = contactsEditActions;
    const send = (action: typeof addContact | typeof editExistingContact) => () =>
      this.employees
        .getPxProfile(id)
        .pipe(take(1))
        .subscribe((payload) => {
          if (payload) this.store.dispatch(action({ payload }));
        });
    // a browser can only hand out a file
    if (!this.contacts.isAvailable()) {
      return [
        {
          label: { translationKey: 'mobile.person.downloadContact' },
          icon: 'download-outline',
          handler: send(addContact),
        },
      ];
    }
    return [
      { label: { translationKey: 'mobile.person.addContact' }, icon: 'person-add-outline', handler: send(addContact) },
      {
        label: { translationKey: 'mobile.person.editContact' },
        icon: 'person-outline',
        handler: send(editExistingContact),
      },
    ];
  }
}
