import { Signal, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map, switchMap } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { EmployeeProfileFacade } from '../profile/employee-profile.facade';

/** What the user may do with the alternate numbers of an employee; undefined while that isn't known. */
export function alternatePhoneRights(id: Signal<string>) {
  const profiles = inject(EmployeeProfileFacade);
  const isOn = inject(FeatureFlagsService).isOn(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_VIEW);
  const id$ = toObservable(id);
  const right = (own: string, ofTeam: string) =>
    id$.pipe(switchMap((employeeId) => profiles.hasRight$(employeeId, [own], [ofTeam])));

  const view$ = right(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_VIEW, flag.CORE_TEAM_ALTERNATE_PHONE_NUMBERS_VIEW);
  return {
    // the company's flag rules the feature as a whole, for the numbers of others as well
    canView: toSignal(combineLatest([isOn, view$]).pipe(map((rights) => rights.every(Boolean)))),
    canAdd: toSignal(right(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_ADD, flag.CORE_TEAM_ALTERNATE_PHONE_NUMBERS_ADD)),
    canEdit: toSignal(
      right(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_EDIT, flag.CORE_TEAM_ALTERNATE_PHONE_NUMBERS_EDIT),
    ),
    canDelete: toSignal(
      right(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_DELETE, flag.CORE_TEAM_ALTERNATE_PHONE_NUMBERS_DELETE),
    ),
  };
}
