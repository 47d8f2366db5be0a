import { HttpErrorResponse } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { TranslocoService } from '@jsverse/transloco';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState } from '@ngrx/store';
import { of } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { TenantDataService } from '../auth/tenant/tenant-data.service';
import { AppNavigationReady } from '../core/app-state/app.actions';
import { provideSlices } from '../core/app-state/feature-slices';
import { FeatureFlagsService } from '../core/flags/feature-flags.service';
import { gatewayForTests } from '../core/http/gateway.fixtures';
import { navigationFeature } from '../core/navigation/navigation.state';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { DeviceFiles } from '../platform';
import { SearchModalService } from '../ui-kit/search-modal/search-modal.service';
import { HR_HELP_FEATURE } from './core/hr-help.feature';
import { HrsdContentFiles } from './core/hrsd-content-files.service';
import { HrsdKnowledgeBaseEffects } from './core/hrsd-knowledge-base.effects';
import { HrsdLanguageService } from './core/hrsd-language.service';
import { HrsdSharedService } from './core/hrsd-shared.service';
import { hrsdClientActions, knowledgeBaseActions as actions } from './core/hrsd.actions';
import { HrsdArticle } from './core/hrsd.records';
import * as select from './core/knowledge-base.state';
import { KnowledgeBaseSearchService } from './knowledge-base/knowledge-base-search.service';

const DESK = 'https://desk.example/hr';
const article = (id: string, ...categories_ids: readonly string[]): HrsdArticle => ({ id, categories_ids });

