import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { TeamTimeOffViews } from '../../shared/products/time-off-views';
import { TIME_FEATURE } from '../../shared/time.state';
import { SelmoEmployeesEffects, SelmoUserContextEffects } from '../context/selmo-context.effects';
import { SelmoTimeOffRequestsEffects } from '../off/selmo-time-off.effects';
import { selmoReducer } from '../selmo.reducer';
import { SelmoTimeOffTeamRequestsHeaderComponent, SelmoTimeOffTeamRequestsListComponent } from './selmo-team-requests';
import { SelmoTeamTimeOffEffects } from './selmo-team-time-off.effects';

export const SELMO_TEAM_PROVIDERS = [
  provideSlices(TIME_FEATURE, { selmo: selmoReducer }),
  // of the own time off, the balances of the people in the team
  provideEffects(SelmoUserContextEffects, SelmoEmployeesEffects, SelmoTimeOffRequestsEffects, SelmoTeamTimeOffEffects),
];

export const selmoTeam: TeamTimeOffViews = {
  providers: SELMO_TEAM_PROVIDERS,
  header: SelmoTimeOffTeamRequestsHeaderComponent,
  list: SelmoTimeOffTeamRequestsListComponent,
};
