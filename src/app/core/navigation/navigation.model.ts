import { Params } from '@angular/router';

export const LOADING_PAGE = 'LoadingPage';
/** The signed-in root page. */
export const HOME_PAGE = 'HomePage';
/** The signed-out root page. */
export const LOGIN_PAGE = 'LoginPage';

export interface NavigationOptions {
  readonly params?: Readonly<Record<string, string | number>>;
  /** A parameter whose value is absent is left out of the address. */
  readonly queryParams?: Readonly<Record<string, string | number | boolean | null | undefined>>;
  readonly queryParamsHandling?: 'merge';
  readonly replaceUrl?: boolean;
  readonly inSplit?: boolean;
  /** Handed to the page beside its address; gone after a reload. */
  readonly state?: Readonly<Record<string, unknown>>;
}

export interface ComponentNode {
  readonly component: string;
  readonly params: Params;
}

export interface RouterState {
  readonly url: string;
  readonly params: Params;
  readonly queryParams: Params;
  readonly componentTree: readonly ComponentNode[];
  readonly primaryRoute?: string;
  readonly splitViewRoute?: string;
  readonly navigatingFromOverlay: boolean;
  readonly navigatingToOverlay: boolean;
}

/** One completed navigation to a page that a feature watches. */
export interface NavigationEvent {
  readonly pageId: string;
  readonly params: Params;
  readonly queryParams: Params;
  readonly url: string;
  readonly components: readonly ComponentNode[];
  readonly primaryRoute?: string;
  readonly splitViewRoute?: string;
  readonly navigationId: number;
}

/** The page that was refused while signed out; it opens after sign-in. */
export interface RedirectTarget {
  readonly component: string;
  readonly params: Params;
  readonly url: string;
  readonly queryParams?: Params;
}
