import { Injectable, inject } from '@angular/core';
import { Observable, combineLatest, map } from 'rxjs';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';

export interface PhotoRights {
  readonly create: boolean;
  readonly update: boolean;
  readonly delete: boolean;
}
const own = [flag.CORE_MYSELF_PROFILE_EDIT];

/** What the user may do to a person's photo. */
@Injectable({ providedIn: 'root' })
export class PhotoRightsService {
  private readonly flags = inject(FeatureFlagsService);
  private readonly rights = inject(PersonRights);

  of(id: string): Observable<PhotoRights> {
    return combineLatest({
      isOn: this.flags.isOn(flag.CORE_EMPLOYEE_PHOTO),
      create: this.rights.has(id, { own, ofTeam: [flag.CORE_TEAM_EMPLOYEE_PHOTO_CREATE] }),
      update: this.rights.has(id, { own, ofTeam: [flag.CORE_TEAM_EMPLOYEE_PHOTO_UPDATE] }),
      delete: this.rights.has(id, { own, ofTeam: [flag.CORE_TEAM_EMPLOYEE_PHOTO_DELETE] }),
    }).pipe(
      map(({ isOn, ...rights }) => ({
        create: isOn && rights.create,
        update: isOn && rights.update,
        delete: isOn && rights.delete,
      })),
    );
  }
}
