import { problem } from './answer';

function wholeNumber(query: URLSearchParams, name: string, otherwise: number): number {
  const value = Number(query.get(name) ?? otherwise);
  if (!Number.isInteger(value) || value < 1 || value > 1000) throw problem(400, `${name} must be from 1 to 1000`);
  return value;
}

/** The part of a list that `page` and `limit` of the query ask for; `focus` names the place of an item whose page is meant. */
export function pageOf<T>(all: readonly T[], query: URLSearchParams, focus = -1) {
  const limit = wholeNumber(query, 'limit', 30);
  const page = focus < 0 ? wholeNumber(query, 'page', 1) : Math.floor(focus / limit) + 1;
  const end = page * limit;
  return { items: all.slice(end - limit, end), page, limit, totalCount: all.length, hasMore: end < all.length };
}
