import { Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import {
  EMPTY,
  Observable,
  catchError,
  defer,
  filter,
  merge,
  repeat,
  takeUntil,
  takeWhile,
  throwError,
  timer,
} from 'rxjs';
import { AuthDataService } from '../session/session';

const TEN_SECONDS = 10_000;
const TEN_MINUTES = 600_000;

export interface Poll<T> {
  /** One question to the server. A page that shows its failures turns them into values here. */
  readonly read: () => Observable<T>;
  /** The work that is followed has ended. This answer is given, too. */
  readonly until: (answer: T) => boolean;
  /** From an answer, or a failure, to the next question. */
  readonly pause?: number;
  /** For how long at most; Infinity for what is followed while its page is open. */
  readonly limit?: number;
}

/** The server was still at work when the time was over. */
export class PollLimitError extends Error {}

/** Follows work that a server does in the background: an import, a generation, a synchronisation. */
@Injectable({ providedIn: 'root' })
export class Poller {
  private readonly router = inject(Router);
  private readonly session = inject(AuthDataService);

  /**
   * Gives each answer, the first at once. Ends with the work, with the session, and when another page is opened: whoever
   * comes back begins anew, so begin it behind `navigatedToPage`, or when the work itself begins. A failed read doesn't
   * end it, `limit` does, with a `PollLimitError`.
   */
  follow<T>({ read, until, pause = TEN_SECONDS, limit = TEN_MINUTES }: Poll<T>): Observable<T> {
    return defer(() => {
      const [start, page] = [Date.now(), this.page()];
      const left$ = this.router.events.pipe(filter((event) => event instanceof NavigationEnd && this.page() !== page));
      return defer(read).pipe(
        catchError(() => EMPTY),
        repeat({ delay: () => (Date.now() - start < limit ? timer(pause) : throwError(() => new PollLimitError())) }),
        takeWhile((answer) => !until(answer), true),
        takeUntil(merge(left$, this.session.onLogoutOrTenantCleared())),
      );
    });
  }

  /** Without its query, and without the detail beside it. */
  private page(): string | undefined {
    return this.router.url.split(/[?#(]/)[0];
  }
}
