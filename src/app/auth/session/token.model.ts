import { AccessToken } from '../../core/session/session';

export interface RefreshToken {
  readonly value: string;
  readonly expireTime: number;
}
export interface IdToken {
  readonly value: string;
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

export const isTokenValid = (token: { readonly value: string } | null | undefined): boolean =>
  decodeToken(token?.value) !== null;

export const isTokenExpired = (
  token: { readonly value: string; readonly expireTime: number } | null | undefined,
  now: number,
): boolean => !token || !isTokenValid(token) || now >= token.expireTime;

const isRecord = (value: unknown): value is Claims =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const hasTexts = (value: unknown, ...fields: readonly string[]): value is Claims =>
  isRecord(value) && fields.every((field) => typeof value[field] === 'string' && value[field] !== '');

/** What was stored, without anything that can't be a token; null when no session is left of it. */
export function restoredTokens(stored: unknown): TokenSet | null {
  if (!isRecord(stored)) return null;
  const { accessToken, refreshToken, idToken } = stored;
  const tokens = {
    accessToken:
      hasTexts(accessToken, 'value') && typeof accessToken['expireTime'] === 'number'
        ? (accessToken as unknown as AccessToken)
        : null,
    refreshToken:
      hasTexts(refreshToken, 'value') && typeof refreshToken['expireTime'] === 'number'
        ? (refreshToken as unknown as RefreshToken)
        : null,
    idToken: hasTexts(idToken, 'value') ? (idToken as unknown as IdToken) : null,
  };
  return tokens.accessToken || tokens.refreshToken ? tokens : null;
}
