/**
 * The start page that the host loads carries a mark: its native objects may come after the first script. Tests read the
 * page tables where there is no page at all.
 */
export const runsInHost = (): boolean =>
  typeof document !== 'undefined' && document.head.dataset['nativeHost'] === 'quillon';

/** Where that page lies. The app's own addresses stay below it, so that a reload finds the mark again. */
export const HOST_BASE_HREF = '/zaveruvoz/';
