import { createAction, createFeature, createReducer, on, props } from '@ngrx/store';
import { LocalizedString } from '../text/localized-string';

export enum ContentSearchResultType {
  CONTENTBOX = 'CONTENTBOX',
  ITEM = 'ITEM',
}
/** With it the news hub opens one item. */
export const NewsItemQueryParam = 'newsItemId';

export interface ContentSearchResult {
  /** The id of the content box or of the item. */
  readonly value: string;
  readonly type: ContentSearchResultType;
  readonly label: LocalizedString;
  readonly icon?: string;
}

export const SearchContent = createAction(
  '[News and Information] Search Content',
  props<{ searchText: string | null; contentBoxId?: number }>(),
);
export const SearchContentSuccess = createAction(
  '[News and Information] Search Content success',
  props<{ searchResults: readonly ContentSearchResult[] }>(),
);
export const SearchContentFailed = createAction('[News and Information] Search Content items failed');
export const ClearNewsAndInformationShared = createAction('[News and Information] Clear News and Information Shared');

export interface ContentSearchState {
  readonly searchResults: {
    readonly results: readonly ContentSearchResult[];
    readonly error: boolean;
    readonly loading: boolean;
  };
  /** What was asked for last: what was found for other words must not stand below these. */
  readonly searchText: string;
}
const initialState: ContentSearchState = {
  searchResults: { results: [], error: false, loading: false },
  searchText: '',
};

export const contentSearchFeature = createFeature({
  name: 'news-information-shared',
  reducer: createReducer(
    initialState,
    // an emptied field asks nothing
    on(SearchContent, (state, { searchText }): ContentSearchState => {
      const text = searchText?.trim();
      if (!text) return initialState;
      const results = text === state.searchText ? state.searchResults.results : [];
      return { searchText: text, searchResults: { results, loading: true, error: false } };
    }),
    on(SearchContentSuccess, (state, { searchResults }): ContentSearchState => ({
      ...state,
      searchResults: { results: searchResults, loading: false, error: false },
    })),
    // what was found before for the same words stays
    on(SearchContentFailed, (state): ContentSearchState => ({
      ...state,
      searchResults: { ...state.searchResults, loading: false, error: true },
    })),
    on(ClearNewsAndInformationShared, (): ContentSearchState => initialState),
  ),
});
