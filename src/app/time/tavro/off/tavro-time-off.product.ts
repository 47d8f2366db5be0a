import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { TimeOffViews } from '../../shared/products/time-off-views';
import { TIME_FEATURE } from '../../shared/time.state';
import { tavroReducer } from '../shared/tavro.state';
import { TavroTimeOffDisplayHeaderComponent } from './tavro-display-header';
import {
  TavroTimeOffBalancesListComponent,
  TavroTimeOffCardsComponent,
  TavroTimeOffRequestsListComponent,
} from './tavro-time-off-lists';
import { tavroTimeOffEffects } from './tavro-time-off.effects';
import { RefreshTavroTimeOff, RefreshTavroTimeOffComplete } from './tavro-time-off.state';

export const TAVRO_TIME_OFF_PROVIDERS = [
  provideSlices(TIME_FEATURE, { tavro: tavroReducer }),
  provideEffects(...tavroTimeOffEffects),
];

export const tavroTimeOff: TimeOffViews = {
  providers: TAVRO_TIME_OFF_PROVIDERS,
  hubFact: TavroTimeOffDisplayHeaderComponent,
  hubCards: TavroTimeOffCardsComponent,
  balances: TavroTimeOffBalancesListComponent,
  requests: TavroTimeOffRequestsListComponent,
  hasRequestPage: true,
  refresh: { start: RefreshTavroTimeOff(), success: [RefreshTavroTimeOffComplete], failure: [] },
};
