import { Directive, inject } from '@angular/core';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';

/** For the host of markup from outside: `styles.css` keeps it to its place, whatever its own styles say. */
export const KEEPS_TO_ITSELF = { class: 'from-outside' };

/** On markup that a server sent: its links lead out of the app, and none takes the app's place. */
@Directive({ selector: '[pxaOuterLinks]', host: { '(click)': 'followLink($event)', ...KEEPS_TO_ITSELF } })
export class OuterLinksDirective {
  private readonly opener = inject(OpenUrlWindowService);

  protected followLink(event: Event): void {
    const address = (event.target as Element).closest('a')?.getAttribute('href');
    if (typeof address !== 'string') return;
    event.preventDefault();
    this.opener.openOuterLink(address);
  }
}
