import { Injectable, ProviderToken, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';
import { BehaviorSubject, Observable, catchError, combineLatest, filter, map, of, startWith, switchMap } from 'rxjs';
import { LoggerService } from '../logging/logger.service';
import { AuthDataService } from '../session/session';
import { LocalizedString, localizedText } from '../text/localized-string';
import { PageIndex, PageIndexEntry } from './page-index';
import { PageMetadata } from './page-metadata';
import { PageRegistry } from './page-registry';
import { DYNAMIC_PAGES$, KEYWORD_PROVIDERS, KeywordProvider, PageKeywords } from './search-keywords';

/** What can be found by its label even when the index can't be built. */
const FALLBACK_PAGES = ['PayHubPage', 'TimeOffPage', 'EmployeeTimesheetsPage', 'TeamPage', 'DirectoryPage'];

const isSameId = (a: PageMetadata, b: PageMetadata): boolean => a.id.toLowerCase() === b.id.toLowerCase();

const isSameText = (a: LocalizedString, b: LocalizedString): boolean =>
  a.value === b.value && a.translationKey === b.translationKey;

/** The registry of all pages, and the search among those that the user may open. */
@Injectable({ providedIn: 'root' })
export class PagesService extends PageRegistry {
  protected readonly enabledByDefault = true;

  private readonly logger = inject(LoggerService);
  private readonly texts = inject(TranslocoService);
  private readonly session = inject(AuthDataService);
  private readonly keywordProviders = new Map<string, ProviderToken<KeywordProvider>>(
    (inject(KEYWORD_PROVIDERS, { optional: true }) ?? []).flatMap((providers) => Object.entries(providers)),
  );
  private readonly pagesWithKeywords = new Set<string>();

  private indexedPageDataFields: readonly PageIndexEntry[] = [];
  private pageIndex = new PageIndex([]);
  private fallbackPageIndex = new PageIndex([]);
  private fallbackIndexActivated = false;
  private readonly indexFinished$ = new BehaviorSubject(false);

  constructor() {
    super();
    this.initializeDynamicPagesIndex();
  }

  /** Waits for the first index; from then on the answer follows the flags and every new index. */
  searchIndex(text: string): Observable<readonly PageIndexEntry[]> {
    return this.indexFinished$.pipe(
      filter(Boolean),
      map(() => (this.fallbackIndexActivated ? this.fallbackPageIndex : this.pageIndex).search(text)),
      switchMap((hits) =>
        hits.length === 0
          ? of([])
          : combineLatest(hits.map(({ pageId }) => this.isPageEnabled(pageId))).pipe(
              map((isEnabled) => hits.filter((_, index) => isEnabled[index])),
            ),
      ),
    );
  }

  /** Reads the texts of the current language: must run when they have come, and again in another language. */
  initializePageDataIndex(remoteKeywords: readonly PageKeywords[] = []): void {
    try {
      this.setPageDataIndex(remoteKeywords);
      this.indexFinished$.next(true);
    } catch (error) {
      this.logger.error('PagesService: Caught Error during page search index ', { error });
      this.fallbackIndexActivated = true;
      this.initializeFallBackPagesMetadataIndex();
    }
  }

  /** A page that is found by words of the user's own calls this when it opens; they are followed from then on. */
  setupSearchKeywords(pageId: string): void {
    const page = this.getPageByPageName(pageId);
    if (!page || this.pagesWithKeywords.has(pageId)) return;
    this.pagesWithKeywords.add(pageId);
    this.keywordsOf(page).subscribe((keywords) => this.initializePageDataIndex([keywords]));
  }

  private setPageDataIndex(remoteKeywords: readonly PageKeywords[]): void {
    for (const { id, remoteKeywords: own } of this.pages) {
      const keywords = this.findSearchableKeyWordForPage(id, remoteKeywords);
      if (own && keywords) own.keywords = keywords;
    }
    this.indexedPageDataFields = this.pages
      .filter((page) => this.isPageSearchable(page))
      .map(({ id, label, searchKeywords, remoteKeywords: own }) => ({
        pageId: id,
        label: label && this.createSearchableString([label]),
        searchKeywords: this.createSearchableString([...(searchKeywords ?? []), ...(own?.keywords ?? [])]) || undefined,
      }));
    this.pageIndex = new PageIndex(this.indexedPageDataFields);
  }

  private initializeFallBackPagesMetadataIndex(): void {
    try {
      const pages = FALLBACK_PAGES.map((id) => this.getPageByPageName(id)).filter((page) => page !== undefined);
      this.fallbackPageIndex = new PageIndex(
        pages.map(({ id, label }) => ({ pageId: id, label: label && this.createSearchableString([label]) })),
      );
      this.indexFinished$.next(true);
    } catch (error) {
      this.logger.error('PagesService: Caught Error during fallback page search index ', { error });
    }
  }

  private initializeDynamicPagesIndex(): void {
    inject(DYNAMIC_PAGES$, { optional: true })
      ?.pipe(
        filter((pages) => !!pages?.length),
        // switchMap: the keywords of an older list are of no use any more
        switchMap((pages) => {
          this.updateDynamicPageKeywords(pages!);
          return this.getRemoteSearchableKeyWord().pipe(startWith([]));
        }),
        takeUntilDestroyed(),
      )
      .subscribe((keywords) => this.initializePageDataIndex(keywords));
  }

  /** A dynamic page takes the place of the page of the table that has its id, and can be found by that page's words. */
  private updateDynamicPageKeywords(dynamicPages: readonly PageMetadata[]): void {
    const pages = dynamicPages.map((page) => {
      const before = this.pages.find((known) => isSameId(known, page));
      const keywords = [...(page.searchKeywords ?? []), ...(before?.searchKeywords ?? [])];
      const searchKeywords = keywords.filter(
        (word, at) => keywords.findIndex((other) => isSameText(word, other)) === at,
      );
      return { ...page, searchKeywords };
    });
    this.pages = [...this.pages.filter((known) => !pages.some((page) => isSameId(known, page))), ...pages];
    this.register(pages);
  }

  private getRemoteSearchableKeyWord(): Observable<readonly PageKeywords[]> {
    const pages = this.pages.filter((page) => this.isPageSearchable(page) && this.providerOf(page));
    return pages.length === 0 ? of([]) : combineLatest(pages.map((page) => this.keywordsOf(page)));
  }

  /** Nothing while the page is closed to the user: the next one must not find it by the words of the last. */
  private keywordsOf(page: PageMetadata): Observable<PageKeywords> {
    const provider = this.providerOf(page);
    const none = { [page.id]: [] };
    if (!provider) return of(none);
    return combineLatest([this.isPageEnabled(page.id), this.session.getIsLoggedIn()]).pipe(
      switchMap(([isEnabled, isLoggedIn]) =>
        isEnabled && isLoggedIn
          ? this.injector
              .get(provider)
              .getSearchableKeywords(page.id)
              .pipe(catchError(() => of(none)))
          : of(none),
      ),
    );
  }

  private providerOf({ remoteKeywords }: PageMetadata): ProviderToken<KeywordProvider> | undefined {
    return this.keywordProviders.get(remoteKeywords?.service ?? '');
  }

  private isPageSearchable({ searchable }: PageMetadata): boolean {
    return searchable === true;
  }

  private findSearchableKeyWordForPage(
    pageId: string,
    keywords: readonly PageKeywords[],
  ): readonly LocalizedString[] | undefined {
    return keywords.find((ofPage) => ofPage[pageId])?.[pageId];
  }

  private createSearchableString(texts: readonly LocalizedString[]): string {
    return texts.map((text) => localizedText(text, (key) => this.texts.translate(key))).join(' ');
  }
}
