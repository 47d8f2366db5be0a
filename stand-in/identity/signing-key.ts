import { mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { exportJWK, generateKeyPair, importJWK, type CryptoKey, type JWK } from 'jose';

export const ALGORITHM = 'ES256';

export interface SigningKey {
  readonly sign: CryptoKey;
  readonly verify: CryptoKey;
  readonly publicJwk: JWK;
}

const file = fileURLToPath(new URL('../../node_modules/.cache/stand-in/signing-key.json', import.meta.url));

async function fromJwk(jwk: JWK): Promise<SigningKey> {
  const { d: _, ...publicJwk } = jwk;
  return {
    sign: (await importJWK(jwk, ALGORITHM)) as CryptoKey,
    verify: (await importJWK(publicJwk, ALGORITHM)) as CryptoKey,
    publicJwk: { ...publicJwk, alg: ALGORITHM, use: 'sig' },
  };
}

/** This machine's own key, made once and kept, so that whoever is signed in stays signed in when the stand-in restarts. */
export async function signingKey(): Promise<SigningKey> {
  try {
    return await fromJwk(JSON.parse(await readFile(file, 'utf8')) as JWK);
  } catch {
    const { privateKey } = await generateKeyPair(ALGORITHM, { extractable: true });
    const jwk = await exportJWK(privateKey);
    try {
      await mkdir(new URL('.', `file://${file}`), { recursive: true });
      // by renaming, so that one that starts at the same moment never reads half a key
      await writeFile(`${file}.${process.pid}`, JSON.stringify(jwk), { mode: 0o600 });
      await rename(`${file}.${process.pid}`, file);
    } catch {
      // without a place to keep it the key lasts as long as this run
    }
    return fromJwk(jwk);
  }
}
