export abstract class DeviceFiles {
  /** Hands a document to the user: as a download in a browser, through the share sheet on a device. */
  abstract save(name: string, content: Blob): Promise<void>;
}
