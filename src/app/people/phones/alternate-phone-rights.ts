import { Signal, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map, switchMap } from 'rxjs';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';

/** What the user may do with the alternate numbers of an employee; undefined while that isn't known. */
export function alternatePhoneRights(id: Signal<string>) {
  const rights = inject(PersonRights);
  const isOn$ = inject(FeatureFlagsService).isOn(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_VIEW);
  const id$ = toObservable(id);
  const has = (own: string, ofTeam: string) =>
    id$.pipe(switchMap((employeeId) => rights.has(employeeId, { own: [own], ofTeam: [ofTeam] })));

  const view$ = has(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_VIEW, flag.CORE_TEAM_ALTERNATE_PHONE_NUMBERS_VIEW);
  return {
    // the user's own flag rules the feature as a whole: without it nobody's numbers are shown
    canView: toSignal(combineLatest([isOn$, view$]).pipe(map((all) => all.every(Boolean)))),
    canAdd: toSignal(has(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_ADD, flag.CORE_TEAM_ALTERNATE_PHONE_NUMBERS_ADD)),
    canEdit: toSignal(has(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_EDIT, flag.CORE_TEAM_ALTERNATE_PHONE_NUMBERS_EDIT)),
    canDelete: toSignal(
      has(flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_DELETE, flag.CORE_TEAM_ALTERNATE_PHONE_NUMBERS_DELETE),
    ),
  };
}
