import { InjectionToken, Injector } from '@angular/core';
import { Observable } from 'rxjs';
import { LocalizedString } from '../text/localized-string';

export interface PageFeatureFlags {
  /** All must be on. A list that is present counts even when empty. */
  readonly required?: readonly string[];
  /** At least one must be on. */
  readonly hasAny?: readonly string[];
}

export interface PageMetadata {
  readonly id: string;
  /** Without a leading "/"; a segment ":name" is filled from the navigation parameters. */
  readonly route: string;
  /** Absent or empty: the menu never offers the page. For everybody: `{ required: [] }`. */
  readonly featureFlags?: PageFeatureFlags;
  readonly isEnabled$Fn?: (injector: Injector) => Observable<boolean>;
  readonly label?: LocalizedString;
  readonly icon?: string;
  readonly iconImageURL?: string;
  readonly searchKeywords?: readonly LocalizedString[];
  readonly searchable?: boolean;
  readonly remoteKeywords?: { readonly service: string };
  readonly defaultParams?: Readonly<Record<string, string | number>>;
  readonly navAction?: (injector: Injector) => void;
  readonly iconBadgeSelector?: (state: object) => string | number | null | undefined;
  /** The page from which people reach this one: its tab and its menu row stay marked. */
  readonly hub?: string;
  /** Position among the tabs of the tab bar; absent: no tab. */
  readonly tabOrder?: number;
}

/** Every room adds its own table (`pay.pages.ts`) with `multi: true`; the registry is their concatenation. */
export const PAGE_TABLES = new InjectionToken<readonly (readonly PageMetadata[])[]>('PAGE_TABLES');
