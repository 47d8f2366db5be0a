import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';

export interface AccessToken {
  readonly value: string;
  readonly sub: string;
  readonly expireTime: number;
}

/** The session as every feature reads it. `auth` provides it; the rooms below `auth` only know this class. */
export abstract class AuthDataService {
  abstract getIsLoggedIn(): Observable<boolean>;
  /** The access token record; empty while nobody is signed in. */
  abstract getAccessToken(): Observable<AccessToken | null>;
  /** A token that can still be sent: renews it first, once for all who wait, when it has expired. */
  abstract getUsableAccessToken(): Observable<string>;
  /** Emits once per completed sign-in. */
  abstract onLogin(): Observable<void>;
  /** Emits once per sign-out. */
  abstract onLogout(): Observable<void>;
  abstract onLogoutOrTenantCleared(): Observable<void>;
  /** The user, or the app for them, leaves the device. Whose session has ended by itself is expected back. */
  abstract onFarewell(): Observable<void>;
  abstract logout(): void;
  /** A gateway request was refused for its credentials. */
  abstract unauthorizedRequestDetected(): void;
  /** The gateway wants a sign-in that isn't as old as the user's. */
  abstract recentSignInRequired(): void;
  abstract getLegacyPellixLanguageCode(): Observable<string | null>;
  abstract getIsIdentityBrowserOpened(): Observable<boolean>;
  abstract getIsEnrolledInLocalAuth(): Observable<boolean>;
}

/** True inside the host application "Quillon". Always provided. */
export const runningInQuillon = new InjectionToken<boolean>('runningInQuillon', {
  providedIn: 'root',
  factory: () => false,
});

/** The mobile gateway of the current tenant, without a trailing "/"; empty before a tenant is known. */
export const ApiBaseUrlToken = new InjectionToken<Observable<string>>('apiBaseUrl$');
/** The id of the current tenant, or null. */
export const TenantIdToken = new InjectionToken<Observable<string | null>>('tenantId$');
/** The remote logger of the current tenant, or the build's default address. */
export const LoggingUrlToken = new InjectionToken<Observable<string>>('loggingUrl$');
