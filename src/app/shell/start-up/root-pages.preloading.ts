import { Injectable, inject } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, filter, from, of, switchMap, take } from 'rxjs';
import { getAppStateRestored } from '../../core/app-state';
import { AuthDataService } from '../../core/session/session';
import { FirstPage } from './first-page.service';

/** Marks the routes of a page that the start leads to. */
export const ROOT_PAGE = { isRootPage: true };
export const ROOT_PAGE_OF_USERS = { ...ROOT_PAGE, isForUsers: true };

/**
 * The root page that will come is fetched as soon as that is known; the other one later, since a sign-in or a sign-out
 * leads to it.
 */
@Injectable({ providedIn: 'root' })
export class RootPagesPreloading implements PreloadingStrategy {
  private readonly firstPage = inject(FirstPage);
  private readonly isLoggedIn$ = inject(Store)
    .select(getAppStateRestored)
    .pipe(
      filter(Boolean),
      take(1),
      switchMap(() => this.session.getIsLoggedIn().pipe(take(1))),
    );
  private readonly session = inject(AuthDataService);

  preload({ data }: Route, load: () => Observable<unknown>): Observable<unknown> {
    if (data?.['isRootPage'] !== true) return EMPTY;
    const isForUsers = data['isForUsers'] === true;
    return this.isLoggedIn$.pipe(
      switchMap((isLoggedIn) => (isLoggedIn === isForUsers ? of(true) : from(this.firstPage.stands))),
      switchMap(load),
    );
  }
}
