import { EnvironmentProviders, Injectable, inject } from '@angular/core';
import { createEffect, provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { mergeMap } from 'rxjs';
import { AuthDataService } from '../session/session';
import { CompanyEffects } from './companies/company.effects';
import { employeeActions, reinitializePeople } from './people/employee.actions';
import { EMPLOYEE_DATA, employeeDataReducer } from './employee-data.state';
import { myselfActions } from './myself/myself.actions';
import { MyselfEffects } from './myself/myself.effects';
import { teamDataActions } from './team/team.actions';

@Injectable()
class EmployeeDataClearingEffects {
  private readonly session = inject(AuthDataService);

  /** The next user must find nothing of the last one. */
  readonly clearOnSignOut$ = createEffect(() =>
    this.session.onLogoutOrTenantCleared().pipe(
      mergeMap(() => [
        myselfActions.clearInfo(),
        teamDataActions.clearData(),
        employeeActions.clearEmployeeData(),
        // watches of pages end on it
        reinitializePeople(),
      ]),
    ),
  );
}

/** The state of everybody whom the app knows, and what loads the signed-in employee and their companies. */
export const provideEmployeeData = (): EnvironmentProviders[] => [
  provideState(EMPLOYEE_DATA, employeeDataReducer),
  provideEffects(MyselfEffects, CompanyEffects, EmployeeDataClearingEffects),
];
