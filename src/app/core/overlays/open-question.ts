import { Injectable, signal } from '@angular/core';

/** While a choice is asked for over a page, the page waits for the user, not the user for the page. */
@Injectable({ providedIn: 'root' })
export class OpenQuestion {
  readonly isAsked = signal(false);
}
