import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { availabilityActions as actions } from './availability.actions';
import { WfmAvailabilityService } from './schedule-clients';
import { Changes } from '../../../core/changes/changes.service';
import { getCurrentSchedCoid } from '../shared/component-companies.state';

/** The name of all changes to them. */
export const CHANGES_AVAILABILITY = 'Availability';

@Injectable()
export class WfmAvailabilityEffects {
  private readonly changes = inject(Changes);
  private readonly api = inject(WfmAvailabilityService);
  private readonly company = inject(Store).selectSignal(getCurrentSchedCoid);

  readonly create$ = this.changes.on(actions.wfmCreateAvailability, ({ payload: { availabilityRequest } }) => ({
    ...saving,
    about: this.company(),
    send: () => this.api.createAvailability(availabilityRequest),
  }));
  readonly update$ = this.changes.on(actions.wfmUpdateAvailability, ({ payload: { id, availabilityRequest } }) => ({
    ...saving,
    about: this.company(),
    send: () => this.api.updateAvailability(id, availabilityRequest),
  }));
}

const saving = {
  inTurnWith: CHANGES_AVAILABILITY,
  saved: 'wfm.sched.mobile.page.availability.notification.success',
  refused: 'wfm.sched.mobile.page.availability.notification.failure',
  lookAt: 'wfm.sched.page.availability',
  loadAnew: () => [actions.loadAvailabilities()],
  onSaved: () => actions.wfmSaveAvailabilitySuccess(),
  onFailed: (error: unknown) => actions.wfmSaveAvailabilityFail({ payload: { error } }),
  logged: 'Unable to save the availability',
};
