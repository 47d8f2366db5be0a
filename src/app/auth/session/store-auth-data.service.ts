import { Injectable, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store, createSelector } from '@ngrx/store';
import { Observable, filter, map, pairwise } from 'rxjs';
import { AccessToken, AuthDataService } from '../../core/session/session';
import { BrowserLoginContainerSuccess } from '../sign-in/browser-sign-in.actions';
import { ClearTenant } from '../tenant/tenant.actions';
import { selectHasTenant } from '../tenant/tenant.selectors';
import { SignOut, authActions } from './auth.actions';
import {
  selectAccessToken,
  selectEnrolledInLocalAuth,
  selectIdentityBrowserOpened,
  selectIsLoggedIn,
  selectLegacyPellixLanguageCode,
} from './auth.selectors';
import { isLeaving } from './has-user-left';
import { TokenRenewalService } from './token-renewal.service';

const selectWhoIsKnown = createSelector(selectIsLoggedIn, selectHasTenant, (user, tenant) => ({ user, tenant }));

/** The session as it stands in the store. */
@Injectable({ providedIn: 'root' })
export class StoreAuthDataService extends AuthDataService {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly renewal = inject(TokenRenewalService);

  getIsLoggedIn(): Observable<boolean> {
    return this.store.select(selectIsLoggedIn);
  }
  getAccessToken(): Observable<AccessToken | null> {
    return this.store.select(selectAccessToken);
  }
  getUsableAccessToken(): Observable<string> {
    return this.renewal.usableAccessToken();
  }
  onLogin(): Observable<void> {
    return this.actions$.pipe(
      ofType(BrowserLoginContainerSuccess),
      map(() => undefined),
    );
  }
  // Read from the state, because several requests can ask for the same sign-out.
  onLogout(): Observable<void> {
    return this.getIsLoggedIn().pipe(
      pairwise(),
      filter(([before, now]) => before && !now),
      map(() => undefined),
    );
  }
  onLogoutOrTenantCleared(): Observable<void> {
    return this.store.select(selectWhoIsKnown).pipe(
      pairwise(),
      filter(([before, now]) => isLeaving(before, now)),
      map(() => undefined),
    );
  }
  onFarewell(): Observable<void> {
    return this.actions$.pipe(
      ofType(SignOut, ClearTenant),
      map(() => undefined),
    );
  }
  logout(): void {
    this.store.dispatch(SignOut());
  }
  unauthorizedRequestDetected(): void {
    this.store.dispatch(authActions.unauthorizedRequest());
  }
  recentSignInRequired(): void {
    this.store.dispatch(authActions.recentSignInRequired());
  }
  getLegacyPellixLanguageCode(): Observable<string | null> {
    return this.store.select(selectLegacyPellixLanguageCode);
  }
  getIsIdentityBrowserOpened(): Observable<boolean> {
    return this.store.select(selectIdentityBrowserOpened);
  }
  getIsEnrolledInLocalAuth(): Observable<boolean> {
    return this.store.select(selectEnrolledInLocalAuth).pipe(map((enrolled) => enrolled === true));
  }
}
