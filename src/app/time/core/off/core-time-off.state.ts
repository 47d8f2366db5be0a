/*
 * Keeps accruals, requests, plans, the chosen plan and the pending count in one timeOff slice, and
 * reads them back through selectors. An action with a planCode changes the list of that plan, one
 * without it the list of all plans, and the other lists stay as they were. A page passes through a
 * load action, which starts its list, and then a success with the items or a fail with the error.
 * Both answers have to carry the planCode of their load, or they would land in another list. A
 * plan without loaded pages reads as an empty list.
 */
import { combineReducers, createAction, createReducer, createSelector, on, props } from '@ngrx/store';
import { groupBy } from '../../../core/lists/group-by';
import { Placed, RemoteCollection, RemoteCollectionSteps, placed } from '../../../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { selectTimeSlice } from '../../shared/time.state';
import {
  CoreAccrual,
  CorePtoPlan,
  CorePtoRequest,
  CorePtoSummary,
  NewCorePtoRequest,
  PlanIdentifier,
  isSamePlan,
  yearOf,
} from './core-time-off.model';

interface OfPlan {
  /** Absent: of all plans. */
  readonly planCode?: string | null;
}

/**
 * Here planCode lies on the action itself, while RefreshAccruals and the page actions wrap it in a
 * payload. The reducers below don't answer to it: a list changes with LoadAccrualsPage and its two
 * answers.
 */
export const LoadAccruals = createAction('[Core:TimeOff Accruals USER] Load Accruals', props<OfPlan>());
export const LoadMoreAccruals = createAction('[Core:TimeOff Accruals USER] Load More Accruals', props<OfPlan>());
export const RefreshAccruals = createAction(
  '[Core:TimeOff Accruals USER] Refresh Accruals',
  props<{ payload: OfPlan }>(),
);
/**
 * Starts the list of its planCode. The page number and size don't change the state yet; they
 * matter once the success brings them back.
 */
export const LoadAccrualsPage = createAction(
  '[Core:TimeOff Accruals API] Load Accruals Page',
  props<{ payload: OfPlan & { readonly pageNumber: number; readonly pageSize: number } }>(),
);
export const LoadAccrualsPageSuccess = createAction(
  '[Core:TimeOff Accruals API] Load Accruals Page Success',
  props<{
    payload: OfPlan & {
      readonly pageNumber: number;
      /**
       * The size that was asked for, not the number of items that came, because the reducer
       * compares the two to find out whether more follows. With a size of 20, 20 items mean that
       * there is more and 13 that there is not. If exactly 40 exist, page 2 still says more, and
       * an empty page 3 ends it.
       */
      readonly pageSize: number;
      readonly items: readonly CoreAccrual[];
    };
  }>(),
);
/**
 * The planCode picks the list that failed. The reducer hands over the whole payload, so the code
 * is passed along with the error.
 */
export const LoadAccrualsPageFail = createAction(
  '[Core:TimeOff Accruals API] Load Accruals Page Fail',
  props<{ payload: OfPlan & { readonly error: unknown } }>(),
);
export const NoActionRequired = createAction(
  '[Core:TimeOff Accruals API] No Action Required',
  props<{ reason: string }>(),
);
/** All that the hub shows. */
export const RefreshCoreTimeOff = createAction('[Core:TimeOff Hub] Refresh');
export const RefreshCoreTimeOffComplete = createAction('[Core:TimeOff Hub] Refresh Complete');
/**
 * Starts the plans as well as LoadCorePtoPlans does, so the list of plans counts as loading while
 * the summary is fetched.
 */
export const LoadCorePtoSummary = createAction(
  '[Core:TimeOff Summary] Load Summary',
  props<{ payload: { readonly noCache: boolean } }>(),
);
/**
 * Doesn't bring the plans to rest: their reducer takes a value from LoadCorePtoPlansSuccess alone,
 * which has to be dispatched too.
 */
