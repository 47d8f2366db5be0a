import { EnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { EmployeeDataEffects } from './people/employee-data.effects';
import { TeamDataEffects } from './team/team-data.effects';

/**
 * What loads other people and the team: for the routes of all pages that show them; several may name it. It has a file
 * of its own so that it stays out of the first download.
 */
export const providePeople = (): EnvironmentProviders => provideEffects(EmployeeDataEffects, TeamDataEffects);
