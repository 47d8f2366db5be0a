import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { map, switchMap, take, tap } from 'rxjs';
import { HOME_PAGE, LOGIN_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AuthDataService } from '../../core/session/session';
import { APP_IS_READY$ } from '../auth.tokens';

/** An address that names no page ends where the user would have started. */
export const leadsToRootPage: CanActivateFn = () => {
  const [session, navigation] = [inject(AuthDataService), inject(NavigationService)];
  return inject(APP_IS_READY$).pipe(
    take(1),
    switchMap(() => session.getIsLoggedIn()),
    take(1),
    tap((isLoggedIn) => navigation.setRootPage(isLoggedIn ? HOME_PAGE : LOGIN_PAGE)),
    map(() => false),
  );
};

/** Whoever is signed in already has no use for the sign-in page: a bookmark of it leads home. */
export const leadsSignedInHome: CanActivateFn = () => {
  const navigation = inject(NavigationService);
  return inject(AuthDataService)
    .getIsLoggedIn()
    .pipe(
      take(1),
      tap((isLoggedIn) => {
        if (isLoggedIn) navigation.setRootPage(HOME_PAGE);
      }),
      map((isLoggedIn) => !isLoggedIn),
    );
};
