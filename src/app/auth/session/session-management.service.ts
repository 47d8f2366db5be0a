import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { authActions } from './auth.actions';
import { ACTIVITY_PAUSE } from './session-times';
import { SharedActivity } from './shared-activity.service';

/** Signs of life that the app doesn't see itself. */
@Injectable({ providedIn: 'root' })
export class SessionManagementService {
  private readonly store = inject(Store);
  private readonly shared = inject(SharedActivity);
  private last = -Infinity;

  /** Somebody works inside a frame, whose taps and keys never reach this page. */
  iframePageInView(): void {
    const now = Date.now();
    if (document.hidden || Math.abs(now - this.last) < ACTIVITY_PAUSE) return;
    this.last = now;
    this.store.dispatch(authActions.userIsThere({ payload: now }));
    this.shared.tell(now);
  }
}
