const MASK = '[masked]';
/** Members that hold a secret whatever their value looks like. */
const SECRET_KEY = /^(?:tokens|.*_?token|code_?verifier|authorization_?code|(?:hrsd-)?authorization|password|xsrf)$/i;
/** Signed tokens and secret query parameters inside longer texts, addresses above all. */
const SIGNED_TOKEN = /\beyJ[\w-]+\.[\w-]*(?:\.[\w-]*)?/g;
const SECRET_PARAMETER = /\b((?:code|code_verifier|(?:access|refresh|id)_token)=)[^&#\s"']+/gi;

export const maskText = (text: string): string =>
  text.replace(SIGNED_TOKEN, MASK).replace(SECRET_PARAMETER, `$1${MASK}`);

/** For `JSON.stringify`: tokens, authorization codes and verifiers never leave the device in a log. */
export function maskSecrets(key: string, value: unknown): unknown {
  if (value !== null && value !== undefined && SECRET_KEY.test(key)) return MASK;
  return typeof value === 'string' ? maskText(value) : value;
}
