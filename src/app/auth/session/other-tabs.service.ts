import { Injectable, inject } from '@angular/core';
import { NEVER, Observable, fromEvent, map } from 'rxjs';
import { PageCovers } from '../../core/pages/page-covers';
import { ONE_SECOND } from './session-times';
import { TokenSet } from './token.model';

const NAME = 'orvo.session';

/**
 * The tabs of one browser live on the same stored session, whose refresh token works once. What is said here reaches this
 * app alone and is never stored.
 */
@Injectable({ providedIn: 'root' })
export class OtherTabs {
  private readonly covers = inject(PageCovers);
  private readonly channel = typeof BroadcastChannel === 'function' ? new BroadcastChannel(NAME) : null;

  /** The tokens of a sign-in or a renewal, or null when the user has signed out. */
  readonly news: Observable<TokenSet | null> = this.channel
    ? fromEvent<MessageEvent<TokenSet | null>>(this.channel, 'message').pipe(map(({ data }) => data))
    : NEVER;

  tell(tokens: TokenSet | null): void {
    this.channel?.postMessage(tokens);
  }

  /**
   * Does the work while no other tab does its own. A browser can put a tab to sleep in the middle of its turn: `takeOver`
   * is asked each second, with the time that this one has waited, whether it should go on all the same.
   */
  inTurn<T>(work: Observable<T>, takeOver: (waited: number) => Promise<boolean>): Observable<T> {
    return new Observable((subscriber) => {
      const run = (): Promise<void> =>
        new Promise((endTurn) => {
          clearInterval(timer);
          subscriber.add(endTurn);
          if (!subscriber.closed) work.subscribe(subscriber);
        });
      const waiting = new AbortController();
      let waited = 0;
      const timer = setInterval(() => {
        waited += ONE_SECOND;
        void takeOver(waited).then((isDue) => isDue && waiting.abort());
      }, ONE_SECOND);
      subscriber.add(() => clearInterval(timer));
      if (!('locks' in navigator)) return void run();
      navigator.locks.request(NAME, { signal: waiting.signal }, run).catch(run);
    });
  }

  /** Starts this tab anew, from what another one has stored. The page on the screen may be that of somebody else. */
  join(): void {
    this.covers.letGo();
    location.replace(document.baseURI);
  }
}
