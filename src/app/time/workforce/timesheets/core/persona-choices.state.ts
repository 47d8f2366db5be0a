import { createActionGroup, createReducer, createSelector, on, props } from '@ngrx/store';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../../core/lists/remote-value';
import { ChoicesByKey, WfmReservedLaborMetric } from '../../shared/domain/labor-metrics';
import { TimeCodeChoice } from './timesheet.records';
import { selectTimesheetSlice } from './timesheet.state';

/** All that time can be booked to on a day, for forms that offer a whole list at once. */
export const personaChoicesActions = createActionGroup({
  source: 'WFM Persona Choices',
  events: {
    load: props<{ payload: { readonly personaId: string; readonly date: string } }>(),
    loadSuccess: props<{ payload: { readonly personaId: string; readonly choices: ChoicesByKey } }>(),
    loadFail: props<{ payload: { readonly personaId: string; readonly error: unknown } }>(),
  },
});

export type PersonaChoicesState = RemoteValue<ChoicesByKey>;

export const personaChoicesReducer = createReducer(
  notLoaded as PersonaChoicesState,
  on(personaChoicesActions.load, (state, { payload }): PersonaChoicesState => startValue(state, payload.personaId)),
  on(personaChoicesActions.loadSuccess, (state, { payload }): PersonaChoicesState =>
    takeValue(state, payload.choices, payload.personaId),
  ),
  on(personaChoicesActions.loadFail, (state, { payload }): PersonaChoicesState =>
    failValue(state, payload.error, payload.personaId),
  ),
);

export const getPersonaChoices = selectTimesheetSlice<PersonaChoicesState>('personaChoices', notLoaded);
export const getPersonaTimeCodes = createSelector(
  getPersonaChoices,
  (choices): RemoteValue<readonly TimeCodeChoice[]> => ({
    ...choices,
    value: choices.value && (choices.value[WfmReservedLaborMetric.TIME_CODE] ?? []),
  }),
);
