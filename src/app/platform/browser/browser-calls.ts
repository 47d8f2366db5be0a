import { InAppBrowserView, ShareSheet, Telephone } from '../calls';

/** A link with "tel:" does what a browser can do. */
export class BrowserTelephone extends Telephone {
  isSupported(): Promise<boolean> {
    return Promise.resolve(false);
  }
  call(): Promise<never> {
    return Promise.reject(new Error('A browser has no telephone.'));
  }
}

export class BrowserShareSheet extends ShareSheet {
  share(): Promise<void> {
    return Promise.resolve();
  }
}

export class NoInAppBrowserView extends InAppBrowserView {
  isAvailable(): Promise<boolean> {
    return Promise.resolve(false);
  }
  show(): Promise<void> {
    return Promise.reject(new Error('There is no view for web pages here.'));
  }
  hide(): Promise<void> {
    return Promise.resolve();
  }
}
