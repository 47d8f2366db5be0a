import { Injectable, inject } from '@angular/core';
import { ActivatedRouteSnapshot, Router, UrlTree } from '@angular/router';
import { Observable, map, take } from 'rxjs';
import { LoggerService } from '../../core/logging/logger.service';
import { mainPathOf } from '../../core/navigation/detail-pane';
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

/** An address that names no page of its own: the app leads on from it. */
export const isStartPage = (url: UrlTree | string): boolean =>
  ['/', '/loading', '/index.html'].includes(mainPathOf(url));

/**
 * Where the address of the start page leads on to, by its "inPageRedirect". Null: nowhere, or to the start page itself,
 * for which the router also takes what it can't read.
 */
export function redirectFrom(value: string | null, router: Router): UrlTree | null {
  const path = inAppPath(value);
  const target = path === null ? null : router.parseUrl(path);
  return target && !isStartPage(target) ? target : null;
}

/** Follows "inPageRedirect" in the address of the start page, which names a place in the app. */
@Injectable({ providedIn: 'root' })
export class InPageRedirectGuard {
  private readonly logger = inject(LoggerService);
  private readonly router = inject(Router);

  canActivate({ queryParamMap }: ActivatedRouteSnapshot): true {
    const target = redirectFrom(queryParamMap.get('inPageRedirect'), this.router);
    if (target) {
      this.logger.debug('inPageRedirectGuard parsing url', { context: { redirectUrl: target.toString() } });
      // in the place of this address: the browser's back button would only be led on again
      void this.router.navigateByUrl(target, { replaceUrl: true });
    }
    return true;
  }
}
