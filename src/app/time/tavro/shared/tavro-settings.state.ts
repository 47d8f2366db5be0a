/*
 * Keeps three answers about the user's Tavro settings in the store: the user's number, the
 * manager's access and the group linkage. Each has a value, a loading flag and an error, which the
 * load, success and fail actions move along through the reducer. The reducer only records;
 * requests are started by whoever listens to the load actions. The selectors read the same slice,
 * and null in a value means that no answer has been stored.
 */
import { createAction, createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { selectTopicSlice } from '../../shared/time.state';
import { GroupLinkageSettings, TavroManagerAccess } from './tavro-api.constants';

interface Failed {
  readonly error: unknown;
}

/**
 * NgRx joins source and event to the action type, such as '[TAVRO] Load My EmpId', and derives the
 * creator loadMyEmpId from the event. Renaming an event therefore changes both.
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

/** How many requests wait for the manager; answered with the team's time off. */
export const LoadPendingRequestCount = createAction('[TAVRO Team Time Off] Load Pending Request Count');

export interface TavroSettingsState {
  readonly empId: string | number | null;
  readonly empIdLoading: boolean;
  /**
   * Null means that no failure is recorded. The type is unknown because whatever was thrown is
   * stored as it came.
   */
  readonly empIdError: unknown;
  /** What a manager may do in the product; null until it is known. */
  readonly managerAccess: TavroManagerAccess | null;
  readonly managerAccessLoading: boolean;
  readonly managerAccessError: unknown;
  readonly groupLinkageSettings: GroupLinkageSettings | null;
  readonly groupLinkageSettingsLoading: boolean;
  readonly groupLinkageSettingsError: unknown;
}

/**
 * Serves as the reducer's first state, as the state after a clear and as the argument of the slice
 * selector, so all three agree on what empty looks like.
 */
const atStart: TavroSettingsState = {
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
const settings = TavroSettingsActions;

/**
 * Each case copies the state and touches one group of three fields, so the three loads can overlap
 * without disturbing each other. A failure leaves the value alone: settings loaded earlier stay
 * readable next to the new error. Clearing returns the start state itself, which drops values,
 * flags and errors together.
 */
export const tavroSettingsReducer = createReducer(
  atStart,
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
  on(settings.clearAllData, (): TavroSettingsState => atStart),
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
 * Every selector below goes through this one, so the place of the slice in the store is named just
 * here.
 */
const selectSettings = selectTopicSlice('tavro', 'settings', atStart);
export const selectTavroEmpId = createSelector(selectSettings, ({ empId }) => empId);
export { selectTavroEmpId as getTavroMyEmpId };
/** The user has a number in the product, or none will come. */
export const selectTavroEmpIdSettled = createSelector(
  selectSettings,
  ({ empId, empIdError }) => empId !== null || empIdError !== null,
);
export const selectTavroManagerAccess = createSelector(selectSettings, ({ managerAccess }) => managerAccess);
/**
 * A failed load doesn't count as loaded, because the access then stays null unless an earlier
 * answer had set it.
 */
export const selectTavroManagerAccessLoaded = createSelector(selectTavroManagerAccess, (access) => access !== null);
/**
 * Loading again resets this error at once, before the new answer is there.
 */
export const selectTavroGroupLinkageError = createSelector(
  selectSettings,
  ({ groupLinkageSettingsError }) => groupLinkageSettingsError,
);
export const selectTavroGroupLinkageSettings = createSelector(
  selectSettings,
  ({ groupLinkageSettings }) => groupLinkageSettings,
);
