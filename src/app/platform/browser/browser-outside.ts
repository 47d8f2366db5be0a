import { NEVER } from 'rxjs';
import { DeviceFiles } from '../documents';
import { DeepLinks, SystemBrowser } from '../system-browser';

export class BrowserWindows extends SystemBrowser {
  readonly closed = NEVER;

  /** Without a connection the browser would put a page of its own in the place of the app. */
  openForReturn(url: string): Promise<void> {
    if (!navigator.onLine) return Promise.reject(new Error('There is no connection.'));
    location.assign(url);
    return Promise.resolve();
  }
  /** The page that was opened took the place of this one. */
  close(): Promise<void> {
    return Promise.resolve();
  }
}

/** The router reads the address with which the page was opened. */
export class BrowserDeepLinks extends DeepLinks {
  readonly opened = NEVER;
}

export class BrowserDownloads extends DeviceFiles {
  save(name: string, content: Blob): Promise<void> {
    const link = document.createElement('a');
    link.href = URL.createObjectURL(content);
    link.download = name;
    link.click();
    // the browser may read the address only after this turn
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
    return Promise.resolve();
  }

  show(name: string, content: Blob): Promise<void> {
    return this.save(name, content);
  }

  /** Downloads are the user's own. */
  forget(): Promise<void> {
    return Promise.resolve();
  }
}
