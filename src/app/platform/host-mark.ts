/** The start page that the host loads carries a mark: its native objects may come after the first script. */
export const runsInHost = (): boolean => document.head.dataset['nativeHost'] === 'quillon';

/** Where that page lies. The app's own addresses stay below it, so that a reload finds the mark again. */
export const HOST_BASE_HREF = '/zaveruvoz/';
