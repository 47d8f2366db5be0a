import { createReducer, on } from '@ngrx/store';
import { myselfActions } from './myself.actions';

/** Who the signed-in employee is; the records themselves are with those of all employees. */
export interface MyselfState {
  /** The employee id at the company that the gateway gives first. */
  readonly defaultId: string | null;
  readonly homeCompanyId: string | null;
  readonly companyIds: readonly string[] | null;
  readonly loading: boolean;
  readonly error: unknown;
}

const initialState: MyselfState = {
  defaultId: null,
  homeCompanyId: null,
  companyIds: null,
  loading: false,
  error: null,
};

export const myselfReducer = createReducer(
  initialState,
  on(myselfActions.load, (state): MyselfState => ({ ...state, loading: true, error: null })),
  on(myselfActions.loadSuccess, (_, { payload: { employee, profile } }): MyselfState => ({
    defaultId: employee.id,
    homeCompanyId: profile.defaultCompanyId ?? profile.companyId,
    companyIds: profile.companies,
    loading: false,
    error: null,
  })),
  on(myselfActions.loadFail, (state, { payload }): MyselfState => ({
    ...state,
    loading: false,
    error: payload.error ?? true,
  })),
  on(myselfActions.clearInfo, (): MyselfState => initialState),
);
