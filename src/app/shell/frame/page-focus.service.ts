import { DOCUMENT, Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { SPLIT_OUTLET, mainPathOf } from '../../core/navigation/detail-pane';
import { focusOnDetail, focusOnNewPageTitle, shownPageIn } from './entered-page';

const REDRAWN_AFTER = 100;

/**
 * Where the focus goes when a page has come: to its title, since a screen reader goes on reading there. Who comes back
 * goes on at the row that was opened. A button that is off while its answer is awaited loses the focus, and gets it back.
 * What was decided beside its list takes its buttons along: the user goes on in the list.
 */
@Injectable({ providedIn: 'root' })
export class PageFocus {
  /** By page: what was tapped there last. */
  private readonly openers = new WeakMap<Element, HTMLElement>();
  /** By a key or a screen reader: after a tap there would be a ring where none was. */
  private isByKey = false;
  private readonly document = inject(DOCUMENT);
  private readonly pressed = new MutationObserver(([{ target }]) => this.giveBack(target as HTMLElement));

  constructor() {
    this.document.addEventListener('click', (event) => this.remember(event), { capture: true });
    this.document.addEventListener('ionModalDidDismiss', () => setTimeout(() => this.backFromModal()));
    const router = inject(Router);
    let before = router.url;
    router.events.subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      const now = event.urlAfterRedirects;
      const isOtherDetail = mainPathOf(now) === mainPathOf(before) && before.includes(`(${SPLIT_OUTLET}:`);
      before = now;
      // the buttons go when the pane is drawn next
      if (isOtherDetail) setTimeout(() => this.isLost() && focusOnDetail(this.document), REDRAWN_AFTER);
    });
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
    this.isByKey = (event as MouseEvent).detail === 0;
    this.watch(opener);
  }

  private watch(button?: HTMLElement): void {
    this.pressed.disconnect();
    if (button && this.isByKey) this.pressed.observe(button, { attributeFilter: ['disabled'] });
  }

  private giveBack(button: HTMLElement): void {
    if (!button.matches(':disabled') && this.isLost()) button.focus();
  }

  /** A modal gives the focus back to what has opened it. That may have gone meanwhile, as a draft does that was sent. */
  private backFromModal(): void {
    const page = shownPageIn(this.document);
    if (!page || this.document.querySelector('ion-alert')) return;
    const beneath = [...this.document.querySelectorAll<HTMLElement>('ion-modal:not(.overlay-hidden)')].at(-1);
    // what has opened it is off while its page loads anew
    if (!beneath) this.watch(this.openers.get(page));
    if (!this.isLost()) return;
    if (beneath) focusOnNewPageTitle(beneath);
    else this.entered(page, true);
  }

  private isLost(): boolean {
    const { activeElement, body } = this.document;
    return !activeElement || activeElement === body;
  }
}
