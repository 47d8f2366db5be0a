import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../../core/app-state';
import { pageRoutes } from '../../../../core/pages/app-area';
import { TIME_FEATURE } from '../../../shared/time.state';
import { SelmoEmployeesEffects, SelmoUserContextEffects } from '../../context/selmo-context.effects';
import { selmoReducer } from '../../selmo.reducer';
import { SelmoShiftSwapEffects } from '../selmo-shift-swap.effects';
import { SelmoShiftSwapReviewEffects } from './shift-swap-review.effects';
import { SELMO_SHIFT_SWAP_PAGES } from './shift-swap.pages';

export const SELMO_SHIFT_SWAP_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideSlices(TIME_FEATURE, { selmo: selmoReducer }),
      provideEffects(
        SelmoUserContextEffects,
        SelmoEmployeesEffects,
        SelmoShiftSwapEffects,
        SelmoShiftSwapReviewEffects,
      ),
    ],
    children: pageRoutes(SELMO_SHIFT_SWAP_PAGES, {
      SelmoShiftSwapReviewPage: () =>
        import('./shift-swap-review.page').then((module) => module.SelmoShiftSwapReviewPage),
    }),
  },
];
