/*
 * Keeps the router state last reported and whether navigation events may be delivered; both change
 * only through the two actions handled below.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { AppNavigationReady } from '../app-state/app.actions';
import { RouterNavigated } from './navigation.actions';
import { RouterState } from './navigation.model';

interface NavigationState {
  readonly routerState: RouterState;
  /** From then on completed navigations are delivered as navigation events. */
  readonly ready: boolean;
}

/**
 * Before the first navigation the component tree is empty, so a reader that takes its last entry,
 * as `onPagePushed` does, gets undefined.
 */
const initialState: NavigationState = {
  routerState: {
    url: '',
    params: {},
    queryParams: {},
    componentTree: [],
    navigatingFromOverlay: false,
    navigatingToOverlay: false,
  },
  ready: false,
};

export const navigationFeature = createFeature({
  name: 'navigation',
  reducer: createReducer(
    initialState,
    on(RouterNavigated, (state, { payload }): NavigationState => ({ ...state, routerState: payload.routerState })),
    on(AppNavigationReady, (state): NavigationState => ({ ...state, ready: true })),
  ),
});
