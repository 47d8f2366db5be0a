export interface DeepLinkAddress {
  /** Without leading or trailing "/". */
  readonly path: string;
  readonly queryParams: Readonly<Record<string, string>>;
}

/**
 * An address of the app's own scheme has no host ("com.orvo.halvo.varlen://oauth-callback?code=1"), one of the web does.
 * Browsers disagree on how to split the first kind, so it is done by hand.
 */
export function parseDeepLink(url: string): DeepLinkAddress {
  const [, scheme = '', rest = ''] = /^([a-z][a-z0-9+.-]*):\/\/([^#]*)/i.exec(url) ?? [];
  const [place = '', query = ''] = splitOnce(rest, '?');
  const path = /^https?$/i.test(scheme) ? splitOnce(place, '/')[1] : place;
  return {
    path: (path ?? '').replace(/^\/+|\/+$/g, ''),
    queryParams: Object.fromEntries(new URLSearchParams(query)),
  };
}

function splitOnce(text: string, separator: string): [string, string?] {
  const at = text.indexOf(separator);
  return at < 0 ? [text] : [text.slice(0, at), text.slice(at + 1)];
}
