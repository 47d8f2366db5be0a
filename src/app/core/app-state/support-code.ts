/** Read out on the phone: no letters and digits that sound or look alike. */
const ALPHABET = 'abcdefghijkmnpqrstuvwxyz23456789';

/** Tells the records of this start from all others. */
export const createSupportCode = (): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(8)), (byte) => ALPHABET[byte % ALPHABET.length]).join('');
