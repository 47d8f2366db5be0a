/*
 * Routes to the clock page, with its location providers and effects in place. A guard loads the
 * clock products first and lets the navigation go on once they are there; if that load fails, the
 * navigation fails with it.
 */
import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { pageRoutes } from '../../../core/pages/app-area';
import { provideLocation } from '../../../ui-kit/location/provide-location';
import { TimeProductLoader } from '../products/time-product-loader.service';
import { ClockLocationEffects } from './clock-location.effects';
import { CLOCK_PRODUCTS } from './clock-products';
import { TIME_CLOCK_PAGES } from './time-clock.pages';

export const TIME_CLOCK_ROUTES: Routes = [
  {
    path: '',
    providers: [provideLocation(), provideEffects(ClockLocationEffects)],
    // the clocks come before the page: what they load when it is opened must hear of its opening
    canActivateChild: [
      () =>
        inject(TimeProductLoader)
          .load(CLOCK_PRODUCTS)
          .then(() => true),
    ],
    children: pageRoutes(TIME_CLOCK_PAGES, {
      // The key has to equal the value of TIME_CLOCK_PAGE. The page's own code is imported only
      // when the route is opened.
      TimeClockPage: () => import('./time-clock.page').then((module) => module.TimeClockPage),
    }),
  },
];
