import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { Observable, OperatorFunction, filter, map, mergeMap, of, pipe, switchMap, tap } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { isOfToday } from '../../core/lists/kept-day';
import { newestOfEach, onceOfEach } from '../../core/lists/of-each';
import { failAs } from '../../core/logging/fail-as';
import { LoggerService } from '../../core/logging/logger.service';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { AnalyticsAgentService } from '../../platform';
import {
  KNOWLEDGE_BASE_ARTICLE_PAGE,
  KNOWLEDGE_BASE_CATEGORY_PAGE,
  KNOWLEDGE_BASE_PAGE,
  KNOWLEDGE_BASE_REQUESTS_PAGE,
  KNOWLEDGE_BASE_REQUEST_DETAIL_PAGE,
} from '../hr-help.pages';
import { NextCursor, PageAfter, loadNextPage, loadPage } from './first-and-next-pages';
import {
  hrsdClientActions,
  hrsdDraftActions,
  hrsdRequestActions,
  knowledgeBaseActions as actions,
  requestFormActions,
} from './hrsd.actions';
import {
  ArticleFilter,
  CLOSED_STATUSES,
  HRSD_PEOPLE,
  HrsdArticle,
  HrsdCategory,
  HrsdPageSize,
  OPEN_STATUSES,
  statusesOf,
} from './hrsd.records';
import { FORM_SEARCH_FROM, HrsdRequestFormService } from './hrsd-request-form.service';
import { ARTICLE_SEARCH_FROM, HrsdArticlesService, HrsdCategoriesService } from './knowledge-base.clients';
import {
  getArticleIds,
  getArticlesNextCursor,
  getCategoriesNextCursor,
  getCategoryIds,
  getSettings,
  selectCategories,
} from './knowledge-base.state';

/** The first categories, among which a category's own form lets the user choose. */
const CHOICE_OF_CATEGORIES = 100;

type HeldIds = Observable<readonly string[]>;

