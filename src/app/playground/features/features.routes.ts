/*
 * Sets up the routes of the features section, pairing page names with lazily imported components.
 * The providers sit on the parent route, so its children share them.
 */
import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { pageRoutes } from '../../core/pages/app-area';
import { provideLocation } from '../../ui-kit/location/provide-location';
import { withDemos } from '../demos';
import { FEATURES_PAGES } from '../playground.pages';
import { FEATURE_DEMOS } from './feature-demos';
import { FeaturesPlaygroundEffects } from './features-playground.effects';

export const FEATURES_ROUTES: Routes = [
  {
    path: '',
    providers: [provideLocation(), provideEffects(FeaturesPlaygroundEffects)],
    children: withDemos(
      pageRoutes(FEATURES_PAGES, {
        FeaturesPlaygroundPage: () =>
          import('./features-playground-list.page').then((module) => module.FeaturesPlaygroundListPage),
        // One page for all feature demos; the resolver added by `withDemos` decides which of them
        // it draws.
        FeaturesPlaygroundChildPage: () => import('../demo.page').then((module) => module.PlaygroundDemoPage),
        // Has a component of its own and no entry in FEATURE_DEMOS.
        GeolocationDemoPage: () =>
          import('./geolocation-usage-demo.page').then((module) => module.GeolocationUsageDemoPage),
      }),
      FEATURE_DEMOS,
      '/playground/features',
    ),
  },
];
