import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { TimeOffViews } from '../../shared/products/time-off-views';
import { TIME_FEATURE } from '../../shared/time.state';
import { SelmoEmployeesEffects, SelmoUserContextEffects } from '../context/selmo-context.effects';
import { selmoReducer } from '../selmo.reducer';
import { SelmoTimeOffDisplayHeaderComponent } from './selmo-display-header.component';
import {
  SelmoTimeOffBalancesListComponent,
  SelmoTimeOffCardsComponent,
  SelmoTimeOffRequestsListComponent,
} from './selmo-time-off-lists';
import { SelmoTimeOffRequestsEffects } from './selmo-time-off.effects';
import { SelmoTimeOffActions } from './selmo-time-off.state';

export const SELMO_TIME_OFF_PROVIDERS = [
  provideSlices(TIME_FEATURE, { selmo: selmoReducer }),
  provideEffects(SelmoUserContextEffects, SelmoEmployeesEffects, SelmoTimeOffRequestsEffects),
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
