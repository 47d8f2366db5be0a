import { createAction, createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import type { OfflineData, OfflineUser, UploadResult } from '../../../../embedded/plugin';

export const OFFLINE_PUNCH_FEATURE = 'offlinePunch';

/** A punch that the device keeps until the server has it. */
export interface UnsyncedPunch {
  /** In seconds since 1970. */
  readonly punchTime: number | string;
  /** By the server, for good. */
  readonly isRefused?: boolean;
}
/** Whom the device last knew, and who was signed in to the app then: nobody else may punch in their name. */
export interface LastOfflineUser {
  readonly personId: string;
  readonly signedInAs: string;
}
export interface NewPunch {
  /** Undefined where the user isn't asked. */
  readonly cancelDeduct?: boolean;
  readonly transfer?: string;
}

export const OpenOfflinePunchModal = createAction('[Offline Punch] Open Modal');
export const OfflinePunchModalStarted = createAction('[Offline Punch] Modal Started');
export const OfflinePunchModalDismissed = createAction('[Offline Punch] Modal Dismissed');
export const CreateOfflinePunch = createAction('[Offline Punch] Create', props<{ payload: NewPunch }>());
export const offlinePunchActions = createActionGroup({
  source: 'Offline Punch',
  events: {
    'Set Offline User': props<{ payload: LastOfflineUser }>(),
    'Offline User Set': props<{ payload: { user: OfflineUser; signedInAs: string } }>(),
    'Offline Data Updated': props<{ payload: OfflineData }>(),
    'Clear Offline User': emptyProps(),
    'Create Success': emptyProps(),
    'Create Fail': props<{ payload: { error: unknown } }>(),
    'Load Punches': emptyProps(),
    'Punches Loaded': props<{ payload: readonly UnsyncedPunch[] }>(),
    'Upload Punches': emptyProps(),
    'Nothing To Upload': emptyProps(),
    'Upload Success': props<{ payload: UploadResult }>(),
    'Upload Fail': props<{ payload: { error: unknown } }>(),
  },
});

export interface OfflinePunchState {
  readonly lastLoadedOfflineUser: LastOfflineUser | null;
  readonly offlineUser: OfflineUser | null;
  /** Null until the device has told. */
  readonly punches: readonly UnsyncedPunch[] | null;
  readonly isCreating: boolean;
  readonly createError: unknown;
  readonly isUploading: boolean;
}

const initialState: OfflinePunchState = {
  lastLoadedOfflineUser: null,
  offlineUser: null,
  punches: null,
  isCreating: false,
  createError: null,
  isUploading: false,
};
const actions = offlinePunchActions;

export const offlinePunchReducer = createReducer(
  initialState,
  on(actions.offlineUserSet, (state, { payload: { user, signedInAs } }): OfflinePunchState => ({
    ...state,
    offlineUser: user,
    lastLoadedOfflineUser: { personId: user.personId, signedInAs },
  })),
  on(actions.offlineDataUpdated, (state, { payload: offlineData }): OfflinePunchState =>
    state.offlineUser ? { ...state, offlineUser: { ...state.offlineUser, offlineData } } : state,
  ),
  on(actions.clearOfflineUser, (): OfflinePunchState => initialState),
  on(CreateOfflinePunch, (state): OfflinePunchState => ({ ...state, isCreating: true, createError: null })),
  on(actions.createSuccess, (state): OfflinePunchState => ({ ...state, isCreating: false })),
  on(actions.createFail, (state, { payload }): OfflinePunchState => ({
    ...state,
    isCreating: false,
    createError: payload.error,
  })),
  on(OfflinePunchModalStarted, (state): OfflinePunchState => ({ ...state, createError: null })),
  on(actions.punchesLoaded, (state, { payload: punches }): OfflinePunchState => ({ ...state, punches })),
  on(actions.uploadPunches, (state): OfflinePunchState => ({ ...state, isUploading: true })),
  on(actions.nothingToUpload, actions.uploadSuccess, actions.uploadFail, (state): OfflinePunchState => ({
    ...state,
    isUploading: false,
  })),
);

/** Its scripts come only for users of the workforce application. */
const selectState = (root: object): OfflinePunchState =>
  (root as { readonly [OFFLINE_PUNCH_FEATURE]?: OfflinePunchState })[OFFLINE_PUNCH_FEATURE] ?? initialState;

export const getLastLoadedOfflineUser = createSelector(selectState, (state) => state.lastLoadedOfflineUser);
export const getOfflineUser = createSelector(selectState, ({ offlineUser }) => offlineUser);
export const getUnsyncedOfflinePunches = createSelector(selectState, ({ punches }) => punches);
/** For the server; what it has refused stays for good. */
export const areOfflinePunchesWaiting = createSelector(
  getUnsyncedOfflinePunches,
  (punches) => punches?.some(({ isRefused }) => !isRefused) ?? false,
);
export const getLastUserPunch = createSelector(
  getOfflineUser,
  (user) => user?.offlineData.lastUserPunch?.localTimeFormatted || null,
);
export const isCreateOfflinePunchLoading = createSelector(selectState, ({ isCreating }) => isCreating);
export const getCreateOfflinePunchError = createSelector(selectState, ({ createError }) => createError);
/** While punches are on their way nobody can say which of them the device still keeps. */
export const isOfflinePunchBlocked = createSelector(selectState, ({ isUploading }) => isUploading);
