/*
 * Sets up the store slices and effects of giving on a parent route without a path of its own, and
 * hangs the pages below it. As route providers they are ready before a child page is created.
 */
import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../core/app-state/feature-slices';
import { pageRoutes } from '../core/pages/app-area';
import { GivingEffects } from './giving.effects';
import { GIVING_PAGES } from './giving.pages';
import { GIVING_FEATURE, GIVING_REDUCERS } from './giving.state';

export const GIVING_ROUTES: Routes = [
  {
    path: '',
    providers: [provideSlices(GIVING_FEATURE, GIVING_REDUCERS), provideEffects(GivingEffects)],
    children: pageRoutes(GIVING_PAGES, {
      // The keys are the values of the page ids; each import is fetched only when its page is
      // opened.
      GivingPage: () => import('./hub/giving.page').then((module) => module.GivingPage),
      CampaignsPage: () => import('./hub/all-campaigns.page').then((module) => module.AllCampaignsPage),
      CampaignHistoryDetailPage: () =>
        import('./campaign-history.page').then((module) => module.CampaignHistoryDetailPageComponent),
    }),
  },
];
