export abstract class DeviceFiles {
  /** Hands a document to the user: as a download in a browser, through the share sheet on a device. */
  abstract save(name: string, content: Blob): Promise<void>;
  /** Empties the app's own folder for what can be had again. */
  abstract clearCache(): Promise<void>;
}
