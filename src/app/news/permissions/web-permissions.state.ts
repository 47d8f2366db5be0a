import { createAction, createFeature, createReducer, createSelector, on, props } from '@ngrx/store';
import { joinEmployeeId } from '../../core/ids/employee-id';

export type PermissionType = 'create' | 'read' | 'update' | 'delete' | 'execute';

/** What the user may do with one feature of the suite. */
export interface FeaturePermissions {
  readonly rerId: number;
  readonly permissions?: Readonly<Partial<Record<PermissionType, boolean>>> | null;
}
/** The roles that the user has towards somebody, each with what it allows. */
export interface EmployeeAccessRights {
  readonly Roles?: Readonly<Record<string, readonly string[]>>;
}
interface OfEmployee {
  readonly eeid: string;
  readonly coid: string;
}

export const LoadEmployeeWebPermissions = createAction(
  '[WebPermissions] Load EmployeeWebPermissions',
  props<{ rerIds: readonly number[] }>(),
);
export const LoadEmployeeWebPermissionsSuccess = createAction(
  '[WebPermissions] Load EmployeeWebPermissions Success',
  props<{ featurePermissions: readonly FeaturePermissions[] }>(),
);
export const LoadEmployeeWebPermissionsFail = createAction(
  '[WebPermissions] Load EmployeeWebPermissions Fail',
  props<{ payload: unknown }>(),
);
export const LoadEmployeeWebAccessRights = createAction(
  '[WebAccessRights] Load EmployeeWebAccessRights',
  props<OfEmployee & { rerId: number }>(),
);
export const LoadEmployeeWebAccessRightsSuccess = createAction(
  '[WebAccessRights] Load EmployeeWebAccessRights Success',
  props<OfEmployee & { roles: EmployeeAccessRights }>(),
);
export const LoadEmployeeWebAccessRightsFail = createAction(
  '[WebAccessRights] Load EmployeeWebAccessRights Fail',
  props<{ payload: unknown }>(),
);

export interface WebPermissionsState {
  readonly features: readonly FeaturePermissions[];
  readonly employees: Readonly<Record<string, EmployeeAccessRights>>;
  readonly error: unknown;
}
const initialState: WebPermissionsState = { features: [], employees: {}, error: null };

export const webPermissionsFeature = createFeature({
  name: 'webPermissions',
  reducer: createReducer(
    initialState,
    on(LoadEmployeeWebPermissionsSuccess, (state, { featurePermissions }): WebPermissionsState => ({
      ...state,
      features: featurePermissions,
      error: null,
    })),
    on(LoadEmployeeWebAccessRightsSuccess, (state, { eeid, coid, roles }): WebPermissionsState => ({
      ...state,
      employees: { ...state.employees, [joinEmployeeId(eeid, coid)]: roles },
      error: null,
    })),
    on(LoadEmployeeWebPermissionsFail, LoadEmployeeWebAccessRightsFail, (state, { payload }): WebPermissionsState => ({
      ...state,
      error: payload ?? true,
    })),
  ),
});

export const selectRoles = ({ eeid, coid }: OfEmployee) =>
  createSelector(webPermissionsFeature.selectEmployees, (employees) => employees[joinEmployeeId(eeid, coid)]);
/** Whether any of the roles allows it, whatever the others do. */
export const selectIsQualified = (of: OfEmployee, permission: string) =>
  createSelector(selectRoles(of), (rights) =>
    Object.values(rights?.Roles ?? {}).some((allowed) => allowed.includes(permission)),
  );
