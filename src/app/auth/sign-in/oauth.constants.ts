/** What the identity service knows this application by. `provideAuth` can replace each value. */
export const OAUTH_CONSTANTS = {
  AUTH_CLIENT_ID: 'orvo-mobile-gateway-cl',
  CLIENT_ID_AUTHN: '3d6f8a21-5b7c-4e90-a1d2-c4e6f8b0a2d4',
  AUDIENCE_AUTHN: 'https://signin.orvo.example',
  SCOPE_AUTHN:
    'read:userinfo hrms_data read:wfm write:wfm read:chatwell write:chatwell offline_access openid profile email',
  GRANT_TYPE_AUTHN: 'authorization_code',
  CONTENT_TYPE_AUTHN: 'application/x-www-form-urlencoded',
} as const;

/** The rights of an OpenID session come with its gateway client; without "offline_access" it could not be renewed. */
export const OPEN_ID_SCOPE = 'openid profile email offline_access';

/** Why an account may not sign in, as the identity service words it. */
export enum AccountError {
  NO_ACCESS = 'NoAccess',
  ON_HOLD = 'AccountOnHold',
  LOCKED = 'AccountLocked',
}

/** The account error among what the identity service says, if there is one. */
export const accountErrorIn = (texts: readonly unknown[]): AccountError | null =>
  Object.values(AccountError).find((code) => texts.includes(code)) ?? null;

/** Identity services whose second version answers under "/v2". */
export const LEGACY_IDENTITY_HOSTS: readonly string[] = [
  'identity.us.orvo.example',
  'identity.eu.orvo.example',
  'identity.dev.us.orvo.example',
  'identity.dev.eu.orvo.example',
  'identity.test.us.orvo.example',
  'identity.preview.orvo.example',
];
