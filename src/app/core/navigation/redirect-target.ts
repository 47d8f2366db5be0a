import { DOCUMENT, Injectable, inject } from '@angular/core';
import { RedirectTarget } from './navigation.model';

const KEY = 'orvo.redirectTarget';

/**
 * The page that was asked for while signed out. It is kept with the browser tab: the sign-in leaves the app for the
 * identity service's page and comes back with a new page load.
 */
@Injectable({ providedIn: 'root' })
export class RedirectTargetStore {
  private readonly storage = inject(DOCUMENT).defaultView?.sessionStorage;

  register(target: RedirectTarget): void {
    this.storage?.setItem(KEY, JSON.stringify(target));
  }

  take(): RedirectTarget | undefined {
    const text = this.storage?.getItem(KEY);
    this.drop();
    try {
      return text ? (JSON.parse(text) as RedirectTarget) : undefined;
    } catch {
      return undefined;
    }
  }

  drop(): void {
    this.storage?.removeItem(KEY);
  }
}
