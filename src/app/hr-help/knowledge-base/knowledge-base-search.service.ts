import { Injectable, computed, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { searchText } from '../../core/text/search-text';
import { SearchResult } from '../../ui-kit/search-modal/search-modal.model';
import { SearchModalService } from '../../ui-kit/search-modal/search-modal.service';
import { HrsdLanguageService } from '../core/hrsd-language.service';
import { knowledgeBaseActions, requestFormActions } from '../core/hrsd.actions';
import { HrsdArticle, HrsdCategory } from '../core/hrsd.records';
import { getCategories, selectCategories, selectSearch } from '../core/knowledge-base.state';
import { HrsdRequestFormSummary } from '../core/request-form.records';
import { KnowledgeBaseOpener } from './knowledge-base-opener.service';

export enum KnowledgeBaseSearchResultType {
  CATEGORY = 'CATEGORY',
  ARTICLE = 'ARTICLE',
  FORM = 'FORM',
}
interface KnowledgeBaseSearchResult extends SearchResult {
  readonly open: () => void;
}
interface FormHits {
  readonly viewForm: (form: HrsdRequestFormSummary) => void;
  /** Whether the forms that belong to a category as a whole are found, too. */
  readonly hasDefaultForms: boolean;
}
/** Among so many categories a name is looked for: no service does it. */
const SEARCHED_CATEGORIES = 100;

/** One search over categories, articles and request forms. */
@Injectable({ providedIn: 'root' })
export class KnowledgeBaseSearchService {
  private readonly store = inject(Store);
  private readonly modal = inject(SearchModalService);
  private readonly opener = inject(KnowledgeBaseOpener);
  private readonly language = inject(HrsdLanguageService);

  private readonly text = signal('');
  private readonly categoryList = this.store.selectSignal(selectCategories);
  private readonly categories = this.store.selectSignal(getCategories);
  private readonly found = this.store.selectSignal(selectSearch);
  private readonly formHits = signal<FormHits | null>(null);

  private readonly results = computed((): readonly KnowledgeBaseSearchResult[] => {
    const hits = this.formHits();
    const forms = (this.found().forms.value ?? []).filter(({ is_default }) => hits?.hasDefaultForms || !is_default);
    return [
      ...this.categoriesNamed(this.text()).map((category) => this.toCategory(category)),
      ...(this.found().articles.value ?? []).map((article) => this.toArticle(article)),
      ...(hits ? forms.map((form) => toForm(form, hits.viewForm)) : []),
    ];
  });
  private readonly items$ = toObservable(this.results);
  private readonly search$ = this.store.select(selectSearch);

  showSearch(hits: FormHits): void {
    this.formHits.set(hits);
    this.search('');
    const { hasMore, loaded } = this.categoryList();
    if (!loaded || (hasMore && this.categories().length < SEARCHED_CATEGORIES))
      this.store.dispatch(knowledgeBaseActions.loadCategories({ payload: { perPage: SEARCHED_CATEGORIES } }));
    void this.modal.show<KnowledgeBaseSearchResult>({
      placeHolder: { translationKey: 'hrsd.search' },
      hint: { translationKey: 'hrsd.search.hint' },
      onSearch: (text) => this.search(text),
      searchResults: {
        items: () => this.items$,
        loading: () => this.search$.pipe(map(({ articles, forms }) => articles.loading || forms.loading)),
        error: () => this.search$.pipe(map(({ articles, forms }) => articles.error ?? forms.error)),
      },
      recentTexts: this.search$.pipe(map(({ recent }) => recent)),
      onSelect: ({ open }) => {
        this.store.dispatch(knowledgeBaseActions.saveRecentSearch({ payload: { query: this.text() } }));
        open();
      },
    });
  }

  private search(searchText: string): void {
    this.text.set(searchText);
    const languageCode = this.language.getPreferredLanguage();
    this.store.dispatch(knowledgeBaseActions.searchArticles({ payload: { searchText } }));
    this.store.dispatch(requestFormActions.searchRequestForms({ payload: { languageCode, searchText } }));
  }

  private categoriesNamed(text: string): readonly HrsdCategory[] {
    const wanted = searchText(text);
    return wanted
      ? this.categories().filter((one) => searchText(this.language.getCategoryName(one)).includes(wanted))
      : [];
  }

  private toCategory(category: HrsdCategory): KnowledgeBaseSearchResult {
    return {
      value: `${KnowledgeBaseSearchResultType.CATEGORY}/${category.id}`,
      label: { value: this.language.getCategoryName(category) },
      subLabel: { translationKey: 'hrsd.category' },
      icon: 'folder-outline',
      open: () => this.opener.viewCategory(category),
    };
  }
  private toArticle(article: HrsdArticle): KnowledgeBaseSearchResult {
    return {
      value: `${KnowledgeBaseSearchResultType.ARTICLE}/${article.id}`,
      label: { value: this.language.getArticleTitle(article) },
      subLabel: { translationKey: 'hrsd.article' },
      icon: 'document-text-outline',
      open: () => this.opener.viewArticle(article),
    };
  }
}

/** The same id may stand for an article, too. */
const toForm = (
  form: HrsdRequestFormSummary,
  viewForm: (form: HrsdRequestFormSummary) => void,
): KnowledgeBaseSearchResult => ({
  value: `${KnowledgeBaseSearchResultType.FORM}/${form.id}`,
  label: { value: form.name },
  subLabel: { translationKey: 'hrsd.requestForm' },
  icon: 'create-outline',
  open: () => viewForm(form),
});
