/** What the mobile gateway finds wrong with a refresh token: the `type` of its problem details. */
export enum MobileGatewayAuthErrorType {
  MISSING_REFRESH_TOKEN_ERROR = '/error.mobile-gateway.missing-refresh-token-error',
  INVALID_REFRESH_TOKEN_ERROR = '/error.mobile-gateway.invalid-refresh-token-error',
  EXPIRED_REFRESH_TOKEN_ERROR = '/error.mobile-gateway.expired-refresh-token-error',
}

/** The same for the access token and for the record of the last sign-in, which high-risk features depend on. */
export enum MobileGatewayAccessErrorType {
  INVALID_ACCESS_TOKEN_ERROR = '/error.mobile-gateway.invalid-access-token-error',
  MISSING_LAST_LOGIN_MAP_ERROR = '/error.mobile-gateway.missing-last-login-error',
  INVALID_LAST_LOGIN_MAP_ERROR = '/error.mobile-gateway.invalid-last-login-error',
  EXPIRED_LAST_LOGIN_MAP_ERROR = '/error.mobile-gateway.expired-last-login-error',
}

const LAST_LOGIN_ERRORS: readonly string[] = [
  MobileGatewayAccessErrorType.MISSING_LAST_LOGIN_MAP_ERROR,
  MobileGatewayAccessErrorType.INVALID_LAST_LOGIN_MAP_ERROR,
  MobileGatewayAccessErrorType.EXPIRED_LAST_LOGIN_MAP_ERROR,
];

/** No new token helps, only a new sign-in. The type may come with the address of whoever has defined it. */
export const wantsNewSignIn = (type: string | undefined): boolean =>
  LAST_LOGIN_ERRORS.some((known) => !!type?.endsWith(known));
