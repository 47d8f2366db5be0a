import { Injectable } from '@angular/core';
import { NEVER, Observable, fromEvent, map } from 'rxjs';
import { ONE_SECOND } from './session-times';
import { TokenSet } from './token.model';

const NAME = 'orvo.session';
/** A browser can put a tab to sleep in the middle of its turn. */
const LONGEST_WAIT = 20 * ONE_SECOND;

/**
 * The tabs of one browser live on the same stored session, whose refresh token works once. What is said here reaches this
 * app alone and is never stored.
 */
@Injectable({ providedIn: 'root' })
export class OtherTabs {
  private readonly channel = typeof BroadcastChannel === 'function' ? new BroadcastChannel(NAME) : null;

  /** The tokens of a sign-in or a renewal, or null when the user has signed out. */
  readonly news: Observable<TokenSet | null> = this.channel
    ? fromEvent<MessageEvent<TokenSet | null>>(this.channel, 'message').pipe(map(({ data }) => data))
    : NEVER;

  tell(tokens: TokenSet | null): void {
    this.channel?.postMessage(tokens);
  }

  /** Does the work while no other tab does its own. */
  inTurn<T>(work: Observable<T>): Observable<T> {
    return new Observable((subscriber) => {
      const run = (): Promise<void> =>
        new Promise((endTurn) => {
          subscriber.add(endTurn);
          if (!subscriber.closed) work.subscribe(subscriber);
        });
      if (!('locks' in navigator)) return void run();
      const waiting = new AbortController();
      const timer = setTimeout(() => waiting.abort(), LONGEST_WAIT);
      subscriber.add(() => clearTimeout(timer));
      navigator.locks.request(NAME, { signal: waiting.signal }, run).catch(run);
    });
  }

  /** Starts this tab anew, from what another one has stored. */
  join(): void {
    location.reload();
  }
}
