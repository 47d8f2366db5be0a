import { combineReducers, createFeatureSelector } from '@ngrx/store';
import { CompaniesState, companiesReducer } from './companies/companies.reducer';
import { EmployeesState, employeesReducer } from './people/employees.reducer';
import { MyselfState, myselfReducer } from './myself/myself.reducer';
import { ProfilesState, profilesReducer } from './people/profiles.reducer';
import { TeamState, teamReducer } from './team/team.reducer';

export interface EmployeeDataState {
  readonly companies: CompaniesState;
  readonly employees: EmployeesState;
  readonly myself: MyselfState;
  readonly team: TeamState;
  readonly pxProfiles: ProfilesState;
}

export const EMPLOYEE_DATA = 'employeeData';

export const employeeDataReducer = combineReducers<EmployeeDataState>({
  companies: companiesReducer,
  employees: employeesReducer,
  myself: myselfReducer,
  team: teamReducer,
  pxProfiles: profilesReducer,
});

export const selectEmployeeData = createFeatureSelector<EmployeeDataState>(EMPLOYEE_DATA);
