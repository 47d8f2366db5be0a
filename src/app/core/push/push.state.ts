import { Action, createFeature, createReducer, createSelector, on } from '@ngrx/store';
import { StorageSyncMetaReducerConfig } from '../storage-sync/state-paths';
import * as push from './push.actions';
import { PushChannelConfiguration, RegisteredDevice } from './push.model';

export interface PushState {
  readonly registrationToken: string | null;
  /** Null: not known yet. */
  readonly hasNotificationPermissionEnabled: boolean | null;
  /** The system has asked once: from then on only its settings help. */
  readonly hasSeenHardNotificationPermissionAsk: boolean;
  readonly hasSeenInboxNotificationSoftPermissionAsk: boolean;
  /** The facility itself has failed. */
  readonly error: unknown;
  readonly registeredDevice: RegisteredDevice | null;
  /** Under the token and the user of now: before that the gateway has no channels for them. */
  readonly isRegistered: boolean;
  readonly channels: readonly PushChannelConfiguration[];
  readonly channelsLoaded: boolean;
  readonly channelsError: unknown;
  readonly notificationsEnabled: boolean;
  /** Switches whose change is on its way, by channel code, with what the user wants. */
  readonly changing: Readonly<Record<string, boolean>>;
}

/** The key of the master switch among the changing ones. */
export const ALL_NOTIFICATIONS = '';

const ofNobody = {
  registeredDevice: null,
  isRegistered: false,
  channels: [],
  channelsLoaded: false,
  channelsError: null,
  notificationsEnabled: false,
  changing: {},
} as const;

const initialState: PushState = {
  registrationToken: null,
  hasNotificationPermissionEnabled: null,
  hasSeenHardNotificationPermissionAsk: false,
  hasSeenInboxNotificationSoftPermissionAsk: false,
  error: null,
  ...ofNobody,
};

export const pushStorage: StorageSyncMetaReducerConfig = {
  persist: [
    'push.hasSeenHardNotificationPermissionAsk',
    'push.hasSeenInboxNotificationSoftPermissionAsk',
    // the gateway's answer takes its place, where there is a gateway
    'push.notificationsEnabled',
  ],
};

const changes = (state: PushState, code: string, wanted: boolean): PushState => ({
  ...state,
  changing: { ...state.changing, [code]: wanted },
});

function settled(state: PushState, code: string): PushState {
  const { [code]: _, ...changing } = state.changing;
  return { ...state, changing };
}

/** The code may be that of a channel or of one of its finer ones. */
function withChannel(state: PushState, code: string, enabled: boolean): PushState {
  const switched = <T extends { readonly code: string }>(one: T): T => (one.code === code ? { ...one, enabled } : one);
  const channels = state.channels.map((channel) =>
    channel.code === code || channel.subChannels?.some((one) => one.code === code)
      ? { ...switched(channel), subChannels: channel.subChannels?.map(switched) }
      : channel,
  );
  return { ...settled(state, code), channels };
}

