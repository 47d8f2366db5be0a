import { combineReducers } from '@ngrx/store';
import { wfmBalanceTransactionsReducer } from './balance-transactions.state';
import { wfmBalancesReducer } from './balances.state';
import { wfmEmployeeTeamTimeOffReducer, wfmPlannedTimeOffReducer } from './planned-time-off.state';
import { wfmPoliciesReducer, wfmRequestReducer, wfmTimeCodesReducer } from './requests.state';
import { wfmTeamRequestsReducer } from './team-requests.state';
import { wfmDisplayPreferencesReducer, wfmTeamsReducer } from './toa-company.state';

export const wfmTimeOffReducer = combineReducers({
  balances: wfmBalancesReducer,
  balanceTransactions: wfmBalanceTransactionsReducer,
  plannedTimeOff: wfmPlannedTimeOffReducer,
  employeeTeamTimeOff: wfmEmployeeTeamTimeOffReducer,
  displayPreferences: wfmDisplayPreferencesReducer,
  teams: wfmTeamsReducer,
  policies: wfmPoliciesReducer,
  request: wfmRequestReducer,
  timeCodes: wfmTimeCodesReducer,
  teamRequests: wfmTeamRequestsReducer,
});
