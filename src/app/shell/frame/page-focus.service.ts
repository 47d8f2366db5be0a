import { DOCUMENT, Injectable, inject } from '@angular/core';
import { focusOnNewPageTitle } from './entered-page';

/**
 * Where the focus goes when a page has come: to its title, since a screen reader goes on reading there. Who comes back
 * goes on at the row that was opened. A button that is off while its answer is awaited loses the focus, and gets it back.
 */
@Injectable({ providedIn: 'root' })
export class PageFocus {
  /** By page: what was tapped there last. */
  private readonly openers = new WeakMap<Element, HTMLElement>();
  private readonly document = inject(DOCUMENT);
  private readonly pressed = new MutationObserver(([{ target }]) => this.giveBack(target as HTMLElement));

  constructor() {
    this.document.addEventListener('click', (event) => this.remember(event), { capture: true });
  }

  entered(page: HTMLElement, isBack: boolean): void {
    // who has tapped a field while the page was still coming is typing by now
    if (page.contains(this.document.activeElement)) return;
    const opener = isBack ? this.openers.get(page) : undefined;
    // a list that has come anew has other rows
    if (opener?.isConnected && opener.getClientRects().length > 0) opener.focus({ preventScroll: true });
    else focusOnNewPageTitle(page);
  }

  private remember(event: Event): void {
    const path = event.composedPath().filter((place) => place instanceof HTMLElement);
    const opener = path.find(({ tabIndex }) => tabIndex >= 0);
    const page = path.find((place) => place.matches('ion-router-outlet > .ion-page'));
    if (opener && page) this.openers.set(page, opener);
    this.pressed.disconnect();
    // by a key or a screen reader: after a tap there would be a ring where none was
    if (opener && (event as MouseEvent).detail === 0) this.pressed.observe(opener, { attributeFilter: ['disabled'] });
  }

  private giveBack(button: HTMLElement): void {
    const { activeElement, body } = this.document;
    if (!button.matches(':disabled') && (!activeElement || activeElement === body)) button.focus();
  }
}
