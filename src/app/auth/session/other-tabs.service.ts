import { Injectable } from '@angular/core';
import { NEVER, Observable, fromEvent, map } from 'rxjs';
import { TokenSet } from './token.model';

/**
 * The tabs of one browser start from the same stored session, whose refresh token works once: without a word from the
 * tab that renewed it, the next one would be thrown out. What is said here reaches this app alone and is never stored.
 */
@Injectable({ providedIn: 'root' })
export class OtherTabs {
  private readonly channel = typeof BroadcastChannel === 'function' ? new BroadcastChannel('orvo.session') : null;

  /** New tokens, or null when the user has signed out. */
  readonly news: Observable<TokenSet | null> = this.channel
    ? fromEvent<MessageEvent<TokenSet | null>>(this.channel, 'message').pipe(map(({ data }) => data))
    : NEVER;

  tell(tokens: TokenSet | null): void {
    this.channel?.postMessage(tokens);
  }
}
