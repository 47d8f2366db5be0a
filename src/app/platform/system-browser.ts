import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';

/** Pages outside the app, from which the user comes back. Callers have checked the address. */
export abstract class SystemBrowser {
  /**
   * Shows a page that ends at one of the app's own addresses, as a sign-in does. The native shell gets that address
   * through `DeepLinks`; in a browser this page is left and the app starts anew at the address.
   */
  abstract openForReturn(url: string): Promise<void>;
  /** Closes what `openForReturn` has opened; nothing happens when it is closed already. */
  abstract close(): Promise<void>;
  /** The user has closed the page by hand. */
  abstract readonly closed: Observable<void>;
}

/** The app is opened through one of its own addresses. */
export abstract class DeepLinks {
  /** The address that started the app comes first, for whoever subscribes first. */
  abstract readonly opened: Observable<string>;
}

/**
 * Hands an address to the system, and tells whether that has taken it. Null where a window does so at any time: an iPhone
 * lets a page open one only at a tap, not once a server has given the address.
 */
export const OPEN_OUTSIDE = new InjectionToken<((url: string) => Promise<boolean>) | null>('OPEN_OUTSIDE', {
  providedIn: 'root',
  factory: () => null,
});
