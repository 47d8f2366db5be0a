/** How a page is opened to look at it. */
export interface PageExample {
  /** What fills the ":name" segments of its address. */
  readonly params?: Readonly<Record<string, string>>;
  /** Who may see it; Maya when missing. */
  readonly user?: string;
  /** Stands there once its data have come, in every language. */
  readonly shows: string | RegExp;
}

/**
 * One example for each page of each area, by page id: `pages.journey.ts` opens them all. A page without one fails there.
 * Keep the areas in the order of the menu.
 */
export const PAGE_EXAMPLES: Readonly<Record<string, PageExample>> = {
  HomePage: { shows: /Maya/ },

  PayHubPage: { shows: /2.429[.,]65/ },
  PayStatementsPage: { shows: /2.429[.,]65/ },
  PayStatementDetailsPage: { params: { coid: 'C1', id: 'P20240315' }, shows: /3.600[.,]00/ },
};
