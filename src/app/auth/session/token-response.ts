import { AccessToken } from '../../core/session/session';
import { LONGEST_EXPIRY_MARGIN, ONE_HOUR, ONE_SECOND } from './session-times';
import { TokenSet, decodeToken, signInTimeOf, textClaim, usernameIn } from './token.model';

/** The identity service's answer to a token request. */
export interface TokenResponse {
  readonly access_token?: string;
  readonly refresh_token?: string;
  readonly id_token?: string;
  readonly expires_in?: number;
}
export type UsableTokenSet = TokenSet & { readonly accessToken: AccessToken };

/** In milliseconds. Counted from the issue, because a phone's clock may be wrong. */
function lifetimeOf(token: string): number | undefined {
  const { exp, iat } = decodeToken(token) ?? {};
  return typeof exp === 'number' && typeof iat === 'number' ? (exp - iat) * ONE_SECOND : undefined;
}

/** What the answer leaves out stays as it was. Without a `before` it answers a sign-in. */
export function toTokenSet(response: TokenResponse | null, before: TokenSet | null, now: number): UsableTokenSet {
  const claims = decodeToken(response?.access_token);
  if (!response?.access_token || !claims) throw new Error('The identity service sent no usable access token.');
  const { access_token, refresh_token, id_token, expires_in } = response;
  // a service may never tell: the token of a sign-in was made then, that of a renewal later
  const signedInAt = before ? signInTimeOf(before.idToken) : Number(decodeToken(id_token)?.['iat']) || 0;
  const lifetime = Number(expires_in) * ONE_SECOND || lifetimeOf(access_token) || ONE_HOUR;
  return {
    accessToken: {
      value: access_token,
      sub: textClaim(claims, 'sub') ?? '',
      expireTime: now + lifetime - Math.min(lifetime / 10, LONGEST_EXPIRY_MARGIN),
    },
    refreshToken: refresh_token
      ? // without a date of its own, the identity service alone decides
        { value: refresh_token, expireTime: now + (lifetimeOf(refresh_token) ?? Number.MAX_SAFE_INTEGER - now) }
      : (before?.refreshToken ?? null),
    idToken: id_token ? { value: id_token, signedInAt } : (before?.idToken ?? null),
    username: usernameIn(id_token) ?? before?.username,
  };
}