export const LoadCorePtoSummarySuccess = createAction(
  '[Core:TimeOff Summary] Load Summary Success',
  props<{ payload: CorePtoSummary }>(),
);
/**
 * Also fails the plans, since LoadCorePtoSummary has started them.
 */
export const LoadCorePtoSummaryFail = createAction(
  '[Core:TimeOff Summary] Load Summary Fail',
  props<{ payload: unknown }>(),
);
export const LoadCorePtoPendingCountSuccess = createAction(
  '[Core:TimeOff Pending Count] Load Core Pto Pending Count Success',
  props<{ payload: number }>(),
);
export const LoadCorePtoPlans = createAction('[Core:TimeOff Plans] Load Core Pto Plans');
export const LoadCorePtoPlansSuccess = createAction(
  '[Core:TimeOff Plans] Load Core Pto Plans Success',
  props<{ payload: readonly CorePtoPlan[] }>(),
);
export const LoadCorePtoPlansFail = createAction(
  '[Core:TimeOff Plans] Load Core Pto Plans Fail',
  props<{ payload: unknown }>(),
);
/**
 * The payload is kept as selectedPlan without a look at the loaded plans; selectCorePtoPlan
 * matches the two when it is read.
 */
export const SelectCorePtoPlan = createAction(
  '[Core:TimeOff Plans] Select Core Pto Plan',
  props<{ payload: PlanIdentifier }>(),
);
export const LoadCorePtoRequests = createAction(
  '[Core:TimeOff Requests API] Load Core Pto Requests',
  props<{ payload: OfPlan & { readonly page: number } }>(),
);
export const LoadCorePtoRequestsSuccess = createAction(
  '[Core:TimeOff Requests API] Load Core Pto Requests Success',
  props<{
    payload: OfPlan & {
      /**
       * Goes both into the places of the items and into the list as its page, so it must be the
       * number of the page that these requests came from.
       */
      readonly page: number;
      readonly requests: readonly CorePtoRequest[];
      /**
       * Told by the sender, whereas for accruals the reducer works it out from the page size.
       */
      readonly hasMore: boolean;
    };
  }>(),
);
export const LoadCorePtoRequestsFail = createAction(
  '[Core:TimeOff Requests API] Load Core Pto Requests Fail',
  props<{ payload: OfPlan & { readonly error: unknown } }>(),
);
export const LoadMoreCorePtoRequests = createAction(
  '[Core:TimeOff Requests API] Load More Core Pto Requests',
  props<{ payload: OfPlan }>(),
);
/**
 * Creating a request doesn't add it to a list here. It shows up once its page is loaded again
 * through LoadCorePtoRequests.
 */
export const CreateCorePtoRequest = createAction(
  '[Core:TimeOff Requests] Create Core Pto Request',
  props<{ request: NewCorePtoRequest }>(),
);
export const CreateCorePtoRequestSuccess = createAction('[Core:TimeOff Requests] Create Core Pto Request Success');
/** Also when the user named no approver. */
export const CreateCorePtoRequestFail = createAction(
  '[Core:TimeOff Requests] Create Core Pto Request Fail',
  props<{ payload: { readonly error: unknown } }>(),
);

/**
 * Each item is stored with the place that placed() gives it from its page, and that place is its
 * id in the collection.
 */
type Accruals = RemoteCollection<Placed<CoreAccrual>>;
type Requests = RemoteCollection<Placed<CorePtoRequest>>;
/** Two companies may pay on the same day into plans of the same code. */
const accrualSteps = new RemoteCollectionSteps<Placed<CoreAccrual>>({ selectId: ({ place }) => place });
/**
 * Requests go by their place too, so no field of a request has to be unique.
 */
const requestSteps = new RemoteCollectionSteps<Placed<CorePtoRequest>>({ selectId: ({ place }) => place });