describe('the knowledge base', () => {
  const show = vi.fn<SearchModalService['show']>();
  let store: Store;

  beforeEach(() => {
    show.mockReset().mockResolvedValue();
    TestBed.configureTestingModule({
      providers: [
        ...gatewayForTests().providers,
        provideKeysAsTexts(),
        provideState(navigationFeature),
        provideSlices(HR_HELP_FEATURE, select.KNOWLEDGE_BASE_REDUCERS),
        provideEffects(HrsdKnowledgeBaseEffects),
        { provide: TenantDataService, useValue: { getHrsdApiGatewayUrl: () => of(DESK) } },
        { provide: FeatureFlagsService, useValue: { isOn: () => of(true) } },
        { provide: DeviceFiles, useValue: {} },
        { provide: SearchModalService, useValue: { show } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    store.dispatch(AppNavigationReady());
  });
  const sent = (part = '') =>
    TestBed.inject(HttpTestingController).match(({ urlWithParams }) => urlWithParams.includes(part));

  it('speaks the reader’s language, else the company’s, else whichever there is', () => {
    const language = TestBed.inject(HrsdLanguageService);
    const values = ['de-de', 'fr-ca', 'en-us'].map((language_code) => ({ language_code, value: language_code }));
    expect(language.getLocalizedValue(values)).toBe('en-us');
    TestBed.inject(TranslocoService).setActiveLang('es-MX');
    expect(language.getLocalizedValue(values)).toBe('de-de');
    const settings = { default_language: 'fr-CA' };
    store.dispatch(hrsdClientActions.loadHrsdClientSettingsSuccess({ payload: { settings } }));
    expect(language.getLocalizedValue(values)).toBe('fr-ca');
    expect(language.getLocalizedValue([])).toMatch('hrsd.unnamed');
  });

  it('asks once for each category that the articles of a list name', () => {
    const category = { id: 'a', slug: 'a', localized_name: [] };
    store.dispatch(actions.loadCategoryDetailSuccess({ payload: { category } }));
    const articles = [article('1', 'a', 'b'), article('2', 'b', 'c'), article('3', 'a')];
    store.dispatch(actions.loadCategoryDetailsForArticles({ payload: { articles } }));
    expect(sent().map(({ request }) => request.url.split('/').at(-1))).toEqual(['b', 'c']);
  });

  it('shows the articles of the category that is open, and below each article its own', () => {
    const load = (categoriesIds: string[], isRelatedArticles = false) =>
      store.dispatch(actions.loadArticles({ payload: { categoriesIds, isRelatedArticles } }));
    load(['a']);
    load(['b']);
    load(['a', 'b'], true);
    load(['c'], true);
    const [ofA, ofB, below1, below2] = sent('knowledge-base-articles');
    expect(ofA?.cancelled).toBe(true);
    ofB?.flush([article('1')]);
    below2?.flush([article('9')]);
    below1?.flush([article('1'), article('2')]);
    const idsOf = (articles?: readonly HrsdArticle[]) => articles?.map(({ id }) => id);
    const now = <T>(selector: (state: object) => T) => store.selectSignal(selector)();
    expect(idsOf(now(select.getArticles({ categoryId: 'b' })))).toEqual(['1']);
    expect(idsOf(now(select.getArticles({ categoryId: 'a' })))).toEqual([]);
    const related = select.getRelatedArticlesForArticleByAssociatedCategoryIds;
    expect(idsOf(now(related({ categoryIds: ['a', 'b'], articleId: '1' })))).toEqual(['2']);
  });

  it('finds by the newest text only, and nothing for one that is too short for the service', () => {
    TestBed.inject(KnowledgeBaseSearchService).showSearch({ viewForm: () => {}, hasDefaultForms: false });
    const { onSearch, searchResults } = show.mock.calls[0][0];
    const found: unknown[] = [];
    searchResults.items().subscribe((items) => found.splice(0, 9, ...(items ?? []).map(({ value }) => value)));
    sent();
    onSearch('ta');
    expect(sent()).toEqual([]);
    onSearch('tax');
    expect(sent('request-forms')).toEqual([]);
    const [old] = sent('searchText=tax');
    onSearch('taxes');
    expect(old?.cancelled).toBe(true);
    sent('articles?perPage=30&searchText=taxes')[0]?.flush([article('1')]);
    sent('languageCode=en-us&searchText=taxes')[0]?.flush([
      { id: '1', name: 'Taxes', is_default: false },
      { id: '2', name: 'Ask about taxes', is_default: true },
    ]);
    TestBed.tick();
    expect(found).toEqual(['ARTICLE/1', 'FORM/1']);
  });

  it.each([
    [`${DESK}/files/a.png`, true],
    [`https://elsewhere.example/p.png?x=${DESK}/files/a.png`, false],
    ['https://desk.example/hr-other/a.png', false],
    ['files/a.png', false],
  ])('takes %s for a file of its own: %s', (address, isOwn) => {
    expect(TestBed.inject(HrsdContentFiles).isOwn(address)).toBe(isOwn);
  });

  it('opens the file that was tapped last, and fetches it once for a double tap', () => {
    const files = TestBed.inject(HrsdContentFiles);
    for (const name of ['a', 'a', 'b']) files.open(`${DESK}/files/${name}.pdf`);
    expect(sent('.pdf').map(({ cancelled }) => cancelled)).toEqual([true, false]);
  });

  const title = (reason: object): string => JSON.stringify(reason);
  it.each([
    [{ title: title({ message: 'Too late', error: 'x' }) }, 'Too late'],
    [{ title: title({ error_description: 'Expired', error: 'x' }) }, 'Expired'],
    [{ title: 'Bad gateway' }, 'hrsd.error.reasonUnknown'],
    [null, 'hrsd.error.reasonUnknown'],
    [{ title: title({ message: 'Too late' }) }, 'Too late', '', '409'],
  ])('tells the reason in %o as "%s"', (error, reason, statusText = 'Conflict', kind = statusText) => {
    const answer = new HttpErrorResponse({ status: 409, statusText, error });
    const told = TestBed.inject(HrsdSharedService).getFailureAsString({ error: answer }, 'hrsd.new');
    expect(told).toBe(`hrsd.new: [${kind}] ${reason}`);
  });
  it('has words of its own where no answer came', () => {
    const error = new HttpErrorResponse({ status: 0, statusText: 'Unknown Error' });
    const told = TestBed.inject(HrsdSharedService).getFailureAsString({ error }, 'hrsd.new');
    expect(told).toBe('hrsd.error.unanswered');
  });
});
