const TOOLBARS = 'pxa-app-bar, ion-toolbar[color], orvo-nav-header';
/** The first kind that the page holds is its title. */
const TITLES = ['[data-page-title]', 'pxa-app-bar ion-title, pxa-app-bar h1', 'orvo-nav-header [id^="header-title"]'];

export const hasToolbar = (page: HTMLElement): boolean => page.querySelector(TOOLBARS) !== null;

/**
 * A screen reader goes on reading where the focus is: on the title of the page that has just come. Nobody can do anything
 * with a title, so the Tab key passes it by and no ring marks it. False where it says nothing.
 */
export function focusOnNewPageTitle(page: HTMLElement): boolean {
  const title = TITLES.map((kind) => page.querySelector<HTMLElement>(kind)).find((found) => found !== null);
  if (!title || title.getClientRects().length === 0) return false;
  title.tabIndex = -1;
  title.style.outline = 'none';
  title.focus({ preventScroll: true });
  return title.textContent.trim() !== '';
}

export const shownPageIn = (frame: ParentNode): HTMLElement | null =>
  frame.querySelector('ion-router-outlet > .ion-page:not(.ion-page-hidden)');

/** Beside a list: to what was chosen there, or back to the list when nothing is. */
export function focusOnDetail(document: Document): void {
  const pane = document.querySelector<HTMLElement>('pxa-detail-pane');
  const list = shownPageIn(document);
  if (!(pane && focusOnNewPageTitle(pane)) && list) focusOnNewPageTitle(list);
}
