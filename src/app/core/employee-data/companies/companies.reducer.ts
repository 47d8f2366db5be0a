import { EntityState, createEntityAdapter } from '@ngrx/entity';
import { createReducer, on } from '@ngrx/store';
import { companyActions } from './company.actions';
import { employeeActions } from '../people/employee.actions';
import { Company } from '../people/employee.model';

export interface CompaniesState extends EntityState<Company> {
  readonly loading: boolean;
  readonly error: unknown;
}

export const companiesAdapter = createEntityAdapter<Company>();
const initialState: CompaniesState = companiesAdapter.getInitialState({ loading: false, error: null });

export const companiesReducer = createReducer(
  initialState,
  on(companyActions.loadCompanies, (state): CompaniesState => ({ ...state, loading: true, error: null })),
  on(companyActions.loadCompaniesSuccess, (state, { payload }): CompaniesState =>
    companiesAdapter.setAll([...payload.companies], { ...state, loading: false }),
  ),
  on(companyActions.loadCompaniesFail, (state, { payload }): CompaniesState =>
    companiesAdapter.setMany([...payload.companies], { ...state, loading: false, error: payload.error ?? true }),
  ),
  on(employeeActions.clearEmployeeData, (): CompaniesState => initialState),
);
