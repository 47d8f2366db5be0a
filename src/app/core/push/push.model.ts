/** One subject of notifications, with its finer subjects. The gateway decides which ones a user has. */
export interface PushChannelConfiguration {
  readonly code: string;
  readonly enabled: boolean;
  readonly subChannels?: readonly PushSubChannel[];
}
export interface PushSubChannel {
  readonly code: string;
  readonly enabled: boolean;
}

/** The device as the gateway knows it. */
export interface RegisteredDevice {
  readonly deviceUuid: string;
  readonly registrationToken: string;
  /** Whose notifications it gets. */
  readonly eeid: string;
  readonly notificationsEnabled: boolean;
}
