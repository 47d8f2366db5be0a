import { DestroyRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { Observable, Subject, defer, fromEvent, merge, shareReplay, startWith, switchMap, timer } from 'rxjs';
import { AppLifecycle, NetworkInformation } from '../../platform';
import { AppNetworkStatusChange } from '../app-state/app.actions';
import { LoggerService } from '../logging/logger.service';

const POLL_INTERVAL = 1_500;

/** Keeps the store's offline flag current, from the moment on at which somebody first asks for this service. */
@Injectable({ providedIn: 'root' })
export class NetworkStatusService {
  private readonly logger = inject(LoggerService);
  private readonly network = inject(NetworkInformation);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly store = inject(Store);
  private readonly refreshes = new Subject<void>();

  readonly isNetworkConnected$: Observable<boolean> = defer(() => this.lifecycle.ready()).pipe(
    switchMap(() => merge(this.changes(), this.refreshes).pipe(startWith(undefined))),
    // a newer question makes the answer to an older one worthless
    switchMap(() => this.isConnected()),
    shareReplay(1),
  );

  constructor() {
    this.isNetworkConnected$
      .pipe(takeUntilDestroyed(inject(DestroyRef)))
      .subscribe((online) => this.store.dispatch(AppNetworkStatusChange({ online })));
  }

  /** Evaluates the connection again now. */
  refreshNetworkStatus(): void {
    this.refreshes.next();
  }

  private changes(): Observable<unknown> {
    if (this.network.changes) {
      this.logger.debug('[NetworkStatusService] :: Using native network change detection.');
      return this.network.changes;
    }
    if ('ononline' in window && 'onoffline' in window) {
      this.logger.debug('[NetworkStatusService] :: Using browser network change detection.');
      return merge(fromEvent(window, 'online'), fromEvent(window, 'offline'));
    }
    this.logger.debug('[NetworkStatusService] :: No network change detection available, using polling system.');
    return timer(POLL_INTERVAL, POLL_INTERVAL);
  }

  private async isConnected(): Promise<boolean> {
    const type = (await this.network.connectionType().catch(() => 'unknown'))?.toLowerCase() ?? null;
    // null: no native shell to ask
    if (type === null) return typeof navigator.onLine === 'boolean' ? navigator.onLine : true;
    if (type === 'unknown') {
      this.logger.warn('[NetworkStatusService]:getNetworkStatus() :: Network Status is unknown!');
    }
    return type !== 'none';
  }
}
