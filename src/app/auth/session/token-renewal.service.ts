import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  ReplaySubject,
  concat,
  defer,
  filter,
  first,
  ignoreElements,
  of,
  switchMap,
  take,
  takeUntil,
  throwIfEmpty,
  timeout,
  timer,
} from 'rxjs';
import { storageSyncActions } from '../../core/app-state';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { StateStorage } from '../../core/storage-sync/state-storage';
import { authActions } from './auth.actions';
import { selectIsLoggedIn, selectTokens } from './auth.selectors';
import { OtherTabs } from './other-tabs.service';
import { RefreshTokenUses } from './refresh-token-uses';
import { ONE_MINUTE, ONE_SECOND } from './session-times';
import { TokenSet, isTokenExpired, restoredTokens, signInTimeOf } from './token.model';
import { TokenService, isRefreshRefused } from './token.service';

/** After which a renewal's answer counts as lost. */
export const REPETITION = 4 * ONE_SECOND;
/** Where a server refuses a token that was renewed a moment ago, another renewal would change nothing. */
const SHORTEST_PAUSE = 5 * ONE_SECOND;

const signedInAt = (tokens: TokenSet | null): number => signInTimeOf(tokens?.idToken);

/** Keeps the access token usable: one renewal at a time, which serves everybody who waits for it, in every tab. */
@Injectable({ providedIn: 'root' })
export class TokenRenewalService {
  private readonly store = inject(Store);
  private readonly storage = inject(StateStorage);
  private readonly otherTabs = inject(OtherTabs);
  private readonly tokenService = inject(TokenService);
  private readonly uses = inject(RefreshTokenUses);
  private readonly patience = inject(ENVIRONMENT).defaultRequestTimeout;
  private readonly tokens = this.store.selectSignal(selectTokens);
  private running: Observable<string> | null = null;
  /** By a clock that nobody can set. */
  private renewedAt = -Infinity;
  private pause = SHORTEST_PAUSE;

  /** A token that can be sent now. Waits for a session, but not for ever. */
  usableAccessToken(): Observable<string> {
    return this.store.select(selectTokens).pipe(
      first((tokens) => tokens !== null),
      switchMap(({ accessToken }) =>
        accessToken && !this.running && !isTokenExpired(accessToken, Date.now()) ? of(accessToken.value) : this.renew(),
      ),
      timeout(this.patience),
    );
  }

  /** Gives the new access token. Only a refusal of the refresh token ends the session, not a lost connection. */
  renew(): Observable<string> {
    return this.running ?? this.start();
  }

  /** Answers a refused request. Each renewal that follows closely on another makes the next one wait longer. */
  renewRefused(): Observable<string> {
    const age = performance.now() - this.renewedAt;
    if (age < this.pause) return EMPTY;
    this.pause = age < ONE_MINUTE ? Math.min(this.pause * 2, ONE_MINUTE) : SHORTEST_PAUSE;
    return this.renew();
  }

  /** The session as it is stored by now, also by other tabs. */
  async storedTokens(): Promise<TokenSet | null> {
    return restoredTokens(await this.storage.readSecured('auth.tokens').catch(() => null));
  }

  private start(): Observable<string> {
    const outcome = new ReplaySubject<string>(1);
    this.running = outcome;
    const before = this.tokens();
    let hasTakenOver = false;
    const succeed = (token: string): void => {
      this.running = null;
      this.renewedAt = performance.now();
      outcome.next(token);
      outcome.complete();
    };
    this.otherTabs
      .inTurn(
        defer(() => this.adoptStoredTokens()).pipe(
          switchMap(() => {
            const token = this.tokenSince(before);
            return token ? of(token) : this.requestToken(hasTakenOver);
          }),
        ),
        async (waited) => {
          const token = before?.refreshToken;
          return (hasTakenOver = !!token && (await this.uses.takeOver(token, waited)));
        },
      )
      .pipe(
        takeUntil(this.store.select(selectIsLoggedIn).pipe(filter((isLoggedIn) => !isLoggedIn))),
        throwIfEmpty(() => new Error('The session ended before its tokens were renewed.')),
      )
      .subscribe({
        next: succeed,
        error: (error: unknown) => {
          const isRefused = isRefreshRefused(error);
          // a tab that couldn't wait for its turn may have been second
          const token = isRefused ? this.tokenSince(before) : null;
          if (token) return succeed(token);
          this.running = null;
          if (isRefused) this.store.dispatch(authActions.sessionExpired());
          outcome.error(error);
        },
      });
    return outcome;
  }

  /** Another tab that renewed has stored its tokens before it ended its turn. */
  private async adoptStoredTokens(): Promise<void> {
    const stored = await this.storedTokens();
    if (stored) this.store.dispatch(authActions.tokensAdopted({ payload: stored }));
  }

  /** The access token that has taken the place of the one before and can be sent. */
  private tokenSince(before: TokenSet | null): string | null {
    const accessToken = this.tokens()?.accessToken;
    const isNew = accessToken?.value !== before?.accessToken?.value && !isTokenExpired(accessToken, Date.now());
    return isNew ? (accessToken?.value ?? null) : null;
  }

  /** A lost answer must not end the session: the same token goes out once more, and whichever answer comes counts. */
  private requestToken(isCounted: boolean): Observable<string> {
    const tokens = this.tokens();
    const refreshToken = tokens?.refreshToken;
    if (refreshToken && !isCounted) this.uses.begin(refreshToken);
    const isDue = timer(REPETITION).pipe(
      switchMap(() => (refreshToken ? this.uses.repeat(refreshToken) : of(false))),
      filter(Boolean),
    );
    return repeatedOnce(this.tokenService.renew(tokens), isDue).pipe(
      switchMap((renewed) => {
        // a new sign-in came first: what was renewed belongs to the one before, which may be too old for what the user wants
        const newer = signedInAt(this.tokens()) > signedInAt(tokens) ? this.tokenSince(tokens) : null;
        if (newer) return of(newer);
        this.store.dispatch(authActions.tokensRenewed({ payload: renewed }));
        // the old refresh token no longer works: a restart and the other tabs must find the new one
        this.store.dispatch(storageSyncActions.saveNow());
        return concat(of(renewed.accessToken.value), defer(() => this.storage.flush()).pipe(ignoreElements()));
      }),
    );
  }
}

/**
 * Sends a request a second time when that is due and no answer has come. The first stays on its way, and only when both
 * have failed has the whole. `waitsFor`: failures of the first after which the second is still sent.
 */
export function repeatedOnce<T>(
  request: Observable<T>,
  isDue: Observable<unknown>,
  waitsFor: (error: unknown) => boolean = () => false,
): Observable<T> {
  return new Observable((subscriber) => {
    let sent = 0;
    let onTheirWay = 0;
    const send = (): void => {
      sent++;
      onTheirWay++;
      subscriber.add(
        request.pipe(take(1)).subscribe({
          next: (answer) => subscriber.next(answer),
          complete: () => subscriber.complete(),
          error: (error: unknown) => {
            if (--onTheirWay === 0 && (sent > 1 || !waitsFor(error))) subscriber.error(error);
          },
        }),
      );
    };
    send();
    subscriber.add(isDue.pipe(take(1)).subscribe(send));
  });
}
