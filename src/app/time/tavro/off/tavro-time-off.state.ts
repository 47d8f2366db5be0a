/*
 * Keeps the Tavro time off in the store: balances, pay codes and requests by person, beside one
 * request in detail, the company's schedule settings and the picked pay code. A payload's `empId`
 * decides whose record a reducer changes, and a missing one means oneself. The selectors read the
 * same records back, join them and turn stored hours into rows that count in days or hours. A
 * loaded request reaches two reducers: it fills the detail and also corrects the own list, so that
 * both say the same.
 */
import { combineReducers, createAction, createReducer, createSelector, on, props } from '@ngrx/store';
import { InboxPageItemActionComplete } from '../../../core/changes/inbox-item.actions';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, ofOwner, startValue, takeValue } from '../../../core/lists/remote-value';
import { selectTopicSlice } from '../../shared/time.state';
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

export const RefreshTavroTimeOff = createAction('[TAVRO Time Off] Refresh');
export const RefreshTavroTimeOffComplete = createAction('[TAVRO Time Off] Refresh Complete');
export const LoadTavroBalances = createAction('[TAVRO Time Off] Load Balances');
export const LoadTavroEmployeeBalances = createAction(
  '[TAVRO Time Off] Load Employee Balances',
  props<{ payload: { readonly empId: string } }>(),
);
/**
 * The answer has to carry the `empId` of its load. Without one the reducer files the balances
 * under oneself, even if they were asked for somebody in the team.
 */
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
/**
 * One choice for the whole state, not one per person.
 */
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
  props<{ payload: Whose & { readonly error: unknown; readonly page?: number } }>(),
);
/**
 * The id comes along again in the success and the failure, so that the reducer can hand over with
 * each step whose value it is.
 */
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
/** The name of all changes to one's own requests. */
export const CHANGES_OWN_TIME_OFF = 'own Tavro time off';
export const CancelTavroTimeOffRequest = createAction('[TAVRO Time Off] Cancel Request', props<{ payload: string }>());

/**
 * Kept by pay code, because request rows look up the balance of their pay code through `byId`.
 */
const balanceSteps = new RemoteCollectionSteps<TavroBalance>({ selectId: ({ payCodeId }) => payCodeId });
/**
 * Ids become strings here, as the request actions carry them, so that a loaded request finds its
 * entry in the list.
 */
const requestSteps = new RemoteCollectionSteps<TavroRequest>({ selectId: ({ id }) => String(id) });

/** What is kept of one person: oneself, or somebody in the team. */
interface TavroPersonState {
  readonly balances: RemoteCollection<TavroBalance>;
  readonly payCodes: readonly TavroPayCode[];
  readonly requests: RemoteCollection<TavroRequest>;
}
type People = Readonly<Record<string, TavroPersonState>>;
export interface TavroTimeOffState {
  /** By employee id. Pages stay open below others, and each goes on showing its own person. */
  readonly people: People;
  /**
   * Null until the first choice. The id may name a pay code that no balance row has; the selector
   * for the selected balance then falls back to the first row.
   */
  readonly selectedPayCodeId: string | null;
  readonly requestDetail: RemoteValue<TavroRequest>;
  readonly settings: RemoteValue<TavroCompanyScheduleSettings>;
}
/**
 * Stands among the employee ids as a key of `people`, so no employee id may ever be this word.
 */
const MYSELF = 'myself';
/**
 * Stands in for a person of whom nothing is stored yet, in the reducer as in the selectors. Being
 * one constant object, it gives memoized selectors the same input each time, where a fresh literal
 * would make them compute again.
 */
const nothing: TavroPersonState = { balances: balanceSteps.initial, payCodes: [], requests: requestSteps.initial };
const atStart: TavroTimeOffState = {
  people: {},
  selectedPayCodeId: null,
  requestDetail: notLoaded,
  settings: notLoaded,
};

/**
 * Changes one person's record and leaves the others as the same objects, so their selectors
 * needn't compute again. The step returns only the parts that change. With an empty state and
 * `empId` '7', the result holds '7' with the fields of `nothing`, overlaid by what the step
 * returned. The default id steps in for undefined only.
 */
function withPerson(
  state: People,
  { empId = MYSELF }: Whose,
  step: (person: TavroPersonState) => Partial<TavroPersonState>,
): People {
  // A person's first action finds no record, so the step always gets a complete one to work on.
  const before = state[empId] ?? nothing;
  return { ...state, [empId]: { ...before, ...step(before) } };
}
/** The lists ask for it anew as soon as they are seen. */
const asOfAnotherDay = ({ balances, requests }: TavroPersonState) => ({
  balances: { ...balances, day: null },
  requests: { ...requests, day: null },
});
/**
 * Loads, answers and failures each touch only their own part of a person's record; pay codes are
 * replaced as a whole. A request loaded in detail is merged into one's own list only if it is
 * already there, since adding it would put it outside the loaded pages. After an inbox decision
 * each stored person but oneself loses the `day` of both lists, while the rows stay. With nobody
 * else stored, the reduce hands back the same state and nothing counts as changed.
 */
