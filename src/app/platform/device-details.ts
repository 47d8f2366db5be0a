export interface DeviceDetails {
  readonly model: string | null;
  /** "ios" or "android" in the native shell, the browser's name in a browser. */
  readonly platform: string | null;
  readonly version: string | null;
  readonly manufacturer: string | null;
  /** The text with which the web view introduces itself. */
  readonly ua: string;
  /** Stays the same for this installation; null in a browser, which has none to give. */
  readonly uuid: string | null;
  readonly isTablet: boolean;
  readonly touchInput: boolean;
}

export abstract class DeviceInformation {
  /** Never fails: what the device doesn't tell is null. */
  abstract details(): Promise<DeviceDetails>;
}
