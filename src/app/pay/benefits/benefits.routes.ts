import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state';
import { pageRoutes } from '../../core/pages/app-area';
import { BENEFITS_PAGES } from '../pay.pages';
import { BenefitsEffects } from './benefits.effects';
import { BENEFITS_FEATURE, BENEFITS_REDUCERS } from './benefits.state';

export const BENEFITS_ROUTES: Routes = [
  {
    path: '',
    providers: [provideSlices(BENEFITS_FEATURE, BENEFITS_REDUCERS), provideEffects(BenefitsEffects)],
    children: pageRoutes(BENEFITS_PAGES, {
      BenefitsPage: () => import('./benefits.page').then((module) => module.BenefitsPage),
      BenefitDetailsPage: () => import('./benefit-details.page').then((module) => module.BenefitDetailsPage),
    }),
  },
];
