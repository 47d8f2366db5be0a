/*
 * Holds the Tavro part of the time feature in the store and joins its branches into one reducer.
 * Actions for the time clock and for the settings run through two reducers defined here, while
 * time off, team time off and timesheets bring their own. Loads follow one pattern: a start action
 * marks the value as loading, then success or fail records the outcome. Selectors start from the
 * tavro slice and narrow down to a branch and then to a field. Reducers stay pure, so requests and
 * the order of punch actions are the business of the dispatching code.
 */
import { combineReducers, createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { selectTimeSlice } from '../../shared/time.state';
import { tavroTimeOffReducer } from '../off/tavro-time-off.state';
import { teamTimeOffReducer } from '../team/tavro-team.state';
import { tavroTeamTimesheetsReducer } from '../timesheets/tavro-team-timesheets.state';
import { tavroTimesheetReducer } from '../timesheets/tavro-timesheet.state';
import {
  GroupLinkageSettings,
  TavroEmployeeSchedule,
  TavroManagerAccess,
  TavroPunch,
  TavroRecord,
  TransferGroup,
} from './tavro-api.constants';
import { isUnanswered } from '../../../core/http/retry-with-backoff';

interface Failed {
  readonly error: unknown;
}

/**
 * Loads come in threes of start, success and fail. Mind the odd one out: the groups end in 'Load
 * Employee Groups Failure', so its creator is loadEmployeeGroupsFailure. The punch actions
 * 'Perform Punch', 'Perform Punch Transfer', 'Perform Punch Success', 'Punch Outside Fence' and
 * 'Invalid Group' have no case in the clock's reducer below; they change nothing in this branch.
 */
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
    'Disable Punch': emptyProps(),
    'Enable Punch': emptyProps(),
    'Perform Punch Success': props<{ payload: { readonly punch: unknown } }>(),
    'Perform Punch Fail': props<{ payload: Failed }>(),
    'Punch Outside Fence': emptyProps(),
    'Invalid Group': emptyProps(),
    'Load Recent Activity': emptyProps(),
    'Load Recent Activity Success': props<{ payload: { readonly recentActivities: readonly TavroPunch[] } }>(),
    'Load Recent Activity Fail': props<{ payload: Failed }>(),
  },
});
/**
 * The source is plain 'TAVRO', so the types read '[TAVRO] Clear All Data' and the like. NgRx
 * matches reducers and effects by this text and not by the creator object, so an action made by
 * another group with the same source and event is handled here as well.
 */
export const TavroSettingsActions = createActionGroup({
  source: 'TAVRO',
  events: {
    'Load My EmpId': props<{ payload: { readonly employeeId: string } }>(),
    'Load My EmpId Success': props<{ payload: { readonly empId: string | number } }>(),
    'Load My EmpId Fail': props<{ payload: Failed }>(),
    'Load Manager Access Settings': emptyProps(),
    'Load Manager Access Settings Success': props<{ payload: { readonly settings: TavroManagerAccess } }>(),
    'Load Manager Access Settings Fail': props<{ payload: Failed }>(),
    'Clear All Data': emptyProps(),
    'Load Group Linkage Settings': emptyProps(),
    'Load Group Linkage Settings Success': props<{ payload: GroupLinkageSettings }>(),
    'Load Group Linkage Settings Fail': props<{ payload: Failed }>(),
  },
});

/**
 * What the time clock shows. Single answers are remote values, which carry value, loading and
 * error together; the punches are a collection, since they are a list with ids.
 */
export interface TavroTimeClockState {
  readonly schedule: RemoteValue<TavroEmployeeSchedule>;
  readonly setupSummary: RemoteValue<TavroRecord>;
  readonly activeEmployee: RemoteValue<TavroRecord>;
  readonly activities: RemoteCollection<TavroPunch>;
  readonly transferGroups: RemoteValue<readonly TransferGroup[]>;
  /** No punch waits for its outcome. */
  readonly isPunchEnabled: boolean;
}
/**
 * Unlike the clock's branch, this one spells out value, loading flag and error as separate fields,
 * so a case that ends a load has to lower the flag itself.
 */