const people = createReducer(
  atStart.people,
  on(LoadTavroBalances, (state): People =>
    withPerson(state, {}, ({ balances }) => ({ balances: balanceSteps.start(balances) })),
  ),
  on(LoadTavroEmployeeBalances, (state, { payload }): People =>
    withPerson(state, payload, ({ balances }) => ({ balances: balanceSteps.start(balances) })),
  ),
  on(LoadTavroBalancesSuccess, (state, { payload }): People =>
    withPerson(state, payload, ({ balances }) => ({
      balances: balanceSteps.success(balances, { items: payload.balances }),
    })),
  ),
  on(LoadTavroBalancesFail, (state, { payload: { empId, error } }): People =>
    withPerson(state, { empId }, ({ balances }) => ({ balances: balanceSteps.fail(balances, { error }) })),
  ),
  on(LoadTavroPayCodesSuccess, (state, { payload }): People =>
    withPerson(state, payload, () => ({ payCodes: payload.payCodes })),
  ),
  on(LoadTavroTimeOffRequestsPage, (state, { payload }): People =>
    withPerson(state, payload, ({ requests }) => ({ requests: requestSteps.start(requests) })),
  ),
  on(LoadTavroTimeOffRequestsPageSuccess, (state, { payload: { empId, requests: items, page, hasMore } }): People =>
    withPerson(state, { empId }, ({ requests }) => ({
      requests: requestSteps.success(requests, { items, page, hasMore }),
    })),
  ),
  on(LoadTavroTimeOffRequestsPageFail, (state, { payload: { empId, error, page } }): People =>
    withPerson(state, { empId }, ({ requests }) => ({ requests: requestSteps.fail(requests, { error, page }) })),
  ),
  // the list doesn't go on saying what the request's own page has corrected
  on(LoadTavroTimeOffRequestSuccess, (state, { payload: { id, request } }): People =>
    state[MYSELF]?.requests.entities[id]
      ? withPerson(state, {}, ({ requests }) => ({
          requests: requestSteps.adapter.updateOne({ id, changes: request }, requests),
        }))
      : state,
  ),
  // a manager has decided something: it may be about anybody in the team
  on(InboxPageItemActionComplete, (state): People =>
    Object.keys(state)
      .filter((id) => id !== MYSELF)
      .reduce((all, empId) => withPerson(all, { empId }, asOfAnotherDay), state),
  ),
);
/**
 * There is room for one request at a time. Its id goes into each step as the owner, and
 * `selectTavroRequestById` asks with the same id when it reads.
 */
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
/**
 * No owner is passed here, unlike for the request detail: the settings belong to the company and
 * not to a person or a record.
 */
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
/**
 * The keys must be those of `TavroTimeOffState`, as each reducer sees only the part under its own
 * key. No action here sets the picked pay code back to null, so the choice outlasts a new load of
 * the balances.
 */
export const tavroTimeOffReducer = combineReducers<TavroTimeOffState>({
  people,
  requestDetail,
  settings,
  selectedPayCodeId: createReducer(
    atStart.selectedPayCodeId,
    on(SelectTavroPayCode, (_, { payload }): string | null => payload.payCodeId),
  ),
});

/** As rows show it. `quantity` counts in the unit that `unitLbl` names. */
export interface TavroBalanceRow {
  readonly payCodeId: string;
  /**
   * Empty as long as the pay codes aren't loaded, or when none of them has this id.
   */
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
  /**
   * Missing until the pay codes are there, or when none matches the request. Rows must be able to
   * do without it.
   */
  readonly payCodeWithBalance?: TavroPayCode;
  readonly statusDescription: string;
  readonly statusCode: TavroRequest['requestStatusCode'];
}

export const selectTavroTimeOffState = selectTopicSlice('tavro', 'timeOff', atStart);

/**
 * Builds a new set of memoized selectors with each call. Whoever reads a person repeatedly should
 * keep the set, since a new one starts with an empty memory and computes its rows anew.
 */
