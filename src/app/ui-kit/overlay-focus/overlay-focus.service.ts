import { DOCUMENT, EnvironmentProviders, Injectable, inject, provideAppInitializer } from '@angular/core';

interface FocusRule {
  /** Dispatched on the overlay once it is presented. */
  readonly event: string;
  /** What inside it receives the focus: the first one that says something. */
  readonly selector: string;
}

const RULES: readonly FocusRule[] = [
  { event: 'ionModalDidPresent', selector: 'ion-title, [id^="header-title"], h1, h2' },
  { event: 'ionPopoverDidPresent', selector: 'ion-item, [role=option]' },
];

/** A screen reader starts reading inside the modal or popover that has just opened. */
@Injectable({ providedIn: 'root' })
export class OverlayFocusService {
  private readonly document = inject(DOCUMENT);

  initListeners(rules: readonly FocusRule[]): void {
    for (const { event, selector } of rules) {
      this.document.addEventListener(event, ({ target }) => {
        const elements = [...(target as Element).querySelectorAll<HTMLElement>(selector)];
        const element = elements.find(({ textContent }) => textContent.trim());
        if (!element) return;
        if (element.tabIndex < 0) {
          // nobody can do anything with a title: no ring marks it
          element.tabIndex = -1;
          element.style.outline = 'none';
        }
        element.focus();
        // a modal is called by its title
        const dialog = (target as Element).shadowRoot?.querySelector('[role="dialog"]');
        dialog?.setAttribute('aria-label', element.textContent.trim());
      });
    }
  }
}

export const provideOverlayFocus = (): EnvironmentProviders =>
  provideAppInitializer(() => inject(OverlayFocusService).initListeners(RULES));