/** Each filter keeps the pages that were loaded for it: the hub shows those of all plans. */
interface ByPlan<List> {
  readonly all: List;
  /**
   * Gets an entry when the first action for that code arrives; until then listOf answers with the
   * empty list.
   */
  readonly byPlanCode: Readonly<Record<string, List>>;
}
type AccrualHistory = ByPlan<Accruals>;
type RequestHistory = ByPlan<Requests>;
const accrualsAtStart: AccrualHistory = { all: accrualSteps.initial, byPlanCode: {} };
const requestsAtStart: RequestHistory = { all: requestSteps.initial, byPlanCode: {} };

/**
 * Null, undefined and any other falsy code mean all plans. A code without an entry gives the empty
 * list and not the one of all plans, so a filter that was not loaded yet doesn't show foreign
 * items.
 */
const listOf = <List>(lists: ByPlan<List>, planCode: string | null | undefined, empty: List): List =>
  planCode ? (lists.byPlanCode[planCode] ?? empty) : lists.all;
/**
 * Copies just the levels on the way to the changed list. The other lists keep their identity, so
 * selectors built on them needn't compute again.
 */
const withList = <List>(lists: ByPlan<List>, planCode: string | null | undefined, list: List): ByPlan<List> =>
  planCode ? { ...lists, byPlanCode: { ...lists.byPlanCode, [planCode]: list } } : { ...lists, all: list };

const accrualsOf = (history: AccrualHistory, planCode?: string | null): Accruals =>
  listOf(history, planCode, accrualSteps.initial);
/**
 * Reads the list of the plan, changes it and puts it back under the same code. For a code seen for
 * the first time the change begins with the empty list, and the result becomes its first entry.
 */
const changeAccruals = (
  history: AccrualHistory,
  planCode: string | null | undefined,
  change: (accruals: Accruals) => Accruals,
): AccrualHistory => withList(history, planCode, change(accrualsOf(history, planCode)));
const requestsOf = (history: RequestHistory, planCode?: string | null): Requests =>
  listOf(history, planCode, requestSteps.initial);
/**
 * Takes the whole payload and picks planCode out of it, so the reducers can pass on what the
 * action brought.
 */
const changeRequests = (
  history: RequestHistory,
  { planCode }: OfPlan,
  change: (requests: Requests) => Requests,
): RequestHistory => withList(history, planCode, change(requestsOf(history, planCode)));

/**
 * The plans go into loading with either of two actions, and leave it with LoadCorePtoPlansSuccess
 * or with the fail of either one. The chosen plan and the pending count are null until their
 * action comes, so a count of 0 differs from one that is not known yet. Starting a list of
 * requests or accruals works on what is already kept for that filter.
 */
const timeOff = combineReducers({
  accrualHistory: createReducer(
    accrualsAtStart,
    on(LoadAccrualsPage, (state, { payload }): AccrualHistory =>
      changeAccruals(state, payload.planCode, (accruals) => accrualSteps.start(accruals)),
    ),
    on(LoadAccrualsPageSuccess, (state, { payload: { planCode, pageNumber, pageSize, items } }): AccrualHistory =>
      changeAccruals(state, planCode, (accruals) =>
        accrualSteps.success(accruals, {
          items: placed(items, pageNumber),
          page: pageNumber,
          hasMore: items.length === pageSize,
        }),
      ),
    ),
    on(LoadAccrualsPageFail, (state, { payload }): AccrualHistory =>
      changeAccruals(state, payload.planCode, (accruals) => accrualSteps.fail(accruals, payload)),
    ),
  ),
  plans: createReducer(
    notLoaded as RemoteValue<readonly CorePtoPlan[]>,
    on(LoadCorePtoPlans, LoadCorePtoSummary, (state): RemoteValue<readonly CorePtoPlan[]> => startValue(state)),
    on(LoadCorePtoPlansSuccess, (state, { payload }): RemoteValue<readonly CorePtoPlan[]> => takeValue(state, payload)),
    on(LoadCorePtoPlansFail, LoadCorePtoSummaryFail, (state, { payload }): RemoteValue<readonly CorePtoPlan[]> =>
      failValue(state, payload),
    ),
  ),
  selectedPlan: createReducer(
    null as PlanIdentifier | null,
    on(SelectCorePtoPlan, (_, { payload }): PlanIdentifier => payload),
  ),
  pendingCount: createReducer(
    null as number | null,
    on(LoadCorePtoPendingCountSuccess, (_, { payload }): number => payload),
  ),
  requests: createReducer(
    requestsAtStart,
    on(LoadCorePtoRequests, (state, { payload }): RequestHistory =>
      changeRequests(state, payload, (requests) => requestSteps.start(requests)),
    ),
    on(LoadCorePtoRequestsSuccess, (state, { payload }): RequestHistory =>
      changeRequests(state, payload, (requests) =>
        requestSteps.success(requests, {
          items: placed(payload.requests, payload.page),
          page: payload.page,
          hasMore: payload.hasMore,
        }),
      ),
    ),
    on(LoadCorePtoRequestsFail, (state, { payload }): RequestHistory =>
      changeRequests(state, payload, (requests) => requestSteps.fail(requests, { error: payload.error })),
    ),
  ),
});
/**
 * The key timeOff has to agree with the shape that selectCore reads below.
 */