function personSelectors(empId: string) {
  const person = createSelector(selectTavroTimeOffState, (state) => state.people[empId] ?? nothing);
  const balances = createSelector(person, (state) => state.balances);
  const requests = createSelector(person, (state) => state.requests);
  const payCodes = createSelector(person, (state) => state.payCodes);
  const balanceList = balanceSteps.selectors(balances);
  const requestList = requestSteps.selectors(requests);

  // Joins two loads that may arrive in either order: rows appear with the balances, and their
  // descriptions follow once the pay codes are stored.
  const balanceRows = createSelector(balanceList.items, payCodes, (items, codes): readonly TavroBalanceRow[] =>
    items.map(({ payCodeId, availableBalance, ptoBalancePreference }) => {
      const dayHours = balanceDayHours(ptoBalancePreference);
      // Without day hours the stored hours are shown as they are, so zero never gets into the
      // conversion. With 8 hours to a day, a balance of 16 becomes 2 days; without them it stays
      // 16 hours.
      const quantity = dayHours ? hoursToDaysRounded(availableBalance, dayHours) : availableBalance;
      return {
        payCodeId,
        payCodeDescription: codes.find(({ id }) => id === payCodeId)?.description ?? '',
        quantity,
        unitLbl: unitLabelKey(quantity, !!dayHours),
      };
    }),
  );
  // Needs the balances too, because the choice between days and hours is kept with the balance and
  // not with the request. The rows are therefore computed again when balances arrive after the
  // requests.
  const requestRows = createSelector(
    requestList.items,
    payCodes,
    balanceList.byId,
    (items, codes, byId): readonly TavroRequestRow[] =>
      items.map((request) => {
        // Pay codes are compared with `===`, so a number has to become a string first: 12 would
        // never equal '12'.
        const payCodeId = String(request.payCodeId ?? '');
        // A request may name a pay code without a balance. The preference is then undefined, and
        // `balanceDayHours` decides the unit from that.
        const dayHours = balanceDayHours(byId[payCodeId]?.ptoBalancePreference);
        const quantity = dayHours ? hoursToDaysRounded(request.requestedHours, dayHours) : request.requestedHours;
        return {
          id: String(request.id),
          empId: String(request.empId),
          startDate: request.fromDate,
          endDate: request.toDate,
          quantity,
          unitLbl: unitLabelKey(quantity, !!dayHours),
          payCodeWithBalance: codes.find(({ id }) => id === payCodeId),
          statusDescription: request.requestStatus,
          statusCode: request.requestStatusCode,
        };
      }),
  );
  // Gives out the plain collections beside the rows, since loading, errors and further pages are
  // known only to the collections. `hasMore` goes along with requests alone: balances arrive in
  // one answer, without pages.
  return {
    balances,
    requests,
    payCodes,
    balanceEntities: balanceList.byId,
    balanceRows,
    requestRows,
    nextPage: requestList.nextPage,
    /** As the lists take them. */
    shownBalances: createSelector(balanceRows, balances, (items, { loading, error }) => ({ items, loading, error })),
    shownRequests: createSelector(requestRows, requests, (items, { loading, error, hasMore }) => ({
      items,
      loading,
      error,
      hasMore,
    })),
  };
}
/**
 * Built once, so that all selectors below share one memory. It must stand after
 * `selectTavroTimeOffState`, which `personSelectors` reads as soon as it is called.
 */
const mine = personSelectors(MYSELF);
/** What is known of somebody in the team; of oneself without an id. */
export const tavroTimeOffOf = (empId?: string): typeof mine => (empId ? personSelectors(empId) : mine);

export const selectTavroPayCodes = mine.payCodes;
export const selectTavroBalances = mine.balanceRows;
/**
 * Taken from the collection and not from the rows: an empty list of rows can't tell whether
 * nothing was loaded or nothing exists.
 */
export const selectTavroBalancesLoaded = createSelector(mine.balances, ({ loaded }) => loaded);
export const selectTavroBalancesLoading = createSelector(mine.balances, ({ loading }) => loading);
export const selectTavroBalancesError = createSelector(mine.balances, ({ error }) => error);
export const selectTavroBalanceEntities = mine.balanceEntities;
export const selectTavroRequests = mine.requestRows;
/** The one that the user picked, else the first. */
export const selectTavroSelectedBalance = createSelector(
  selectTavroBalances,
  selectTavroTimeOffState,
  (rows, { selectedPayCodeId }): TavroBalanceRow | undefined =>
    rows.find(({ payCodeId }) => payCodeId === selectedPayCodeId) ?? rows[0],
);

export const selectTavroRequestDetail = createSelector(selectTavroTimeOffState, (state) => state.requestDetail);
/**
 * Each call makes a new selector, so keep one per id. It goes through `ofOwner` because the single
 * detail may hold another request than the one asked for.
 */
export const selectTavroRequestById = (id: string) =>
  createSelector(selectTavroRequestDetail, (detail) => ofOwner(detail, id));
/**
 * The whole remote value, for those who need more than the settings themselves; the next selector
 * gives the bare `value`.
 */
export const selectTavroScheduleSettings = createSelector(selectTavroTimeOffState, (state) => state.settings);
export const selectTavroCompanyScheduleSettings = createSelector(selectTavroScheduleSettings, ({ value }) => value);
/** How the company counts requested time: the same record. */
export { selectTavroCompanyScheduleSettings as selectTavroPolicyRule };
