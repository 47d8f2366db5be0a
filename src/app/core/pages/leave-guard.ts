import { inject } from '@angular/core';
import { CanDeactivateFn, MaybeAsync } from '@angular/router';
import { from, isObservable, of, switchMap, take } from 'rxjs';
import { AuthDataService } from '../session/session';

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

export const asksPageBeforeLeaving: CanDeactivateFn<object | null> = (page, _route, current, next) => {
  if (!keepsUser(page)) return true;
  // a session that has ended lets go of everybody
  return inject(AuthDataService)
    .getIsLoggedIn()
    .pipe(
      take(1),
      switchMap((isLoggedIn) => {
        const answer = !isLoggedIn || page.canLeave({ from: current.url, to: next.url });
        return isObservable(answer) ? answer : typeof answer === 'boolean' ? of(answer) : from(answer);
      }),
    );
};
