import { combineReducers, createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import {
  RemoteValue,
  failEmptied,
  failValue,
  notLoaded,
  startValue,
  takeValue,
} from '../../../core/lists/remote-value';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { SelmoActions } from '../context/selmo-context.state';
import { SelmoValidationResult } from '../foundation/selmo-error-handler';
import { selectSelmoSlice } from '../selmo-slices';
import { SelmoBalances } from './selmo-time-off-api.service';
import {
  SelmoBalance,
  SelmoBalanceForType,
  SelmoReason,
  SelmoRequestBody,
  SelmoTimeOffRequest,
  SelmoTimeOffType,
} from './selmo-time-off.model';

interface Failed {
  readonly error: unknown;
}
/** Pages are counted from 1; the first one replaces the list. */
interface Paged {
  readonly page: number;
}
/** Whose balances: a team member's, or one's own when it is missing. */
interface Whose {
  readonly empName?: string;
}
interface TypeAtDay {
  readonly type: string;
  readonly start: CalendarDay;
}

export const SelmoTimeOffActions = createActionGroup({
  source: 'SELMO Time Off',
  events: {
    'Refresh Selmo Time Off': emptyProps(),
    'Refresh Selmo Time Off Complete': emptyProps(),
    'Load Selmo Balances': props<{ payload: Whose & Paged }>(),
    'Load Selmo Balances Success': props<{ payload: Whose & Paged & SelmoBalances & { readonly hasMore: boolean } }>(),
    'Load Selmo Balances Fail': props<{ payload: Whose & Failed }>(),
    'Load Selmo Balance For Type': props<{ payload: TypeAtDay }>(),
    'Load Selmo Balance For Type Success': props<{ payload: TypeAtDay & { readonly balance: SelmoBalanceForType } }>(),
    'Load Selmo Balance For Type Fail': props<{ payload: TypeAtDay & Failed }>(),
    'Load Selmo Time Off Types': emptyProps(),
    'Load Selmo Time Off Types Success': props<{ payload: readonly SelmoTimeOffType[] }>(),
    'Load Selmo Time Off Types Fail': props<{ payload: Failed }>(),
    'Load Selmo Time Off Reasons': props<{ payload: { readonly typeName: string } }>(),
    'Load Selmo Time Off Reasons Success': props<{
      payload: { readonly typeName: string; readonly reasons: readonly SelmoReason[] };
    }>(),
    'Load Selmo Time Off Reasons Fail': props<{ payload: Failed & { readonly typeName: string } }>(),
    'Load Selmo Requests': props<{ payload: Paged }>(),
    'Load Selmo Requests Success': props<{
      payload: Paged & { readonly requests: readonly SelmoTimeOffRequest[]; readonly hasMore: boolean };
    }>(),
    'Load Selmo Requests Fail': props<{ payload: Failed }>(),
    'Load Selmo Request By Id': props<{ payload: { readonly id: number } }>(),
    'Load Selmo Request By Id Success': props<{
      payload: { readonly id: number; readonly request: SelmoTimeOffRequest | null };
    }>(),
    'Load Selmo Request By Id Fail': props<{ payload: Failed & { readonly id: number } }>(),
    'Create Selmo Time Off Request': props<{ payload: SelmoRequestBody }>(),
    /** The server has said something to it, and taken nothing. */
    'Selmo Time Off Request Create Response': props<{ payload: { readonly response: SelmoValidationResult } }>(),
    'Create Selmo Time Off Request Success': emptyProps(),
    'Create Selmo Time Off Request Fail': props<{ payload: Failed }>(),
    'Cancel Selmo Time Off Request Days': props<{
      payload: { readonly id: number; readonly dayIds: readonly number[] };
    }>(),
    /** However it has ended. */
    'Cancel Selmo Time Off Request Days Complete': props<{ payload: { readonly id: number } }>(),
  },
});

const actions = SelmoTimeOffActions;
/** One kind may be counted in hours and in days. */
export const balanceId = ({ balName, baltypName }: SelmoBalance): string => `${balName} ${baltypName}`;
const balanceSteps = new RemoteCollectionSteps<SelmoBalance>({ selectId: balanceId });
const requestSteps = new RemoteCollectionSteps<SelmoTimeOffRequest>({ selectId: ({ id }) => String(id) });

type ByKey<T> = Readonly<Record<string, RemoteValue<T>>>;
const withKey = <T>(state: ByKey<T>, key: string, step: (value: RemoteValue<T>) => RemoteValue<T>): ByKey<T> => ({
  ...state,
  [key]: step(state[key] ?? notLoaded),
});
const balanceKey = ({ type, start }: TypeAtDay): string => `${start} ${type}`;

interface RequestFormState {
  /** A request, or the cancellation of one, is on its way. */
  readonly submitting: boolean;
  readonly errorSubmit: unknown;
  readonly messages: SelmoValidationResult['messages'];
}
export interface SelmoTimeOffState {
  readonly types: RemoteValue<readonly SelmoTimeOffType[]>;
  readonly reasons: ByKey<readonly SelmoReason[]>;
  readonly balanceMetrics: RemoteCollection<SelmoBalance>;
  readonly balanceMetricsTeam: RemoteCollection<SelmoBalance>;
  readonly isAbleToViewYeBalance: boolean;
  readonly balancesForType: ByKey<SelmoBalanceForType>;
  readonly requests: RemoteCollection<SelmoTimeOffRequest>;
  /** Those that a page has loaded by itself: the list may end before them. */
  readonly requestsById: ByKey<SelmoTimeOffRequest>;
  readonly requestForm: RequestFormState;
}

/** One's own balances stay while those of a team member are looked at. */
const balancesReducer = (isOfTeam: boolean) => {
  type State = RemoteCollection<SelmoBalance>;
  const ifMine = ({ empName }: Whose, state: State, step: (whose: { owner: string | null }) => State): State =>
    !!empName === isOfTeam ? step({ owner: empName ?? null }) : state;
  return createReducer(
    balanceSteps.initial,
    on(actions.loadSelmoBalances, (state, { payload }): State =>
      ifMine(payload, state, (whose) => balanceSteps.start(state, whose)),
    ),
    on(actions.loadSelmoBalancesSuccess, (state, { payload }): State =>
      ifMine(payload, state, (whose) => balanceSteps.success(state, { ...payload, ...whose, items: payload.balances })),
    ),
    on(actions.loadSelmoBalancesFail, (state, { payload }): State =>
      ifMine(payload, state, (whose) => balanceSteps.fail(state, { ...payload, ...whose })),
    ),
    on(SelmoActions.clearAllData, (): State => balanceSteps.initial),
  );
};

const noForm: RequestFormState = { submitting: false, errorSubmit: null, messages: [] };
const atStart: SelmoTimeOffState = {
  types: notLoaded,
  reasons: {},
  balanceMetrics: balanceSteps.initial,
  balanceMetricsTeam: balanceSteps.initial,
  isAbleToViewYeBalance: false,
  balancesForType: {},
  requests: requestSteps.initial,
  requestsById: {},
  requestForm: noForm,
};

export const selmoTimeOffReducer = combineReducers<SelmoTimeOffState>({
  types: createReducer(
    atStart.types,
    on(actions.loadSelmoTimeOffTypes, (state): SelmoTimeOffState['types'] => startValue(state)),
    on(actions.loadSelmoTimeOffTypesSuccess, (state, { payload }): SelmoTimeOffState['types'] =>
      takeValue(state, payload),
    ),
    on(actions.loadSelmoTimeOffTypesFail, (state, { payload }): SelmoTimeOffState['types'] =>
      failValue(state, payload.error),
    ),
    on(SelmoActions.clearAllData, (): SelmoTimeOffState['types'] => notLoaded),
  ),
  reasons: createReducer(
    atStart.reasons,
    on(actions.loadSelmoTimeOffReasons, (state, { payload }): SelmoTimeOffState['reasons'] =>
      withKey(state, payload.typeName, (reasons) => startValue(reasons)),
    ),
    on(actions.loadSelmoTimeOffReasonsSuccess, (state, { payload }): SelmoTimeOffState['reasons'] =>
      withKey(state, payload.typeName, (reasons) => takeValue(reasons, payload.reasons)),
    ),
    on(actions.loadSelmoTimeOffReasonsFail, (state, { payload }): SelmoTimeOffState['reasons'] =>
      withKey(state, payload.typeName, (reasons) => failValue(reasons, payload.error)),
    ),
    on(SelmoActions.clearAllData, (): SelmoTimeOffState['reasons'] => atStart.reasons),
  ),
  balanceMetrics: balancesReducer(false),
  balanceMetricsTeam: balancesReducer(true),
  isAbleToViewYeBalance: createReducer(
    atStart.isAbleToViewYeBalance,
    on(actions.loadSelmoBalancesSuccess, (state, { payload }): boolean =>
      payload.empName ? state : payload.isAbleToViewYeBalance,
    ),
  ),
  balancesForType: createReducer(
    atStart.balancesForType,
    on(actions.loadSelmoBalanceForType, (state, { payload }): SelmoTimeOffState['balancesForType'] =>
      withKey(state, balanceKey(payload), (balance) => startValue(balance)),
    ),
    on(actions.loadSelmoBalanceForTypeSuccess, (state, { payload }): SelmoTimeOffState['balancesForType'] =>
      withKey(state, balanceKey(payload), (balance) => takeValue(balance, payload.balance)),
    ),
    on(actions.loadSelmoBalanceForTypeFail, (state, { payload }): SelmoTimeOffState['balancesForType'] =>
      withKey(state, balanceKey(payload), (balance) => failValue(balance, payload.error)),
    ),
    on(SelmoActions.clearAllData, (): SelmoTimeOffState['balancesForType'] => atStart.balancesForType),
  ),
  requests: createReducer(
    atStart.requests,
    on(actions.loadSelmoRequests, (state): SelmoTimeOffState['requests'] => requestSteps.start(state)),
    on(actions.loadSelmoRequestsSuccess, (state, { payload }): SelmoTimeOffState['requests'] =>
      requestSteps.success(state, { ...payload, items: payload.requests }),
    ),
    on(actions.loadSelmoRequestsFail, (state, { payload }): SelmoTimeOffState['requests'] =>
      requestSteps.fail(state, payload),
    ),
    // the list doesn't go on saying what the request's own page has corrected
    on(actions.loadSelmoRequestByIdSuccess, (state, { payload: { id, request } }): SelmoTimeOffState['requests'] =>
      request ? requestSteps.adapter.updateOne({ id: String(id), changes: request }, state) : state,
    ),
    on(SelmoActions.clearAllData, (): SelmoTimeOffState['requests'] => atStart.requests),
  ),
  requestsById: createReducer(
    atStart.requestsById,
    on(actions.loadSelmoRequestById, (state, { payload }): SelmoTimeOffState['requestsById'] =>
      withKey(state, String(payload.id), (request) => startValue(request)),
    ),
    on(actions.loadSelmoRequestByIdSuccess, (state, { payload: { id, request } }): SelmoTimeOffState['requestsById'] =>
      withKey(state, String(id), (before) =>
        request ? takeValue(before, request) : failEmptied(before, { status: 404 }),
      ),
    ),
    on(actions.loadSelmoRequestByIdFail, (state, { payload }): SelmoTimeOffState['requestsById'] =>
      withKey(state, String(payload.id), (request) => failValue(request, payload.error)),
    ),
    on(SelmoActions.clearAllData, (): SelmoTimeOffState['requestsById'] => atStart.requestsById),
  ),
  requestForm: createReducer(
    noForm,
    on(actions.createSelmoTimeOffRequest, actions.cancelSelmoTimeOffRequestDays, (): RequestFormState => ({
      ...noForm,
      submitting: true,
    })),
    on(actions.selmoTimeOffRequestCreateResponse, (_, { payload }): RequestFormState => ({
      ...noForm,
      messages: payload.response.messages,
    })),
    on(
      actions.createSelmoTimeOffRequestSuccess,
      actions.cancelSelmoTimeOffRequestDaysComplete,
      (): RequestFormState => noForm,
    ),
    on(actions.createSelmoTimeOffRequestFail, (_, { payload }): RequestFormState => ({
      ...noForm,
      errorSubmit: payload.error ?? true,
    })),
  ),
});

export const selectSelmoTimeOff = selectSelmoSlice('timeOff', atStart);
export const selectSelmoTimeOffTypes = createSelector(selectSelmoTimeOff, ({ types }) => types);
export const selectSelmoTimeOffReasons = ({ name }: { readonly name: string }) =>
  createSelector(selectSelmoTimeOff, ({ reasons }) => reasons[name] ?? notLoaded);
export const selectSelmoBalances = balanceSteps.selectors(
  createSelector(selectSelmoTimeOff, ({ balanceMetrics }) => balanceMetrics),
);
export const selectSelmoEmployeeBalances = balanceSteps.selectors(
  createSelector(selectSelmoTimeOff, ({ balanceMetricsTeam }) => balanceMetricsTeam),
);
export const selectSelmoIsAbleToViewYeBalance = createSelector(
  selectSelmoTimeOff,
  ({ isAbleToViewYeBalance }) => isAbleToViewYeBalance,
);
export const selectSelmoBalanceForType = (typeAtDay: TypeAtDay) =>
  createSelector(selectSelmoTimeOff, ({ balancesForType }) => balancesForType[balanceKey(typeAtDay)] ?? notLoaded);
export const selectSelmoRequests = requestSteps.selectors(
  createSelector(selectSelmoTimeOff, ({ requests }) => requests),
);
export const selectSelmoRequestById = ({ id }: { readonly id: number }) =>
  createSelector(selectSelmoTimeOff, ({ requests: { entities }, requestsById }): RemoteValue<SelmoTimeOffRequest> => {
    const own = requestsById[id] ?? { ...notLoaded, loading: true };
    // the list knows it until its own load has ended
    return own.loading && !own.value ? { ...own, value: entities[id] ?? null } : own;
  });
export const selectSelmoRequestForm = createSelector(selectSelmoTimeOff, ({ requestForm }) => requestForm);
