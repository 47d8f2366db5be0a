import { createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { isOfToday } from '../../../core/lists/kept-day';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { getSelectedPersonaId } from '../shared/personas.state';
import { selectToaSlice } from '../shared/wfm-slice';
import { WfmBalance, WfmBalancesFilter } from './toa.model';

interface OfPersona {
  readonly personaId: string;
}

export const WfmBalancesActions = createActionGroup({
  source: 'WFM Balances',
  events: {
    Load: props<{ payload: OfPersona & { readonly date: CalendarDay } }>(),
    'Load Success': props<{
      payload: OfPersona & { readonly date: CalendarDay; readonly balances: readonly WfmBalance[] };
    }>(),
    'Load Fail': props<{ payload: OfPersona & { readonly date: CalendarDay; readonly error: unknown } }>(),
    Refresh: props<{ payload: OfPersona }>(),
    'Set Filter': props<{ payload: OfPersona & { readonly filter: WfmBalancesFilter } }>(),
    Clear: emptyProps(),
  },
});
export const { refresh: RefreshWfmBalances, setFilter: SetWfmBalancesFilter } = WfmBalancesActions;

interface BalancesOfPersona extends RemoteValue<readonly WfmBalance[]> {
  readonly filter: WfmBalancesFilter;
}
export type WfmBalancesState = Readonly<Record<string, BalancesOfPersona>>;
const nothing: BalancesOfPersona = { ...notLoaded, filter: {} };

const change = (
  state: WfmBalancesState,
  { personaId }: OfPersona,
  step: (balances: BalancesOfPersona) => Partial<BalancesOfPersona>,
): WfmBalancesState => {
  const known = state[personaId] ?? nothing;
  return { ...state, [personaId]: { ...known, ...step(known) } };
};
const actions = WfmBalancesActions;

export const wfmBalancesReducer = createReducer<WfmBalancesState>(
  {},
  on(actions.load, (state, { payload }): WfmBalancesState => change(state, payload, (known) => startValue(known))),
  on(actions.loadSuccess, (state, { payload }): WfmBalancesState =>
    change(state, payload, (known) => takeValue(known, payload.balances)),
  ),
  on(actions.loadFail, (state, { payload }): WfmBalancesState =>
    change(state, payload, (known) => failValue(known, payload.error)),
  ),
  on(actions.setFilter, (state, { payload }): WfmBalancesState =>
    change(state, payload, () => ({ filter: payload.filter })),
  ),
  on(actions.clear, (): WfmBalancesState => ({})),
);

const selectState = selectToaSlice<WfmBalancesState>('balances', {});
/** What comes each day anew is asked for again on the next. */
export const areWfmBalancesOfToday = (personaId: string) =>
  createSelector(selectState, (state) => !!state[personaId]?.value && isOfToday(state[personaId]));
const selectSelected = createSelector(selectState, getSelectedPersonaId, (state, id) =>
  id === null ? null : (state[id] ?? nothing),
);
export const getWfmBalancesForLoadedDate = createSelector(selectSelected, (balances) => balances?.value ?? null);
export const getWfmBalancesLoading = createSelector(selectSelected, (balances) => balances?.loading ?? false);
export const getWfmBalancesError = createSelector(selectSelected, (balances) => balances?.error ?? null);
export const getWfmBalancesFilters = createSelector(selectSelected, (balances) => balances?.filter ?? null);
export const selectWfmBalancesFilterIsSet = createSelector(
  getWfmBalancesFilters,
  (filter) => !!filter?.policyIds && filter.policyIds.length > 0,
);
