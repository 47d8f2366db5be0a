import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, ReplaySubject, filter, first, of, switchMap, takeUntil, throwIfEmpty, timeout } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { SaveStateNow } from '../../core/storage-sync/storage-sync.actions';
import { SessionExpired, TokensRenewed } from './auth.actions';
import { selectIsLoggedIn, selectTokens } from './auth.selectors';
import { RENEWAL_PAUSE } from './session-times';
import { isTokenExpired } from './token.model';
import { TokenService, isRefreshRefused } from './token.service';

/** Keeps the access token usable: one renewal at a time, which serves everybody who waits for it. */
@Injectable({ providedIn: 'root' })
export class TokenRenewalService {
  private readonly store = inject(Store);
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

  private start(): Observable<string> {
    const outcome = new ReplaySubject<string>(1);
    this.running = outcome;
    const before = this.tokens();
    this.tokenService
      .renew(before)
      .pipe(
        takeUntil(this.store.select(selectIsLoggedIn).pipe(filter((isLoggedIn) => !isLoggedIn))),
        throwIfEmpty(() => new Error('The session ended before its tokens were renewed.')),
      )
      .subscribe({
        next: (tokens) => {
          this.running = null;
          this.renewedAt = performance.now();
          this.store.dispatch(TokensRenewed({ payload: tokens }));
          // the old refresh token no longer works: a restart must find the new one
          this.store.dispatch(SaveStateNow());
          outcome.next(tokens.accessToken.value);
          outcome.complete();
        },
        error: (error: unknown) => {
          this.running = null;
          const now = this.tokens();
          if (isRefreshRefused(error) && now?.accessToken && now.refreshToken?.value !== before?.refreshToken?.value) {
            // another tab was faster, and its tokens have come meanwhile
            outcome.next(now.accessToken.value);
            outcome.complete();
            return;
          }
          if (isRefreshRefused(error)) this.store.dispatch(SessionExpired());
          outcome.error(error);
        },
      });
    return outcome;
  }
}
