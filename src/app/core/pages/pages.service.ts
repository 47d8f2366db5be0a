import { DestroyRef, Injectable, InjectionToken, ProviderToken, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';
import {
  BehaviorSubject,
  Observable,
  catchError,
  combineLatest,
  filter,
  first,
  map,
  of,
  startWith,
  switchMap,
  take,
  takeUntil,
} from 'rxjs';
import { LoggerService } from '../logging/logger.service';
import { AuthDataService } from '../session/session';
import { LocalizedString } from '../text/localized-string';
import { PageMetadata } from './page-metadata';
import { PageRegistry } from './page-registry';
import {
  PageIndexEntry,
  PageKeywords,
  findEntries,
  findSearchableKeyWordForPage,
  indexPages,
  isPageSearchable,
  labelEntry,
  withDynamicPages,
} from './page-search-index';

/** Knows keywords of a page that only the server can tell, such as the names of the user's benefits. */
export interface SearchKeywordProvider {
  getSearchableKeywords(pageId: string): Observable<PageKeywords>;
}
/** The keyword providers under the names that pages give in `remoteKeywords.service`. */
export const SEARCH_KEYWORD_PROVIDERS = new InjectionToken<
  Readonly<Record<string, ProviderToken<SearchKeywordProvider>>>
>('SEARCH_KEYWORD_PROVIDERS');
/** Pages that become known at run time, as whole lists. */
export const DYNAMIC_PAGES = new InjectionToken<Observable<readonly PageMetadata[] | null | undefined>>(
  'DYNAMIC_PAGES',
);

/** Turns page ids into routes, tells whether a page is enabled for the current user, and finds pages by their words. */
@Injectable({ providedIn: 'root' })
export class PagesService extends PageRegistry {
  protected readonly enabledByDefault = true;
  private readonly logger = inject(LoggerService);
  private readonly session = inject(AuthDataService);
  private readonly keywordProviders = inject(SEARCH_KEYWORD_PROVIDERS, { optional: true }) ?? {};
  private readonly destroyRef = inject(DestroyRef);
  private readonly staticPages = this.pages;
  private indexedPageDataFields: readonly PageIndexEntry[] = [];
  private fallbackPageIndex: readonly PageIndexEntry[] = [];
  private fallbackIndexActivated = false;
  private remoteKeywords: readonly PageKeywords[] = [];
  private readonly indexFinished$ = new BehaviorSubject(false);

  constructor() {
    super();
    const dynamicPages$ = inject(DYNAMIC_PAGES, { optional: true });
    if (dynamicPages$) this.initializeDynamicPagesIndex(dynamicPages$);
    // the next user must not find pages by the words of the last
    this.session
      .onLogout()
      .pipe(
        filter(() => this.remoteKeywords.length > 0),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.initializePageDataIndex([]));
  }

  getRoute(pageId: string): string | undefined {
    return this.pageMetaDataMap.get(pageId)?.route;
  }

  getPageByPageName(pageId: string): PageMetadata | undefined {
    return this.pageMetaDataMap.get(pageId);
  }

  /** All words by which the search finds the page, beside its label. */
  getSearchKeywords(pageId: string): readonly LocalizedString[] {
    const own = this.getPageByPageName(pageId)?.searchKeywords ?? [];
    return [...own, ...findSearchableKeyWordForPage(pageId, this.remoteKeywords)];
  }

  getTabPages(): readonly PageMetadata[] {
    return this.pages
      .filter(({ tabOrder }) => tabOrder !== undefined)
      .sort((a, b) => (a.tabOrder ?? 0) - (b.tabOrder ?? 0));
  }

  /** The enabled pages that hold every word of the text. Waits for the first index. */
  searchIndex(text: string): Observable<readonly PageIndexEntry[]> {
    return this.indexFinished$.pipe(
      first(Boolean),
      map(() => findEntries(this.fallbackIndexActivated ? this.fallbackPageIndex : this.indexedPageDataFields, text)),
      switchMap((hits) =>
        hits.length === 0
          ? of([])
          : combineLatest(hits.map(({ pageId }) => this.isPageEnabled(pageId))).pipe(
              map((enabled) => hits.filter((_, index) => enabled[index])),
            ),
      ),
    );
  }

  /** Builds the index in the current language; its texts must have come. */
  initializePageDataIndex(remoteKeywords: readonly PageKeywords[] = this.remoteKeywords): void {
    this.remoteKeywords = remoteKeywords;
    try {
      this.indexedPageDataFields = indexPages(this.pages, remoteKeywords, this.translate);
      if (this.fallbackIndexActivated) this.initializeFallBackPagesMetadataIndex();
      this.indexFinished$.next(true);
    } catch (error) {
      this.logger.error('PagesService: Caught Error during page search index ', { error });
      this.fallbackIndexActivated = true;
      this.initializeFallBackPagesMetadataIndex();
    }
  }

  /** A page that has keywords of its own on the server was opened: from now on it is found by them. */
  setupSearchKeywords(pageId: string): void {
    const page = this.getPageByPageName(pageId);
    const provider = page && this.keywordProvider(page);
    provider
      ?.getSearchableKeywords(pageId)
      .pipe(take(1), takeUntil(this.session.onLogout()), takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (keywords) => {
          const others = this.remoteKeywords.filter((known) => !(pageId in known));
          this.initializePageDataIndex([keywords, ...others]);
        },
        error: (error: unknown) => this.logger.warn(`PagesService: no search keywords for ${pageId}`, { error }),
      });
  }

  private initializeDynamicPagesIndex(lists$: Observable<readonly PageMetadata[] | null | undefined>): void {
    lists$
      .pipe(
        filter((pages) => !!pages?.length),
        // switchMap: a newer list replaces the keywords on their way for the older one
        switchMap((pages) => {
          this.pages = withDynamicPages(this.pages, pages ?? []);
          this.register(this.pages);
          return this.getRemoteSearchableKeyWord().pipe(startWith([]));
        }),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((keywords) => this.initializePageDataIndex(keywords));
  }

  private getRemoteSearchableKeyWord(): Observable<PageKeywords[]> {
    const isLoggedIn$ = this.session.getIsLoggedIn();
    return combineLatest(
      this.pages.filter(isPageSearchable).flatMap((page) => {
        const provider = this.keywordProvider(page);
        if (!provider) return [];
        return combineLatest([this.isPageEnabled(page.id), isLoggedIn$]).pipe(
          switchMap((answers) =>
            answers.every(Boolean) ? provider.getSearchableKeywords(page.id) : of({ [page.id]: [] }),
          ),
          // one that takes its time holds up no other
          startWith({ [page.id]: [] }),
          catchError(() => of({ [page.id]: [] })),
        );
      }),
    );
  }

  private keywordProvider(page: PageMetadata): SearchKeywordProvider | undefined {
    const token = this.keywordProviders[page.remoteKeywords?.service ?? ''];
    return token && this.injector.get(token);
  }

  /** Labels alone, of the pages that the application itself brings. */
  private initializeFallBackPagesMetadataIndex(): void {
    try {
      this.fallbackPageIndex = this.staticPages
        .filter(isPageSearchable)
        .map((page) => labelEntry(page, this.translate));
      this.indexFinished$.next(true);
    } catch (error) {
      this.logger.error('PagesService: Caught Error during fallback page search index ', { error });
    }
  }

  private readonly translate = (key: string): string => this.injector.get(TranslocoService).translate(key);
}
