/** What a file that can't be shown fails by: the device's storage, or no app that can open it. */
export class FileNotShown extends Error {
  constructor(
    readonly reason: 'storage' | 'support',
    message: string,
  ) {
    super(message);
  }
}

export abstract class DeviceFiles {
  /** Hands a document to the user: as a download in a browser, through the share sheet on a device. */
  abstract save(name: string, content: Blob): Promise<void>;
  /** Opens it in whatever app of the device can show it, else fails with `FileNotShown`; a browser downloads it. */
  abstract show(name: string, content: Blob): Promise<void>;
  /** Deletes the copies that were made for other apps. */
  abstract forget(): Promise<void>;
}
