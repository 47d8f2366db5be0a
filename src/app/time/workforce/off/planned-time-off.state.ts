import { createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { parseDay } from '../../../core/dates/calendar-day';
import { Placed, placed } from '../../../core/lists/remote-collection';
import { getSelectedPersonaId } from '../shared/personas.state';
import { wfmCompanyActions } from '../shared/wfm-company.actions';
import { selectToaSlice } from '../shared/wfm-slice';
import { ByPersona, PersonaLists } from './persona-lists';
import { isOtherToaCompany } from './toa-company.state';
import { WfmCoworkerTimeOff, WfmPlannedFilter, WfmTimeOffRequest } from './toa.model';

interface OfPersona {
  readonly personaId: string;
}
type Page = OfPersona & { readonly page: number };
type Failed = OfPersona & { readonly error: unknown };

export const WfmPlannedTimeOffActions = createActionGroup({
  source: 'WFM Planned Time Off',
  events: {
    Load: props<{ payload: Page }>(),
    'Load Success': props<{
      payload: Page & { readonly pageSize: number; readonly plannedTimeOff: readonly WfmTimeOffRequest[] };
    }>(),
    'Load Fail': props<{ payload: Failed }>(),
    Refresh: props<{ payload: OfPersona }>(),
    'Load More': props<{ payload: OfPersona }>(),
    'Update Filter': props<{ payload: { readonly filter: Partial<WfmPlannedFilter> } }>(),
    Clear: emptyProps(),
  },
});
export const WfmEmployeeTeamTimeOffActions = createActionGroup({
  source: 'WFM Employee Team Time Off',
  events: {
    Load: props<{ payload: Page & { readonly startDate: string; readonly endDate: string } }>(),
    'Load Success': props<{
      payload: Page & { readonly pageSize: number; readonly employeeTeamTimeOff: readonly WfmCoworkerTimeOff[] };
    }>(),
    'Load Fail': props<{ payload: Failed }>(),
    Refresh: props<{ payload: OfPersona }>(),
    'Load More': props<{ payload: OfPersona }>(),
    Clear: emptyProps(),
  },
});
export const { updateFilter: SetWfmPlannedTimeOffFilter } = WfmPlannedTimeOffActions;

export interface WfmPlannedTimeOffState {
  readonly lists: ByPersona<WfmTimeOffRequest>;
  readonly filter: WfmPlannedFilter;
}
export type WfmEmployeeTeamTimeOffState = ByPersona<Placed<WfmCoworkerTimeOff>>;

const plannedAtStart: WfmPlannedTimeOffState = { lists: {}, filter: { year: null, status: [], policyIds: [] } };
const planned = WfmPlannedTimeOffActions;
const coworkers = WfmEmployeeTeamTimeOffActions;
const plannedLists = new PersonaLists<WfmTimeOffRequest>({ selectId: ({ id }) => id });
/** An entry may come without an id, and somebody may be off twice on one day. */
const coworkerLists = new PersonaLists<Placed<WfmCoworkerTimeOff>>({ selectId: ({ id, place }) => id ?? place });

export const wfmPlannedTimeOffReducer = createReducer(
  plannedAtStart,
  on(planned.load, (state, { payload }): WfmPlannedTimeOffState => ({
    ...state,
    lists: plannedLists.start(state.lists, payload.personaId),
  })),
  on(planned.loadSuccess, (state, { payload }): WfmPlannedTimeOffState => ({
    ...state,
    lists: plannedLists.success(state.lists, { ...payload, items: payload.plannedTimeOff }),
  })),
  on(planned.loadFail, (state, { payload }): WfmPlannedTimeOffState => ({
    ...state,
    lists: plannedLists.fail(state.lists, payload.personaId, payload.error),
  })),
  on(planned.updateFilter, (state, { payload }): WfmPlannedTimeOffState => ({
    ...state,
    filter: { ...state.filter, ...payload.filter },
  })),
  on(wfmCompanyActions.chooseCompany, (state, action): WfmPlannedTimeOffState =>
    isOtherToaCompany(action) ? { ...state, filter: { ...state.filter, policyIds: [] } } : state,
  ),
  on(planned.clear, (): WfmPlannedTimeOffState => plannedAtStart),
);
export const wfmEmployeeTeamTimeOffReducer = createReducer<WfmEmployeeTeamTimeOffState>(
  {},
  on(coworkers.load, (state, { payload }): WfmEmployeeTeamTimeOffState =>
    coworkerLists.start(state, payload.personaId),
  ),
  on(coworkers.loadSuccess, (state, { payload }): WfmEmployeeTeamTimeOffState =>
    coworkerLists.success(state, { ...payload, items: placed(payload.employeeTeamTimeOff, payload.page) }),
  ),
  on(coworkers.loadFail, (state, { payload }): WfmEmployeeTeamTimeOffState =>
    coworkerLists.fail(state, payload.personaId, payload.error),
  ),
  on(coworkers.clear, (): WfmEmployeeTeamTimeOffState => ({})),
);

const selectPlanned = selectToaSlice('plannedTimeOff', plannedAtStart);
const selectCoworkers = selectToaSlice<WfmEmployeeTeamTimeOffState>('employeeTeamTimeOff', {});
export const selectPlannedOf = (personaId: string | null) =>
  createSelector(selectPlanned, (state) => plannedLists.of(state.lists, personaId));
export const selectCoworkersOf = (personaId: string | null) =>
  createSelector(selectCoworkers, (state) => coworkerLists.of(state, personaId));

const selectList = createSelector(selectPlanned, getSelectedPersonaId, (state, id) => plannedLists.of(state.lists, id));
const selectCoworkerList = createSelector(selectCoworkers, getSelectedPersonaId, (state, id) =>
  coworkerLists.of(state, id),
);
const getFilters = createSelector(selectPlanned, ({ filter }) => filter);

/** Of the selected persona. The server knows no filters here: they leave out what has come. */
export const wfmPlannedTimeOff = {
  getFilters,
  getAll: createSelector(selectList, (list) => plannedLists.items(list)),
  getData: createSelector(selectList, getFilters, (list, { year, status, policyIds }) =>
    plannedLists
      .items(list)
      .filter(
        (request) =>
          (!year || [request.startDate, request.endDate].some((day) => parseDay(day)?.startsWith(String(year)))) &&
          (status.length === 0 || status.includes(request.status)) &&
          (policyIds.length === 0 || policyIds.includes(request.policy.id)),
      ),
  ),
  isLoading: createSelector(selectList, ({ loading, loaded, error }) => loading || (!loaded && !error)),
  getError: createSelector(selectList, ({ error }) => error),
  hasMore: createSelector(selectList, ({ hasMore }) => hasMore),
};
export const wfmCoworkers = {
  getData: createSelector(selectCoworkerList, (list) => coworkerLists.items(list)),
  isLoading: createSelector(selectCoworkerList, ({ loading, loaded, error }) => loading || (!loaded && !error)),
  getError: createSelector(selectCoworkerList, ({ error }) => error),
  hasMore: createSelector(selectCoworkerList, ({ hasMore }) => hasMore),
};
