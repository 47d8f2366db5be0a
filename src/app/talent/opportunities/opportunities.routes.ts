import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state/feature-slices';
import { pageRoutes } from '../../core/pages/app-area';
import { OPPORTUNITIES_PAGES } from './opportunities.pages';
import { OPPORTUNITIES_FEATURE, OPPORTUNITIES_REDUCERS, OpportunitiesEffects } from './opportunities.state';

export const OPPORTUNITIES_ROUTES: Routes = [
  {
    path: '',
    providers: [provideSlices(OPPORTUNITIES_FEATURE, OPPORTUNITIES_REDUCERS), provideEffects(OpportunitiesEffects)],
    children: pageRoutes(OPPORTUNITIES_PAGES, {
      OpportunitiesListPage: () => import('./opportunities-list.page').then((module) => module.OpportunitiesListPage),
    }),
  },
];
