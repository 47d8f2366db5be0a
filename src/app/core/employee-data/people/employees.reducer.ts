import { EntityState, createEntityAdapter } from '@ngrx/entity';
import { createReducer, on } from '@ngrx/store';
import { employeeActions } from './employee.actions';
import { Employee, EmployeePage } from './employee.model';
import { myselfActions } from '../myself/myself.actions';
import { teamActions } from '../team/team.actions';

export interface ManagersState {
  readonly ids: readonly string[];
  readonly loaded: boolean;
  readonly error: unknown;
}

export interface EmployeesState extends EntityState<Employee> {
  /** The failure of the last load, by the id that was asked for. */
  readonly errors: Readonly<Record<string, unknown>>;
  readonly managers: Readonly<Record<string, ManagersState>>;
  /** By manager: the ids of the reports at their places in the full list. Places whose page has not come are empty. */
  readonly directReports: Readonly<Record<string, readonly (string | undefined)[]>>;
}

const employeesAdapter = createEntityAdapter<Employee>();
const initialState: EmployeesState = employeesAdapter.getInitialState({ errors: {}, managers: {}, directReports: {} });

/** Lists bring people without their photos. One that is here already stays, as long as it is the same photo. */
function add(state: EmployeesState, employees: readonly Employee[]): EmployeesState {
  const withPhotos = employees.map((employee) => {
    const known = state.entities[employee.id];
    const keepsPhoto = !employee.photoUrl && known?.photoUrl && known.photoId === employee.photoId;
    return keepsPhoto ? { ...employee, photoUrl: known.photoUrl } : employee;
  });
  return employeesAdapter.setMany(withPhotos, state);
}

function withError(state: EmployeesState, id: string, error: unknown): EmployeesState {
  return { ...state, errors: { ...state.errors, [id]: error } };
}

function placeReports(
  known: readonly (string | undefined)[] = [],
  { items, page, limit, hasMore }: EmployeePage,
): readonly (string | undefined)[] {
  const start = (page - 1) * limit;
  const end = start + items.length;
  const before = Array.from({ length: start }, (_, place) => known[place]);
  return [...before, ...items.map(({ id }) => id), ...(hasMore ? known.slice(end) : [])];
}

export const employeesReducer = createReducer(
  initialState,
  on(employeeActions.loadEmployee, (state, { payload }): EmployeesState => withError(state, payload.id, null)),
  on(employeeActions.loadEmployeeSuccess, myselfActions.loadSuccess, (state, { payload }): EmployeesState =>
    add(state, [payload.employee]),
  ),
  on(employeeActions.loadEmployeeFail, (state, { payload }): EmployeesState =>
    withError(state, payload.id, payload.error ?? true),
  ),
  on(employeeActions.addEmployees, (state, { payload }): EmployeesState => add(state, payload.employees)),
  on(teamActions.loadMembersSuccess, (state, { payload }): EmployeesState => add(state, payload.items)),
  // lists without the people who are left out of the org chart are that chart's own
  on(
    employeeActions.managersLoaded,
    (state, { payload: { id, response, filterOrgChartExclusions } }): EmployeesState => {
      const known = add(state, response.items);
      if (filterOrgChartExclusions) return known;
      const ids = response.items.map((one) => one.id);
      return { ...known, managers: { ...known.managers, [id]: { ids, loaded: true, error: null } } };
    },
  ),
  on(employeeActions.managersFailed, (state, { payload: { id, error, filterOrgChartExclusions } }): EmployeesState => {
    if (filterOrgChartExclusions) return state;
    const before = state.managers[id] ?? { ids: [], loaded: false };
    return { ...state, managers: { ...state.managers, [id]: { ...before, error: error ?? true } } };
  }),
  on(
    employeeActions.directReportsLoaded,
    (state, { payload: { id, response, filterOrgChartExclusions } }): EmployeesState => {
      const known = add(state, response.items);
      if (filterOrgChartExclusions) return known;
      const reports = placeReports(known.directReports[id], response);
      return { ...known, directReports: { ...known.directReports, [id]: reports } };
    },
  ),
  on(employeeActions.photosCached, (state, { payload }): EmployeesState =>
    employeesAdapter.updateMany(
      payload.cachedPhotos.map(({ id, photoUrl }) => ({ id, changes: { photoUrl } })),
      state,
    ),
  ),
  on(employeeActions.clearEmployeeData, (): EmployeesState => initialState),
);
