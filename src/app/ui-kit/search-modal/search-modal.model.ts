import { Observable } from 'rxjs';
import { LocalizedString } from '../../core/text/localized-string';

export interface SearchResult {
  readonly value: unknown;
  readonly label: LocalizedString;
  readonly subLabel?: LocalizedString;
  readonly icon?: string;
}

/** What a page lets the user search: it looks for the text and owns what was found. */
export interface SearchConfig<T extends SearchResult = SearchResult> {
  readonly onSearch: (text: string) => unknown;
  readonly searchResults: {
    items(): Observable<readonly T[] | null | undefined>;
    loading(): Observable<boolean>;
    error(): Observable<unknown>;
    hasMore?(): Observable<boolean>;
    loadMore?(): void;
    /** Searches for the same once more. */
    refreshData?(): void;
  };
  readonly onSelect?: (result: T) => unknown;
  /** Offered while nothing is typed. */
  readonly recentSearches?: Observable<readonly T[] | null | undefined>;
  /** Texts that were searched for, in place of what was found: a tap searches for one again. */
  readonly recentTexts?: Observable<readonly string[]>;
  readonly placeHolder?: LocalizedString;
  /** Says what can be found, as long as there is nothing else to show. */
  readonly hint?: LocalizedString;
}
