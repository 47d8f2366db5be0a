import { json } from '../frame/answer';
import type { Received } from '../frame/area';
import { refusal } from './refusal';

/** The next part of a list. The cursor says after which entry it begins; the last part has none. */
export function nextPage<T extends { readonly id: string }>(
  all: readonly T[],
  { query }: Pick<Received, 'query'>,
  { cursorName = 'cursor', told = (item) => item }: { cursorName?: string; told?: (item: T) => unknown } = {},
) {
  const size = Number(query.get('perPage') ?? 20);
  if (!Number.isInteger(size) || size < 1 || size > 100) throw refusal(400, 'perPage must be from 1 to 100');
  const cursor = query.get(cursorName);
  const last = cursor === null ? undefined : Buffer.from(cursor, 'base64url').toString();
  const start = last === undefined ? 0 : all.findIndex(({ id }) => id === last) + 1;
  if (last !== undefined && start === 0) throw refusal(400, 'The cursor is not valid');
  const page = all.slice(start, start + size);
  const end = start + size < all.length ? page.at(-1) : undefined;
  const headers: Record<string, string> = end ? { 'next-cursor': Buffer.from(end.id).toString('base64url') } : {};
  return json(page.map(told), 200, headers);
}
