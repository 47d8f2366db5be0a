import { inject } from '@angular/core';
import { ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { Observable, OperatorFunction, filter, isObservable, map, pipe, switchMap, throwError } from 'rxjs';
import { RouterNavigated } from './navigation.actions';
import { NavigationEvent } from './navigation.model';
import { navigationFeature } from './navigation.state';

/**
 * Applied to the action stream: one event for each completed navigation that shows the page (or one of the pages).
 * Without `isNavReady` it must be called where `inject` works, as in the fields of an effects class.
 */
export function navigatedToPage(
  pageIds: string | readonly string[],
  isNavReady: Observable<boolean> = inject(Store).select(navigationFeature.selectReady),
): OperatorFunction<Action, NavigationEvent> {
  if (!isObservable(isNavReady)) {
    const text = `${String(isNavReady)}: ${typeof isNavReady}`;
    return () => throwError(() => new Error(`navigatedToPage operator: unexpected value for inNavIsReady$: ${text}`));
  }
  const isWanted = (pageId: string) => (typeof pageIds === 'string' ? pageIds === pageId : pageIds.includes(pageId));
  return pipe(
    ofType(RouterNavigated),
    filter(({ payload: { routerState } }) => !routerState.navigatingFromOverlay && !routerState.navigatingToOverlay),
    map(({ payload }) => ({ ...payload, node: payload.routerState.componentTree.find((n) => isWanted(n.component)) })),
    filter(({ node }) => node !== undefined),
    // switchMap: of several visits before navigation is ready only the last one counts
    switchMap((navigation) =>
      isNavReady.pipe(
        filter(Boolean),
        map(() => navigation),
      ),
    ),
    map(({ routerState, event, node }): NavigationEvent => {
      const { params, queryParams, url, componentTree: components, primaryRoute, splitViewRoute } = routerState;
      return {
        pageId: node?.component ?? '',
        params: node?.params ?? params,
        queryParams,
        url,
        components,
        primaryRoute,
        splitViewRoute,
        navigationId: event.id,
      };
    }),
  );
}