@Injectable()
export class HrsdKnowledgeBaseEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly articles = inject(HrsdArticlesService);
  private readonly categories = inject(HrsdCategoriesService);
  private readonly forms = inject(HrsdRequestFormService);
  private readonly logger = inject(LoggerService);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly isOn$ = inject(FeatureFlagsService).isOn(flag.HRSD_HR_HELP);

  /** Each page has an action for its visits, also for those that come back to it; what it needs is loaded with that. */
  readonly enterKnowledgeBasePage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(KNOWLEDGE_BASE_PAGE),
      map(() => actions.loadKnowledgeBasePage()),
    ),
  );
  readonly enterCategoryPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(KNOWLEDGE_BASE_CATEGORY_PAGE),
      map(({ params }) =>
        actions.loadKnowledgeBaseCategoryPage({ payload: { categoryId: String(params['categoryId']) } }),
      ),
    ),
  );
  readonly enterArticlePage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(KNOWLEDGE_BASE_ARTICLE_PAGE),
      map(({ params }) =>
        actions.loadKnowledgeBaseArticlePage({ payload: { articleId: String(params['articleId']) } }),
      ),
    ),
  );
  readonly enterRequestsPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(KNOWLEDGE_BASE_REQUESTS_PAGE),
      map(() => hrsdRequestActions.loadKnowledgeBaseRequestsPage()),
    ),
  );

  readonly enterRequestDetailPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(KNOWLEDGE_BASE_REQUEST_DETAIL_PAGE),
      map(({ params, queryParams }) => {
        const status = statusesOf(queryParams['status'] === 'closed' ? 'closed' : 'open');
        const payload = { requestId: String(params['requestId']), status };
        return hrsdRequestActions.loadKnowledgeBaseRequestDetailPage({ payload });
      }),
    ),
  );

  readonly loadKnowledgeBasePage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadKnowledgeBasePage),
      this.whileOn(),
      concatLatestFrom(() => this.store.select(selectCategories)),
      mergeMap(([, categories]) => [
        actions.knowledgeBasePageOpened(),
        hrsdRequestActions.loadRequests({ payload: { ...firstPage, status: OPEN_STATUSES } }),
        hrsdDraftActions.loadDrafts({ payload: firstPage }),
        // else the list would jump back to its first page whenever the user returns to it
        ...(isOfToday(categories) ? [] : [actions.loadCategories({ payload: { perPage: HrsdPageSize } })]),
      ]),
    ),
  );

  readonly loadKnowledgeBaseCategoryPage$ = createEffect(
    () =>
      ({ getCategoryIds: held$ = this.store.select(getCategoryIds) }: { getCategoryIds?: HeldIds } = {}) =>
        this.actions$.pipe(
          ofType(actions.loadKnowledgeBaseCategoryPage),
          this.whileOn(),
          concatLatestFrom(() => held$),
          mergeMap(([{ payload }, held]) => [
            actions.loadArticles({ payload: { perPage: HrsdPageSize, categoriesIds: [payload.categoryId] } }),
            actions.knowledgeBasePageOpened(),
            actions.loadCategories({ payload: { perPage: CHOICE_OF_CATEGORIES } }),
            ...(held.includes(payload.categoryId) ? [] : [actions.loadCategoryDetail({ payload })]),
          ]),
        ),
  );

  readonly loadKnowledgeBaseArticlePage$ = createEffect(
    () =>
      ({ articleIds = this.store.select(getArticleIds) }: { articleIds?: HeldIds } = {}) =>
        this.actions$.pipe(
          ofType(actions.loadKnowledgeBaseArticlePage),
          this.whileOn(),
          concatLatestFrom(() => articleIds),
          mergeMap(([{ payload }, held]) => [
            actions.knowledgeBasePageOpened(),
            ...(held.includes(payload.articleId)
              ? []
              : [actions.loadArticleDetails({ payload: { id: payload.articleId } })]),
          ]),
        ),
  );

  readonly loadKnowledgeBaseRequestsPage$ = createEffect(
    () =>
      ({ requestsPageShow = this.isOn$ }: { requestsPageShow?: Observable<boolean> } = {}) =>
        this.actions$.pipe(
          ofType(hrsdRequestActions.loadKnowledgeBaseRequestsPage),
          this.whileOn(requestsPageShow),
          mergeMap(() => [
            actions.knowledgeBasePageOpened(),
            hrsdRequestActions.loadRequests({ payload: { ...firstPage, status: OPEN_STATUSES } }),
            hrsdRequestActions.loadRequests({ payload: { ...firstPage, status: CLOSED_STATUSES } }),
            hrsdDraftActions.loadDrafts({ payload: firstPage }),
          ]),
        ),
  );

  readonly loadKnowledgeBaseRequestDetailPage$ = createEffect(
    () =>
      ({ requestDetailPageShow = this.isOn$ }: { requestDetailPageShow?: Observable<boolean> } = {}) =>
        this.actions$.pipe(
          ofType(hrsdRequestActions.loadKnowledgeBaseRequestDetailPage),
          this.whileOn(requestDetailPageShow),
          mergeMap(({ payload: { requestId, status } }) => [
            actions.knowledgeBasePageOpened(),
            hrsdRequestActions.loadRequestDetail({ payload: { id: requestId, embed: HRSD_PEOPLE, status } }),
            hrsdRequestActions.loadRequestFormDefinition({ payload: { id: requestId } }),
            hrsdRequestActions.loadRequestComments({ payload: { perPage: HrsdPageSize, requestId } }),
          ]),
        ),
  );

  readonly knowledgeBasePageOpened$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.knowledgeBasePageOpened),
      concatLatestFrom(() => this.store.select(getSettings)),
      filter(([, settings]) => !settings),
      map(() => hrsdClientActions.loadHrsdClientSettings()),
    ),
  );

  readonly loadCategories$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadCategories, actions.reloadCategories),
      switchMap(({ payload }) =>
        loadPage(
          this.logger,
          {
            ...this.askForCategories,
            success: toCategories(actions.loadCategoriesSuccess),
            fail: (error) => actions.loadCategoriesFail({ payload: { error } }),
          },
          payload,
        ),
      ),
    ),
  );
  readonly loadMoreCategories$ = createEffect(
    () =>
      ({ selectNextCursor = this.store.select(getCategoriesNextCursor) }: NextCursor = {}) =>
        this.actions$.pipe(
          ofType(actions.loadMoreCategories),
          loadNextPage(this.logger, selectNextCursor, {
            ...this.askForCategories,
            success: toCategories(actions.loadMoreCategoriesSuccess),
            fail: (error) => actions.loadMoreCategoriesFail({ payload: { error } }),
          }),
          tap(({ type }) => {
            if (type === actions.loadMoreCategoriesSuccess.type)
              this.analytics.track({ eventName: 'Mobile HRSD - More Categories Loaded' });
          }),
        ),
  );
  readonly loadCategoryDetail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadCategoryDetail),
      onceOfEach(
        ({ payload }) => payload.categoryId,
        ({ payload: { categoryId } }) =>
          this.categories.getCategoryDetail(categoryId).pipe(
            map((category) => actions.loadCategoryDetailSuccess({ payload: { category } })),
            failAs(this.logger, 'Unable to load the category', (error) =>
              actions.loadCategoryDetailFail({ payload: { categoryId, error } }),
            ),
          ),
      ),
    ),
  );

  readonly loadArticles$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadArticles),
      // the page's own list, of which the last one asked for counts, beside one for each article that is read
      newestOfEach(
        ({ payload }) => (payload.isRelatedArticles ? String(payload.categoriesIds) : 'of the page'),
        ({ payload }) =>
          loadPage(
            this.logger,
            {
              ask: ({ perPage, ...articleFilter }) => this.articles.getArticles(articleFilter, perPage),
              success: ({ items, ...page }, asked) =>
                actions.loadArticlesSuccess({ payload: { ...page, articles: items, filter: asked } }),
              fail: (error, asked) => actions.loadArticlesFail({ payload: { filter: asked, error } }),
              failure: 'Unable to load the articles',
            },
            payload,
          ),
      ),
    ),
  );
  readonly loadMoreArticles$ = createEffect(
    () =>
      ({ selectNextCursor = this.store.select(getArticlesNextCursor) }: NextCursor = {}) =>
        this.actions$.pipe(
          ofType(actions.loadMoreArticles),
          loadNextPage(this.logger, selectNextCursor, {
            ask: (asked: ArticleFilter, cursor) => this.articles.getArticles(asked, HrsdPageSize, cursor),
            success: ({ items, ...page }: PageAfter<HrsdArticle>, asked) =>
              actions.loadMoreArticlesSuccess({ payload: { ...page, articles: items, filter: asked } }),
            fail: (error, asked) => actions.loadMoreArticlesFail({ payload: { filter: asked, error } }),
            failure: 'Unable to load more articles for the employee',
          }),
        ),
  );

  /** The chips of an article name its categories. */
  readonly nameCategoriesOfArticles$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadArticlesSuccess, actions.loadArticleDetailsSuccess),
      map(({ payload }) => ('article' in payload ? [payload.article] : payload.articles)),
      map((articles) => actions.loadCategoryDetailsForArticles({ payload: { articles } })),
    ),
  );
  readonly loadCategoryDetailsForArticles$ = createEffect(
    () =>
      ({ getCategoryIds: held$ = this.store.select(getCategoryIds) }: { getCategoryIds?: HeldIds } = {}) =>
        this.actions$.pipe(
          ofType(actions.loadCategoryDetailsForArticles),
          concatLatestFrom(() => held$),
          mergeMap(([{ payload }, held]) => {
            const wanted = new Set(payload.articles.flatMap(({ categories_ids }) => categories_ids));
            return [...wanted]
              .filter((id) => !held.includes(id))
              .map((categoryId) => actions.loadCategoryDetail({ payload: { categoryId } }));
          }),
        ),
  );

  readonly loadArticleDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadArticleDetails),
      onceOfEach(
        ({ payload }) => payload.id,
        ({ payload: { id } }) =>
          this.articles.getArticleDetails(id).pipe(
            map((article) => actions.loadArticleDetailsSuccess({ payload: { article } })),
            failAs(this.logger, 'Unable to load the article', (error) =>
              actions.loadArticleDetailsFail({ payload: { id, error } }),
            ),
          ),
      ),
    ),
  );

  readonly searchArticles$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.searchArticles),
      switchMap(({ payload: { searchText } }) =>
        (searchText.length < ARTICLE_SEARCH_FROM
          ? of([])
          : this.articles.getArticles({ searchText }, HrsdPageSize).pipe(map(({ items }) => items))
        ).pipe(
          map((articles) => actions.searchArticlesSuccess({ payload: { articles } })),
          failAs(this.logger, 'Unable to search articles', (error) =>
            actions.searchArticlesFail({ payload: { error } }),
          ),
        ),
      ),
    ),
  );
  readonly searchRequestForms$ = createEffect(() =>
    this.actions$.pipe(
      ofType(requestFormActions.searchRequestForms),
      switchMap(({ payload }) =>
        (payload.searchText.length < FORM_SEARCH_FROM
          ? of([])
          : this.forms.getRequestForms({ ...payload, perPage: HrsdPageSize })
        ).pipe(
          map((forms) => requestFormActions.searchRequestFormsSuccess({ payload: { forms } })),
          failAs(this.logger, 'Unable to search request forms', (error) =>
            requestFormActions.searchRequestFormsFail({ payload: { error } }),
          ),
        ),
      ),
    ),
  );

  private readonly askForCategories = {
    ask: ({ perPage }: { readonly perPage: number }, cursor: string | null) =>
      this.categories.getCategories(perPage, cursor),
    failure: 'Unable to load more categories',
  };

  private whileOn<T>(isOn$: Observable<boolean> = this.isOn$): OperatorFunction<T, T> {
    return pipe(
      concatLatestFrom(() => isOn$),
      filter(([, isOn]) => isOn),
      map(([page]) => page),
    );
  }
}

const firstPage = { perPage: HrsdPageSize, embed: HRSD_PEOPLE };
const toCategories =
  (
    success: typeof actions.loadCategoriesSuccess | typeof actions.loadMoreCategoriesSuccess,
  ): ((page: PageAfter<HrsdCategory>) => Action) =>
  ({ items, ...page }) =>
    success({ payload: { ...page, categories: items } });