export interface TavroSettingsState {
  /**
   * Null until a lookup succeeds. Test against null and not for truthiness, because the type also
   * admits 0 and an empty text.
   */
  readonly empId: string | number | null;
  readonly empIdLoading: boolean;
  readonly empIdError: unknown;
  /** What a manager may do in the product; null until it is known. */
  readonly managerAccess: TavroManagerAccess | null;
  readonly managerAccessLoading: boolean;
  readonly managerAccessError: unknown;
  /**
   * Replaced as a whole by each success; nothing is merged with the earlier settings.
   */
  readonly groupLinkageSettings: GroupLinkageSettings | null;
  readonly groupLinkageSettingsLoading: boolean;
  readonly groupLinkageSettingsError: unknown;
}
/**
 * Names just the two branches whose state is described here. The combined reducer below holds
 * timeOff, teamTimeOff and timesheets too, which this type leaves out.
 */
export interface TavroState {
  readonly timeClock: TavroTimeClockState;
  readonly settings: TavroSettingsState;
}

/**
 * Ids become text, so a punch with the id 7 is filed under '7'. This must stand above
 * clockAtStart, which reads steps.initial while the module loads.
 */
const steps = new RemoteCollectionSteps<TavroPunch>({ selectId: ({ id }) => String(id) });
/**
 * The activities begin as loading although nothing has been asked yet, so a view doesn't mistake
 * the time before the first answer for an empty list. The other values begin as not loaded, and
 * punching is allowed from the start.
 */
const clockAtStart: TavroTimeClockState = {
  schedule: notLoaded,
  setupSummary: notLoaded,
  activeEmployee: notLoaded,
  activities: { ...steps.initial, loading: true },
  transferGroups: notLoaded,
  isPunchEnabled: true,
};
/**
 * Also what a clear returns to, so a field added to the settings needs its empty value here.
 */
const settingsAtStart: TavroSettingsState = {
  empId: null,
  empIdLoading: false,
  empIdError: null,
  managerAccess: null,
  managerAccessLoading: false,
  managerAccessError: null,
  groupLinkageSettings: null,
  groupLinkageSettingsLoading: false,
  groupLinkageSettingsError: null,
};
const clock = TavroTimeClockActions;
const settings = TavroSettingsActions;

/**
 * The helpers startValue, takeValue and failValue get the value held so far along with the news,
 * so what survives a reload or a failure is decided by them and not in these cases. Whether
 * punching is allowed changes through disablePunch and enablePunch alone: neither success nor
 * failure of a punch gives the button back, so each disable needs an enable after it. A failed
 * punch touches the activities just when the request stayed unanswered; they then return to their
 * loading start, and loadRecentActivity has to be dispatched to fill them.
 */
const timeClock = createReducer(
  clockAtStart,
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
    isUnanswered(payload.error) ? { ...state, activities: clockAtStart.activities } : state,
  ),
  on(clock.disablePunch, (state): TavroTimeClockState => ({ ...state, isPunchEnabled: false })),
  on(clock.enablePunch, (state): TavroTimeClockState => ({ ...state, isPunchEnabled: true })),
);

/**
 * The three loads treat an old error differently. Group linkage drops it when a new load starts,
 * manager access when one succeeds, and the number's error goes with a clear. A view that shows an
 * error should know which of these applies. Values survive a failure in all three, as the fail
 * cases set just the error and the flag.
 */
export const tavroSettingsReducer = createReducer(
  settingsAtStart,
  on(settings.loadMyEmpId, (state): TavroSettingsState => ({ ...state, empIdLoading: true })),
  on(settings.loadMyEmpIdSuccess, (state, { payload }): TavroSettingsState => ({
    ...state,
    empId: payload.empId,
    empIdLoading: false,
  })),
  on(settings.loadMyEmpIdFail, (state, { payload }): TavroSettingsState => ({
    ...state,
    empIdError: payload.error,
    empIdLoading: false,
  })),
  on(settings.loadManagerAccessSettings, (state): TavroSettingsState => ({ ...state, managerAccessLoading: true })),
  on(settings.loadManagerAccessSettingsSuccess, (state, { payload }): TavroSettingsState => ({
    ...state,
    managerAccess: payload.settings,
    managerAccessLoading: false,
    managerAccessError: null,
  })),
  on(settings.loadManagerAccessSettingsFail, (state, { payload }): TavroSettingsState => ({
    ...state,
    managerAccessError: payload.error,
    managerAccessLoading: false,
  })),
  on(settings.clearAllData, (): TavroSettingsState => settingsAtStart),
  on(settings.loadGroupLinkageSettings, (state): TavroSettingsState => ({
    ...state,
    groupLinkageSettingsError: null,
    groupLinkageSettingsLoading: true,
  })),
  on(settings.loadGroupLinkageSettingsSuccess, (state, { payload }): TavroSettingsState => ({
    ...state,
    groupLinkageSettings: payload,
    groupLinkageSettingsLoading: false,
  })),
  on(settings.loadGroupLinkageSettingsFail, (state, { payload }): TavroSettingsState => ({
    ...state,
    groupLinkageSettingsError: payload.error,
    groupLinkageSettingsLoading: false,
  })),
);

