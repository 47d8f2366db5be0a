import { Injectable, computed, signal } from '@angular/core';
import { Observable, defer, finalize, tap } from 'rxjs';
import { Change } from '../../../core/changes/change';
import { isUnanswered } from '../../../core/http/retry-with-backoff';
import { tellRefusedPunch } from './punch-refusal';

/** In milliseconds. Whoever taps again within it has not begun to work, and ended it at once. */
const REST = 2_000;

interface Punch<Answer> extends Omit<Change<Answer>, 'send' | 'saved' | 'refused' | 'lookAt'> {
  readonly punch$: Observable<Answer>;
  /** Stands in where the server says nothing that a user could read. */
  readonly refused?: string;
}

/** Whether somebody may punch or be transferred now: one rule for all clocks, and for the punches that a device keeps. */
@Injectable({ providedIn: 'root' })
export class PunchGuard {
  private readonly isBusy = signal(false);
  readonly isFree = computed(() => !this.isBusy());

  /** The change that a punch or a transfer is; null while none may be made. */
  changeOf<Answer>({ punch$, refused = 'mobile.punch.error.message', ...more }: Punch<Answer>): Change<Answer> | null {
    if (!this.isFree()) return null;
    return {
      ...more,
      send: () => this.hold(punch$),
      saved: 'mobile.punch.recorded.message',
      refused: tellRefusedPunch(refused),
      lookAt: 'mobile.time.recentActivity',
    };
  }

  /** Nobody may punch while this one is on its way, nor just after it: only one that was refused can be repeated at once. */
  hold<T>(punch$: Observable<T>): Observable<T> {
    return defer(() => {
      let rest = REST;
      this.isBusy.set(true);
      return punch$.pipe(
        tap({
          error: (error: unknown) => {
            if (!isUnanswered(error)) rest = 0;
          },
        }),
        finalize(() => setTimeout(() => this.isBusy.set(false), rest)),
      );
    });
  }
}
