import { LocalizedString, localizedText } from '../text/localized-string';
import { searchText } from '../text/search-text';
import { PageMetadata } from './page-metadata';

export interface PageIndexEntry {
  readonly pageId: string;
  readonly label?: string;
  readonly searchKeywords?: string;
}

/** The keywords of one page, under its id. */
export type PageKeywords = Readonly<Record<string, readonly LocalizedString[]>>;

export type Translate = (key: string) => string;

export const isPageSearchable = (page: PageMetadata): boolean => page.searchable === true;

export const findSearchableKeyWordForPage = (pageId: string, remote: readonly PageKeywords[]) =>
  remote.find((keywords) => pageId in keywords)?.[pageId] ?? [];

export const createSearchableString = (keywords: readonly LocalizedString[], translate: Translate): string =>
  keywords.map((keyword) => localizedText(keyword, translate)).join(' ');

/** What the search knows of each searchable page, in the current language. */
export function indexPages(
  pages: readonly PageMetadata[],
  remote: readonly PageKeywords[],
  translate: Translate,
): PageIndexEntry[] {
  return pages.filter(isPageSearchable).map((page) => {
    const keywords = [...(page.searchKeywords ?? []), ...findSearchableKeyWordForPage(page.id, remote)];
    const searchKeywords = createSearchableString(keywords, translate);
    return { ...labelEntry(page, translate), ...(searchKeywords && { searchKeywords }) };
  });
}

export const labelEntry = (page: PageMetadata, translate: Translate): PageIndexEntry => ({
  pageId: page.id,
  ...(page.label && { label: localizedText(page.label, translate) }),
});

/** The entries that hold every word of the query. */
export function findEntries(entries: readonly PageIndexEntry[], query: string): PageIndexEntry[] {
  const words = searchText(query).split(' ').filter(Boolean);
  if (words.length === 0) return [];
  return entries.filter(({ label = '', searchKeywords = '' }) => {
    const text = searchText(`${label} ${searchKeywords}`);
    return words.every((word) => text.includes(word));
  });
}

/**
 * The page list once pages that became known at run time have taken the place of those with the same id, whatever its
 * letter case. The replaced page's keywords move over, none twice.
 */
export function withDynamicPages(pages: readonly PageMetadata[], dynamic: readonly PageMetadata[]): PageMetadata[] {
  const key = ({ id }: PageMetadata) => id.toLowerCase();
  const replaced = new Map(pages.map((page) => [key(page), page]));
  const added = new Set(dynamic.map(key));
  return [
    ...pages.filter((page) => !added.has(key(page))),
    ...dynamic.map((page) => {
      const keywords = [...(page.searchKeywords ?? []), ...(replaced.get(key(page))?.searchKeywords ?? [])];
      return { ...page, searchKeywords: withoutRepeats(keywords) };
    }),
  ];
}

const withoutRepeats = (keywords: readonly LocalizedString[]) =>
  keywords.filter(
    ({ value, translationKey }, index) =>
      keywords.findIndex((other) => other.value === value && other.translationKey === translationKey) === index,
  );
