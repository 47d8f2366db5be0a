import { Injectable, inject } from '@angular/core';
import { ActivatedRouteSnapshot, Router } from '@angular/router';
import { Observable, map, take } from 'rxjs';
import { LoggerService } from '../../core/logging/logger.service';
import { APP_IS_READY$ } from '../auth.tokens';
import { inAppPath } from './in-app-path';

/** Holds a page back until the stored state is there. */
@Injectable({ providedIn: 'root' })
export class AppReadyGuard {
  private readonly appIsReady$ = inject(APP_IS_READY$);

  canActivate(): Observable<boolean> {
    return this.appIsReady$.pipe(
      take(1),
      map(() => true),
    );
  }
}

/** Follows "inPageRedirect" in the address of the start page, which names a place in the app. */
@Injectable({ providedIn: 'root' })
export class InPageRedirectGuard {
  private readonly logger = inject(LoggerService);
  private readonly router = inject(Router);

  canActivate({ queryParamMap }: ActivatedRouteSnapshot): true {
    const redirectUrl = inAppPath(queryParamMap.get('inPageRedirect'));
    if (redirectUrl) {
      this.logger.debug('inPageRedirectGuard parsing url', { context: { redirectUrl } });
      // in the place of this address: the browser's back button would only be led on again
      void this.router.navigateByUrl(redirectUrl, { replaceUrl: true });
    }
    return true;
  }
}
