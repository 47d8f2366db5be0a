import { InjectionToken } from '@angular/core';

/** The paths at which the HTTP layer does something of its own. */
export interface HttpPaths {
  /** Fragments of addresses whose GETs must not be answered from a cache. */
  readonly noCache: readonly string[];
  /** Paths below the gateway at which a 401 is about the user's credentials, as `beginsAtGatewayPath` reads them. */
  readonly credentials: readonly string[];
  /** The path below the gateway that keeps the gateway's session. */
  readonly session: string;
  /** Paths below the gateway that are read before anybody has signed in: they go without a token. */
  readonly beforeSignIn: readonly string[];
}

export const HTTP_PATHS = new InjectionToken<HttpPaths>('HTTP_PATHS', {
  providedIn: 'root',
  factory: () => ({
    // what the user may do, and what the company has switched on, must be what holds now
    noCache: ['/api/v1/featureflags', '/api/v1/companies/master/settings'],
    credentials: ['/api/v#/'],
    session: '/api/v1/session',
    beforeSignIn: ['/api/v1/featureflags/pre-login', '/api/v1/companies/master/settings/pre-login', '/api/v1/branding'],
  }),
});
