/*
 * Holds the insights figures in two slices: one value for the platforms, which is replaced as a
 * whole, and one collection for the pages, which grows answer by answer. The load actions mark the
 * start, the success and fail actions bring the outcome, and the selectors at the end are what the
 * components read. The effects do the fetching in between, so a load action changes no figures by
 * itself.
 */
import { createAction, createFeatureSelector, createReducer, createSelector, on, props } from '@ngrx/store';
import { RemoteCollectionSteps } from '../../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';

/** Unique visitors; a count may be missing. */
export interface VisitorCounts {
  readonly last30Days?: number;
  readonly last365Days?: number;
}
export interface PlatformUsage {
  readonly android: VisitorCounts;
  readonly ios: VisitorCounts;
}
/** How often a page was viewed in the last 30 days. */
export interface PageUsage {
  /**
   * The key in the collection, and what a row's name is looked up by.
   */
  readonly pageId: string;
  readonly count: number;
}

export const LoadPlatformUsage = createAction('[Insights] Load Platform Usage');
export const LoadPlatformUsageSuccess = createAction(
  '[Insights] Load Platform Usage Success',
  props<{ payload: PlatformUsage }>(),
);
export const LoadPlatformUsageFail = createAction('[Insights] Load Platform Usage Fail', props<{ error: unknown }>());
export const LoadPageInsights = createAction('[Insights] Load Page Insights');
/**
 * Comes once for each page that answers, so several times in one load, with that page's results
 * alone.
 */
export const LoadPageInsightsSuccess = createAction(
  '[Insights] Load Page Insights Success',
  props<{ payload: { readonly results: readonly PageUsage[] } }>(),
);
export const LoadPageInsightsFail = createAction('[Insights] Load Page Insights Fail', props<{ error: unknown }>());
/**
 * No reducer listens to this one; an effect turns it into the two loads.
 */
export const RefreshPageInsights = createAction('[User] Refresh Page Insights');

/**
 * The routes register the reducers under this name and the selector below reads it; with two
 * different names the selectors would find no state.
 */
export const INSIGHTS_FEATURE = 'insights';

/**
 * Keyed by page id, so a later answer for the same page updates its row and adds no second one.
 */
const pages = new RemoteCollectionSteps<PageUsage>({ selectId: ({ pageId }) => pageId });

export interface InsightsState {
  readonly platform: RemoteValue<PlatformUsage>;
  readonly pages: typeof pages.initial;
}

/**
 * The keys must match the fields of the state above. For the pages, the first answer already ends
 * the loading state, and later ones are merged into the rows that are there. The results are
 * copied because they are readonly and the adapter asks for a mutable array.
 */
export const insightsReducers = {
  platform: createReducer<InsightsState['platform']>(
    notLoaded,
    on(LoadPlatformUsage, (state): InsightsState['platform'] => startValue(state)),
    on(LoadPlatformUsageSuccess, (state, { payload }): InsightsState['platform'] => takeValue(state, payload)),
    on(LoadPlatformUsageFail, (state, { error }): InsightsState['platform'] => failValue(state, error)),
  ),
  pages: createReducer<InsightsState['pages']>(
    pages.initial,
    on(LoadPageInsights, (state): InsightsState['pages'] => pages.start(state)),
    // each page is an answer of its own
    on(LoadPageInsightsSuccess, (state, { payload }): InsightsState['pages'] =>
      pages.adapter.upsertMany([...payload.results], { ...state, loading: false, loaded: true }),
    ),
    on(LoadPageInsightsFail, (state, { error }): InsightsState['pages'] => pages.fail(state, { error })),
  ),
};

const selectInsights = createFeatureSelector<InsightsState>(INSIGHTS_FEATURE);
/**
 * An intermediate step, so that a change in the page counts alone doesn't make the three selectors
 * below compute again.
 */
const selectPlatform = createSelector(selectInsights, ({ platform }) => platform);
export const selectPlatformUsage = createSelector(selectPlatform, ({ value }) => value);
export const selectPlatformLoading = createSelector(selectPlatform, ({ loading }) => loading);
export const selectPlatformError = createSelector(selectPlatform, ({ error }) => error);
/**
 * Bundles the collection's selectors; the page takes items and error from it.
 */
export const selectPageUsage = pages.selectors(createSelector(selectInsights, (state) => state.pages));
