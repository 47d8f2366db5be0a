import { EnvironmentInjector, Injectable, Type, signal } from '@angular/core';

/** What an area does whatever page is open. It comes when the first page stands and somebody is signed in. */
export interface StandingTask {
  /** Who lacks one of them never loads it. */
  readonly featureFlags?: readonly string[];
  /** A host in which the app runs does it by itself. */
  readonly isOfHost?: true;
  /** Gives what starts it. When that fails it is tried again. */
  readonly load: () => Promise<(injector: EnvironmentInjector) => unknown>;
}

/** What can be done without a connection: stands beside the notice that there is none. */
@Injectable({ providedIn: 'root' })
export class OfflineStrip {
  readonly action = signal<Type<unknown> | null>(null);
  /** Whoever is signed in may do it. Without a connection nobody could sign in again for it. */
  readonly isOfUse = signal(false);
  /**
   * While something that was done waits on the device for a server: what to tell whoever is signed out before it was sent,
   * as the key of a text.
   */
  readonly waiting = signal<string | null>(null);
}
