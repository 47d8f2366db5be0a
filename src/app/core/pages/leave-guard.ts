import { DOCUMENT, inject } from '@angular/core';
import { CanDeactivateFn, MaybeAsync, Router } from '@angular/router';
import { Observable, concat, defer, every, from, isObservable, of, switchMap, take } from 'rxjs';
import { isTextAskedFor } from '../browser/cancel-question';
import { AuthDataService } from '../session/session';
import { PageCovers } from './page-covers';

/** From which address to which. */
export interface WayOut {
  readonly from: string;
  readonly to: string;
}

/**
 * A page that may want to keep the user, for example because of changes that aren't saved. It is asked before every way
 * out of it, the browser's and the device's back button included.
 */
export interface KeepsUser {
  canLeave(way: WayOut): MaybeAsync<boolean>;
}

export const keepsUser = (page: object | null | undefined): page is KeepsUser =>
  typeof (page as Partial<KeepsUser> | null | undefined)?.canLeave === 'function';

const answerOf = (answer: MaybeAsync<boolean>): Observable<boolean> =>
  isObservable(answer) ? answer : typeof answer === 'boolean' ? of(answer) : from(answer);

/** The browser's own way back would also take along a form that lies over the page. */
export const asksPageBeforeLeaving: CanDeactivateFn<object | null> = (page, _route, current, next) => {
  const covers = inject(PageCovers);
  const isByHistory = inject(Router).currentNavigation()?.trigger === 'popstate';
  if (isByHistory && covers.closeBeside) {
    covers.closeBeside();
    return false;
  }
  if (isByHistory && isTextAskedFor(inject(DOCUMENT))) return false;
  const isWayBack = isByHistory && covers.holdText;
  if (!isWayBack && !keepsUser(page)) return true;
  // a session that has ended lets go of everybody
  return inject(AuthDataService)
    .getIsLoggedIn()
    .pipe(
      take(1),
      switchMap((isLoggedIn) => {
        if (!isLoggedIn) return of(true);
        const over = isWayBack ? from(covers.mayGo()) : of(true);
        const way = { from: current.url, to: next.url };
        return concat(
          over,
          defer(() => answerOf(!keepsUser(page) || page.canLeave(way))),
        ).pipe(every(Boolean));
      }),
    );
};
