import { expect, test } from 'vitest';
import {
  ContentSearchResultType,
  SearchContent,
  SearchContentSuccess,
  contentSearchFeature,
} from './content-search.state';

test('what was found for other words doesn’t stand below the new ones', () => {
  const { reducer } = contentSearchFeature;
  const found = { value: '7', type: ContentSearchResultType.ITEM, label: {} };
  const before = [SearchContent({ searchText: 'benefits' }), SearchContentSuccess({ searchResults: [found] })].reduce(
    reducer,
    undefined,
  );
  const resultsFor = (searchText: string) => reducer(before, SearchContent({ searchText })).searchResults.results;
  expect([resultsFor('benefits '), resultsFor('nair')]).toEqual([[found], []]);
});
