import { Observable } from 'rxjs';

export type ReadySource = 'native' | 'browser';

export interface InstalledVersion {
  readonly version: string;
  readonly build: string;
}

/** The life of the app on the device: when its shell is ready, hides it and brings it back. */
export abstract class AppLifecycle {
  /** Settles once the shell answers; tells which kind of shell it is. */
  abstract ready(): Promise<ReadySource>;
  abstract readonly pause: Observable<void>;
  abstract readonly resume: Observable<void>;
  /** Takes input again, also after something of the device lay over it. */
  abstract readonly active: Observable<void>;
  /** Null in a browser, where nothing is installed. */
  abstract installedVersion(): Promise<InstalledVersion | null>;
  /** Opens this app's page in the settings of the device; false where the shell can't. */
  abstract openSettings(): boolean;
  /** Gives the screen back to the device; the app stays as it is. */
  abstract leave(): Promise<void>;
}
