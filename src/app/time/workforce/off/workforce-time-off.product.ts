import { TeamTimeOffViews, TimeOffViews } from '../../shared/products/time-off-views';
import { WfmToaCompanySelectHeaderComponent } from '../shared/company-select-headers';
import { WfmTimeOffBalancesListComponent } from './balance-rows';
import { WfmTimeOffSummariesComponent } from './hub-cards.component';
import { WfmTimeOffRequestsListComponent, plannedTimeOffActions } from './request-rows';
import { WfmTimeOffTeamRequestsHeaderComponent, WfmTimeOffTeamRequestsListComponent } from './team-requests';
import { WfmTimeOffHubActions } from './toa-refresh.effects';
import { provideWorkforceTimeOff } from './toa.providers';
import { WfmTimeOffDisplayHeaderComponent } from './wfm-time-off-display-header.component';

export const workforceTimeOff: TimeOffViews = {
  providers: provideWorkforceTimeOff(),
  companyChoice: WfmToaCompanySelectHeaderComponent,
  hubFact: WfmTimeOffDisplayHeaderComponent,
  hubCards: WfmTimeOffSummariesComponent,
  balances: WfmTimeOffBalancesListComponent,
  requests: WfmTimeOffRequestsListComponent,
  requestActions: plannedTimeOffActions,
  refresh: { start: WfmTimeOffHubActions.refresh(), success: [WfmTimeOffHubActions.refreshComplete], failure: [] },
};

export const workforceTeamTimeOff: TeamTimeOffViews = {
  providers: workforceTimeOff.providers,
  header: WfmTimeOffTeamRequestsHeaderComponent,
  list: WfmTimeOffTeamRequestsListComponent,
  decide: 'in the inbox',
};
