export interface DocumentPage {
  /** Address of the page's image, which is its thumbnail too. */
  uri: string;
  alt?: string;
  /** Markup that describes the page at length. */
  caption?: string;
  /** In the page's own units, which places on it are given in. */
  width?: number;
  height?: number;
}

export interface PagePlace {
  pageIndex: number;
  pageNumber: number;
  x: number;
  y: number;
}

export interface PlacedElement extends PagePlace {
  el: Element;
}

export interface DropOnPage extends PagePlace {
  originalEvent: DragEvent;
}

interface Box {
  top: number;
  height: number;
}

/** The page that a reader has in view; the one until now when no page begins near the top. */
export function pageInView(pages: readonly Box[], view: Box, current: number): number {
  let threshold = view.height / 2;
  let found = current;
  for (const [index, { top, height }] of pages.entries()) {
    threshold = Math.min(threshold, height);
    if (top >= view.top && top < view.top + threshold) found = index;
  }
  return found;
}
