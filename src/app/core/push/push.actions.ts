import { createAction, props } from '@ngrx/store';
import { TappedNotification } from '../../platform';
import { PushChannelConfiguration, RegisteredDevice } from './push.model';

const failure = props<{ payload: unknown }>();
const channel = props<{ payload: { readonly channelCode: string } }>();
const channelFailure = props<{ payload: { readonly channelCode: string; readonly error: unknown } }>();

/** Starts the notifications of somebody who is signed in. */
export const InitializePushNotifications = createAction('[Push Notifications] Initialize');
export const PushFacilityFailed = createAction('[Push Notifications] Facility Failed', failure);
export const RegistrationTokenReceived = createAction(
  '[Push Notifications] Registration Token Received',
  props<{ payload: { readonly registrationToken: string } }>(),
);
/** What belongs to the user is forgotten; the device stays known. */
export const PushUserLeft = createAction('[Push Notifications] User Left');
/** Its token is worth nothing any more. */
export const DeviceUnregistered = createAction('[Push Notifications] Device Unregistered');

export const GetRegisteredDevice = createAction('[Push Notifications] Get Registered Device');
export const GetRegisteredDeviceSuccess = createAction(
  '[Push Notifications] Get Registered Device Success',
  props<{ payload: { readonly device: RegisteredDevice } }>(),
);
export const GetRegisteredDeviceFail = createAction('[Push Notifications] Get Registered Device Fail', failure);

/** The gateway knows the device as it is. */
export const DeviceIsRegistered = createAction('[Push Notifications] Device Is Registered');
export const RegisterDevice = createAction('[Push Notifications] Register Device');
export const RegisterDeviceSuccess = createAction(
  '[Push Notifications] Register Device Success',
  props<{ payload: { readonly eeid: string } }>(),
);
export const RegisterDeviceFail = createAction('[Push Notifications] Register Device Fail', failure);

export const UpdateDeviceRegistrationToken = createAction(
  '[Push Notifications] Update Device Registration Token',
  props<{ payload: { readonly oldRegistrationToken: string } }>(),
);
export const UpdateDeviceRegistrationTokenSuccess = createAction(
  '[Push Notifications] Update Device Registration Token Success',
);
export const UpdateDeviceRegistrationTokenFail = createAction(
  '[Push Notifications] Update Device Registration Token Fail',
  failure,
);

export const GetSubscribedChannels = createAction('[Push Notifications] Get Subscribed Channels');
export const GetSubscribedChannelsSuccess = createAction(
  '[Push Notifications] Get Subscribed Channels Success',
  props<{ payload: { readonly pushChannelConfigurations: readonly PushChannelConfiguration[] } }>(),
);
export const GetSubscribedChannelsFail = createAction('[Push Notifications] Get Subscribed Channels Fail', failure);

/** The master switch. While the facility has failed, a change isn't sent: it ends "Skipped". */
export const SubscribeToNotifications = createAction('[Push Notifications] Subscribe');
export const SubscribeToNotificationsSuccess = createAction('[Push Notifications] Subscribe Success');
export const SubscribeToNotificationsFail = createAction('[Push Notifications] Subscribe Fail', failure);
export const SubscribeToNotificationsSkipped = createAction('[Push Notifications] Subscribe Skipped');
export const UnsubscribeFromNotifications = createAction('[Push Notifications] Unsubscribe');
export const UnsubscribeFromNotificationsSuccess = createAction('[Push Notifications] Unsubscribe Success');
export const UnsubscribeFromNotificationsFail = createAction('[Push Notifications] Unsubscribe Fail', failure);
export const UnsubscribeFromNotificationsSkipped = createAction('[Push Notifications] Unsubscribe Skipped');

export const SubscribeToChannel = createAction('[Push Notifications] Subscribe To Channel', channel);
export const SubscribeToChannelSuccess = createAction('[Push Notifications] Subscribe To Channel Success', channel);
export const SubscribeToChannelFail = createAction('[Push Notifications] Subscribe To Channel Fail', channelFailure);
export const SubscribeToChannelSkipped = createAction('[Push Notifications] Subscribe To Channel Skipped', channel);
export const UnsubscribeFromChannel = createAction('[Push Notifications] Unsubscribe From Channel', channel);
export const UnsubscribeFromChannelSuccess = createAction(
  '[Push Notifications] Unsubscribe From Channel Success',
  channel,
);
export const UnsubscribeFromChannelFail = createAction(
  '[Push Notifications] Unsubscribe From Channel Fail',
  channelFailure,
);
export const UnsubscribeFromChannelSkipped = createAction(
  '[Push Notifications] Unsubscribe From Channel Skipped',
  channel,
);

export const PushNotificationTapped = createAction(
  '[Push Notifications] Tapped',
  props<{ payload: TappedNotification }>(),
);

export const NotificationPermissionEnabledChanged = createAction(
  '[Push Notifications] Permission Enabled Changed',
  props<{ payload: { readonly hasNotificationPermissionEnabled: boolean } }>(),
);
export const EnableNotifications = createAction('[Push Notifications] Enable');
export const HardNotificationPermissionAskSeen = createAction('[Push Notifications] Hard Permission Ask Seen');
export const ShowApplicationDetailsNativeSettings = createAction('[Push Notifications] Show Native Settings');
/** For the inbox: somebody who uses it may want to hear of it. */
export const ShowInboxNotificationSoftPermissionAsk = createAction(
  '[Push Notifications] Show Inbox Soft Permission Ask',
);
export const InboxNotificationSoftPermissionAskSeen = createAction(
  '[Push Notifications] Inbox Soft Permission Ask Seen',
);
