import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, distinctUntilChanged, filter, map, take } from 'rxjs';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { Employee, PxProfile } from '../../core/employee-data/people/employee.model';
import { JobInfo, SalaryInfo } from '../../core/employee-data/people/employment.model';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { displayPhoneNumbers } from '../../core/ids/phone-number';
import { getJobInfoByEmployeeId, getSalaryInfoByEmployeeId } from '../people.state';

/** What the sections of a profile read of a person. It loads nothing: the page that shows them does. */
@Injectable({ providedIn: 'root' })
export class EmployeeProfileFacade {
  private readonly store = inject(Store);
  private readonly employees = inject(EmployeeDataService);
  private readonly myself = inject(MyselfDataService);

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

  /** Only once it is there: while it is loaded anew the one before stays. */
  getJobInfo$(employeeId: string): Observable<JobInfo> {
    return this.store.select(getJobInfoByEmployeeId({ employeeId })).pipe(
      map((entry) => (entry?.loading ? null : entry?.jobInfo)),
      filter((jobInfo) => !!jobInfo),
      distinctUntilChanged(),
    );
  }
  /** Null while nothing is known. */
  getSalaryInfo$(employeeId: string): Observable<SalaryInfo | null> {
    return this.store.select(getSalaryInfoByEmployeeId({ employeeId })).pipe(
      map((entry) => entry?.salaryInfo ?? null),
      distinctUntilChanged(),
    );
  }
}
