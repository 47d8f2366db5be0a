import { combineReducers, createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import { RemoteValue, notLoaded } from '../../../core/lists/remote-value';
import { SelmoActions } from '../context/selmo-context.state';
import { SelmoNamed } from '../foundation/selmo-records';
import { SelmoTimeOffRequestUtils } from '../off/selmo-request-summary';
import { SelmoApprovalRequest, SelmoApproveBody, SelmoTeamFilters, filterKey } from '../off/selmo-time-off.model';
import { selectSelmoSlice } from '../selmo-slices';

interface Failed {
  readonly error: unknown;
}
/** Null: all teams. */
interface TeamSearch {
  readonly searchTerm: string | null;
}
interface Found {
  readonly filters: SelmoTeamFilters;
  readonly page: number;
}
/** Where the inbox keeps the item by which the page was opened. */
export interface SelmoInboxItem {
  readonly selfHref: string | null;
  readonly currentInboxStatus: string | null;
}

export interface SelmoDecision {
  /** The request whose days are decided. */
  readonly id: number;
  readonly dayIds: readonly number[];
  readonly inboxItem: SelmoInboxItem;
}

export const SelmoTeamTimeOffActions = createActionGroup({
  source: 'SELMO Team Time Off',
  events: {
    /** The list has come on the screen. */
    'Open Selmo Team Requests': emptyProps(),
    'Load Selmo Time Off Direct Teams': emptyProps(),
    'Set Selmo Team Request Filters': props<{ payload: Partial<SelmoTeamFilters> }>(),
    'Load Selmo Team Time Off Requests': props<{ payload: Found }>(),
    'Load Selmo Team Time Off Requests Success': props<{
      payload: Found & { readonly requests: readonly SelmoApprovalRequest[]; readonly hasMore: boolean };
    }>(),
    'Load Selmo Team Time Off Requests Fail': props<{ payload: Failed & Pick<Found, 'filters'> }>(),
    'Load Selmo Team Time Off Request By Id': props<{ payload: { readonly id: number } }>(),
    'Load Selmo Team Time Off Request By Id Success': props<{
      payload: { readonly id: number; readonly request: SelmoApprovalRequest | null };
    }>(),
    'Load Selmo Team Time Off Request By Id Fail': props<{ payload: Failed & { readonly id: number } }>(),
    'Load Selmo Time Off Managed Teams': props<{ payload: TeamSearch & { readonly page: number } }>(),
    'Load Selmo Time Off Managed Teams Success': props<{
      payload: TeamSearch & {
        readonly page: number;
        readonly teams: readonly SelmoNamed[];
        readonly hasMore: boolean;
      };
    }>(),
    'Load Selmo Time Off Managed Teams Fail': props<{ payload: Failed & TeamSearch }>(),
    'Approve Selmo Team Time Off Request': props<{
      payload: { readonly id: number; readonly approveRequest: SelmoApproveBody; readonly inboxItem: SelmoInboxItem };
    }>(),
    'Approve Selmo Team Time Off Request Complete': emptyProps(),
  },
});

const { APPROVED, CANCEL_PENDING, CANCEL_REJECTED, PENDING } = SelmoTimeOffRequestUtils.STATUS_TYPES;
/** What a manager sees first: all that waits and all that holds. */
const DEFAULT_STATUS = [PENDING, CANCEL_PENDING, APPROVED, CANCEL_REJECTED].join(',');
const DEFAULT_SORT = SelmoTimeOffRequestUtils.SORT_TYPES.DATE_SUBMITTED;
export const DEFAULT_FILTERS: SelmoTeamFilters = { status: DEFAULT_STATUS, sortBy: DEFAULT_SORT, teamNames: [] };

const actions = SelmoTeamTimeOffActions;
const approvalSteps = new RemoteCollectionSteps<SelmoApprovalRequest>({ selectId: ({ value }) => String(value.id) });
const foundSteps = new RemoteCollectionSteps<number>({ selectId: String });
const teamSteps = new RemoteCollectionSteps<SelmoNamed>({ selectId: ({ name }) => name });

type FoundByKey = Readonly<Record<string, RemoteCollection<number>>>;
interface SelmoTeamTimeOffState {
  /** Null until the first list is asked for. */
  readonly currentFilters: SelmoTeamFilters | null;
  /** The ids that each set of filters has found: who goes back to one sees them at once. */
  readonly found: FoundByKey;
  readonly approvalRequests: RemoteCollection<SelmoApprovalRequest>;
  /** Its owner is the text that is searched for. */
  readonly managedTeams: RemoteCollection<SelmoNamed>;
  /** A decision is on its way. */
  readonly approving: boolean;
}
const atStart: SelmoTeamTimeOffState = {
  currentFilters: null,
  found: {},
  approvalRequests: approvalSteps.initial,
  managedTeams: teamSteps.initial,
  approving: false,
};
const withFound = (
  state: FoundByKey,
  filters: SelmoTeamFilters,
  step: (found: RemoteCollection<number>) => RemoteCollection<number>,
): FoundByKey => {
  const key = filterKey(filters);
  return { ...state, [key]: step(state[key] ?? foundSteps.initial) };
};

export const selmoTeamTimeOffReducer = combineReducers<SelmoTeamTimeOffState>({
  currentFilters: createReducer(
    atStart.currentFilters,
    on(actions.setSelmoTeamRequestFilters, (state, { payload }): SelmoTeamFilters | null => ({
      ...(state ?? DEFAULT_FILTERS),
      ...payload,
    })),
    on(SelmoActions.clearAllData, (): SelmoTeamFilters | null => null),
  ),
  found: createReducer(
    atStart.found,
    on(actions.loadSelmoTeamTimeOffRequests, (state, { payload }): FoundByKey =>
      withFound(state, payload.filters, (found) => foundSteps.start(found)),
    ),
    on(actions.loadSelmoTeamTimeOffRequestsSuccess, (state, { payload }): FoundByKey =>
      withFound(state, payload.filters, (found) =>
        foundSteps.success(found, {
          items: payload.requests.map(({ value }) => value.id),
          page: payload.page,
          hasMore: payload.hasMore,
        }),
      ),
    ),
    on(actions.loadSelmoTeamTimeOffRequestsFail, (state, { payload }): FoundByKey =>
      withFound(state, payload.filters, (found) => foundSteps.fail(found, { error: payload.error })),
    ),
    on(SelmoActions.clearAllData, (): FoundByKey => atStart.found),
  ),
  approvalRequests: createReducer(
    atStart.approvalRequests,
    on(actions.loadSelmoTeamTimeOffRequestsSuccess, (state, { payload }): SelmoTeamTimeOffState['approvalRequests'] =>
      approvalSteps.adapter.setMany([...payload.requests], state),
    ),
    on(actions.loadSelmoTeamTimeOffRequestById, (state, { payload }): SelmoTeamTimeOffState['approvalRequests'] =>
      approvalSteps.startEntry(state, String(payload.id)),
    ),
    on(
      actions.loadSelmoTeamTimeOffRequestByIdSuccess,
      (state, { payload }): SelmoTeamTimeOffState['approvalRequests'] =>
        approvalSteps.entrySuccess(state, String(payload.id), payload.request),
    ),
    on(actions.loadSelmoTeamTimeOffRequestByIdFail, (state, { payload }): SelmoTeamTimeOffState['approvalRequests'] =>
      approvalSteps.entryFail(state, String(payload.id), payload.error),
    ),
    on(SelmoActions.clearAllData, (): SelmoTeamTimeOffState['approvalRequests'] => atStart.approvalRequests),
  ),
  managedTeams: createReducer(
    atStart.managedTeams,
    on(actions.loadSelmoTimeOffManagedTeams, (state, { payload }): SelmoTeamTimeOffState['managedTeams'] =>
      teamSteps.start(state, { owner: payload.searchTerm }),
    ),
    on(actions.loadSelmoTimeOffManagedTeamsSuccess, (state, { payload }): SelmoTeamTimeOffState['managedTeams'] =>
      teamSteps.success(state, { ...payload, items: payload.teams, owner: payload.searchTerm }),
    ),
    on(actions.loadSelmoTimeOffManagedTeamsFail, (state, { payload }): SelmoTeamTimeOffState['managedTeams'] =>
      teamSteps.fail(state, { error: payload.error, owner: payload.searchTerm }),
    ),
    on(SelmoActions.clearAllData, (): SelmoTeamTimeOffState['managedTeams'] => atStart.managedTeams),
  ),
  approving: createReducer(
    false,
    on(actions.approveSelmoTeamTimeOffRequest, (): boolean => true),
    on(actions.approveSelmoTeamTimeOffRequestComplete, (): boolean => false),
  ),
});

const selectTeam = selectSelmoSlice('teamTimeOff', atStart);
export const selectSelmoTeamRequestFilters = createSelector(selectTeam, ({ currentFilters }) => currentFilters);
/** What the filters in force have found so far. */
export const selectSelmoTeamFound = createSelector(
  selectTeam,
  ({ currentFilters, found }) => (currentFilters && found[filterKey(currentFilters)]) || foundSteps.initial,
);
export const selectSelmoTeamRequests = createSelector(
  selectSelmoTeamFound,
  selectTeam,
  ({ ids }, { approvalRequests: { entities } }) => ids.flatMap((id) => entities[id] ?? []),
);
export const selectSelmoApprovalRequestById = ({ id }: { readonly id: number }) =>
  createSelector(selectTeam, ({ approvalRequests: { entities, settled } }) => entryOf(entities[id], settled, id));
export const selectSelmoManagedTeams = teamSteps.selectors(createSelector(selectTeam, (state) => state.managedTeams));
export const selectSelmoApproving = createSelector(selectTeam, ({ approving }) => approving);

/** One entry of a list, as a page of its own shows it. */
function entryOf<T>(value: T | undefined, settled: Readonly<Record<string, unknown>>, id: number): RemoteValue<T> {
  const isSettled = String(id) in settled;
  // loaded without a failure, and still not there: nobody has it
  const error = isSettled ? (settled[id] ?? (value ? null : { status: 404 })) : null;
  return { ...notLoaded, value: value ?? null, loading: !isSettled, error };
}
