import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state';
import { pageRoutes } from '../../core/pages/app-area';
import { RETIREMENT_PAGES } from '../pay.pages';
import { PAY_FEATURE } from '../pay.state';
import { RetirementEffects } from './retirement.effects';
import { retirementReducer } from './retirement.state';

export const RETIREMENT_ROUTES: Routes = [
  {
    path: '',
    providers: [provideSlices(PAY_FEATURE, { retirement: retirementReducer }), provideEffects(RetirementEffects)],
    children: pageRoutes(RETIREMENT_PAGES, {
      RetirementHubPage: () => import('./retirement-hub.page').then((module) => module.RetirementHubPage),
      RetirementDetailPage: () => import('./retirement-detail.page').then((module) => module.RetirementDetailPage),
    }),
  },
];
