export abstract class InstalledApps {
  /** By the app's address scheme on iOS, by its package id on Android. */
  abstract has(app: string): Promise<boolean>;
}
