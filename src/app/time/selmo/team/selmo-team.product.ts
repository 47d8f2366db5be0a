import { provideEffects } from '@ngrx/effects';
import { TeamTimeOffViews } from '../../shared/products/time-off-views';
import { SelmoTimeOffRequestsEffects } from '../off/selmo-time-off.effects';
import { selmoTimeOffReducer } from '../off/selmo-time-off.state';
import { provideSelmo } from '../selmo.providers';
import { SelmoTimeOffTeamRequestsHeaderComponent, SelmoTimeOffTeamRequestsListComponent } from './selmo-team-requests';
import { SelmoDecisionService } from './selmo-decision.service';
import { SelmoTeamTimeOffEffects } from './selmo-team-time-off.effects';
import { selmoTeamTimeOffReducer } from './selmo-team-time-off.state';

export const SELMO_TEAM_PROVIDERS = [
  provideSelmo({ timeOff: selmoTimeOffReducer, teamTimeOff: selmoTeamTimeOffReducer }),
  // of the own time off, the balances of the people in the team
  provideEffects(SelmoTimeOffRequestsEffects, SelmoTeamTimeOffEffects),
];

export const selmoTeam = {
  providers: SELMO_TEAM_PROVIDERS,
  header: SelmoTimeOffTeamRequestsHeaderComponent,
  list: SelmoTimeOffTeamRequestsListComponent,
  decide: SelmoDecisionService,
} satisfies TeamTimeOffViews;
