import { Injectable, inject } from '@angular/core';
import { runsInNativeShell } from '../../platform/provide-platform';
import { OPEN_OUTSIDE } from '../../platform/system-browser';

export interface OpenUrlOptions {
  /** In a new window instead of the current one. */
  readonly external?: boolean;
  /** Adds "http://" to an address without a scheme; on unless it is exactly false. */
  readonly normalize?: boolean;
}

/** Opens addresses, also ones that the app was given from outside: news, server data, messages. */
@Injectable({ providedIn: 'root' })
export class OpenUrlWindowService {
  private readonly openOutside = inject(OPEN_OUTSIDE);
  /** The web view's own window unless another was set. */
  window: Window = window;

  /** Gives what the window gives; nothing when the address can't be opened. */
  open(
    url: string | null | undefined,
    { external = false, normalize }: OpenUrlOptions = {},
  ): Window | null | undefined {
    if (!url) {
      console.warn('Could not open empty url');
      return undefined;
    }
    return this.openIn(external ? '_blank' : '_self', normalize === false ? url : this.normalizeUrl(url));
  }

  /** "mailto:" and "tel:" links must be opened with `normalize` false, or in the system browser. */
  normalizeUrl(url: string): string {
    // "://" further on belongs to an address inside the query
    return /^(?:[^/?#]+:\/\/|\/)/.test(url) ? url : `http://${url}`;
  }

  /** The native shell hands these addresses to the system. */
  openInSystemBrowser(url: string): Window | null | undefined {
    return this.openIn('_system', url);
  }

  openMailTo(address: string): Window | null | undefined {
    return this.open(this.mailLink(address), { external: true, normalize: false });
  }

  /** A link in a text that was written outside. It never takes the place of the app. */
  openOuterLink(address: string): void {
    if (/^mailto:/i.test(address)) this.openMailTo(address);
    else if (/^[a-z][a-z\d+.-]*:/i.test(address)) this.openInSystemBrowser(address);
    else if (address.startsWith('//')) this.openInSystemBrowser(`https:${address}`);
    // without a scheme it means another page of the web; a path or a mark has no page here
    else if (/^\w/.test(address)) this.openInSystemBrowser(this.normalizeUrl(address));
  }

  mailLink(address: string): string {
    return /^mailto:/i.test(address) ? address : `mailto:${address}`;
  }

  close(): null {
    return null;
  }

  isNativeShell(): boolean {
    return runsInNativeShell();
  }

  private openIn(target: '_blank' | '_self' | '_system', url: string): Window | null | undefined {
    if (runsAsScript(url)) {
      console.warn('Refused to open an address that runs as script');
      return undefined;
    }
    // a page that can reach its opener can put a forged sign-in in the app's place
    const openWindow = () => this.window.open(url, target, target === '_self' ? undefined : 'noopener');
    if (target === '_self' || !this.openOutside) return openWindow();
    void this.openOutside(url).then((isOpen) => isOpen || openWindow());
    return null;
  }
}

/** Browsers skip control characters and blanks when they read the scheme. */
export function runsAsScript(url: string): boolean {
  return /^(?:javascript|data|vbscript):/i.test(url.replace(/[\u0000-\u0020\u007f-\u00a0]/g, ''));
}
