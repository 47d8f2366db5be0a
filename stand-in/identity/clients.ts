/** An app that is registered at the identity service. */
export interface Client {
  readonly id: string;
  /** Where its users come back to after the sign-in. */
  readonly callbackPath: string;
  /** What it must ask a token for, if anything. */
  readonly audience?: string;
  readonly scopes: readonly string[];
}

export const openIdClient: Client = {
  id: 'orvo-mobile-gateway-cl',
  callbackPath: '/oauth-callback',
  scopes: ['openid', 'profile', 'email', 'offline_access'],
};

export const authNClient: Client = {
  id: '3d6f8a21-5b7c-4e90-a1d2-c4e6f8b0a2d4',
  callbackPath: '/authn-callback',
  audience: 'https://signin.orvo.example',
  scopes:
    'read:userinfo hrms_data read:wfm write:wfm read:chatwell write:chatwell offline_access openid profile email'.split(
      ' ',
    ),
};

const NATIVE_SCHEME = 'com.orvo.halvo.varlen:';

/** Where the app lies inside the host application. */
const HOST_FOLDER = /^\/zaveruvoz(?=\/)/;

/** The app itself on this machine, at any port as RFC 8252 wants it, or the deep link of the native shell. */
export function isRedirectOf(client: Client, redirect: string): boolean {
  if (!URL.canParse(redirect)) return false;
  const { protocol, hostname, pathname, search, hash, host, username } = new URL(redirect);
  if (search || hash || username) return false;
  if (protocol === NATIVE_SCHEME) return `/${host}${pathname}`.replace(/^\/+/, '/') === client.callbackPath;
  const isOwnMachine = protocol === 'http:' && ['127.0.0.1', 'localhost'].includes(hostname);
  return isOwnMachine && pathname.replace(HOST_FOLDER, '') === client.callbackPath;
}
