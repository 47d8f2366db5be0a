import { BehaviorSubject, NEVER, Observable, Subject, defer, map, of } from 'rxjs';
import { AccessToken, AuthDataService } from './session';

/** A session that a test steers. */
export class FakeSession extends AuthDataService {
  readonly isLoggedIn = new BehaviorSubject(true);
  readonly signedIn = new Subject<void>();
  readonly signedOut = new Subject<void>();
  readonly farewell = new Subject<void>();
  usableToken: Observable<string> = of('token-1');
  logouts = 0;
  refusals = 0;
  oldSignIns = 0;

  getIsLoggedIn(): Observable<boolean> {
    return this.isLoggedIn;
  }
  getAccessToken(): Observable<AccessToken | null> {
    return this.getUsableAccessToken().pipe(map((value) => ({ value, sub: 'user', expireTime: Infinity })));
  }
  getUsableAccessToken(): Observable<string> {
    return defer(() => this.usableToken);
  }
  onLogin(): Observable<void> {
    return this.signedIn;
  }
  onLogout(): Observable<void> {
    return this.signedOut;
  }
  onLogoutOrTenantCleared(): Observable<void> {
    return this.signedOut;
  }
  onFarewell(): Observable<void> {
    return this.farewell;
  }
  logout(): void {
    this.logouts++;
  }
  unauthorizedRequestDetected(): void {
    this.refusals++;
  }
  recentSignInRequired(): void {
    this.oldSignIns++;
  }
  getLegacyPellixLanguageCode(): Observable<string | null> {
    return of(null);
  }
  getIsIdentityBrowserOpened(): Observable<boolean> {
    return NEVER;
  }
  getIsEnrolledInLocalAuth(): Observable<boolean> {
    return NEVER;
  }
}
