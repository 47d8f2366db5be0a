/*
 * Gathers what the shared time-off area needs to show and decide team requests: state, effects,
 * overview and decision service. The providers are a constant of their own because the routes need
 * them without the rest.
 */
import { provideEffects } from '@ngrx/effects';
import { TeamTimeOffViews } from '../../shared/products/time-off-views';
import { provideTavro } from '../tavro.providers';
import { TavroDecisionService } from './tavro-decision.service';
import { TavroTeamTimeOffOverviewComponent } from './tavro-team-overview';
import { TavroTeamTimeOffEffects } from './tavro-team.effects';
import { teamTimeOffReducer } from './tavro-team.state';

export const TAVRO_TEAM_PROVIDERS = [
  provideTavro({ teamTimeOff: teamTimeOffReducer }),
  provideEffects(TavroTeamTimeOffEffects),
];

export const tavroTeam = {
  providers: TAVRO_TEAM_PROVIDERS,
  list: TavroTeamTimeOffOverviewComponent,
  decide: TavroDecisionService,
} satisfies TeamTimeOffViews;
