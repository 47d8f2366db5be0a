import { Injectable, inject } from '@angular/core';
import { Observable, distinctUntilChanged, filter, switchMap, take } from 'rxjs';
import { FeatureFlagsService } from '../../flags/feature-flags.service';
import { PersonRight } from '../../flags/person-right';
import { MyselfDataService } from '../myself/myself-data.service';
import { PXEmployeeService } from './px-employee.service';

/** What the user may see or do of a person. */
@Injectable({ providedIn: 'root' })
export class PersonRights {
  private readonly flags = inject(FeatureFlagsService);
  private readonly myself = inject(MyselfDataService);
  private readonly people = inject(PXEmployeeService);

  /** Says nothing until it is known, and asks for what is missing. The id may be "myself" or a number alone. */
  has(employeeId: string, { own, ofTeam }: PersonRight): Observable<boolean> {
    return this.myself.isMyself(employeeId).pipe(
      take(1),
      switchMap((isMyself) =>
        isMyself && own
          ? this.flags.hasAny(own)
          : this.wholeId(employeeId).pipe(switchMap((id) => this.flags.hasAnyForEmployee(ofTeam, id))),
      ),
      distinctUntilChanged(),
    );
  }

  /** Employee number and company, once both are known. */
  wholeId(employeeId: string): Observable<string> {
    return this.people.getCompleteEmployeeId(employeeId).pipe(
      filter((id) => this.people.validateIdFormat(id)),
      take(1),
    );
  }
}
