import { Injectable } from '@angular/core';
import { isRecord } from '../../core/storage-sync/state-paths';
import { ONE_MINUTE, ONE_SECOND } from './session-times';
import { RefreshToken } from './token.model';

const KEY = 'orvo.refreshTokenUses';

/** The identity service takes a replaced refresh token again for ten seconds; the request has to reach it by then. */
const LAST_REPETITION = 8 * ONE_SECOND;
/** A tab that hasn't repeated its own request by then is asleep. */
const OVERDUE = 6 * ONE_SECOND;

interface Uses {
  /** Its end tells the token from others, and is no secret. */
  readonly expireTime: number;
  readonly since: number;
  readonly count: number;
}

/**
 * How often the current refresh token has been sent. Its answer can get lost, so that it may go out twice; a third use
 * looks like a theft and ends the session. All tabs of the browser are counted together, and the runs before a reload.
 */
@Injectable({ providedIn: 'root' })
export class RefreshTokenUses {
  /** For a browser that keeps no data of sites. */
  private last: Uses | null = null;

  /** The token goes out while no request with it is on its way: there is nothing to lose. */
  begin({ expireTime }: RefreshToken): void {
    const known = this.usesOf(expireTime);
    const isRecent = known && Date.now() - known.since < LAST_REPETITION;
    this.keep(isRecent ? { ...known, count: known.count + 1 } : { expireTime, since: Date.now(), count: 1 });
  }

  /** Whether it may go out once more while the answer is missing. Yes is said once. */
  repeat(token: RefreshToken): Promise<boolean> {
    return this.claim(token, ({ count, since }) => count === 1 && Date.now() - since < LAST_REPETITION);
  }

  /** Whether another tab, for which this one has waited so long, has to be taken for asleep. */
  takeOver(token: RefreshToken, waited: number): Promise<boolean> {
    return this.claim(token, ({ count, since }) => {
      const age = Date.now() - since;
      return count === 0 ? waited >= OVERDUE : count === 1 && age >= OVERDUE && age < LAST_REPETITION;
    });
  }

  /** One tab at a time: several may wait for the same one. */
  private claim({ expireTime }: RefreshToken, isFree: (uses: Uses) => boolean): Promise<boolean> {
    const decide = (): boolean => {
      const uses = this.usesOf(expireTime) ?? { expireTime, since: Date.now(), count: 0 };
      const isAllowed = isFree(uses);
      if (isAllowed) this.keep({ ...uses, count: uses.count + 1 });
      return isAllowed;
    };
    return 'locks' in navigator ? navigator.locks.request(KEY, decide) : Promise.resolve(decide());
  }

  /** No request is on its way for longer than a minute. */
  private usesOf(expireTime: number): Uses | null {
    const uses = this.read();
    const age = Date.now() - (uses?.since ?? 0);
    return uses?.expireTime === expireTime && age >= 0 && age < ONE_MINUTE ? uses : null;
  }

  private read(): Uses | null {
    try {
      const stored = JSON.parse(localStorage.getItem(KEY) ?? 'null') as unknown;
      return isRecord(stored) ? (stored as unknown as Uses) : this.last;
    } catch {
      return this.last;
    }
  }

  private keep(uses: Uses): void {
    this.last = uses;
    try {
      localStorage.setItem(KEY, JSON.stringify(uses));
    } catch {
      // this tab remembers it
    }
  }
}
