import { Injectable, inject } from '@angular/core';
import { Observable, combineLatest, distinctUntilChanged, filter, map, startWith, switchMap, take } from 'rxjs';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { Employee, PxProfile } from '../../core/employee-data/people/employee.model';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { displayPhoneNumbers } from '../../core/ids/phone-number';

/** What the sections of a profile read of a person. It loads nothing: the page that shows them does. */
@Injectable({ providedIn: 'root' })
export class EmployeeProfileFacade {
  private readonly employees = inject(EmployeeDataService);
  private readonly myself = inject(MyselfDataService);
  private readonly flags = inject(FeatureFlagsService);

  /** One answer, as soon as it is known who the user is. */
  isMyself$(employeeId: string): Observable<boolean> {
    return this.myself.isMyself(employeeId).pipe(take(1));
  }
  getEmployee$(employeeId: string): Observable<Employee> {
    return this.employees.getEmployeeById(employeeId).pipe(filter((employee) => employee !== undefined));
  }
  getProfile$(employeeId: string): Observable<PxProfile> {
    return this.employees.getPxProfile(employeeId).pipe(
      filter((profile) => profile !== undefined),
      map((profile) => ({
        ...profile,
        phoneNumbers: profile.phoneNumbers ? displayPhoneNumbers(profile.phoneNumbers) : null,
      })),
    );
  }

  /** Whether the user has one of the rights: for oneself they are the user's own, for others they hang on the person. */
  hasRight$(employeeId: string, own: readonly string[], ofTeam: readonly string[]): Observable<boolean> {
    return this.isMyself$(employeeId).pipe(
      switchMap((isMyself) =>
        isMyself
          ? this.flags.hasAny(own)
          : combineLatest(
              ofTeam.map((flag) => this.flags.isOnForEmployee(flag, employeeId).pipe(startWith(false))),
            ).pipe(map((rights) => rights.includes(true))),
      ),
      distinctUntilChanged(),
    );
  }
}
