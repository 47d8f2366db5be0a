import { combineReducers, createReducer, createSelector, on } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import { SelmoActions, selectSelmoEmployeeLookups } from '../context/selmo-context.state';
import { selectSelmoSlice } from '../selmo-slices';
import { SelmoTeamTimesheetActions as actions } from './selmo-team-timesheets.actions';
import { SelmoTeamFilter, isValidTeamFilter, selmoTeamFilterKey } from './selmo-timesheet.model';
import { selectEmployeeTimesheetEntities } from './selmo-timesheets.state';

const foundSteps = new RemoteCollectionSteps<string>({ selectId: String });
type FoundByKey = Readonly<Record<string, RemoteCollection<string>>>;
const withFound = (
  state: FoundByKey,
  filter: SelmoTeamFilter,
  step: (found: RemoteCollection<string>) => RemoteCollection<string>,
): FoundByKey => {
  const key = selmoTeamFilterKey(filter);
  return { ...state, [key]: step(state[key] ?? foundSteps.initial) };
};

interface SelmoTeamTimesheetsState {
  /** The name of the team outlives the app's end: a manager comes back to the same one. */
  readonly currentFilters: SelmoTeamFilter;
  /** The weeks that each filter has found, by their keys: who goes back to one sees them at once. */
  readonly found: FoundByKey;
}
const atStart: SelmoTeamTimesheetsState = {
  currentFilters: { teamName: null, startDate: null, endDate: null, isAuthorized: null },
  found: {},
};

export const selmoTeamTimesheetsReducer = combineReducers<SelmoTeamTimesheetsState>({
  currentFilters: createReducer(
    atStart.currentFilters,
    on(actions.setSelmoTeamTimesheetsFilters, (state, { payload }): SelmoTeamFilter => ({ ...state, ...payload })),
    on(SelmoActions.clearAllData, (): SelmoTeamFilter => atStart.currentFilters),
  ),
  found: createReducer(
    atStart.found,
    on(actions.loadSelmoTeamTimesheets, (state, { payload }): FoundByKey =>
      withFound(state, payload.filter, (found) => foundSteps.start(found)),
    ),
    on(actions.loadSelmoTeamTimesheetsSuccess, (state, { payload }): FoundByKey =>
      withFound(state, payload.filter, (found) =>
        foundSteps.success(found, {
          items: payload.timesheets.map(({ id }) => id),
          page: payload.page,
          hasMore: payload.hasMore,
        }),
      ),
    ),
    on(actions.loadSelmoTeamTimesheetsFail, (state, { payload }): FoundByKey =>
      withFound(state, payload.filter, (found) => foundSteps.fail(found, { error: payload.error })),
    ),
    on(SelmoActions.clearAllData, (): FoundByKey => atStart.found),
  ),
});

const selectTeamTimesheets = createSelector(
  selectSelmoSlice('timesheets', { teamTimesheets: atStart }),
  ({ teamTimesheets }) => teamTimesheets,
);
export const selectTeamTimesheetsFilters = createSelector(selectTeamTimesheets, ({ currentFilters }) => currentFilters);
/** What the filters in force have found so far. */
export const selectTeamTimesheetsFound = createSelector(
  selectTeamTimesheets,
  ({ currentFilters, found }) => found[selmoTeamFilterKey(currentFilters)] ?? foundSteps.initial,
);
/** Who was asked for by status and has no such day any more is left out. */
export const selectCurrentTeamTimesheets = createSelector(
  selectTeamTimesheetsFilters,
  selectTeamTimesheetsFound,
  selectEmployeeTimesheetEntities,
  selectSelmoEmployeeLookups,
  (filter, { ids }, weeks, lookups) => {
    if (!isValidTeamFilter(filter)) return null;
    return ids
      .flatMap((id) => weeks[id]?.value ?? [])
      .filter(({ workSummaries }) => filter.isAuthorized === null || workSummaries.length > 0)
      .map((week) => ({ ...week, empFullName: lookups[week.empName]?.fullname }));
  },
);
