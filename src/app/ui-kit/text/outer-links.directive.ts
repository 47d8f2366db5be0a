import { Directive, inject } from '@angular/core';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';

/** On markup that a server sent: its links lead out of the app, and none takes the app's place. */
@Directive({ selector: '[pxaOuterLinks]', host: { '(click)': 'followLink($event)' } })
export class OuterLinksDirective {
  private readonly opener = inject(OpenUrlWindowService);

  protected followLink(event: Event): void {
    const address = (event.target as Element).closest('a')?.getAttribute('href');
    if (address === undefined || address === null) return;
    event.preventDefault();
    if (/^mailto:/i.test(address)) this.opener.openMailTo(address);
    else if (/^[a-z][a-z\d+.-]*:/i.test(address)) this.opener.openInSystemBrowser(address);
    // without a scheme it is meant for another page of the web; a path or a mark has no page here
    else if (/^\w/.test(address)) this.opener.openInSystemBrowser(this.opener.normalizeUrl(address));
  }
}
