/*
 * Keeps the knowledge base part of the HR help state: reducers turn load, success and fail actions
 * into stored values, and selectors read them back. Details and related articles are held side by
 * side under a key, while the lists of categories and articles are cursor collections that grow
 * page by page. The article list has one owner at a time, so its selectors compare the owner
 * before giving anything out. Where nothing is held under a key, selectors answer with notLoaded
 * or an empty collection, so readers needn't handle a gap.
 */
import { createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { CursorCollection, CursorCollectionSteps } from '../../core/lists/cursor-collection';
import { isOfToday } from '../../core/lists/kept-day';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { RemoteValues, failValueOf, startBeside, takeValueOf } from '../../core/lists/remote-values';
import { HR_HELP_FEATURE } from './hr-help.feature';
import { hrsdClientActions, knowledgeBaseActions as actions, requestFormActions } from './hrsd.actions';
import { ArticleFilter, HrsdArticle, HrsdCategory, HrsdClientSettings } from './hrsd.records';
import { HrsdRequestFormSummary } from './request-form.records';

/** What was found for the newest text. Articles and forms come by themselves. */
interface Search {
  /**
   * Each new search starts from notLoaded and not from the value held, so the results of the
   * former text are gone at once. Articles and forms have separate events, and one may be there
   * while the other is still loading or has failed.
   */
  readonly articles: RemoteValue<readonly HrsdArticle[]>;
  readonly forms: RemoteValue<readonly HrsdRequestFormSummary[]>;
  /** The newest first. */
  readonly recent: readonly string[];
}
export interface KnowledgeBaseState {
  readonly settings: RemoteValue<HrsdClientSettings>;
  /**
   * One list without an owner. A reload starts it just as a first load does and is answered by the
   * same success event.
   */
  readonly categories: CursorCollection<HrsdCategory>;
  /**
   * Apart from `categories`, so loading one category's details leaves the list and its cursor
   * untouched.
   */
  readonly categoryDetails: RemoteValues<HrsdCategory>;
  /** Of one category, which is its owner. */
  readonly articles: CursorCollection<HrsdArticle>;
  /** By the categories that they share. */
  readonly relatedArticles: RemoteValues<readonly HrsdArticle[]>;
  /**
   * Held apart from the lists because articles in lists come without their body.
   */
  readonly articleDetails: RemoteValues<HrsdArticle>;
  readonly search: Search;
}

/**
 * The query is put in front, its older copy is taken out, and then the list is cut. With a, b, c,
 * d, e held, searching c gives c, a, b, d, e, and searching f gives f, a, b, c, d. Since the copy
 * goes before the cut, repeating a query pushes no other one out. The comparison is exact, so
 * different capitals make two entries.
 */
const RECENT_SEARCHES = 5;
/**
 * Shared by the reducer and the selectors, so that both work on the same shape of collection; the
 * state itself lies in the store.
 */
const categorySteps = new CursorCollectionSteps<HrsdCategory>({ selectId: ({ id }) => id });
const articleSteps = new CursorCollectionSteps<HrsdArticle>({ selectId: ({ id }) => id });
/**
 * Serves as the initial state. A new search resets just its own half to notLoaded, which is why
 * the recent queries outlive it.
 */
const noSearch: Search = { articles: notLoaded, forms: notLoaded, recent: [] };

/** Whose articles a list holds. */
export const keyOfArticles = ({ categoriesIds = [] }: ArticleFilter): string => categoriesIds.join();

/**
 * The keys have to match the fields of KnowledgeBaseState, as the selectors read the feature by
 * them. `articles` and `relatedArticles` both hear loadArticles and its answers; isRelatedArticles
 * sends each one to exactly one of them, and the other returns its state unchanged. That test must
 * stay the same in start, success and fail, or a list would be started in one place and answered
 * in the other.
 */
export const KNOWLEDGE_BASE_REDUCERS = {
  settings: createReducer<KnowledgeBaseState['settings']>(
    notLoaded,
    on(hrsdClientActions.loadHrsdClientSettings, (state): KnowledgeBaseState['settings'] => startValue(state)),
    on(hrsdClientActions.loadHrsdClientSettingsSuccess, (state, { payload }): KnowledgeBaseState['settings'] =>
      takeValue(state, payload.settings),
    ),
    on(hrsdClientActions.loadHrsdClientSettingsFail, (state, { payload }): KnowledgeBaseState['settings'] =>
      failValue(state, payload.error),
    ),
  ),
  categories: createReducer<KnowledgeBaseState['categories']>(
    categorySteps.initial,
    on(
      actions.loadCategories,
      actions.reloadCategories,
      actions.loadMoreCategories,
      (state): KnowledgeBaseState['categories'] => categorySteps.start(state),
    ),
    on(
      actions.loadCategoriesSuccess,
      actions.loadMoreCategoriesSuccess,
      (state, { payload }): KnowledgeBaseState['categories'] =>
        categorySteps.success(state, { ...payload, items: payload.categories }),
    ),
    on(
      actions.loadCategoriesFail,
      actions.loadMoreCategoriesFail,
      (state, { payload }): KnowledgeBaseState['categories'] => categorySteps.fail(state, payload.error),
    ),
  ),
  categoryDetails: createReducer<KnowledgeBaseState['categoryDetails']>(
    {},
    on(actions.loadCategoryDetail, (state, { payload }): KnowledgeBaseState['categoryDetails'] =>
      startBeside(state, payload.categoryId),
    ),
    on(actions.loadCategoryDetailSuccess, (state, { payload: { category } }): KnowledgeBaseState['categoryDetails'] =>
      takeValueOf(state, category.id, category),
    ),
    on(actions.loadCategoryDetailFail, (state, { payload }): KnowledgeBaseState['categoryDetails'] =>
      failValueOf(state, payload.categoryId, payload.error),
    ),
  ),
  articles: createReducer<KnowledgeBaseState['articles']>(
    articleSteps.initial,
    on(actions.loadArticles, (state, { payload }): KnowledgeBaseState['articles'] =>
      payload.isRelatedArticles ? state : articleSteps.start(state, keyOfArticles(payload)),
    ),
    on(actions.loadMoreArticles, (state, { payload }): KnowledgeBaseState['articles'] =>
      articleSteps.start(state, keyOfArticles(payload)),
    ),
    on(
      actions.loadArticlesSuccess,
      actions.loadMoreArticlesSuccess,
      (state, { payload }): KnowledgeBaseState['articles'] => {
        const { filter, articles } = payload;
        // The payload is that of either action, and the filter of loadMoreArticles doesn't declare
        // the flag, so TypeScript needs the `in` test before it can be read.
        if ('isRelatedArticles' in filter && filter.isRelatedArticles) return state;
        // The owner is worked out from the filter that was sent, not from the articles, so an
        // empty page still names its category. The cursors come in with `...payload`.
        return articleSteps.success(state, { ...payload, items: articles, owner: keyOfArticles(filter) });
      },
    ),
    on(
      actions.loadArticlesFail,
      actions.loadMoreArticlesFail,
      (state, { payload: { filter, error } }): KnowledgeBaseState['articles'] =>
        'isRelatedArticles' in filter && filter.isRelatedArticles
          ? state
          : articleSteps.fail(state, error, keyOfArticles(filter)),
    ),
  ),
  relatedArticles: createReducer<KnowledgeBaseState['relatedArticles']>(
    {},
    on(actions.loadArticles, (state, { payload }): KnowledgeBaseState['relatedArticles'] =>
      payload.isRelatedArticles ? startBeside(state, keyOfArticles(payload)) : state,
    ),
    on(
      actions.loadArticlesSuccess,
      (state, { payload: { filter, articles } }): KnowledgeBaseState['relatedArticles'] =>
        filter.isRelatedArticles ? takeValueOf(state, keyOfArticles(filter), articles) : state,
    ),
    on(actions.loadArticlesFail, (state, { payload: { filter, error } }): KnowledgeBaseState['relatedArticles'] =>
      filter.isRelatedArticles ? failValueOf(state, keyOfArticles(filter), error) : state,
    ),
  ),
  articleDetails: createReducer<KnowledgeBaseState['articleDetails']>(
    {},
    on(actions.loadArticleDetails, (state, { payload }): KnowledgeBaseState['articleDetails'] =>
      startBeside(state, payload.id),
    ),
    on(actions.loadArticleDetailsSuccess, (state, { payload: { article } }): KnowledgeBaseState['articleDetails'] =>
      takeValueOf(state, article.id, article),
    ),
    on(actions.loadArticleDetailsFail, (state, { payload }): KnowledgeBaseState['articleDetails'] =>
      failValueOf(state, payload.id, payload.error),
    ),
  ),
  search: createReducer<Search>(
    noSearch,
    on(actions.searchArticles, (state): Search => ({
      ...state,
      articles: startValue<readonly HrsdArticle[]>(notLoaded),
    })),
    on(actions.searchArticlesSuccess, (state, { payload }): Search => ({
      ...state,
      articles: takeValue(state.articles, payload.articles),
    })),
    on(actions.searchArticlesFail, (state, { payload }): Search => ({
      ...state,
      articles: failValue(state.articles, payload.error),
    })),
    on(requestFormActions.searchRequestForms, (state): Search => ({
      ...state,
      forms: startValue<readonly HrsdRequestFormSummary[]>(notLoaded),
    })),
    on(requestFormActions.searchRequestFormsSuccess, (state, { payload }): Search => ({
      ...state,
      forms: takeValue(state.forms, payload.forms),
    })),
    on(requestFormActions.searchRequestFormsFail, (state, { payload }): Search => ({
      ...state,
      forms: failValue(state.forms, payload.error),
    })),
    on(actions.saveRecentSearch, (state, { payload: { query } }): Search => ({
      ...state,
      recent: [query, ...state.recent.filter((other) => other !== query)].slice(0, RECENT_SEARCHES),
    })),
  ),
};

/**
 * The request form selectors read the same feature under a type of their own, so field names must
 * not clash between the two states.
 */
const getKnowledgeBase = createFeatureSelector<KnowledgeBaseState>(HR_HELP_FEATURE);

export const selectSettings = createSelector(getKnowledgeBase, ({ settings }) => settings);
/**
 * Just the settings, for readers that don't care whether they are loading or have failed.
 */
export const getSettings = createSelector(selectSettings, ({ value }) => value);

export const selectCategories = createSelector(getKnowledgeBase, ({ categories }) => categories);
const categories = categorySteps.selectors(selectCategories);
export const getCategories = categories.items;
export const getCategoriesNextCursor = categories.cursor;

const selectCategoryDetails = createSelector(getKnowledgeBase, ({ categoryDetails }) => categoryDetails);
/**
 * A key may stand for an entry that is still loading or has failed, so a value is required as
 * well. Details from an earlier day stay in the state but are left out here.
 */
const heldToday = (values: RemoteValues<unknown>): readonly string[] =>
  Object.keys(values).filter((id) => values[id]?.value && isOfToday(values[id]));
/** Those whose details are held, and of today. */
export const getCategoryIds = createSelector(selectCategoryDetails, heldToday);
/**
 * Every call builds a new selector with its own memory, so keep the result instead of calling this
 * again for each read.
 */
export const selectCategory = ({ categoryId }: OfCategory) =>
  createSelector(selectCategoryDetails, (details): RemoteValue<HrsdCategory> => details[categoryId] ?? notLoaded);
/**
 * Keeps the order of the ids and skips those without details: for a, b, c with b not held, it
 * gives a and c. The result can thus be shorter than the ids, and positions don't match. The day
 * of the details isn't checked.
 */
export const getCategoryByIds = ({ ids }: { readonly ids: readonly string[] }) =>
  createSelector(selectCategoryDetails, (details) => ids.flatMap((id) => details[id]?.value ?? []));
/**
 * True while the details of at least one category are loading, whichever it is.
 */
export const getCategoryLoading = createSelector(selectCategoryDetails, (details) =>
  Object.values(details).some(({ loading }) => loading),
);

interface OfCategory {
  readonly categoryId: string;
}
const getArticleList = createSelector(getKnowledgeBase, ({ articles }) => articles);
/**
 * Belongs to whichever category owns the list at the moment, as no category is asked for here.
 */
export const getArticlesNextCursor = articleSteps.selectors(getArticleList).cursor;
/** The list holds one category at a time: for any other it is empty. */
export const selectArticles = ({ categoryId }: OfCategory) =>
  createSelector(getArticleList, (list) =>
    list.owner === keyOfArticles({ categoriesIds: [categoryId] }) ? list : articleSteps.initial,
  );
/**
 * Goes through selectArticles, so right after a change of category the articles of the former one
 * don't show.
 */
export const getArticles = (props: OfCategory) => articleSteps.selectors(selectArticles(props)).items;

interface AssociatedArticles {
  readonly categoryIds: readonly string[];
  readonly articleId: string;
}
/**
 * The ids are joined in the given order: a, b looks under `a,b`, while b, a looks under `b,a`.
 * They must come in the same order as in the filter that loaded the list.
 */
export const selectRelatedArticles = ({ categoryIds }: Pick<AssociatedArticles, 'categoryIds'>) =>
  createSelector(
    getKnowledgeBase,
    ({ relatedArticles }): RemoteValue<readonly HrsdArticle[]> =>
      relatedArticles[keyOfArticles({ categoriesIds: categoryIds })] ?? notLoaded,
  );
/**
 * The open article shares its own categories and may be in the list, so it is filtered out here:
 * 1, 2, 3 with article 2 open gives 1, 3. The stored list stays whole and can serve other articles
 * with the same categories. Undefined means that nothing is held yet, an empty list that no other
 * article was found.
 */
export const getRelatedArticlesForArticleByAssociatedCategoryIds = ({ categoryIds, articleId }: AssociatedArticles) =>
  createSelector(selectRelatedArticles({ categoryIds }), ({ value }) => value?.filter(({ id }) => id !== articleId));
export const getRelatedArticlesLoading = ({ categoryIds }: Pick<AssociatedArticles, 'categoryIds'>) =>
  createSelector(selectRelatedArticles({ categoryIds }), ({ loading }) => loading);

const selectArticleDetails = createSelector(getKnowledgeBase, ({ articleDetails }) => articleDetails);
export const getArticleIds = createSelector(selectArticleDetails, heldToday);
/**
 * Gives what is held whatever its day; whether it is of today is told by getArticleIds.
 */
export const getArticleDetailsById = ({ articleId }: { readonly articleId: string }) =>
  createSelector(selectArticleDetails, (details): RemoteValue<HrsdArticle> => details[articleId] ?? notLoaded);

export const selectSearch = createSelector(getKnowledgeBase, ({ search }) => search);
