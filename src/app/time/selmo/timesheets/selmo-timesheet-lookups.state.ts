/*
 * Holds the lists that entries are chosen from, in two parts. For each list there is a page with
 * the ids loaded so far and its loading state; the rows themselves lie in one entity slice per
 * field, shared by the lists of that field. A success action feeds both parts, and the selectors
 * join them again by id. The types of clocks are kept beside them, with their error in a reducer
 * of its own.
 */
import { createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { EntityState } from '@ngrx/entity';
import { SelmoActions } from '../context/selmo-context.state';
import { SelmoNamed, SelmoPage } from '../foundation/selmo-records';
import { selectSelmoSlice } from '../selmo-slices';
import {
  SelmoNamedLookupReducer,
  SelmoTransactionTypesReducer,
  selmoNamedAdapter,
} from '../shared/selmo-named-reducers';
import {
  SelmoLookupEntryField,
  SelmoLookupEntryType,
  SelmoLookupParameters,
  SelmoTransactionType,
} from './selmo-timesheet.model';

/** A list to choose from: for which kind of entry, which of its fields, on whose day. */
export interface SelmoLookup {
  readonly entryType: SelmoLookupEntryType;
  readonly entryField: SelmoLookupEntryField;
  readonly parameters: SelmoLookupParameters;
}

export const SelmoLookupActions = createActionGroup({
  source: 'SELMO Timesheet Lookups',
  events: {
    'Load Selmo Transaction Types': emptyProps(),
    'Load Selmo Transaction Types Success': props<{
      payload: { readonly transactionTypes: readonly SelmoTransactionType[] };
    }>(),
    'Load Selmo Transaction Types Fail': props<{ payload: { readonly err: unknown } }>(),
    'Load Selmo Lookup': props<{ payload: SelmoLookup }>(),
    'Load More Selmo Lookup': props<{ payload: SelmoLookup }>(),
    'Search Selmo Lookup': props<{ payload: SelmoLookup }>(),
    'Load Selmo Lookup Success': props<{
      payload: SelmoLookup & {
        readonly page: SelmoPage<SelmoNamed>;
        /** Of its first row. */
        readonly index: number;
        readonly hasMoreResults: boolean;
      };
    }>(),
    'Load Selmo Lookup Fail': props<{ payload: SelmoLookup & { readonly error: unknown } }>(),
  },
});
const actions = SelmoLookupActions;

/** One list, as far as it has come. */
interface LookupPage {
  /**
   * The names of the rows, which also serve as keys into the entity slice.
   */
  readonly ids: readonly string[];
  readonly loading: boolean;
  readonly hasMoreResults: boolean;
  readonly error: unknown;
}
type Lookups = Readonly<Record<string, LookupPage>>;
/**
 * Also what the selector returns for a list nobody has asked for. Being one shared object, it
 * doesn't look like a change to subscribers each time.
 */
const noPage: LookupPage = { ids: [], loading: false, hasMoreResults: false, error: null };
/** What was searched for leads to the same list. */
const selmoLookupKey = ({ entryType, entryField, parameters }: SelmoLookup): string =>
  [parameters.wrksId, entryType, entryField].join('|');
const withPage = (state: Lookups, lookup: SelmoLookup, changes: Partial<LookupPage>): Lookups => {
  // A key looks like `1|WorkDetails|Job`. A list seen for the first time starts from `noPage`; the
  // pages of other lists keep their identity.
  const key = selmoLookupKey(lookup);
  return { ...state, [key]: { ...(state[key] ?? noPage), ...changes } };
};

/**
 * Loading and searching empty the page at once, whereas loading more keeps the rows on view. A
 * failure keeps them too, and an error that is null or undefined is stored as `true`, because null
 * means that nothing went wrong.
 */
export const selmoTimesheetLookupsReducer = createReducer<Lookups>(
  {},
  on(actions.loadSelmoLookup, actions.searchSelmoLookup, (state, { payload }): Lookups =>
    withPage(state, payload, { ...noPage, loading: true }),
  ),
  on(actions.loadMoreSelmoLookup, (state, { payload }): Lookups =>
    withPage(state, payload, { loading: true, error: null }),
  ),
  on(actions.loadSelmoLookupSuccess, (state, { payload }): Lookups => {
    // Keeps only what lies before the new page. With 40 ids held and an answer for index 20, the
    // first 20 stay and the rest is replaced, so a repeated answer doesn't add its rows twice;
    // index 0 starts over. The `Set` below drops names that occur again and leaves the first at
    // its place.
    const known = state[selmoLookupKey(payload)]?.ids.slice(0, payload.index) ?? [];
    const names = payload.page.entities.map(({ name }) => name);
    return withPage(state, payload, {
      ids: [...new Set([...known, ...names])],
      loading: false,
      hasMoreResults: payload.hasMoreResults,
    });
  }),
  on(actions.loadSelmoLookupFail, (state, { payload }): Lookups =>
    withPage(state, payload, { loading: false, error: payload.error ?? true }),
  ),
  on(SelmoActions.clearAllData, (): Lookups => ({})),
);

/**
 * The reducers built here all listen to the same success action; the condition keeps the rows of
 * other fields out of a slice.
 */
const entitiesOf = (field: SelmoLookupEntryField) =>
  SelmoNamedLookupReducer(actions.loadSelmoLookupSuccess, ({ entryField }) => entryField === field);
/**
 * The values have to match the keys of `selmoLookupEntityReducers`, since the selectors find the
 * slice by them. `as const satisfies` checks that no field is missing and still keeps the literal
 * names for `Slices`.
 */
const SLICES = {
  TimeCode: 'timeCodes',
  HourType: 'hourTypes',
  Job: 'jobs',
  Project: 'projects',
  Team: 'teams',
  Department: 'departments',
  Docket: 'dockets',
} as const satisfies Readonly<Record<SelmoLookupEntryField, string>>;
export const selmoLookupEntityReducers = {
  timeCodes: entitiesOf('TimeCode'),
  hourTypes: entitiesOf('HourType'),
  jobs: entitiesOf('Job'),
  projects: entitiesOf('Project'),
  teams: entitiesOf('Team'),
  departments: entitiesOf('Department'),
  dockets: entitiesOf('Docket'),
};
export const selmoTransactionTypesReducer = SelmoTransactionTypesReducer(actions.loadSelmoTransactionTypesSuccess);
/** Why the types of clocks haven't come, or null. */
export const selmoTransactionTypesErrorReducer = createReducer<unknown>(
  null,
  on(actions.loadSelmoTransactionTypes, SelmoActions.clearAllData, (): unknown => null),
  on(actions.loadSelmoTransactionTypesFail, (_, { payload }): unknown => payload.err ?? true),
);

const none = selmoNamedAdapter.getInitialState();
type Slices = Readonly<Record<(typeof SLICES)[SelmoLookupEntryField], EntityState<SelmoNamed>>>;
/**
 * The shape the selectors read, with nothing loaded. `Object.fromEntries` knows its keys only as
 * strings, hence the cast.
 */
const atStart = {
  timesheetLookups: {} as Lookups,
  selmoTimesheets: { ...none, transactionTypesLoaded: false },
  transactionTypesError: null as unknown,
  ...(Object.fromEntries(Object.values(SLICES).map((name) => [name, none])) as Slices),
};
const selectTimesheets = selectSelmoSlice('timesheets', atStart);

/**
 * An id without an entity adds nothing to the result, because `flatMap` flattens the empty array
 * away.
 */
export const selectTransactionTypes = createSelector(selectTimesheets, ({ selmoTimesheets: { ids, entities } }) =>
  ids.flatMap((id) => (entities[id] as SelmoTransactionType) ?? []),
);
export const selectTransactionTypesLoaded = createSelector(
  selectTimesheets,
  ({ selmoTimesheets }) => selmoTimesheets.transactionTypesLoaded,
);
/**
 * Counts as loading from the very start, before any request, until the types have come or an error
 * is set. Once they have come, a further load doesn't bring it back.
 */
export const selectTransactionTypesLoad = createSelector(
  selectTimesheets,
  selectTransactionTypesLoaded,
  ({ transactionTypesError: error }, isLoaded) => ({ loading: !isLoaded && !error, error }),
);
/** What has come of a list, in the server's order. */
export const selectLookupPage = (lookup: SelmoLookup) =>
  createSelector(selectTimesheets, ({ timesheetLookups }) => timesheetLookups[selmoLookupKey(lookup)] ?? noPage);
/**
 * The order comes from the ids of this list, the rows from the slice of its field, so two lists
 * can share rows and still differ in content. Each call creates a selector with its own memory; to
 * benefit from it, the caller has to hold on to the one it got.
 */
export const selectLookupItems = (lookup: SelmoLookup) =>
  createSelector(selectLookupPage(lookup), selectTimesheets, ({ ids }, timesheets) =>
    ids.flatMap((id) => timesheets[SLICES[lookup.entryField]].entities[id] ?? []),
  );
