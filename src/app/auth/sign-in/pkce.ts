const toBase64Url = (bytes: Uint8Array): string =>
  btoa(String.fromCharCode(...bytes))
    .replace(/\+/g, '-')
    .replace(/\//g, '_')
    .replace(/=+$/, '');

const sha256 = async (text: string): Promise<string> =>
  toBase64Url(new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text))));

/** 32 random bytes, as RFC 7636 recommends. */
export const createCodeVerifier = (): string => toBase64Url(crypto.getRandomValues(new Uint8Array(32)));

export const codeChallengeOf = (codeVerifier: string): Promise<string> => sha256(codeVerifier);

/**
 * Only the verifier survives the way through the identity service's page. The state is made from it, so that a callback
 * can be told from one that somebody else sends; it differs from the challenge, which is no secret.
 */
export const stateOf = (codeVerifier: string): Promise<string> => sha256(`state ${codeVerifier}`);
