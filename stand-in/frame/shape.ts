type Test = 'string' | 'number' | 'boolean' | 'object' | 'list' | ((value: unknown) => boolean);
/** Member name to what its value must be; a name that ends in "?" may be missing. */
export type Shape = Readonly<Record<string, Test>>;

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function fits(value: unknown, test: Test): boolean {
  if (typeof test === 'function') return test(value);
  if (test === 'list') return Array.isArray(value);
  if (test === 'object') return isRecord(value);
  return typeof value === test;
}

/** What is wrong with a received record, in words; nothing when it has the shape. Members without a place in it are wrong too. */
export function wrongWith(value: unknown, shape: Shape): string | undefined {
  if (!isRecord(value)) return 'A JSON object is expected.';
  for (const [name, test] of Object.entries(shape)) {
    const key = name.replace('?', '');
    if (value[key] === undefined) {
      if (key === name) return `"${key}" is missing.`;
    } else if (!fits(value[key], test)) {
      return `"${key}" can't be ${JSON.stringify(value[key])}.`;
    }
  }
  const unknown = Object.keys(value).find((key) => !(key in shape) && !(`${key}?` in shape));
  return unknown && `"${unknown}" is unknown here.`;
}
