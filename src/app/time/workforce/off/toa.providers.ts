import { EnvironmentProviders, Provider } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideStoredPaths } from '../../../core/storage-sync/storage-sync.meta-reducer';
import { provideWorkforce } from '../shared/wfm.providers';
import { WfmBalanceTransactionsEffects, WfmBalancesEffects } from './balances.effects';
import { WfmEmployeeTeamTimeOffEffects, WfmPlannedTimeOffEffects } from './planned-time-off.effects';
import {
  WfmPoliciesEffects,
  WfmTeamRequestsEffects,
  WfmTimeCodeEffects,
  WfmTimeOffRequestEffects,
} from './requests.effects';
import { WfmDisplayPreferencesEffects, WfmTeamsEffects } from './toa-company.effects';
import { WfmTimeOffHubEffects } from './toa-refresh.effects';
import { WfmToaSelectionEffects } from './toa-selection.effects';
import { wfmTimeOffReducer } from './toa.reducer';

export const wfmTimeOffEffects = [
  WfmBalancesEffects,
  WfmBalanceTransactionsEffects,
  WfmPlannedTimeOffEffects,
  WfmEmployeeTeamTimeOffEffects,
  WfmDisplayPreferencesEffects,
  WfmTeamsEffects,
  WfmPoliciesEffects,
  WfmTimeOffRequestEffects,
  WfmTimeCodeEffects,
  WfmTeamRequestsEffects,
  WfmTimeOffHubEffects,
  // last: it asks the others to load
  WfmToaSelectionEffects,
];

/** For every page that shows workforce time off. */
export const provideWorkforceTimeOff = (): (EnvironmentProviders | Provider)[] => [
  provideWorkforce({ toa: wfmTimeOffReducer }),
  provideStoredPaths({ persist: ['time.wfm.toa.teamRequests.filter'] }),
  provideEffects(...wfmTimeOffEffects),
];
