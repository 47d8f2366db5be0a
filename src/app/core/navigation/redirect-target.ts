import { DOCUMENT, Injectable, inject } from '@angular/core';
import { RedirectTarget } from './navigation.model';

const KEY = 'orvo.redirectTarget';

/** A browser that keeps no data of sites refuses even to name the storage. */
export function tabStorage({ defaultView }: Document): Storage | undefined {
  try {
    return defaultView?.sessionStorage;
  } catch {
    return undefined;
  }
}

/**
 * The page that was asked for while signed out. It is kept with the browser tab: the sign-in leaves the app for the
 * identity service's page and comes back with a new page load.
 */
@Injectable({ providedIn: 'root' })
export class RedirectTargetStore {
  private readonly storage = tabStorage(inject(DOCUMENT));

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
