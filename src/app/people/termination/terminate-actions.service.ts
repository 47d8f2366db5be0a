import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, filter, map, shareReplay } from 'rxjs';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { Employee } from '../../core/employee-data/people/employee.model';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { PersonAction, PersonActionProvider } from '../../core/pages/person-links';
import { AnalyticsAgentService } from '../../platform';
import { EditTermination } from './termination.actions';

/** Lets managers end the employment of one of their people. */
@Injectable({ providedIn: 'root' })
export class TerminateActionsService implements PersonActionProvider {
  private readonly store = inject(Store);
  private readonly flags = inject(FeatureFlagsService);
  private readonly people = inject(PXEmployeeService);
  private readonly myself = inject(MyselfDataService);
  private readonly authentication = inject(AuthManagementService);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly myId$ = this.myself.getMyDefaultId().pipe(filter((id) => id !== null));

  getActions(employeeId: string): Observable<readonly PersonAction[]> {
    return combineLatest([
      this.isMyself(employeeId),
      this.flags.isOnForEmployee(flag.CORE_TEAM_TERMINATION_EDIT, employeeId),
      this.getEmployeeById(employeeId),
    ]).pipe(
      map(([isMyself, mayTerminate, { terminationInfo }]) =>
        !isMyself && mayTerminate && !terminationInfo ? [this.actionFor(employeeId)] : [],
      ),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }

  isMyself(employeeId: string): Observable<boolean> {
    return this.myId$.pipe(map((myId) => this.people.isSamePersonById(myId, employeeId)));
  }
  getEmployeeById(employeeId: string): Observable<Employee> {
    return this.myself.getById(employeeId).pipe(filter((employee) => employee !== undefined));
  }

  private actionFor(employeeId: string): PersonAction {
    return {
      label: { translationKey: 'pellix.Terminate' },
      icon: 'person-remove-outline',
      handler: () => {
        this.analytics.track({ eventName: 'Mobile - HR - Person action', properties: { action: 'Terminate_EE' } });
        this.authentication.performHighRiskTask(() =>
          this.store.dispatch(EditTermination({ payload: { employeeId } })),
        );
      },
    };
  }
}
