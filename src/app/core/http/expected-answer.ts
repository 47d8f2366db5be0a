// A proxy or a page to sign in may answer in the server's place: that must not pass for "there is nothing".

export function listIn<T>(answer: readonly T[] | null | undefined): readonly T[] {
  if (!Array.isArray(answer)) throw new Error('The answer holds no list.');
  return answer as readonly T[];
}

/** The fields are those by which the record is known; what they hold may be empty. */
export function recordIn<T extends object>(answer: T | null | undefined, ...fields: readonly (keyof T & string)[]): T {
  if (!answer || fields.some((field) => !(field in answer))) throw new Error('The answer holds no such record.');
  return answer;
}