/**
 * The keys are the paths that selectors rely on: the employee's timesheet, for instance, lies
 * under timesheets.employee inside this slice. Renaming a key breaks the selectors of that branch
 * without an error in the reducer.
 */
export const tavroReducer = combineReducers({
  timeClock,
  settings: tavroSettingsReducer,
  timeOff: tavroTimeOffReducer,
  teamTimeOff: teamTimeOffReducer,
  timesheets: combineReducers({ employee: tavroTimesheetReducer, team: tavroTeamTimesheetsReducer }),
});

/**
 * Takes the start states of both branches along with the name of the slice. The name 'tavro' must
 * match the key under which the reducer is registered in the time feature.
 */
export const selectTavroState = selectTimeSlice<TavroState>('tavro', {
  timeClock: clockAtStart,
  settings: settingsAtStart,
});
const selectClock = createSelector(selectTavroState, (state) => state.timeClock);
/**
 * Builds the selectors of the list once from the collection's own helper; the four exports for
 * recent activities below are taken from it.
 */
const activities = steps.selectors(createSelector(selectClock, (state) => state.activities));

export const selectTavroEmployeeSchedule = createSelector(selectClock, ({ schedule }) => schedule.value);
export const selectTavroEmployeeScheduleLoading = createSelector(selectClock, ({ schedule }) => schedule.loading);
/**
 * Asks for a value and not for the end of a request, so a load that failed without any earlier
 * value isn't reported as loaded by this comparison.
 */
export const selectTavroEmployeeScheduleLoaded = createSelector(selectClock, ({ schedule }) => schedule.value !== null);
export const selectTavroEmployeeScheduleError = createSelector(selectClock, ({ schedule }) => schedule.error);
export const selectTavroPunchEnabled = createSelector(selectClock, ({ isPunchEnabled }) => isPunchEnabled);
/**
 * The exact opposite of selectTavroPunchEnabled: after disablePunch the flag is false and this
 * yields true. Both read one field, so they can't contradict each other.
 */
export const selectTavroPunchLoading = createSelector(selectClock, ({ isPunchEnabled }) => !isPunchEnabled);
export const selectTavroRecentActivities = activities.items;
export const selectTavroRecentActivitiesLoading = activities.loading;
export const selectTavroRecentActivitiesError = activities.error;
export const selectTavroRecentActivitiesHasMore = activities.hasMore;
/**
 * Hands out the whole remote value, in contrast to the schedule's selectors. Callers read value,
 * loading and error from it themselves.
 */
export const selectTavroTransferGroups = createSelector(selectClock, ({ transferGroups }) => transferGroups);

/**
 * createSelector remembers its last result, so a change in the clock's branch alone doesn't make
 * the selectors below compute again.
 */
const selectSettings = createSelector(selectTavroState, (state) => state.settings);
/**
 * Exported under a second name as well; both names are the same selector and share its memory.
 */
export const selectTavroEmpId = createSelector(selectSettings, ({ empId }) => empId);
export { selectTavroEmpId as getTavroMyEmpId };
/** The user has a number in the product, or none will come. */
export const selectTavroEmpIdSettled = createSelector(
  selectSettings,
  ({ empId, empIdError }) => empId !== null || empIdError !== null,
);
export const selectTavroManagerAccess = createSelector(selectSettings, ({ managerAccess }) => managerAccess);
/**
 * False both before the first answer and after a first load that failed; look at the error in the
 * state to tell these apart.
 */
export const selectTavroManagerAccessLoaded = createSelector(selectTavroManagerAccess, (access) => access !== null);
export const selectTavroGroupLinkageError = createSelector(
  selectSettings,
  ({ groupLinkageSettingsError }) => groupLinkageSettingsError,
);
/**
 * Null before the first success. During a reload the earlier settings are still returned, because
 * the start case leaves them in place.
 */
export const selectTavroGroupLinkageSettings = createSelector(
  selectSettings,
  ({ groupLinkageSettings }) => groupLinkageSettings,
);
