import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { RecordsToEdit } from '../../core/changes/records-to-edit';
import { selectProfileLoad, selectPxProfile } from '../../core/employee-data/employee-data.selectors';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { PxProfile } from '../../core/employee-data/people/employee.model';
import { CHANGES_ALTERNATE_PHONES } from '../phones/alternate-phones.model';
import { SubmitTermination } from '../termination/termination.actions';
import { SubmitEditedProfile } from './edit-profile.actions';

/** All that is sent with the whole profile, or changes what such a form would send back. */
const CHANGES_OF_PROFILE = [SubmitEditedProfile.type, CHANGES_ALTERNATE_PHONES, SubmitTermination.type];

/** The profile with which a form begins: one form sends what another has changed. */
@Injectable({ providedIn: 'root' })
export class ProfileToEdit {
  private readonly store = inject(Store);
  private readonly records = inject(RecordsToEdit);

  /** `id` may be "myself". Fails when the profile can't be loaded. */
  async newest(id: string): Promise<PxProfile> {
    // changes load it anew under its whole id
    const wholeId = this.store.selectSignal(selectPxProfile(id))()?.id ?? id;
    await this.records.newest(this.store.selectSignal(selectProfileLoad(wholeId)), {
      load: () => this.store.dispatch(employeeActions.loadEmployee({ payload: { id: wholeId } })),
      changedBy: CHANGES_OF_PROFILE,
    });
    const profile = this.store.selectSignal(selectPxProfile(wholeId))();
    if (!profile) throw new Error('There is no profile to edit.');
    return profile;
  }
}
