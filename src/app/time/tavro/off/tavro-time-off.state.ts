import { combineReducers, createAction, createReducer, createSelector, on, props } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { selectTimeSlice } from '../../time.state';
import {
  TavroBalance,
  TavroCompanyScheduleSettings,
  TavroPayCode,
  TavroRequest,
  TavroRequestBody,
  balanceDayHours,
  hoursToDaysRounded,
  unitLabelKey,
} from './tavro-time-off.model';

/** Whose rows it is about: a team member's, or one's own when it is missing. */
interface Whose {
  readonly empId?: string;
}

export const LoadTavroBalances = createAction('[TAVRO Time Off] Load Balances');
export const LoadTavroEmployeeBalances = createAction(
  '[TAVRO Time Off] Load Employee Balances',
  props<{ payload: { readonly empId: string } }>(),
);
export const LoadTavroBalancesSuccess = createAction(
  '[TAVRO Time Off] Load Balances Success',
  props<{ payload: Whose & { readonly balances: readonly TavroBalance[] } }>(),
);
export const LoadTavroBalancesFail = createAction(
  '[TAVRO Time Off] Load Balances Fail',
  props<{ payload: Whose & { readonly error: unknown } }>(),
);
export const LoadTavroPayCodesSuccess = createAction(
  '[TAVRO Time Off] Load Pay Codes Success',
  props<{ payload: Whose & { readonly payCodes: readonly TavroPayCode[] } }>(),
);
export const SelectTavroPayCode = createAction(
  '[TAVRO Time Off] Select Pay Code',
  props<{ payload: { readonly payCodeId: string } }>(),
);
export const LoadTavroCompanyScheduleSettings = createAction('[TAVRO Time Off] Load Company Schedule Settings');
export const LoadTavroCompanyScheduleSettingsSuccess = createAction(
  '[TAVRO Time Off] Load Company Schedule Settings Success',
  props<{ payload: TavroCompanyScheduleSettings }>(),
);
export const LoadTavroCompanyScheduleSettingsFail = createAction(
  '[TAVRO Time Off] Load Company Schedule Settings Fail',
  props<{ payload: unknown }>(),
);
export const LoadTavroTimeOffRequestsPage = createAction(
  '[TAVRO Time Off] Load Requests Page',
  props<{ payload: Whose & { readonly page: number } }>(),
);
export const LoadTavroTimeOffRequestsPageSuccess = createAction(
  '[TAVRO Time Off] Load Requests Page Success',
  props<{
    payload: Whose & { readonly page: number; readonly requests: readonly TavroRequest[]; readonly hasMore: boolean };
  }>(),
);
export const LoadTavroTimeOffRequestsPageFail = createAction(
  '[TAVRO Time Off] Load Requests Page Fail',
  props<{ payload: Whose & { readonly error: unknown } }>(),
);
export const LoadTavroTimeOffRequest = createAction(
  '[TAVRO Time Off] Load Request',
  props<{ payload: { readonly id: string } }>(),
);
export const LoadTavroTimeOffRequestSuccess = createAction(
  '[TAVRO Time Off] Load Request Success',
  props<{ payload: { readonly id: string; readonly request: TavroRequest } }>(),
);
export const LoadTavroTimeOffRequestFail = createAction(
  '[TAVRO Time Off] Load Request Fail',
  props<{ payload: { readonly id: string; readonly error: unknown } }>(),
);
/** With an id the request is changed, without one it is a new one. */
export const SubmitTavroTimeOffRequest = createAction(
  '[TAVRO Time Off] Submit Request',
  props<{ payload: { readonly id?: string; readonly body: TavroRequestBody } }>(),
);
export const SubmitTavroTimeOffRequestSuccess = createAction('[TAVRO Time Off] Submit Request Success');
export const SubmitTavroTimeOffRequestFail = createAction(
  '[TAVRO Time Off] Submit Request Fail',
  props<{ payload: { readonly error: unknown } }>(),
);
export const CancelTavroTimeOffRequest = createAction('[TAVRO Time Off] Cancel Request', props<{ payload: string }>());

const balanceSteps = new RemoteCollectionSteps<TavroBalance>({ selectId: ({ payCodeId }) => payCodeId });
const requestSteps = new RemoteCollectionSteps<TavroRequest>({ selectId: ({ id }) => String(id) });

