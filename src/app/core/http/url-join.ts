/** Joins a base address and path parts with exactly one "/" between neighbours; a query inside a part stays as it is. */
export function urlJoin(base: string, ...parts: readonly string[]): string {
  return parts
    .filter((part) => part !== '')
    .reduce((url, part) => `${url.replace(/\/+$/, '')}/${part.replace(/^\/+/, '')}`, base);
}
