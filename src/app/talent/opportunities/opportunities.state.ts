import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import {
  Store,
  createActionGroup,
  createFeatureSelector,
  createReducer,
  createSelector,
  emptyProps,
  on,
  props,
} from '@ngrx/store';
import { Observable, catchError, exhaustMap, map, of, switchMap, takeUntil } from 'rxjs';
import { RemoteCollection, RemoteCollectionSteps } from '../../core/lists/remote-collection';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { OPPORTUNITIES_LIST_PAGE } from './opportunities.pages';
import { OpportunitiesService, OpportunityRecord, PAGE_SIZE } from './opportunities.service';

export const OPPORTUNITIES_FEATURE = 'opportunities';

interface Page {
  readonly items: readonly OpportunityRecord[];
  readonly hasMore: boolean;
}
export const opportunitiesActions = createActionGroup({
  source: 'Opportunities',
  events: {
    loadOpportunities: emptyProps(),
    reloadOpportunities: emptyProps(),
    loadOpportunitiesSuccess: props<{ payload: Page }>(),
    reloadOpportunitiesSuccess: props<{ payload: Page }>(),
    opportunitiesFailure: props<{ payload: { readonly error: unknown } }>(),
  },
});

type Opportunities = RemoteCollection<OpportunityRecord>;
const steps = new RemoteCollectionSteps<OpportunityRecord>({ selectId: ({ id }) => id });
const { loadOpportunities, reloadOpportunities, loadOpportunitiesSuccess, reloadOpportunitiesSuccess } =
  opportunitiesActions;

export const OPPORTUNITIES_REDUCERS = {
  list: createReducer<Opportunities>(
    steps.initial,
    on(loadOpportunities, reloadOpportunities, (state): Opportunities => steps.start(state)),
    on(loadOpportunitiesSuccess, (state, { payload }): Opportunities =>
      steps.success(state, { ...payload, page: state.page + 1 }),
    ),
    on(reloadOpportunitiesSuccess, (state, { payload }): Opportunities =>
      steps.success(state, { ...payload, page: 1 }),
    ),
    on(opportunitiesActions.opportunitiesFailure, (state, { payload }): Opportunities => steps.fail(state, payload)),
  ),
};

const select = steps.selectors(
  createSelector(createFeatureSelector<{ readonly list: Opportunities }>(OPPORTUNITIES_FEATURE), ({ list }) => list),
);
export const selectOpportunities = select.items;
export const selectOpportunitiesLoading = select.loading;
export const getOpportunitiesHasMore = select.hasMore;
export const selectOpportunitiesError = select.error;
/** How many are held: there the next page starts. */
export const getOpportunitiesTotal = createSelector(selectOpportunities, ({ length }) => length);

@Injectable()
export class OpportunitiesEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly service = inject(OpportunitiesService);

  readonly navigatedToOpportunities$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(OPPORTUNITIES_LIST_PAGE),
      map(() => loadOpportunities()),
    ),
  );

  /** exhaustMap: entering the page and the end of its list may ask for the same page. */
  readonly LoadOpportunities$ = createEffect(() =>
    this.actions$.pipe(
      ofType(loadOpportunities),
      concatLatestFrom(() => this.store.select(getOpportunitiesTotal)),
      exhaustMap(([, total]) =>
        this.page(total, (payload) => loadOpportunitiesSuccess({ payload })).pipe(
          takeUntil(this.actions$.pipe(ofType(reloadOpportunities))),
        ),
      ),
    ),
  );
  readonly ReloadOpportunities$ = createEffect(() =>
    this.actions$.pipe(
      ofType(reloadOpportunities),
      switchMap(() => this.page(0, (payload) => reloadOpportunitiesSuccess({ payload }))),
    ),
  );

  private page<T>(skip: number, toAction: (page: Page) => T): Observable<T | ReturnType<typeof failure>> {
    return this.service.getOpportunities(PAGE_SIZE, skip).pipe(
      map((items) => toAction({ items, hasMore: items.length === PAGE_SIZE })),
      catchError((error: unknown) => of(failure({ payload: { error } }))),
    );
  }
}
const failure = opportunitiesActions.opportunitiesFailure;
