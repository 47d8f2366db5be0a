import { EnvironmentProviders, Injectable, inject } from '@angular/core';
import { createEffect, provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { mergeMap } from 'rxjs';
import { AuthDataService } from '../session/session';
import { CompanyEffects } from './company.effects';
import { employeeActions } from './employee.actions';
import { EmployeeDataEffects } from './employee-data.effects';
import { EMPLOYEE_DATA, employeeDataReducer } from './employee-data.state';
import { myselfActions } from './myself.actions';
import { MyselfEffects } from './myself.effects';
import { TeamDataEffects } from './team-data.effects';
import { teamDataActions } from './team.actions';

@Injectable()
class EmployeeDataClearingEffects {
  private readonly session = inject(AuthDataService);

  /** The next user must find nothing of the last one. */
  readonly clearOnSignOut$ = createEffect(() =>
    this.session
      .onLogoutOrTenantCleared()
      .pipe(
        mergeMap(() => [myselfActions.clearInfo(), teamDataActions.clearData(), employeeActions.clearEmployeeData()]),
      ),
  );
}

/** The state of everybody whom the app knows, and what loads the signed-in employee and their companies. */
export const provideEmployeeData = (): EnvironmentProviders[] => [
  provideState(EMPLOYEE_DATA, employeeDataReducer),
  provideEffects(MyselfEffects, CompanyEffects, EmployeeDataClearingEffects),
];

/** What loads other people and the team: for the routes of all pages that show them; several may name it. */
export const providePeople = (): EnvironmentProviders => provideEffects(EmployeeDataEffects, TeamDataEffects);
