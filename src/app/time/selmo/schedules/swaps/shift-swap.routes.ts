import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { pageRoutes } from '../../../../core/pages/app-area';
import { provideSelmo } from '../../selmo.providers';
import { selmoSchedulingReducer } from '../selmo-scheduling.reducer';
import { SelmoShiftSwapEffects } from '../selmo-shift-swap.effects';
import { SelmoShiftSwapReviewEffects } from './shift-swap-review.effects';
import { SELMO_SHIFT_SWAP_PAGES } from './shift-swap.pages';

export const SELMO_SHIFT_SWAP_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideSelmo({ scheduling: selmoSchedulingReducer }),
      provideEffects(SelmoShiftSwapEffects, SelmoShiftSwapReviewEffects),
    ],
    children: pageRoutes(SELMO_SHIFT_SWAP_PAGES, {
      SelmoShiftSwapReviewPage: () =>
        import('./shift-swap-review.page').then((module) => module.SelmoShiftSwapReviewPage),
    }),
  },
];
