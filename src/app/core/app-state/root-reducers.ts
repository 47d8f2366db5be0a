import { ActionReducerMap } from '@ngrx/store';
import { AppReviewsState, appReviewsFeature } from './app-reviews.reducer';
import { AppShellState, appShellFeature } from './app-shell.reducer';
import { AppState, appReducer } from './app.reducer';
import { QuicklinksState, quicklinksFeature } from './quicklinks.reducer';

/** The slices that stand from the first action on. */
export interface RootState {
  readonly app: AppState;
  readonly appShell: AppShellState;
  readonly appReviews: AppReviewsState;
  readonly quicklinks: QuicklinksState;
}

export const rootReducers: ActionReducerMap<RootState> = {
  app: appReducer,
  appShell: appShellFeature.reducer,
  appReviews: appReviewsFeature.reducer,
  quicklinks: quicklinksFeature.reducer,
};
