import { LAYER_WITHOUT_URL } from '../frame/protocol';

/** The pages that the user has opened inside the workforce application, as far as it tells. */
export type PageHistory = readonly string[];

/** Nobody tells when a layer is closed: after one step back it counts as gone. */
const CLOSED_LAYER = 'closed-layer';
export const openPages = (history: PageHistory): PageHistory =>
  history.at(-1) === CLOSED_LAYER ? history.slice(0, -1) : history;

/** The first page is said twice: by whoever opens it, and by itself. */
export const withPage = (history: PageHistory, url: string): PageHistory => {
  const pages = openPages(history);
  return url !== LAYER_WITHOUT_URL && pages.at(-1) === url ? pages : [...pages, url];
};

/** Where the application keeps the history, its first page is one to stay on. */
export const canGoBack = (history: PageHistory, keepsHistory: boolean): boolean =>
  history.length > (keepsHistory ? 1 : 0);

/** After a step back. A layer without an address is closed by the application that keeps the history. */
export const afterBack = (history: PageHistory, keepsHistory: boolean): PageHistory =>
  keepsHistory && history.at(-1) === LAYER_WITHOUT_URL ? [...history.slice(0, -1), CLOSED_LAYER] : history.slice(0, -1);
