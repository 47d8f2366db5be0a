import { createReducer, createSelector, on } from '@ngrx/store';
import { selectAllEmployees } from '../../core/employee-data/employee-data.selectors';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { EmployeePage } from '../../core/employee-data/people/employee.model';
import { RemoteCollection, RemoteCollectionSteps } from '../../core/lists/remote-collection';
import { selectPeopleSlice } from '../people.state';
import { FocusOrgChartEmployee, RecentPerson, orgChartActions } from './org-chart.actions';

/** The people whom one manager leads, without those who are left out of the chart. */
export interface ChartList {
  /** Ids at their places in the whole list. Places whose page has not come are empty. */
  readonly places: readonly (string | undefined)[];
  readonly arrivedPages: readonly number[];
  readonly awaitedPages: readonly number[];
  /** How long the list is; null until a page came short. A manager's own count includes the people left out. */
  readonly length: number | null;
  /** The employees whose page was asked for: who isn't in the list then is left out of the chart. */
  readonly lookedFor: readonly string[];
  readonly error: unknown;
}

export interface OrgChartState {
  readonly recents: readonly RecentPerson[];
  /** By employee: the manager's id, or null at the top. */
  readonly managers: Readonly<Record<string, string | null>>;
  readonly managerErrors: Readonly<Record<string, unknown>>;
  /** By manager. */
  readonly reports: Readonly<Record<string, ChartList>>;
  readonly found: RemoteCollection<string>;
}

const RECENTS = 5;
const noList: ChartList = {
  places: [],
  arrivedPages: [],
  awaitedPages: [],
  length: null,
  lookedFor: [],
  error: null,
};
const steps = new RemoteCollectionSteps<string>({ selectId: (id) => id });
export const initialOrgChart: OrgChartState = {
  recents: [],
  managers: {},
  managerErrors: {},
  reports: {},
  found: steps.initial,
};

function takePage(list: ChartList, { items, page, limit, hasMore }: EmployeePage, focusEeid?: string): ChartList {
  const start = (page - 1) * limit;
  const end = start + items.length;
  const places = Array.from({ length: Math.max(list.places.length, end) }, (_, place) =>
    place >= start && place < end ? items[place - start].id : list.places[place],
  );
  const length = !hasMore || items.length < limit ? end : list.length;
  return {
    places: length === null ? places : places.slice(0, length),
    arrivedPages: [...new Set([...list.arrivedPages, page])],
    awaitedPages: list.awaitedPages.filter((awaited) => awaited !== page),
    length,
    lookedFor: focusEeid ? [...new Set([...list.lookedFor, focusEeid])] : list.lookedFor,
    error: null,
  };
}

const changeList = (
  state: OrgChartState,
  id: string,
  change: (list: ChartList) => Partial<ChartList>,
): OrgChartState => {
  const list = state.reports[id] ?? noList;
  return { ...state, reports: { ...state.reports, [id]: { ...list, ...change(list) } } };
};

export const orgChartReducer = createReducer(
  initialOrgChart,
  on(orgChartActions.chartStarted, (state): OrgChartState => ({
    ...state,
    managers: {},
    managerErrors: {},
    reports: {},
  })),
  // what failed is asked for again
  on(FocusOrgChartEmployee, (state): OrgChartState => ({
    ...state,
    managerErrors: {},
    reports: Object.fromEntries(Object.entries(state.reports).map(([id, list]) => [id, { ...list, error: null }])),
  })),

  on(employeeActions.managersLoaded, (state, { payload }): OrgChartState => {
    if (!payload.filterOrgChartExclusions) return state;
    const [manager] = payload.response.items;
    return { ...state, managers: { ...state.managers, [payload.id]: manager?.id ?? null } };
  }),
  on(employeeActions.managersFailed, (state, { payload: { id, error, filterOrgChartExclusions } }): OrgChartState =>
    filterOrgChartExclusions ? { ...state, managerErrors: { ...state.managerErrors, [id]: error ?? true } } : state,
  ),

  on(employeeActions.loadDirectReports, (state, { payload }): OrgChartState => {
    const { id, page, filterOrgChartExclusions } = payload;
    if (!filterOrgChartExclusions) return state;
    return changeList(state, id, ({ awaitedPages }) => ({
      awaitedPages: page ? [...awaitedPages, page] : awaitedPages,
      error: null,
    }));
  }),
  on(employeeActions.directReportsLoaded, (state, { payload }): OrgChartState => {
    const { id, response, focusEeid, filterOrgChartExclusions } = payload;
    if (!filterOrgChartExclusions) return state;
    const theirManager = Object.fromEntries(response.items.map((report) => [report.id, id]));
    return changeList({ ...state, managers: { ...theirManager, ...state.managers } }, id, (list) =>
      takePage(list, response, focusEeid),
    );
  }),
  on(employeeActions.directReportsFailed, (state, { payload }): OrgChartState => {
    const { id, error, filterOrgChartExclusions } = payload;
    if (!filterOrgChartExclusions) return state;
    return changeList(state, id, () => ({ awaitedPages: [], error: error ?? true }));
  }),

  on(orgChartActions.queryChanged, (state, { payload: { query } }): OrgChartState => ({
    ...state,
    found: query ? steps.start(state.found, { owner: query }) : steps.initial,
  })),
  on(orgChartActions.search, (state, { payload: { query } }): OrgChartState => ({
    ...state,
    found: steps.start(state.found, { owner: query }),
  })),
  on(orgChartActions.searchSuccess, (state, { payload: { query, response } }): OrgChartState => ({
    ...state,
    found: steps.success(state.found, { ...response, items: response.items.map(({ id }) => id), owner: query }),
  })),
  on(orgChartActions.searchFail, (state, { payload: { query, error } }): OrgChartState => ({
    ...state,
    found: steps.fail(state.found, { error, owner: query }),
  })),
  on(orgChartActions.personChosen, (state, { payload }): OrgChartState => ({
    ...state,
    recents: [payload, ...state.recents.filter(({ id }) => id !== payload.id)].slice(0, RECENTS),
  })),
  on(orgChartActions.clear, (): OrgChartState => initialOrgChart),
);

export const selectOrgChart = selectPeopleSlice('orgChart', initialOrgChart);
/** By the name and the job that they have now, where that is known. */
export const selectRecents = createSelector(selectOrgChart, selectAllEmployees, ({ recents }, employees) =>
  recents.map((person) => employees[person.id] ?? person),
);
const found = steps.selectors(createSelector(selectOrgChart, (chart) => chart.found));
export const selectFoundInChart = {
  ...found,
  query: createSelector(selectOrgChart, (chart) => chart.found.owner),
  people: createSelector(found.items, selectAllEmployees, (ids, employees) => ids.flatMap((id) => employees[id] ?? [])),
};
