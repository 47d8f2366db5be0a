import { DOCUMENT, EnvironmentProviders, Injectable, inject, provideAppInitializer } from '@angular/core';

interface FocusRule {
  /** What the document tells of an overlay. */
  readonly event: string;
  /** The first one inside the overlay takes the focus. */
  readonly selector: string;
}

/** A screen reader goes on reading where the focus is: inside what has just opened. */
@Injectable({ providedIn: 'root' })
export class OverlayFocusService {
  private readonly document = inject(DOCUMENT);

  initListeners(rules: readonly FocusRule[]): void {
    for (const { event, selector } of rules) {
      this.document.addEventListener(event, ({ target }) => {
        const element = (target as HTMLElement).querySelector<HTMLElement>(selector);
        if (!element) return;
        element.tabIndex = -1;
        element.setAttribute('style', 'outline: none');
        element.focus();
      });
    }
  }
}

const RULES: readonly FocusRule[] = [
  { event: 'ionModalDidPresent', selector: 'ion-title' },
  { event: 'ionPopoverDidPresent', selector: 'ion-item' },
];

export const OverlayFocusModule = {
  forRoot: (): EnvironmentProviders => provideAppInitializer(() => inject(OverlayFocusService).initListeners(RULES)),
};
