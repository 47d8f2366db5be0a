import { TestBed } from '@angular/core/testing';
import { TranslocoService } from '@jsverse/transloco';
import { BehaviorSubject, Observable, Subject, map } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { FeatureFlagsService } from '../flags/feature-flags.service';
import { LoggerService } from '../logging/logger.service';
import { AuthDataService } from '../session/session';
import { FakeSession } from '../session/session.fixtures';
import { MenuPagesService } from './menu-pages.service';
import { PAGE_TABLES, PageMetadata } from './page-metadata';
import { PagesService } from './pages.service';
import { DYNAMIC_PAGES$, KEYWORD_PROVIDERS, PageKeywords } from './search-keywords';

const key = (translationKey: string) => ({ translationKey });
const benefitWords = new Subject<PageKeywords>();
class BenefitKeywords {
  getSearchableKeywords = () => benefitWords;
}

const TABLE: readonly PageMetadata[] = [
  {
    id: 'PayHubPage',
    route: 'pay',
    label: key('pay'),
    searchable: true,
    featureFlags: { required: [], hasAny: ['PAY'] },
  },
  {
    id: 'NewsPage',
    route: 'news',
    label: key('news'),
    searchable: true,
    searchKeywords: [{ value: 'company updates' }],
  },
  { id: 'NewsDetailPage', route: 'news/:id', label: key('news') },
  {
    id: 'BenefitsPage',
    route: 'benefits',
    searchable: true,
    remoteKeywords: { service: 'benefits' },
  },
];

let english: Record<string, string>;
let session: FakeSession;
const flags = new BehaviorSubject<readonly string[]>([]);
const dynamicPages = new Subject<readonly PageMetadata[] | null>();
const error = vi.fn();

beforeEach(() => {
  english = { pay: 'Pay and taxes', news: 'Company news' };
  session = new FakeSession();
  flags.next(['PAY']);
  error.mockClear();
  const when = (test: (on: readonly string[]) => boolean): Observable<boolean> => flags.pipe(map(test));
  const translate = (name: string) => {
    if (name in english) return english[name];
    throw new Error('no texts');
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: PAGE_TABLES, useValue: TABLE, multi: true },
      { provide: DYNAMIC_PAGES$, useValue: dynamicPages },
      { provide: KEYWORD_PROVIDERS, useValue: { benefits: BenefitKeywords }, multi: true },
      BenefitKeywords,
      { provide: TranslocoService, useValue: { translate } },
      { provide: LoggerService, useValue: { error } },
      { provide: AuthDataService, useValue: session },
      {
        provide: FeatureFlagsService,
        useValue: {
          isOn: (ids: string[]) => when((on) => ids.every((id) => on.includes(id))),
          hasAny: (ids: string[]) => when((on) => ids.some((id) => on.includes(id))),
        },
      },
    ],
  });
});

/** What a search shows, also later. */
function search(pages: PagesService, text: string): () => string[] | undefined {
  let ids: string[] | undefined;
  pages.searchIndex(text).subscribe((entries) => (ids = entries.map(({ pageId }) => pageId)));
  return () => ids;
}

test('a page that asks for no flag is open, but not in the menu', () => {
  const isEnabled = (pages: { isPageEnabled(id: string): Observable<boolean> }, id: string) => {
    let answer: boolean | undefined;
    pages.isPageEnabled(id).subscribe((value) => (answer = value));
    return answer;
  };
  const [pages, menu] = [TestBed.inject(PagesService), TestBed.inject(MenuPagesService)];
  expect([isEnabled(pages, 'NewsPage'), isEnabled(menu, 'news')]).toEqual([true, false]);
  expect([isEnabled(pages, 'pay'), isEnabled(menu, 'PayHubPage')]).toEqual([true, true]);
});

test.each([
  ['TAX', ['PayHubPage']],
  ['comp upd', ['NewsPage']],
  ['pay news', []],
  ['axes', []],
  [' ', []],
])('searching for "%s" finds %j', (text, found) => {
  const pages = TestBed.inject(PagesService);
  const result = search(pages, text);
  expect(result()).toBeUndefined(); // the texts haven't come
  pages.initializePageDataIndex();
  expect(result()).toEqual(found);
});

test('results follow the rights of the user and the language', () => {
  const pages = TestBed.inject(PagesService);
  pages.initializePageDataIndex();
  const [pay, conges] = [search(pages, 'pay'), search(pages, 'conges')];
  flags.next([]);
  expect(pay()).toEqual([]);
  english = { pay: 'Paie', news: 'Congés' };
  pages.initializePageDataIndex();
  expect(conges()).toEqual(['NewsPage']);
});

test('words of the user’s own lead to a page until the user leaves', () => {
  const pages = TestBed.inject(PagesService);
  pages.initializePageDataIndex();
  const dental = search(pages, 'dental');
  pages.setupSearchKeywords('BenefitsPage');
  benefitWords.next({ BenefitsPage: [{ value: 'Dental plan' }] });
  expect(dental()).toEqual(['BenefitsPage']);
  session.isLoggedIn.next(false);
  expect(dental()).toEqual([]);
});

test('a page that becomes known later takes the place and the words of the one in the table', () => {
  const pages = TestBed.inject(PagesService);
  pages.initializePageDataIndex();
  const updates = search(pages, 'company updates');
  const page = { id: 'NEWSPAGE', route: 'embedded/news', label: { value: 'Notices' }, searchable: true };
  dynamicPages.next([page]);
  expect(updates()).toEqual(['NEWSPAGE']);
  expect(search(pages, 'notices')()).toEqual(['NEWSPAGE']);
  dynamicPages.next([]);
  expect(pages.getRoute('NEWSPAGE')).toBe('embedded/news');
});

test('without the texts of all pages the main ones can still be found', () => {
  delete english['news'];
  const pages = TestBed.inject(PagesService);
  pages.initializePageDataIndex();
  expect(search(pages, 'pay')()).toEqual(['PayHubPage']);
  expect(error).toHaveBeenCalledExactlyOnceWith(
    'PagesService: Caught Error during page search index ',
    expect.anything(),
  );
});
