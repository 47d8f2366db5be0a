import { Injector, ProviderToken, Type } from '@angular/core';
import { Routes } from '@angular/router';
import { HomeBanner } from './home-banner';
import { asksPageBeforeLeaving } from './leave-guard';
import { MenuEntry } from './menu-entry';
import { NotifiedPages } from './notified-page';
import { PageMetadata } from './page-metadata';
import { SearchKeywordProvider } from './pages.service';
import { PersonActionSource, PersonLink, TeamLink } from './person-links';
import { QuicklinkEntry } from './quick-link';
import { StandingTask } from './standing-task';

/** Pages that are loaded together, with the state and the effects that they need. */
export interface PageGroup {
  readonly pages: readonly PageMetadata[];
  readonly loadRoutes: () => Promise<Routes>;
  /** The area whose texts they show; they come with the routes. */
  readonly texts?: string;
  /** They open for everybody, signed in or not, where the run-time configuration has this on. */
  readonly openWith?: 'playground';
}

/** Opens what a link from outside is about. */
export type DeepLinkHandler = (queryParams: Readonly<Record<string, string>>, injector: Injector) => unknown;

/** One area of the app as the first download knows it. */
export interface AppArea extends PageGroup {
  readonly menu?: readonly MenuEntry[];
  readonly quicklinks?: readonly QuicklinkEntry[];
  readonly homeBanners?: readonly HomeBanner[];
  /** Its rows on the hub of a person, and what it offers to do with one. */
  readonly personLinks?: readonly PersonLink[];
  readonly personActions?: readonly PersonActionSource[];
  /** Its rows on the manager's tab. */
  readonly teamLinks?: readonly TeamLink[];
  /** Where its pages find their `remoteKeywords`, by name. */
  readonly keywordProviders?: Readonly<Record<string, ProviderToken<SearchKeywordProvider>>>;
  /** What it does from the first page on: a count beside a tab, punches without a connection. */
  readonly standingTasks?: readonly StandingTask[];
  readonly notifications?: NotifiedPages;
  /** What links from outside open in it, by path. */
  readonly deepLinks?: Readonly<Record<string, () => Promise<DeepLinkHandler>>>;
  /** Its further topics: whoever opens one loads nothing of the others. */
  readonly topics?: readonly PageGroup[];
}

/** All that the area's addresses lead to. */
export const pageGroups = (area: AppArea): readonly PageGroup[] => [
  area,
  ...(area.topics ?? []).map((topic) => ({ texts: area.texts, openWith: area.openWith, ...topic })),
];

type PageLoader = () => Promise<Type<unknown>>;

/**
 * The routes of pages. Their addresses stand in the page table alone, since the guard knows a page's flags by them; a page
 * without a component doesn't compile.
 */
export const pageRoutes = <Id extends string>(
  pages: readonly (PageMetadata & { readonly id: Id })[],
  components: Readonly<Record<Id, PageLoader>>,
): Routes =>
  pages.map(({ id, route }) => ({
    path: route,
    loadComponent: components[id],
    canDeactivate: [asksPageBeforeLeaving],
  }));
