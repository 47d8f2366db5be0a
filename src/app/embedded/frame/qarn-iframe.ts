import { BehaviorSubject } from 'rxjs';

export interface QarnIframeConfig {
  readonly src: string;
  readonly targetOrigin: string;
}

/** A frame that the app keeps to speak with the workforce application. Its flags tell how far it is. */
export interface QarnIframe extends QarnIframeConfig {
  readonly iframeId: string;
  readonly element: HTMLIFrameElement;
  /** Whose session lives in it. */
  readonly owner: string;
  /** Null until it has loaded. */
  window: Window | null;
  /** With which it was signed in; null after a failure. */
  idToken: string | null;
  /** When that was, by the device's clock. */
  signedInAt: number;
  readonly isLoggedIn$: BehaviorSubject<boolean>;
  readonly isLoggingInOrOut$: BehaviorSubject<boolean>;
  readonly isInitialized$: BehaviorSubject<boolean>;
  readonly error$: BehaviorSubject<unknown>;
  readonly capabilities: Set<string>;
}

export const isQarnIframeConfigDifferent = (a: QarnIframeConfig, b: QarnIframeConfig): boolean =>
  a.src !== b.src || a.targetOrigin !== b.targetOrigin;

let count = 0;

/** Its page shows nothing: it stands for the session alone. */
export function newQarnIframe(document: Document, { src, targetOrigin }: QarnIframeConfig, owner: string): QarnIframe {
  const element = document.createElement('iframe');
  element.id = `qarn-iframe-${++count}`;
  element.hidden = true;
  element.title = 'Meridane';
  return {
    src,
    targetOrigin,
    owner,
    iframeId: element.id,
    element,
    window: null,
    idToken: null,
    signedInAt: 0,
    isLoggedIn$: new BehaviorSubject(false),
    isLoggingInOrOut$: new BehaviorSubject(false),
    isInitialized$: new BehaviorSubject(false),
    error$: new BehaviorSubject<unknown>(null),
    capabilities: new Set(),
  };
}