export interface TavroTimeOffState {
  readonly balances: RemoteCollection<TavroBalance>;
  readonly payCodes: readonly TavroPayCode[];
  readonly selectedPayCodeId: string | null;
  readonly requests: RemoteCollection<TavroRequest>;
  readonly requestDetail: RemoteValue<TavroRequest>;
  readonly settings: RemoteValue<TavroCompanyScheduleSettings>;
  readonly submitting: boolean;
}
const atStart: TavroTimeOffState = {
  balances: balanceSteps.initial,
  payCodes: [],
  selectedPayCodeId: null,
  requests: requestSteps.initial,
  requestDetail: notLoaded,
  settings: notLoaded,
  submitting: false,
};
const ownerOf = ({ empId }: Whose) => ({ owner: empId ?? null });

type Balances = TavroTimeOffState['balances'];
type Requests = TavroTimeOffState['requests'];

const balances = createReducer(
  atStart.balances,
  on(LoadTavroBalances, (state): Balances => balanceSteps.start(state)),
  on(LoadTavroEmployeeBalances, (state, { payload }): Balances => balanceSteps.start(state, ownerOf(payload))),
  on(LoadTavroBalancesSuccess, (state, { payload }): Balances =>
    balanceSteps.success(state, { items: payload.balances, ...ownerOf(payload) }),
  ),
  on(LoadTavroBalancesFail, (state, { payload }): Balances =>
    balanceSteps.fail(state, { error: payload.error, ...ownerOf(payload) }),
  ),
);
const requests = createReducer(
  atStart.requests,
  on(LoadTavroTimeOffRequestsPage, (state, { payload }): Requests => requestSteps.start(state, ownerOf(payload))),
  on(LoadTavroTimeOffRequestsPageSuccess, (state, { payload }): Requests =>
    requestSteps.success(state, { ...payload, items: payload.requests, ...ownerOf(payload) }),
  ),
  on(LoadTavroTimeOffRequestsPageFail, (state, { payload }): Requests =>
    requestSteps.fail(state, { error: payload.error, ...ownerOf(payload) }),
  ),
);
const requestDetail = createReducer(
  atStart.requestDetail,
  on(LoadTavroTimeOffRequest, (state, { payload }): TavroTimeOffState['requestDetail'] =>
    startValue(state, payload.id),
  ),
  on(LoadTavroTimeOffRequestSuccess, (state, { payload }): TavroTimeOffState['requestDetail'] =>
    takeValue(state, payload.request, payload.id),
  ),
  on(LoadTavroTimeOffRequestFail, (state, { payload }): TavroTimeOffState['requestDetail'] =>
    failValue(state, payload.error, payload.id),
  ),
);
const settings = createReducer(
  atStart.settings,
  on(LoadTavroCompanyScheduleSettings, (state): TavroTimeOffState['settings'] => startValue(state)),
  on(LoadTavroCompanyScheduleSettingsSuccess, (state, { payload }): TavroTimeOffState['settings'] =>
    takeValue(state, payload),
  ),
  on(LoadTavroCompanyScheduleSettingsFail, (state, { payload }): TavroTimeOffState['settings'] =>
    failValue(state, payload),
  ),
);
export const tavroTimeOffReducer = combineReducers<TavroTimeOffState>({
  balances,
  requests,
  requestDetail,
  settings,
  payCodes: createReducer(
    atStart.payCodes,
    on(LoadTavroPayCodesSuccess, (_, { payload }): readonly TavroPayCode[] => payload.payCodes),
  ),
  selectedPayCodeId: createReducer(
    atStart.selectedPayCodeId,
    on(SelectTavroPayCode, (_, { payload }): string | null => payload.payCodeId),
  ),
  submitting: createReducer(
    false,
    on(SubmitTavroTimeOffRequest, (): boolean => true),
    on(SubmitTavroTimeOffRequestSuccess, SubmitTavroTimeOffRequestFail, (): boolean => false),
  ),
});

