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
  takeUntil,
  throwIfEmpty,
  timeout,
} from 'rxjs';
import { SaveStateNow } from '../../core/app-state';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { StateStorage } from '../../core/storage-sync/state-storage';
import { SessionExpired, TokensAdopted, TokensRenewed } from './auth.actions';
import { selectIsLoggedIn, selectTokens } from './auth.selectors';
import { OtherTabs } from './other-tabs.service';
import { RENEWAL_PAUSE } from './session-times';
import { TokenSet, isTokenExpired, restoredTokens } from './token.model';
import { TokenService, isRefreshRefused } from './token.service';

/** Keeps the access token usable: one renewal at a time, which serves everybody who waits for it, in every tab. */
@Injectable({ providedIn: 'root' })
export class TokenRenewalService {
  private readonly store = inject(Store);
  private readonly storage = inject(StateStorage);
  private readonly otherTabs = inject(OtherTabs);
  private readonly tokenService = inject(TokenService);
  private readonly patience = inject(ENVIRONMENT).defaultRequestTimeout;
  private readonly tokens = this.store.selectSignal(selectTokens);
  private running: Observable<string> | null = null;
  /** By a clock that nobody can set. */
  private renewedAt = -Infinity;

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

  /** Answers a refused request. A token that was just renewed and is refused all the same is not renewed again. */
  renewRefused(): Observable<string> {
    return performance.now() - this.renewedAt < RENEWAL_PAUSE ? EMPTY : this.renew();
  }

  /** The session as it is stored by now, also by other tabs. */
  async storedTokens(): Promise<TokenSet | null> {
    return restoredTokens(await this.storage.readSecured('auth.tokens').catch(() => null));
  }

  private start(): Observable<string> {
    const outcome = new ReplaySubject<string>(1);
    this.running = outcome;
    const before = this.tokens();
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
            return token ? of(token) : this.requestToken();
          }),
        ),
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
          if (isRefused) this.store.dispatch(SessionExpired());
          outcome.error(error);
        },
      });
    return outcome;
  }

  /** Another tab that renewed has stored its tokens before it ended its turn. */
  private async adoptStoredTokens(): Promise<void> {
    const stored = await this.storedTokens();
    if (stored) this.store.dispatch(TokensAdopted({ payload: stored }));
  }

  /** The access token that has taken the place of the one before and can be sent. */
  private tokenSince(before: TokenSet | null): string | null {
    const accessToken = this.tokens()?.accessToken;
    const isNew = accessToken?.value !== before?.accessToken?.value && !isTokenExpired(accessToken, Date.now());
    return isNew ? (accessToken?.value ?? null) : null;
  }

  private requestToken(): Observable<string> {
    return this.tokenService.renew(this.tokens()).pipe(
      switchMap((tokens) => {
        this.store.dispatch(TokensRenewed({ payload: tokens }));
        // the old refresh token no longer works: a restart and the other tabs must find the new one
        this.store.dispatch(SaveStateNow());
        return concat(of(tokens.accessToken.value), defer(() => this.storage.flush()).pipe(ignoreElements()));
      }),
    );
  }
}
