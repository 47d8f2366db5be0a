/*
 * Loads the teams of a manager page by page, keeps them in the store and offers them as options of
 * a filter. A load action starts the list of its topic, the effect made by `managedTeamsAnswers`
 * asks the server and answers with a loaded or a failed action, and the reducers file the result.
 * Team records are shared by both topics, while each topic has its own list of ids; the selectors
 * join the two again.
 */
import { Signal, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { EntityState, createEntityAdapter } from '@ngrx/entity';
import { Action, Store, createActionGroup, createReducer, createSelector, on, props } from '@ngrx/store';
import { Observable, catchError, filter, map, of, switchMap } from 'rxjs';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import { FilterValue, OptionsSource } from '../../../ui-kit/filters/filter-group';
import { SelmoActions } from '../context/selmo-context.state';
import { SelmoPage, SelmoTeam } from '../foundation/selmo-records';
import { selectSelmoSlice } from '../selmo-slices';

/** A manager may see the timesheets of some teams, and the schedules of others. */
export type SelmoTeamTopic = 'timesheets' | 'schedules';
/**
 * These two fields travel with the request and with both answers, because the effect spreads the
 * payload. By them the reducer finds the list that an answer belongs to and the search that it was
 * for.
 */
interface TeamSearch {
  readonly topic: SelmoTeamTopic;
  /** Null: all teams. */
  readonly searchTerm: string | null;
}

export const SelmoManagedTeamsActions = createActionGroup({
  source: 'SELMO Managed Teams',
  events: {
    'Load Managed Teams': props<{ payload: TeamSearch & { readonly page: number } }>(),
    'Managed Teams Loaded': props<{
      payload: TeamSearch & { readonly page: number; readonly teams: SelmoPage<SelmoTeam>; readonly hasMore: boolean };
    }>(),
    'Load Managed Teams Fail': props<{ payload: TeamSearch & { readonly error: unknown } }>(),
  },
});
const actions = SelmoManagedTeamsActions;

/** The product's teams: timesheets and schedules name the same ones. */
const teamAdapter = createEntityAdapter<SelmoTeam>();
const noTeams = teamAdapter.getInitialState();
/**
 * Pages of both topics add up here: upserting updates a team that is known already and adds a new
 * one. A new search removes nothing; only `clearAllData` empties the records.
 */
const teams = createReducer(
  noTeams,
  on(actions.managedTeamsLoaded, (state, { payload }): EntityState<SelmoTeam> =>
    teamAdapter.upsertMany([...payload.teams.entities], state),
  ),
  on(SelmoActions.clearAllData, (): EntityState<SelmoTeam> => noTeams),
);

/** Their ids, as each topic lists them. The owner of a list is the text that is searched for. */
type Lists = Readonly<Record<SelmoTeamTopic, RemoteCollection<string>>>;
const steps = new RemoteCollectionSteps<string>({ selectId: String });
const atStart: Lists = { timesheets: steps.initial, schedules: steps.initial };
/**
 * Each step replaces the list of one topic and leaves the other as it was, so loading schedules
 * doesn't disturb the timesheets. The ids go in here from the same action that brings the records
 * to `teams`.
 */
const managedTeams = createReducer(
  atStart,
  on(actions.loadManagedTeams, (state, { payload: { topic, searchTerm } }): Lists => ({
    ...state,
    [topic]: steps.start(state[topic], { owner: searchTerm }),
  })),
  on(actions.managedTeamsLoaded, (state, { payload }): Lists => ({
    ...state,
    [payload.topic]: steps.success(state[payload.topic], {
      items: payload.teams.entities.map(({ id }) => id),
      page: payload.page,
      hasMore: payload.hasMore,
      owner: payload.searchTerm,
    }),
  })),
  on(actions.loadManagedTeamsFail, (state, { payload: { topic, searchTerm, error } }): Lists => ({
    ...state,
    [topic]: steps.fail(state[topic], { error, owner: searchTerm }),
  })),
  on(SelmoActions.clearAllData, (): Lists => atStart),
);

/** For topics that managers look at by team. */
export const selmoTeamReducers = { teams, managedTeams };

const selectTeamEntities = createSelector(selectSelmoSlice('teams', noTeams), ({ entities }) => entities);
const selectorsOf = (topic: SelmoTeamTopic) => {
  const list = steps.selectors(createSelector(selectSelmoSlice('managedTeams', atStart), (lists) => lists[topic]));
  // The order is that of the ids in the list, not that of the shared records. An id without a
  // record is dropped, since `flatMap` flattens the empty array away.
  const teams = createSelector(list.items, selectTeamEntities, (ids, known) => ids.flatMap((id) => known[id] ?? []));
  return { ...list, teams };
};
export const selectManagedTeams = { timesheets: selectorsOf('timesheets'), schedules: selectorsOf('schedules') };

/** The effect that loads a topic's teams; the newest question counts. */
export function managedTeamsAnswers(
  topic: SelmoTeamTopic,
  ask: (
    rows: { readonly index: number; readonly max: number },
    term: string | null,
  ) => Observable<SelmoPage<SelmoTeam>>,
): Observable<Action> {
  // Injecting here means that the function has to be called in an injection context. Pages count
  // from 1 and rows from 0: were the page size 20, page 1 would ask from index 0 and page 3 from
  // index 40.
  const max = inject(ENVIRONMENT).defaultPageSize;
  // The topic is filtered before `switchMap`, so a load for the other topic can't cancel this one.
  // Errors are caught inside the inner stream; caught outside, the first failure would end the
  // effect's handling of later loads.
  return inject<Actions>(Actions).pipe(
    ofType(actions.loadManagedTeams),
    filter(({ payload }) => payload.topic === topic),
    switchMap(({ payload }) =>
      ask({ index: (payload.page - 1) * max, max }, payload.searchTerm).pipe(
        map((teams) => {
          // A full page counts as a sign that more follow. With a page size of 20, 20 teams give
          // true and 7 give false; when the last page happens to be full, one further load comes
          // back empty and settles it.
          const hasMore = teams.entities.length === max;
          return actions.managedTeamsLoaded({ payload: { ...payload, teams, hasMore } });
        }),
        catchError((error: unknown) => of(actions.loadManagedTeamsFail({ payload: { ...payload, error } }))),
      ),
    ),
  );
}

/** The teams of a topic, for a filter. Made where things can be injected. */
export class SelmoManagedTeamOptions implements OptionsSource {
  private readonly store = inject(Store);
  private readonly selectors: (typeof selectManagedTeams)[SelmoTeamTopic];
  private readonly nextPage: Signal<number>;
  /**
   * Kept between calls, so that `loadMore` and `refreshData` go on with the text searched for
   * last.
   */
  private searchTerm: string | null = null;

  constructor(private readonly topic: SelmoTeamTopic) {
    this.selectors = selectManagedTeams[topic];
    // A signal lets `loadMore` read the current page number at once, without subscribing.
    this.nextPage = this.store.selectSignal(this.selectors.nextPage);
  }

  items(): Observable<readonly FilterValue[]> {
    return this.store
      .select(this.selectors.teams)
      .pipe(map((teams) => teams.map(({ name, locName }) => ({ value: name, label: { value: locName } }))));
  }
  loading(): Observable<boolean> {
    return this.store.select(this.selectors.loading);
  }
  error(): Observable<unknown> {
    return this.store.select(this.selectors.error);
  }
  hasMore(): Observable<boolean> {
    return this.store.select(this.selectors.hasMore);
  }
  loadMore(): void {
    this.load(this.nextPage());
  }
  refreshData(): void {
    this.load(1);
  }
  searchFor(text: string): void {
    // Empty text becomes null, and a changed search begins again at page 1.
    this.searchTerm = text || null;
    this.load(1);
  }

  private load(page: number): void {
    const payload = { topic: this.topic, page, searchTerm: this.searchTerm };
    this.store.dispatch(actions.loadManagedTeams({ payload }));
  }
}
