/*
 * Describes this product to the shared time-off pages: its state slice, its effects, and the
 * components and actions that fill their places. The routes use the same providers, so slice and
 * effects are listed once for both.
 */
import { Injector } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { TimeOffViews } from '../../shared/products/time-off-views';
import { TIME_FEATURE } from '../../shared/time.state';
import { CoreTimeOffDisplayHeaderComponent } from './core-display-header';
import {
  CoreTimeOffBalancesListComponent,
  CoreTimeOffCardsComponent,
  CoreTimeOffRequestsListComponent,
} from './core-time-off-lists';
import { coreTimeOffEffects } from './core-time-off.effects';
import { RefreshCoreTimeOff, RefreshCoreTimeOffComplete, coreTimeReducer } from './core-time-off.state';
import { PlanFilter } from './plan-filter.service';

export const CORE_TIME_OFF_PROVIDERS = [
  provideSlices(TIME_FEATURE, { core: coreTimeReducer }),
  provideEffects(...coreTimeOffEffects),
];

export const coreTimeOff: TimeOffViews = {
  providers: CORE_TIME_OFF_PROVIDERS,
  hubFact: CoreTimeOffDisplayHeaderComponent,
  hubCards: CoreTimeOffCardsComponent,
  balances: CoreTimeOffBalancesListComponent,
  requests: CoreTimeOffRequestsListComponent,
  // The injector comes as an argument because this constant is built outside an injection context,
  // where inject() would throw. PlanFilter is looked up only when the button is tapped.
  requestActions: (injector: Injector) => [
    {
      icon: 'filter-sharp',
      // the page may have the filters of another product beside it
      description: { translationKey: 'mobile.time.timeoff.filterByPlan' },
      isPrimary: true,
      handler: () => void injector.get(PlanFilter).choose(),
    },
  ],
  refresh: {
    start: RefreshCoreTimeOff(),
    success: [RefreshCoreTimeOffComplete],
    failure: [],
  },
};
