import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectEmployee } from '../../../../core/employee-data/employee-data.selectors';
import { EmployeeDataService } from '../../../../core/employee-data/people/employee-data.service';

/** The records of the people on a schedule, for their faces. */
@Injectable()
export class ScheduledPeople {
  private readonly store = inject(Store);
  private readonly employeeDataSvc = inject(EmployeeDataService);

  /** Who is known isn't asked for again. */
  load(eeIds: readonly string[]): void {
    const unknown = [...new Set(eeIds)].filter((eeId) => !this.store.selectSignal(selectEmployee(eeId))());
    unknown.forEach((eeId) => this.employeeDataSvc.loadEmployee(eeId));
  }
}
