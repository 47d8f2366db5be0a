import { createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { getSelectedPersonaId } from '../shared/personas.state';
import { selectToaSlice } from '../shared/wfm-slice';
import {
  PolicyTimeCodes,
  WfmPolicy,
  WfmPolicyConfiguration,
  WfmRequestCreate,
  WfmRequestUpdate,
  WfmTimeOffRequest,
  WfmValidateRequest,
} from './toa.model';

interface Failed {
  readonly error: unknown;
}
interface Span {
  readonly startDate: string;
  readonly endDate: string;
}
/** Without a persona: one's own. */
type AskedCodes = Span & { readonly personaId?: string };
interface Identified {
  readonly identifier: { readonly id: string };
}

export const WfmPoliciesActions = createActionGroup({
  source: 'WFM Policies',
  events: {
    Load: props<{ payload: { readonly personaId: string } }>(),
    'Load Success': props<{ payload: { readonly personaId: string; readonly policies: readonly WfmPolicy[] } }>(),
    'Load Fail': props<{ payload: Failed & { readonly personaId: string } }>(),
    'Form Policy Selected': props<{ payload: { readonly policyId: string } }>(),
    'Load Configuration': props<{ payload: { readonly policyId: string } }>(),
    'Load Configuration Success': props<{
      payload: { readonly policyId: string; readonly timeOffPolicyConfiguration: WfmPolicyConfiguration };
    }>(),
    'Load Configuration Fail': props<{ payload: Failed & { readonly policyId: string } }>(),
    Clear: emptyProps(),
  },
});
export const WfmTimeOffRequestActions = createActionGroup({
  source: 'WFM Time Off Request',
  events: {
    /** A form opens: for the request that is to be changed, or without one for a new request. */
    'Form Opened': props<{ payload: { readonly requestId: string | null } }>(),
    'Load Details': props<{ payload: { readonly timeOffRequestId: string } }>(),
    'Load Details Success': props<{ payload: { readonly timeOffRequest: WfmTimeOffRequest } }>(),
    'Load Details Fail': props<{ payload: Failed }>(),
    Create: props<{ payload: { readonly requestCreate: WfmRequestCreate } }>(),
    'Create Success': props<{ payload: Identified }>(),
    'Create Fail': props<{ payload: Failed }>(),
    Update: props<{
      payload: { readonly requestId: string; readonly personaId: string; readonly requestUpdate: WfmRequestUpdate };
    }>(),
    'Update Success': props<{ payload: Identified }>(),
    'Update Fail': props<{ payload: Failed }>(),
    Validate: props<{ payload: { readonly validateRequest: WfmValidateRequest } }>(),
    'Validate Success': props<{ payload: { readonly duration: number } }>(),
    'Validate Fail': props<{ payload: Failed }>(),
    Clear: emptyProps(),
  },
});
export const WfmTimeCodeActions = createActionGroup({
  source: 'WFM Time Codes',
  events: {
    'Load Time Codes': props<{ payload: Span }>(),
    'Load Team Time Codes': props<{ payload: Span & { readonly personaId: string } }>(),
    'Load Time Codes Success': props<{ payload: AskedCodes & { readonly timeCodes: readonly PolicyTimeCodes[] } }>(),
    'Load Time Codes Fail': props<{ payload: AskedCodes & Failed }>(),
  },
});

export interface WfmPoliciesState {
  readonly lists: Readonly<Record<string, RemoteValue<readonly WfmPolicy[]>>>;
  readonly config: Readonly<Record<string, RemoteValue<WfmPolicyConfiguration>>>;
}
const noPolicies: WfmPoliciesState = { lists: {}, config: {} };
const policies = WfmPoliciesActions;

type Step<T> = (value: RemoteValue<T>) => RemoteValue<T>;
const at = <T>(record: Readonly<Record<string, RemoteValue<T>>>, id: string, step: Step<T>) => ({
  ...record,
  [id]: step(record[id] ?? notLoaded),
});

export const wfmPoliciesReducer = createReducer(
  noPolicies,
  on(policies.load, (state, { payload: { personaId } }): WfmPoliciesState => ({
    ...state,
    lists: at(state.lists, personaId, (list) => startValue(list)),
  })),
  on(policies.loadSuccess, (state, { payload }): WfmPoliciesState => ({
    ...state,
    lists: at(state.lists, payload.personaId, (list) => takeValue(list, payload.policies)),
  })),
  on(policies.loadFail, (state, { payload: { personaId, error } }): WfmPoliciesState => ({
    ...state,
    lists: at(state.lists, personaId, (list) => failValue(list, error)),
  })),
  on(policies.loadConfiguration, (state, { payload: { policyId } }): WfmPoliciesState => ({
    ...state,
    config: at(state.config, policyId, (config) => startValue(config)),
  })),
  on(policies.loadConfigurationSuccess, (state, { payload }): WfmPoliciesState => ({
    ...state,
    config: at(state.config, payload.policyId, (config) => takeValue(config, payload.timeOffPolicyConfiguration)),
  })),
  on(policies.loadConfigurationFail, (state, { payload: { policyId, error } }): WfmPoliciesState => ({
    ...state,
    config: at(state.config, policyId, (config) => failValue(config, error)),
  })),
  on(policies.clear, (): WfmPoliciesState => noPolicies),
);

export interface WfmRequestState {
  /** The one that the open form changes. */
  readonly selected: RemoteValue<WfmTimeOffRequest>;
  readonly duration: number | null;
}
const noRequest: WfmRequestState = { selected: notLoaded, duration: null };
const request = WfmTimeOffRequestActions;

export const wfmRequestReducer = createReducer(
  noRequest,
  on(request.formOpened, request.clear, (): WfmRequestState => noRequest),
  on(request.loadDetails, (state, { payload }): WfmRequestState => ({
    ...state,
    selected: startValue(state.selected, payload.timeOffRequestId),
  })),
  on(request.loadDetailsSuccess, (state, { payload: { timeOffRequest } }): WfmRequestState => ({
    ...state,
    selected: takeValue(state.selected, timeOffRequest, timeOffRequest.id),
  })),
  on(request.loadDetailsFail, (state, { payload }): WfmRequestState => ({
    ...state,
    selected: failValue(state.selected, payload.error, state.selected.owner),
  })),
  on(request.validateSuccess, (state, { payload }): WfmRequestState => ({ ...state, duration: payload.duration })),
  // the duration of other days would be a wrong one
  on(request.validate, request.validateFail, (state): WfmRequestState => ({ ...state, duration: null })),
);

export type WfmTimeCodesState = RemoteValue<readonly PolicyTimeCodes[]>;
const codes = WfmTimeCodeActions;
const codesOwner = ({ startDate, endDate, personaId = '' }: AskedCodes): string =>
  [startDate, endDate, personaId].join('/');

export const wfmTimeCodesReducer = createReducer<WfmTimeCodesState>(
  notLoaded,
  // what the days of another request allow says nothing here
  on(request.formOpened, (): WfmTimeCodesState => notLoaded),
  on(codes.loadTimeCodes, codes.loadTeamTimeCodes, (state, { payload }): WfmTimeCodesState =>
    startValue(state, codesOwner(payload)),
  ),
  on(codes.loadTimeCodesSuccess, (state, { payload }): WfmTimeCodesState =>
    takeValue(state, payload.timeCodes, codesOwner(payload)),
  ),
  on(codes.loadTimeCodesFail, (state, { payload }): WfmTimeCodesState =>
    failValue(state, payload.error, codesOwner(payload)),
  ),
);

const selectPolicies = selectToaSlice('policies', noPolicies);
const selectRequest = selectToaSlice('request', noRequest);
const selectTimeCodes = selectToaSlice<WfmTimeCodesState>('timeCodes', notLoaded);

export const selectPoliciesOf = (personaId: string | null) =>
  createSelector(selectPolicies, ({ lists }) => (personaId === null ? notLoaded : (lists[personaId] ?? notLoaded)));
export const selectWfmPolicyConfig = (policyId: string | null) =>
  createSelector(selectPolicies, ({ config }) => (policyId === null ? notLoaded : (config[policyId] ?? notLoaded)));
export const selectWfmPoliciesByVisibilityTypes = ({
  personaId,
  policyTypes,
}: {
  readonly personaId: string | null;
  readonly policyTypes: readonly string[];
}) =>
  createSelector(selectPoliciesOf(personaId), ({ value }) => {
    const found = (value ?? []).filter(({ visibilityType }) => policyTypes.includes(visibilityType ?? ''));
    return found.length > 0 ? found : null;
  });
export const wfmRequestForm = {
  selectedRequest: createSelector(selectRequest, ({ selected }) => selected),
  duration: createSelector(selectRequest, ({ duration }) => duration),
  timeCodes: selectTimeCodes,
  timeCodesByPolicyId: createSelector(selectTimeCodes, ({ value }) => value),
  timeCodesLoading: createSelector(selectTimeCodes, ({ loading }) => loading),
};
/** What can be booked for the selected persona. */
export const getPoliciesForDropDownSelection = createSelector(selectPolicies, getSelectedPersonaId, ({ lists }, id) =>
  id === null ? [] : (lists[id]?.value ?? []),
);
