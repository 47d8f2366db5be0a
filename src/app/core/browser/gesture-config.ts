import { Injectable } from '@angular/core';

interface RecognizerOptions {
  readonly enable?: boolean;
}

/** What elements with gestures recognise: two fingers everywhere, the rest as `overrides` say. */
@Injectable({ providedIn: 'root' })
export class AppGestureConfig {
  readonly overrides: Readonly<Record<string, RecognizerOptions>> = {};

  /** An element marked with `data-gesture-enable-scroll` still scrolls under one finger. */
  configure(element: HTMLElement): Readonly<Record<string, RecognizerOptions>> {
    if (element.hasAttribute('data-gesture-enable-scroll')) element.style.touchAction = 'pan-x pan-y';
    return { pinch: { enable: true }, ...this.overrides };
  }
}
