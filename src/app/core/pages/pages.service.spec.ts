/*
 * Runs the page service against fake flags, texts, session and keyword provider, to show which
 * pages count as enabled and which a search finds. setUp registers the fakes before it injects the
 * service, whose constructor reads the page table and subscribes to the dynamic pages. A search
 * waits for an index, so a test must build one, directly or by emitting a dynamic list, before it
 * awaits a result.
 */
import { TestBed } from '@angular/core/testing';
import { TranslocoService } from '@jsverse/transloco';
import { BehaviorSubject, Subject, firstValueFrom, map, of } from 'rxjs';
import { FeatureFlagsService } from '../flags/feature-flags.service';
import { expect, it, vi } from 'vitest';
import { LoggerService } from '../logging/logger.service';
import { AuthDataService } from '../session/session';
import { FakeSession } from '../session/session.fixtures';
import { MenuPagesService } from './menu-pages.service';
import { PAGE_TABLES, PageMetadata } from './page-metadata';
import { DYNAMIC_PAGES, PagesService, SEARCH_KEYWORD_PROVIDERS } from './pages.service';

/**
 * Route and label follow from the id unless overridden: 'Pay' gets the route 'pay' and, with the
 * translation in setUp, the label 'text of Pay'.
 */
const page = (id: string, more: Partial<PageMetadata> = {}): PageMetadata => ({
  id,
  route: id.toLowerCase(),
  searchable: true,
  label: { translationKey: id },
  ...more,
});

function setUp(pages: readonly PageMetadata[]) {
  const on$ = new BehaviorSubject<readonly string[]>(['ON']);
  // Keeps no value for late subscribers: a list emitted before the service exists would be lost.
  const dynamic$ = new Subject<readonly PageMetadata[]>();
  const session = new FakeSession();
  const logger = { error: vi.fn(), warn: vi.fn() };
  const translate = vi.fn((key: string) => `text of ${key}`);
  class Benefits {
    getSearchableKeywords = (pageId: string) => of({ [pageId]: [{ value: 'Dental' }] });
  }
  TestBed.configureTestingModule({
    providers: [
      Benefits,
      { provide: PAGE_TABLES, useValue: pages, multi: true },
      { provide: DYNAMIC_PAGES, useValue: dynamic$ },
      { provide: SEARCH_KEYWORD_PROVIDERS, useValue: { benefits: Benefits } },
      { provide: LoggerService, useValue: logger },
      { provide: TranslocoService, useValue: { translate } },
      { provide: AuthDataService, useValue: session },
      {
        provide: FeatureFlagsService,
        useValue: {
          // An empty list counts as on here, since every holds for no ids.
          isOn: (ids: readonly string[]) => on$.pipe(map((on) => ids.every((id) => on.includes(id)))),
          hasAny: (ids: readonly string[]) => on$.pipe(map((on) => ids.some((id) => on.includes(id)))),
        },
      },
    ],
  });
  const service = TestBed.inject(PagesService);
  const found = async (text: string) => (await firstValueFrom(service.searchIndex(text))).map(({ pageId }) => pageId);
  return { service, session, dynamic$, logger, translate, found };
}

// The two booleans are the answers of the app and of the menu. They differ only where neither
// flags nor a function decide, and each registry falls back to its own default. An empty required
// list is already an answer, so together with hasAny ['OFF', 'ON'] even the menu offers the page.
it.each([
  ['no rule', {}, true, false],
  ['an empty rule', { featureFlags: {} }, true, false],
  ['a function', { featureFlags: {}, isEnabled$Fn: () => of(false) }, false, false],
  ['one of several', { featureFlags: { required: [], hasAny: ['OFF', 'ON'] } }, true, true],
  ['all of several', { featureFlags: { required: ['OFF', 'ON'] } }, false, false],
  ['both, one of them off', { featureFlags: { required: ['ON'], hasAny: ['OFF'] } }, false, false],
])('a page with %s', async (_, rule, inApp, inMenu) => {
  const { service } = setUp([page('Pay', { route: 'pay/:id', ...rule })]);

  expect(await firstValueFrom(service.isPageEnabled('Pay'))).toBe(inApp);
  expect(await firstValueFrom(service.isPageEnabled('pay/:id'))).toBe(inApp);
  expect(await firstValueFrom(TestBed.inject(MenuPagesService).isPageEnabled('Pay'))).toBe(inMenu);
});

it('finds enabled, searchable pages that hold every word', async () => {
  const { service, found } = setUp([
    page('Pay', { searchKeywords: [{ value: 'Salary' }, { value: 'Wages' }] }),
    page('Salary-off', { featureFlags: { required: ['OFF'] } }),
    page('Salary-detail', { searchable: false }),
  ]);
  // Starts before there is an index and must wait for it. 'wages' comes from a keyword and 'TEXT'
  // from the label, so one query may draw on both.
  const early = found('wages TEXT');
  service.initializePageDataIndex();

  expect(await early).toEqual(['Pay']);
  expect(await found('salary')).toEqual(['Pay']);
  expect(await found('wages bonus')).toEqual([]);
});

it('a page known at run time takes the place of the one with its id, and its keywords', async () => {
  const { service, dynamic$, found } = setUp([page('Schedule', { searchKeywords: [{ value: 'shift' }] })]);
  // Ids are compared without letter case, so SCHEDULE replaces Schedule and inherits 'shift'
  // beside its own 'roster'. The emission itself builds the index.
  dynamic$.next([page('SCHEDULE', { route: 'embedded/schedule', searchKeywords: [{ value: 'roster' }] })]);

  expect(await found('roster shift')).toEqual(['SCHEDULE']);
  expect(service.getRoute('SCHEDULE')).toBe('embedded/schedule');
});

it('an opened page is found by the keywords that its server knows, until the user leaves', async () => {
  const { service, session, found } = setUp([
    page('Benefits', { remoteKeywords: { service: 'benefits' } }),
    page('Pay'),
  ]);
  service.initializePageDataIndex();
  expect(await found('dental')).toEqual([]);

  // The fake provider answers synchronously, so the index is rebuilt before the next line runs.
  service.setupSearchKeywords('Benefits');
  expect(await found('dental')).toEqual(['Benefits']);
  session.signedOut.next();
  expect(await found('dental')).toEqual([]);
});

it('falls back to the labels when the index fails', async () => {
  const { service, translate, logger, found } = setUp([page('Pay', { searchKeywords: [{ translationKey: 'odd' }] })]);
  // Only the keyword's text fails, which breaks the full index but not the fallback, as that
  // translates labels alone.
  translate.mockImplementation((key) => {
    if (key === 'odd') throw new Error('no such text');
    return key;
  });
  service.initializePageDataIndex();

  expect(await found('pay')).toEqual(['Pay']);
  expect(logger.error).toHaveBeenCalledWith('PagesService: Caught Error during page search index ', expect.anything());
});
