import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, switchMap, take } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { QarnIframeMessagingService } from '../frame/qarn-iframe-messaging.service';

/** A page with the workforce application in it. */
export interface QarnPage {
  readonly qarnWindow: Window | null;
  readonly targetOrigin: string | null;
  shouldSkipOnUnloadGuard(): boolean;
}

/** The answer of the workforce application to a question that it may answer with "stay". */
export const isCancelled = (result: unknown): boolean =>
  (result as { readonly cancel?: unknown } | null | undefined)?.cancel === true;

/** Asks the workforce application whether it may be left: it may hold what the user hasn't saved. */
@Injectable({ providedIn: 'root' })
export class QarnOnUnloadGuard {
  private readonly flags = inject(FeatureFlagsService);
  private readonly messaging = inject(QarnIframeMessagingService);
  private readonly logger = inject(LoggerService);

  canDeactivate(page: QarnPage, _route: unknown, { url }: { readonly url: string }): Observable<boolean> | true {
    const name = 'QarnOnUnloadGuard';
    const going = `${name}: continuing with "${url}" route deactivation because`;
    try {
      const { qarnWindow, targetOrigin } = page;
      return this.flags.isOn(flag.QARN_ON_UNLOAD_POST_MESSAGE_SUPPORTED).pipe(
        take(1),
        switchMap((isSupported) => {
          if (!isSupported) {
            this.logger.debug(`${going} QARN_ON_UNLOAD_POST_MESSAGE_SUPPORTED is disabled.`);
            return of(true);
          }
          if (page.shouldSkipOnUnloadGuard() || !targetOrigin) return of(true);
          return this.messaging.doUnload(qarnWindow, targetOrigin).pipe(
            map(({ result }) => {
              const mayLeave = !isCancelled(result);
              this.logger.debug(
                mayLeave
                  ? `${going} QARN acknowledged.`
                  : `${name}: cancelling "${url}" route deactivation because QARN responded with cancellation request.`,
              );
              return mayLeave;
            }),
          );
        }),
        catchError((error: unknown) => {
          this.logger.warn(`${going} we received an error from QARN.`, { error });
          return of(true);
        }),
      );
    } catch (error) {
      this.logger.warn(`${going} we encountered and unexpected error.`, { error });
      return true;
    }
  }
}
