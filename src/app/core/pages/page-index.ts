export interface PageIndexEntry {
  readonly pageId: string;
  readonly label?: string;
  readonly searchKeywords?: string;
}

/** Accents don't count: few people type them on a phone. */
const wordsOf = (text = ''): string[] =>
  text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().split(' ').filter(Boolean);

/** Finds pages by the beginnings of the words in their labels and keywords. */
export class PageIndex {
  private readonly lines: readonly { readonly entry: PageIndexEntry; readonly words: readonly string[] }[];

  constructor(entries: readonly PageIndexEntry[]) {
    this.lines = entries.map((entry) => ({
      entry,
      words: [...wordsOf(entry.label), ...wordsOf(entry.searchKeywords)],
    }));
  }

  /** Every word of the query must match. */
  search(query: string): readonly PageIndexEntry[] {
    const wanted = wordsOf(query);
    if (wanted.length === 0) return [];
    return this.lines
      .filter(({ words }) => wanted.every((start) => words.some((word) => word.startsWith(start))))
      .map(({ entry }) => entry);
  }
}
