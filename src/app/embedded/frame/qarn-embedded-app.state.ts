/*
 * Combines the current frame, the wanted configuration and the offline state into one shared
 * picture, from which the public streams each take their part. With a frame, its own sign-in,
 * initialization and error decide; without one, the other two inputs do.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, distinctUntilChanged, filter, map, of, shareReplay, switchMap } from 'rxjs';
import { getAppIsOffline } from '../../core/app-state';
import { QarnCapability } from './protocol';
import { QarnIframeService } from './qarn-iframe.service';

interface HowFar {
  /** Null until features can be shown. */
  readonly origin: string | null;
  readonly hasError: boolean;
  readonly keepsHistory: boolean;
}

/** What a page that shows the workforce application needs to know of it. */
@Injectable({ providedIn: 'root' })
export class QarnEmbeddedAppState {
  private readonly iframes = inject(QarnIframeService);

  private readonly state$ = combineLatest([
    this.iframes.qarnIframe$,
    this.iframes.wanted$,
    inject(Store).select(getAppIsOffline),
  ]).pipe(
    switchMap(([frame, wanted, isOffline]): Observable<HowFar> => {
      // Online, with a frame wanted but not there yet, there is neither an origin nor an error,
      // which shows as loading.
      if (!frame) return of({ origin: null, hasError: isOffline || !wanted, keepsHistory: false });
      // `capabilities` is a plain set and no stream, so it is read again whenever one of these
      // three emits.
      return combineLatest([frame.isLoggedIn$, frame.isInitialized$, frame.error$]).pipe(
        map(([isLoggedIn, isInitialized, error]) => ({
          origin: isLoggedIn && isInitialized && !error ? frame.targetOrigin : null,
          hasError: !!error,
          keepsHistory: frame.capabilities.has(QarnCapability.GetAllMenuItems),
        })),
      );
    }),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /**
   * The null is filtered out after distinctUntilChanged, so a frame that becomes ready again after
   * an error emits the same origin once more.
   */
  readonly isReady: Observable<string> = this.state$.pipe(
    map(({ origin }) => origin),
    distinctUntilChanged(),
    filter((origin) => origin !== null),
  );
  readonly hasError: Observable<boolean> = this.state$.pipe(
    map(({ hasError }) => hasError),
    distinctUntilChanged(),
  );
  readonly isLoading: Observable<boolean> = this.state$.pipe(
    map(({ origin, hasError }) => origin === null && !hasError),
    distinctUntilChanged(),
  );
  readonly supportFullBackNavigation: Observable<boolean> = this.state$.pipe(
    map(({ keepsHistory }) => keepsHistory),
    distinctUntilChanged(),
  );

  /**
   * Has an effect only on a frame with an error: that is removed, which makes room for a new one.
   */
  retryLogin(): void {
    this.iframes.retry();
  }
}
