export interface SharedContent {
  readonly title?: string;
  readonly text?: string;
  readonly url?: string;
}

export abstract class ShareSheet {
  abstract canShare(): Promise<boolean>;
  /** False when the user closed the sheet without sharing. */
  abstract share(content: SharedContent): Promise<boolean>;
}

export abstract class DeviceFiles {
  /** Hands a document to the user: as a download in a browser, through the share sheet on a device. */
  abstract save(name: string, content: Blob): Promise<void>;
}
