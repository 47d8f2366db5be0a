import { createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { isUnanswered } from '../../../core/http/retry-with-backoff';
import { selectTopicSlice } from '../../shared/time.state';
import { TavroEmployeeSchedule, TavroPunch, TavroRecord, TransferGroup } from '../shared/tavro-api.constants';

interface Failed {
  readonly error: unknown;
}

export const TavroTimeClockActions = createActionGroup({
  source: 'TAVRO Time Clock',
  events: {
    'Load Employee Schedule': emptyProps(),
    'Load Employee Schedule Success': props<{ payload: TavroEmployeeSchedule }>(),
    'Load Employee Schedule Fail': props<{ payload: Failed }>(),
    'Load Employee Setup Summary': emptyProps(),
    'Load Employee Setup Summary Success': props<{ payload: TavroRecord }>(),
    'Load Employee Setup Summary Fail': props<{ payload: Failed }>(),
    'Load Active Employee': emptyProps(),
    'Load Active Employee Success': props<{ payload: TavroRecord }>(),
    'Load Active Employee Fail': props<{ payload: Failed }>(),
    'Load Employee Groups': emptyProps(),
    'Load Employee Groups Success': props<{ payload: readonly TransferGroup[] }>(),
    'Load Employee Groups Failure': props<{ payload: Failed }>(),
    'Perform Punch': emptyProps(),
    'Perform Punch Transfer': props<{ payload: { readonly transferGroups: readonly TransferGroup[] } }>(),
    'Perform Punch Success': props<{ payload: { readonly punch: unknown } }>(),
    'Perform Punch Fail': props<{ payload: Failed }>(),
    'Load Recent Activity': emptyProps(),
    'Load Recent Activity Success': props<{ payload: { readonly recentActivities: readonly TavroPunch[] } }>(),
    'Load Recent Activity Fail': props<{ payload: Failed }>(),
  },
});

export interface TavroTimeClockState {
  readonly schedule: RemoteValue<TavroEmployeeSchedule>;
  readonly setupSummary: RemoteValue<TavroRecord>;
  readonly activeEmployee: RemoteValue<TavroRecord>;
  readonly activities: RemoteCollection<TavroPunch>;
  readonly transferGroups: RemoteValue<readonly TransferGroup[]>;
}

const steps = new RemoteCollectionSteps<TavroPunch>({ selectId: ({ id }) => String(id) });
const atStart: TavroTimeClockState = {
  schedule: notLoaded,
  setupSummary: notLoaded,
  activeEmployee: notLoaded,
  activities: { ...steps.initial, loading: true },
  transferGroups: notLoaded,
};
const clock = TavroTimeClockActions;

export const tavroTimeClockReducer = createReducer(
  atStart,
  on(clock.loadEmployeeSchedule, (state): TavroTimeClockState => ({ ...state, schedule: startValue(state.schedule) })),
  on(clock.loadEmployeeScheduleSuccess, (state, { payload }): TavroTimeClockState => ({
    ...state,
    schedule: takeValue(state.schedule, payload),
  })),
  on(clock.loadEmployeeScheduleFail, (state, { payload }): TavroTimeClockState => ({
    ...state,
    schedule: failValue(state.schedule, payload.error),
  })),
  on(clock.loadEmployeeSetupSummary, (state): TavroTimeClockState => ({
    ...state,
    setupSummary: startValue(state.setupSummary),
  })),
  on(clock.loadEmployeeSetupSummarySuccess, (state, { payload }): TavroTimeClockState => ({
    ...state,
    setupSummary: takeValue(state.setupSummary, payload),
  })),
  on(clock.loadEmployeeSetupSummaryFail, (state, { payload }): TavroTimeClockState => ({
    ...state,
    setupSummary: failValue(state.setupSummary, payload.error),
  })),
  on(clock.loadActiveEmployee, (state): TavroTimeClockState => ({
    ...state,
    activeEmployee: startValue(state.activeEmployee),
  })),
  on(clock.loadActiveEmployeeSuccess, (state, { payload }): TavroTimeClockState => ({
    ...state,
    activeEmployee: takeValue(state.activeEmployee, payload),
  })),
  on(clock.loadActiveEmployeeFail, (state, { payload }): TavroTimeClockState => ({
    ...state,
    activeEmployee: failValue(state.activeEmployee, payload.error),
  })),
  on(clock.loadEmployeeGroups, (state): TavroTimeClockState => ({
    ...state,
    transferGroups: startValue(state.transferGroups),
  })),
  on(clock.loadEmployeeGroupsSuccess, (state, { payload }): TavroTimeClockState => ({
    ...state,
    transferGroups: takeValue(state.transferGroups, payload),
  })),
  on(clock.loadEmployeeGroupsFailure, (state, { payload }): TavroTimeClockState => ({
    ...state,
    transferGroups: failValue(state.transferGroups, payload.error),
  })),
  on(clock.loadRecentActivity, (state): TavroTimeClockState => ({
    ...state,
    activities: steps.start(state.activities),
  })),
  on(clock.loadRecentActivitySuccess, (state, { payload }): TavroTimeClockState => ({
    ...state,
    activities: steps.success(state.activities, { items: payload.recentActivities }),
  })),
  on(clock.loadRecentActivityFail, (state, { payload }): TavroTimeClockState => ({
    ...state,
    activities: steps.fail(state.activities, payload),
  })),
  // an old list would say that a punch without an answer doesn't count
  on(clock.performPunchFail, (state, { payload }): TavroTimeClockState =>
    isUnanswered(payload.error) ? { ...state, activities: atStart.activities } : state,
  ),
);

const selectClock = selectTopicSlice('tavro', 'timeClock', atStart);
const activities = steps.selectors(createSelector(selectClock, (state) => state.activities));

export const selectTavroEmployeeSchedule = createSelector(selectClock, ({ schedule }) => schedule.value);
export const selectTavroEmployeeScheduleLoading = createSelector(selectClock, ({ schedule }) => schedule.loading);
export const selectTavroEmployeeScheduleLoaded = createSelector(selectClock, ({ schedule }) => schedule.value !== null);
export const selectTavroEmployeeScheduleError = createSelector(selectClock, ({ schedule }) => schedule.error);
/** The company lets this employee punch with a device; the same holds for a transfer. */
export const selectTavroPunchEnabled = createSelector(
  selectClock,
  ({ schedule: { value, error } }) => value?.isDevicePunchAllowed === true && !error,
);
export const selectTavroRecentActivities = activities.items;
export const selectTavroRecentActivitiesLoading = activities.loading;
export const selectTavroRecentActivitiesError = activities.error;
export const selectTavroRecentActivitiesHasMore = activities.hasMore;
export const selectTavroTransferGroups = createSelector(selectClock, ({ transferGroups }) => transferGroups);