export const coreTimeReducer = combineReducers({ timeOff });

/**
 * With an undefined state, and an action type that no case handles, each reducer returns its
 * initial state. This way the fallback can't drift away from the reducers.
 */
const atStart = timeOff(undefined, { type: 'start' });
const selectCore = selectTimeSlice<{ readonly timeOff: ReturnType<typeof timeOff> }>('core', { timeOff: atStart });
export const selectCoreTimeOffState = createSelector(selectCore, (core) => core.timeOff);
export const getCoreTimeOffAccrualState = createSelector(selectCoreTimeOffState, (state) => state.accrualHistory);
/** What is kept for one filter. */
export const getCoreTimeOffAccruals = (planCode?: string | null) =>
  createSelector(getCoreTimeOffAccrualState, (history) => accrualsOf(history, planCode));
/**
 * Every call builds a new selector with a memory of its own, so keep the selector instead of
 * calling this for each read. The years stand in the order in which groupBy returns them.
 */
export const getCoreTimeOffAccrualsGroupedByYear = (planCode?: string | null) =>
  createSelector(getCoreTimeOffAccruals(planCode), (accruals) =>
    groupBy(accrualSteps.adapter.getSelectors().selectAll(accruals), yearOf).map(([year, items]) => ({ year, items })),
  );

export const selectCorePtoPlans = createSelector(selectCoreTimeOffState, ({ plans }) => plans);
/**
 * Includes plans with userCanView false, because those can be requested as well.
 */
export const selectRequestablePlans = createSelector(selectCorePtoPlans, ({ value }) => value);
/** Those of which the user may know what is left. The others can be asked for all the same. */
export const selectVisibleCorePlans = createSelector(
  selectCorePtoPlans,
  (plans): RemoteValue<readonly CorePtoPlan[]> => ({
    ...plans,
    value: plans.value?.filter(({ userCanView }) => userCanView) ?? null,
  }),
);
/**
 * Looks among the visible plans alone. If B is selected but only A and C are visible, A is taken;
 * the same goes for a selection that is no longer in the list. Undefined when no plan is visible
 * or none has been loaded.
 */
export const selectCorePtoPlan = createSelector(
  selectVisibleCorePlans,
  selectCoreTimeOffState,
  ({ value }, { selectedPlan }) => value?.find((plan) => isSamePlan(plan, selectedPlan)) ?? value?.[0],
);
export const selectCorePtoPendingCount = createSelector(selectCoreTimeOffState, ({ pendingCount }) => pendingCount);
/** Approved ones, of one plan or of all. */
export const coreRequestsOf = (planCode?: string | null) =>
  createSelector(selectCoreTimeOffState, ({ requests }) => requestsOf(requests, planCode));
/**
 * Works on a single list, such as the result of coreRequestsOf, and not on the state of the store.
 */
export const coreRequestItems = requestSteps.adapter.getSelectors().selectAll;
