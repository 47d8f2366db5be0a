/*
 * Ties the page to its state and effects: both are provided on the parent route, so they are in
 * place before the page below it is created and selects from the store.
 */
import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state/feature-slices';
import { pageRoutes } from '../../core/pages/app-area';
import { InsightsEffects } from './insights.effects';
import { INSIGHTS_PAGES } from './insights.pages';
import { INSIGHTS_FEATURE, insightsReducers } from './insights.state';

export const INSIGHTS_ROUTES: Routes = [
  {
    path: '',
    providers: [provideSlices(INSIGHTS_FEATURE, insightsReducers), provideEffects(InsightsEffects)],
    children: pageRoutes(INSIGHTS_PAGES, {
      // The key must equal the id in the page's metadata.
      InsightsPage: () => import('./insights.page').then((module) => module.InsightsPageComponent),
    }),
  },
];
