import { Injectable, inject } from '@angular/core';
import { Observable, map, switchMap, take, tap } from 'rxjs';
import { HOME_PAGE, LOGIN_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AuthDataService } from '../../core/session/session';
import { APP_IS_READY$ } from '../auth.tokens';

/** An address that names no page ends where the user would have started. */
@Injectable({ providedIn: 'root' })
export class UnknownAddressGuard {
  private readonly appIsReady$ = inject(APP_IS_READY$);
  private readonly session = inject(AuthDataService);
  private readonly navigation = inject(NavigationService);

  canActivate(): Observable<boolean> {
    return this.appIsReady$.pipe(
      take(1),
      switchMap(() => this.session.getIsLoggedIn()),
      take(1),
      tap((isLoggedIn) => this.navigation.setRootPage(isLoggedIn ? HOME_PAGE : LOGIN_PAGE)),
      map(() => false),
    );
  }
}

/** Whoever is signed in already has no use for the sign-in page: a bookmark of it leads home. */
@Injectable({ providedIn: 'root' })
export class SignedOutGuard {
  private readonly session = inject(AuthDataService);
  private readonly navigation = inject(NavigationService);

  canActivate(): Observable<boolean> {
    return this.session.getIsLoggedIn().pipe(
      take(1),
      tap((isLoggedIn) => {
        if (isLoggedIn) this.navigation.setRootPage(HOME_PAGE);
      }),
      map((isLoggedIn) => !isLoggedIn),
    );
  }
}