const feature = createFeature({
  name: 'push',
  reducer: createReducer<PushState, Action>(
    initialState,
    on(push.PushUserLeft, (state): PushState => ({ ...state, ...ofNobody })),
    on(push.DeviceUnregistered, (state): PushState => ({ ...state, registrationToken: null })),
    on(push.PushFacilityFailed, (state, { payload }): PushState => ({ ...state, error: payload ?? true })),
    on(push.RegistrationTokenReceived, (state, { payload: { registrationToken } }): PushState => ({
      ...state,
      registrationToken,
      error: null,
    })),
    on(push.NotificationPermissionEnabledChanged, (state, { payload }): PushState => ({ ...state, ...payload })),
    on(push.HardNotificationPermissionAskSeen, (state): PushState => ({
      ...state,
      hasSeenHardNotificationPermissionAsk: true,
    })),
    on(push.InboxNotificationSoftPermissionAskSeen, (state): PushState => ({
      ...state,
      hasSeenInboxNotificationSoftPermissionAsk: true,
    })),
    on(push.GetRegisteredDeviceSuccess, (state, { payload: { device } }): PushState => ({
      ...state,
      registeredDevice: device,
      notificationsEnabled: device.notificationsEnabled,
    })),
    // a device that is new to the gateway gets everything; for another language or token the user's choice stays
    on(push.RegisterDeviceSuccess, (state, { payload: { eeid } }): PushState => ({
      ...state,
      isRegistered: true,
      notificationsEnabled:
        state.isRegistered || state.registeredDevice?.eeid === eeid ? state.notificationsEnabled : true,
    })),
    on(push.DeviceIsRegistered, (state): PushState => ({ ...state, isRegistered: true })),
    on(push.GetRegisteredDevice, push.RegisterDevice, push.GetSubscribedChannels, (state): PushState => ({
      ...state,
      channelsError: null,
    })),
    on(push.GetSubscribedChannelsSuccess, (state, { payload }): PushState => ({
      ...state,
      channels: payload.pushChannelConfigurations,
      channelsLoaded: true,
    })),
    on(
      push.GetRegisteredDeviceFail,
      push.RegisterDeviceFail,
      push.GetSubscribedChannelsFail,
      (state, { payload }): PushState => ({
        ...state,
        channelsError: payload ?? true,
      }),
    ),
    on(push.SubscribeToNotifications, (state): PushState => changes(state, ALL_NOTIFICATIONS, true)),
    on(push.UnsubscribeFromNotifications, (state): PushState => changes(state, ALL_NOTIFICATIONS, false)),
    on(push.SubscribeToNotificationsSuccess, (state): PushState => ({
      ...settled(state, ALL_NOTIFICATIONS),
      notificationsEnabled: true,
    })),
    on(push.UnsubscribeFromNotificationsSuccess, (state): PushState => ({
      ...settled(state, ALL_NOTIFICATIONS),
      notificationsEnabled: false,
    })),
    on(
      push.SubscribeToNotificationsFail,
      push.SubscribeToNotificationsSkipped,
      push.UnsubscribeFromNotificationsFail,
      push.UnsubscribeFromNotificationsSkipped,
      (state): PushState => settled(state, ALL_NOTIFICATIONS),
    ),
    on(push.SubscribeToChannel, (state, { payload }): PushState => changes(state, payload.channelCode, true)),
    on(push.UnsubscribeFromChannel, (state, { payload }): PushState => changes(state, payload.channelCode, false)),
    on(push.SubscribeToChannelSuccess, (state, { payload }): PushState =>
      withChannel(state, payload.channelCode, true),
    ),
    on(push.UnsubscribeFromChannelSuccess, (state, { payload }): PushState =>
      withChannel(state, payload.channelCode, false),
    ),
    on(
      push.SubscribeToChannelFail,
      push.SubscribeToChannelSkipped,
      push.UnsubscribeFromChannelFail,
      push.UnsubscribeFromChannelSkipped,
      (state, { payload }): PushState => settled(state, payload.channelCode),
    ),
  ),
});

export const pushFeature = feature;
export const selectGetPushRegistrationToken = feature.selectRegistrationToken;
export const selectGetHasNotificationPermissionEnabled = feature.selectHasNotificationPermissionEnabled;
export const selectGetHasSeenHardNotificationPermissionAsk = feature.selectHasSeenHardNotificationPermissionAsk;
export const selectGetHasSeenInboxNotificationSoftPermissionAsk =
  feature.selectHasSeenInboxNotificationSoftPermissionAsk;
export const selectGetPushNotificationError = feature.selectError;
export const selectGetPushNotificationChannels = feature.selectChannels;

/** The channel that the finer one belongs to. */
export const selectGetRootChannelBySubChannelCode = (code: string) =>
  createSelector(
    feature.selectChannels,
    (channels) => channels.find(({ subChannels }) => subChannels?.some((one) => one.code === code)) ?? null,
  );
