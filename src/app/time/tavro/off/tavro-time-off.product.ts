import { provideEffects } from '@ngrx/effects';
import { TimeOffViews } from '../../shared/products/time-off-views';
import { provideTavro } from '../tavro.providers';
import { TavroTimeOffDisplayHeaderComponent } from './tavro-display-header';
import {
  TavroTimeOffBalancesListComponent,
  TavroTimeOffCardsComponent,
  TavroTimeOffRequestsListComponent,
} from './tavro-time-off-lists';
import { tavroTimeOffEffects } from './tavro-time-off.effects';
import { RefreshTavroTimeOff, RefreshTavroTimeOffComplete, tavroTimeOffReducer } from './tavro-time-off.state';

export const TAVRO_TIME_OFF_PROVIDERS = [
  provideTavro({ timeOff: tavroTimeOffReducer }),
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
