import { createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { WfmTeam } from '../shared/labor-metric-api.service';
import { wfmCompanyActions } from '../shared/wfm-company.actions';
import { selectToaSlice } from '../shared/wfm-slice';
import { CompanyDisplayPreferences } from './toa-api.services';

export const WfmDisplayPreferencesActions = createActionGroup({
  source: 'WFM Display Preferences',
  events: {
    'Load Company Display Preferences': emptyProps(),
    'Load Company Display Preferences Success': props<{
      payload: { readonly displayPreferences: CompanyDisplayPreferences };
    }>(),
    'Load Company Display Preferences Fail': props<{ payload: { readonly error: unknown } }>(),
  },
});
export const WfmTeamsActions = createActionGroup({
  source: 'WFM Teams',
  events: {
    Load: emptyProps(),
    'Load Success': props<{ payload: { readonly teams: readonly WfmTeam[] } }>(),
    'Load Fail': props<{ payload: { readonly error: unknown } }>(),
    Clear: emptyProps(),
  },
});
export const { load: LoadWfmTeams } = WfmTeamsActions;

export type WfmDisplayPreferencesState = RemoteValue<CompanyDisplayPreferences>;
export type WfmTeamsState = RemoteValue<readonly WfmTeam[]>;
const preferences = WfmDisplayPreferencesActions;
const teams = WfmTeamsActions;
/** Its policies and teams are others: whoever filters by the old ones finds nothing, and sees no reason. */
export const isOtherToaCompany = ({ payload }: ReturnType<typeof wfmCompanyActions.chooseCompany>) =>
  payload.product === 'toa';

export const wfmDisplayPreferencesReducer = createReducer<WfmDisplayPreferencesState>(
  notLoaded,
  on(preferences.loadCompanyDisplayPreferences, (state): WfmDisplayPreferencesState => startValue(state)),
  on(preferences.loadCompanyDisplayPreferencesSuccess, (state, { payload }): WfmDisplayPreferencesState =>
    takeValue(state, payload.displayPreferences),
  ),
  on(preferences.loadCompanyDisplayPreferencesFail, (state, { payload }): WfmDisplayPreferencesState =>
    failValue(state, payload.error),
  ),
);
export const wfmTeamsReducer = createReducer<WfmTeamsState>(
  notLoaded,
  on(teams.load, (state): WfmTeamsState => startValue(state)),
  on(teams.loadSuccess, (state, { payload }): WfmTeamsState => takeValue(state, payload.teams)),
  on(teams.loadFail, (state, { payload }): WfmTeamsState => failValue(state, payload.error)),
  on(teams.clear, (): WfmTeamsState => notLoaded),
  on(wfmCompanyActions.chooseCompany, (state, action): WfmTeamsState =>
    isOtherToaCompany(action) ? notLoaded : state,
  ),
);

export const selectDisplayPreferences = selectToaSlice<WfmDisplayPreferencesState>('displayPreferences', notLoaded);
/** "HOURS_AND_MINUTES": hours are told on the clock, else as a decimal number. */
export const getDurationDisplayOption = createSelector(
  selectDisplayPreferences,
  ({ value }) => value?.displayPreferences?.durationDisplayOption || false,
);
const selectTeams = selectToaSlice<WfmTeamsState>('teams', notLoaded);
export const getWfmTeams = createSelector(selectTeams, ({ value }) => value ?? []);
export const getWfmTeamsLoading = createSelector(selectTeams, ({ loading }) => loading);
export const getWfmTeamsError = createSelector(selectTeams, ({ error }) => error);
