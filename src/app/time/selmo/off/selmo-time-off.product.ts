import { provideEffects } from '@ngrx/effects';
import { TimeOffViews } from '../../shared/products/time-off-views';
import { provideSelmo } from '../selmo.providers';
import { SelmoTimeOffDisplayHeaderComponent } from './selmo-display-header.component';
import {
  SelmoTimeOffBalancesListComponent,
  SelmoTimeOffCardsComponent,
  SelmoTimeOffRequestsListComponent,
} from './selmo-time-off-lists';
import { SelmoTimeOffRequestsEffects } from './selmo-time-off.effects';
import { SelmoTimeOffActions, selmoTimeOffReducer } from './selmo-time-off.state';

export const SELMO_TIME_OFF_PROVIDERS = [
  provideSelmo({ timeOff: selmoTimeOffReducer }),
  provideEffects(SelmoTimeOffRequestsEffects),
];

export const selmoTimeOff: TimeOffViews = {
  providers: SELMO_TIME_OFF_PROVIDERS,
  hubFact: SelmoTimeOffDisplayHeaderComponent,
  hubCards: SelmoTimeOffCardsComponent,
  balances: SelmoTimeOffBalancesListComponent,
  requests: SelmoTimeOffRequestsListComponent,
  hasRequestPage: true,
  refresh: {
    start: SelmoTimeOffActions.refreshSelmoTimeOff(),
    success: [SelmoTimeOffActions.refreshSelmoTimeOffComplete],
    failure: [],
  },
};
