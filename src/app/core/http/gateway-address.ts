/** A path below the gateway, with ids that were not yet checked. Made by `gatewayPath`. */
export interface GatewayPath {
  readonly texts: readonly string[];
  readonly ids: readonly (string | number)[];
}

/**
 * gatewayPath`api/v1/employees/${eeid}/profile`: each id fills exactly one segment of the path, whatever it holds.
 * Ids come from route parameters, so they can hold anything.
 */
export function gatewayPath(texts: TemplateStringsArray, ...ids: readonly (string | number)[]): GatewayPath {
  return { texts, ids };
}

/** Throws on an id that would change which resource the path names. */
export function toPathText({ texts, ids }: GatewayPath): string {
  return texts.reduce((path, text, i) => path + toPathSegment(ids[i - 1]) + text);
}

function toPathSegment(id: string | number): string {
  const text = String(id ?? '');
  if (['', '.', '..'].includes(text)) throw new Error(`"${text}" can't be an id in an address`);
  return encodeURIComponent(text);
}

/** Whether an address lies below a base address: the same origin, and a path that goes on below the base's. */
export function isBelowAddress(base: string, url: string): boolean {
  const [outer, inner] = [toUrl(base), toUrl(url)];
  if (!outer || !inner || outer.origin === 'null' || outer.origin !== inner.origin) return false;
  return `${inner.pathname}/`.startsWith(outer.pathname.replace(/\/*$/, '/'));
}

/** The path of an address that the gateway itself has given out. Throws on any other: the user's token goes with it. */
export function pathBelow(gatewayUrl: string, address: string): GatewayPath {
  const [outer, inner] = [toUrl(gatewayUrl), toUrl(address)];
  if (!outer || !inner || !isBelowAddress(gatewayUrl, address)) throw new Error('The address is not of this company');
  return { texts: [inner.pathname.slice(outer.pathname.replace(/\/+$/, '').length) + inner.search], ids: [] };
}

// resolves "..", also an encoded one, as the browser will
function toUrl(address: string): URL | null {
  if (!address) return null;
  try {
    return new URL(address, document.baseURI);
  } catch {
    return null;
  }
}

/** Whether an address begins with a path below the gateway. "/v#/" in the path stands for a version of any number. */
export function beginsAtGatewayPath(url: string, gatewayUrl: string, path: string): boolean {
  if (!gatewayUrl) return false;
  const literal = (gatewayUrl + path).replace(/[\\^$.*+?()[\]{}|/-]/g, '\\$&');
  return new RegExp(`^${literal.replaceAll('\\/v#\\/', '\\/v\\d+\\/')}`).test(url);
}