/** As rows show it. `quantity` counts in the unit that `unitLbl` names. */
export interface TavroBalanceRow {
  readonly payCodeId: string;
  readonly payCodeDescription: string;
  readonly quantity: number;
  readonly unitLbl: string;
}
export interface TavroRequestRow {
  readonly id: string;
  readonly empId: string;
  readonly startDate: TavroRequest['fromDate'];
  readonly endDate: TavroRequest['toDate'];
  readonly quantity: number;
  readonly unitLbl: string;
  readonly payCodeWithBalance?: TavroPayCode;
  readonly statusDescription: string;
  readonly statusCode: TavroRequest['requestStatusCode'];
}

const selectTavro = selectTimeSlice<{ readonly timeOff?: TavroTimeOffState }>('tavro', {});
export const selectTavroTimeOffState = createSelector(selectTavro, ({ timeOff }) => timeOff ?? atStart);
const balanceList = balanceSteps.selectors(createSelector(selectTavroTimeOffState, (state) => state.balances));
const requestList = requestSteps.selectors(createSelector(selectTavroTimeOffState, (state) => state.requests));

export const selectTavroPayCodes = createSelector(selectTavroTimeOffState, ({ payCodes }) => payCodes);
export const selectTavroBalancesLoading = balanceList.loading;
export const selectTavroBalancesLoaded = balanceList.loaded;
export const selectTavroBalancesError = balanceList.error;
export const selectTavroBalancesKept = createSelector(selectTavroTimeOffState, (state) => state.balances);
export const selectTavroBalanceEntities = balanceList.byId;
export const selectTavroBalances = createSelector(
  balanceList.items,
  selectTavroPayCodes,
  (items, payCodes): readonly TavroBalanceRow[] =>
    items.map(({ payCodeId, availableBalance, ptoBalancePreference }) => {
      const dayHours = balanceDayHours(ptoBalancePreference);
      const quantity = dayHours ? hoursToDaysRounded(availableBalance, dayHours) : availableBalance;
      return {
        payCodeId,
        payCodeDescription: payCodes.find(({ id }) => id === payCodeId)?.description ?? '',
        quantity,
        unitLbl: unitLabelKey(quantity, !!dayHours),
      };
    }),
);
/** The one that the user picked, else the first. */
export const selectTavroSelectedBalance = createSelector(
  selectTavroBalances,
  selectTavroTimeOffState,
  (rows, { selectedPayCodeId }): TavroBalanceRow | undefined =>
    rows.find(({ payCodeId }) => payCodeId === selectedPayCodeId) ?? rows[0],
);

export const selectTavroRequestsLoading = requestList.loading;
export const selectTavroRequestsLoaded = requestList.loaded;
export const selectTavroRequestsError = requestList.error;
export const selectTavroRequestsHasMore = requestList.hasMore;
export const selectTavroRequestsNextPage = requestList.nextPage;
export const selectTavroRequestsKept = createSelector(selectTavroTimeOffState, (state) => state.requests);
export const selectTavroRequests = createSelector(
  requestList.items,
  selectTavroPayCodes,
  balanceList.byId,
  (items, payCodes, byId): readonly TavroRequestRow[] =>
    items.map((request) => {
      const payCodeId = String(request.payCodeId ?? '');
      const dayHours = balanceDayHours(byId[payCodeId]?.ptoBalancePreference);
      const quantity = dayHours ? hoursToDaysRounded(request.requestedHours, dayHours) : request.requestedHours;
      return {
        id: String(request.id),
        empId: String(request.empId),
        startDate: request.fromDate,
        endDate: request.toDate,
        quantity,
        unitLbl: unitLabelKey(quantity, !!dayHours),
        payCodeWithBalance: payCodes.find(({ id }) => id === payCodeId),
        statusDescription: request.requestStatus,
        statusCode: request.requestStatusCode,
      };
    }),
);

export const selectTavroRequestDetail = createSelector(selectTavroTimeOffState, (state) => state.requestDetail);
export const selectTavroRequestDetailRequest = createSelector(selectTavroRequestDetail, ({ value }) => value);
export { selectTavroRequestDetailRequest as selectTavroViewedRequest };
export const selectTavroScheduleSettings = createSelector(selectTavroTimeOffState, (state) => state.settings);
export const selectTavroCompanyScheduleSettings = createSelector(selectTavroScheduleSettings, ({ value }) => value);
/** How the company counts requested time: the same record. */
export { selectTavroCompanyScheduleSettings as selectTavroPolicyRule };
export const selectTavroIsSubmitting = createSelector(selectTavroTimeOffState, ({ submitting }) => submitting);
