import { AccessToken } from '../../core/session/session';
import { isRecord } from '../../core/storage-sync/state-paths';

export interface RefreshToken {
  readonly value: string;
  readonly expireTime: number;
}
export interface IdToken {
  readonly value: string;
  /** When the user signed in, in seconds since 1970: for a token that doesn't tell. */
  readonly signedInAt?: number;
}
export interface TokenSet {
  readonly accessToken: AccessToken | null;
  readonly refreshToken: RefreshToken | null;
  readonly idToken: IdToken | null;
  /** Known while the app runs; never stored. */
  readonly username?: string;
}

type Claims = Readonly<Record<string, unknown>>;

/** The claims of a JSON Web Token, or null when the text is none. The signature is the server's business. */
export function decodeToken(value: string | null | undefined): Claims | null {
  const pieces = (value ?? '').split('.');
  if (pieces.length !== 3) return null;
  try {
    const [header, claims] = pieces.slice(0, 2).map((piece) => {
      const bytes = atob(piece.replace(/-/g, '+').replace(/_/g, '/'));
      return JSON.parse(new TextDecoder().decode(Uint8Array.from(bytes, (char) => char.charCodeAt(0)))) as unknown;
    });
    return isRecord(header) && isRecord(claims) ? claims : null;
  } catch {
    return null;
  }
}

export const textClaim = (claims: Claims | null, name: string): string | undefined => {
  const claim = claims?.[name];
  return typeof claim === 'string' ? claim : undefined;
};

/** As the user signs in. */
export function usernameIn(idToken: string | undefined): string | undefined {
  const claims = decodeToken(idToken);
  return textClaim(claims, 'preferred_username') ?? textClaim(claims, 'email');
}

/** When the password was typed, in seconds since 1970; 0 when nobody knows. */
export const signInTimeOf = (idToken: IdToken | null | undefined): number =>
  Number(decodeToken(idToken?.value)?.['auth_time'] ?? idToken?.signedInAt) || 0;

export const isTokenValid = (token: { readonly value: string } | null | undefined): boolean =>
  decodeToken(token?.value) !== null;

export const isTokenExpired = (
  token: { readonly value: string; readonly expireTime: number } | null | undefined,
  now: number,
): boolean => !token || !isTokenValid(token) || now >= token.expireTime;

const isToken = (stored: unknown): stored is IdToken =>
  isRecord(stored) && typeof stored['value'] === 'string' && stored['value'] !== '';

const isExpiringToken = (stored: unknown): stored is RefreshToken =>
  isToken(stored) && typeof (stored as Partial<RefreshToken>).expireTime === 'number';

/** What was stored, without anything that can't be a token; null when no session is left of it. */
export function restoredTokens(stored: unknown): TokenSet | null {
  if (!isRecord(stored)) return null;
  const { accessToken, refreshToken, idToken } = stored;
  const tokens = {
    accessToken: isExpiringToken(accessToken) ? (accessToken as AccessToken) : null,
    refreshToken: isExpiringToken(refreshToken) ? refreshToken : null,
    idToken: isToken(idToken) ? idToken : null,
    username: isToken(idToken) ? usernameIn(idToken.value) : undefined,
  };
  return tokens.accessToken || tokens.refreshToken ? tokens : null;
}
