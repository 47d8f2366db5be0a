/*
 * Picks the way in which an address opens: through the window service in a browser, in the in-app
 * view inside the native shell, or in the system browser where that view is unavailable or
 * `external` is set. A view that fails to show is logged and doesn't reject `open`.
 */
import { Injectable, inject } from '@angular/core';
import { InAppBrowserView } from '../../platform';
import { runsInNativeShell } from '../../platform/provide-platform';
import { LoggerService } from '../logging/logger.service';
import { OpenUrlOptions, OpenUrlWindowService, runsAsScript } from './open-url-window.service';

export interface UrlOpenerOptions extends OpenUrlOptions {
  /** The view inside the app was closed. */
  readonly onClose?: () => void;
}

/** Opens a web page inside the app where the device can show one, else outside. */
@Injectable({ providedIn: 'root' })
export class UrlOpenerService {
  private readonly view = inject(InAppBrowserView);
  private readonly windows = inject(OpenUrlWindowService);
  private readonly logger = inject(LoggerService);

  get window(): Window {
    return this.windows.window;
  }

  async open(url: string | null | undefined, options: UrlOpenerOptions = {}): Promise<void> {
    if (!url) {
      console.warn('Could not open empty url');
      return;
    }
    if (!runsInNativeShell()) {
      this.windows.open(url, options);
      return;
    }
    const address = options.normalize === false ? url : this.windows.normalizeUrl(url);
    // `external` skips the question to the view, and a check that fails counts as no view.
    const hasView = !options.external && (await this.view.isAvailable().catch(() => false));
    // An address that runs as script never reaches the view: it goes the other way, where `openIn`
    // refuses it with a warning.
    if (!hasView || runsAsScript(address)) {
      this.openInSystemBrowser(address);
      return;
    }
    const bar = getComputedStyle(document.documentElement).getPropertyValue('--orvo_sys_color_brand').trim();
    try {
      await this.view.show(address, { bar: bar || '#005151', controls: '#ffffff' });
      // Reached only after `show` has fulfilled, so an address that opened elsewhere never calls
      // it.
      options.onClose?.();
    } catch (error) {
      this.logger.error('Error showing SFV', { error });
    }
  }

  openInSystemBrowser(url: string): void {
    this.windows.openInSystemBrowser(url);
  }

  openMailTo(address: string): void {
    this.openInSystemBrowser(this.windows.mailLink(address));
  }

  close(): void {
    if (runsInNativeShell()) void this.view.hide();
    else this.windows.close();
  }
}
