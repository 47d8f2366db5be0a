/** "?" and the entries of the record, percent-encoded; the empty text for a record without entries. */
export function toQueryString(record: Readonly<Record<string, string | number | boolean>>): string {
  const pairs = Object.entries(record).map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`);
  return pairs.length > 0 ? `?${pairs.join('&')}` : '';
}
