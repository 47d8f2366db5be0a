import { Injectable, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { FormDialogs } from '../../../core/overlays/form-dialogs.service';
import { wfmSubject } from './wfm-subject';

export interface RequestFormFor {
  readonly personaId: string;
  /** The request that is to be changed; without one the form asks for new days. */
  readonly requestId?: string;
  /** What new days are asked of, where that can be taken as time. */
  readonly policyId?: string;
  /** A manager asks for somebody else. */
  readonly isForTeam?: boolean;
}

/** Opens the form in which people ask for time off, or change what they have asked for. */
@Injectable({ providedIn: 'root' })
export class WfmTimeOffForm {
  private readonly dialogs = inject(FormDialogs);

  open(componentProps: RequestFormFor): void {
    const load = async () => (await import('./wfm-time-off-request-form.component')).WfmTimeOffRequestFormComponent;
    void this.dialogs.open(load, { id: 'wfm-time-off-request', componentProps: { ...componentProps } });
  }
}

/** For the fields of a page's parts: for whom the user may ask for time off there, or null. */
export function editRight(subject: ReturnType<typeof wfmSubject>) {
  const mayAsk = toSignal(inject(FeatureFlagsService).isOn(flag.WFM_MYSELF_TIME_OFF_EDIT));
  return computed((): RequestFormFor | null => {
    const personaId = subject.personaId();
    const isForTeam = !!subject.eeid();
    const isAllowed = isForTeam ? subject.isManager() : !!mayAsk();
    return personaId && isAllowed ? { personaId, isForTeam } : null;
  });
}
