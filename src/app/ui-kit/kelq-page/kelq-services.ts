import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Observable, of } from 'rxjs';
import { runningInQuillon } from '../../core/session/session';
import { runsInNativeShell } from '../../platform/provide-platform';

/** Where a page of the shared features is drawn: in the app, or inside another web page that has its own header. */
@Injectable({ providedIn: 'root' })
export class kelqRenderStyle {
  private readonly window = inject(DOCUMENT).defaultView;
  private hasWaited = false;

  /** The host application may frame the app as well, but draws no header. */
  readonly isEmbedded$: Observable<boolean> = of(
    !inject(runningInQuillon) && !!this.window && this.window.parent !== this.window,
  );
  readonly isMobileApp$: Observable<boolean> = of(runsInNativeShell());

  hasIeRenderDelayOccurred(): boolean {
    return this.hasWaited;
  }
  ieRenderDelayed(): void {
    this.hasWaited = true;
  }
}

/** Speaks to the web page around the app, if it comes from the same place. */
@Injectable({ providedIn: 'root' })
export class kelqIframe {
  private readonly window = inject(DOCUMENT).defaultView;

  updateParentNavTitle(title: string): void {
    if (!this.window || this.window.parent === this.window) return;
    this.window.parent.postMessage({ type: 'updateParentNavTitle', title }, this.window.location.origin);
  }
}
