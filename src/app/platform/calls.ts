/** The device's telephone, where it has one that the app may use. */
export abstract class Telephone {
  abstract isSupported(): Promise<boolean>;
  /** The user may choose which app dials. */
  abstract call(number: string): Promise<unknown>;
}

export interface ShareOptions {
  readonly message?: string;
  readonly subject?: string;
  readonly files?: readonly string[];
  readonly url?: string;
}

export abstract class ShareSheet {
  abstract share(options: ShareOptions): Promise<void>;
}

/** The system's own browser inside the app, as iOS has it. */
export abstract class InAppBrowserView {
  abstract isAvailable(): Promise<boolean>;
  /** Settles when the user has closed it. */
  abstract show(url: string, colors: { readonly bar: string; readonly controls: string }): Promise<void>;
  abstract hide(): Promise<void>;
}
