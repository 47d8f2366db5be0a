import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../core/app-state';
import { TeamTimeOffViews } from '../../shared/products/time-off-views';
import { TIME_FEATURE } from '../../shared/time.state';
import { TavroSettingsEffects } from '../shared/tavro-settings.effects';
import { tavroReducer } from '../shared/tavro.state';
import { TavroTeamTimeOffOverviewComponent } from './tavro-team-overview';
import { TavroTeamTimeOffEffects } from './tavro-team.effects';

export const TAVRO_TEAM_PROVIDERS = [
  provideSlices(TIME_FEATURE, { tavro: tavroReducer }),
  provideEffects(TavroTeamTimeOffEffects, TavroSettingsEffects),
];

export const tavroTeam: TeamTimeOffViews = {
  providers: TAVRO_TEAM_PROVIDERS,
  list: TavroTeamTimeOffOverviewComponent,
};
