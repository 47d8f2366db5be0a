import { createActionGroup, createReducer, createSelector, on, props } from '@ngrx/store';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../../core/lists/remote-value';
import { ChoicesByKey, WfmReservedLaborMetric } from '../../shared/domain/labor-metrics';
import { TimeCodeChoice } from './timesheet.records';
import { selectTimesheetSlice } from './timesheet.state';

interface Asked {
  readonly personaId: string;
  readonly date: string;
}

/** All that time can be booked to on a day, for forms that offer a whole list at once. */
export const personaChoicesActions = createActionGroup({
  source: 'WFM Persona Choices',
  events: {
    load: props<{ payload: Asked }>(),
    loadSuccess: props<{ payload: Asked & { readonly choices: ChoicesByKey } }>(),
    loadFail: props<{ payload: Asked & { readonly error: unknown } }>(),
  },
});

export type PersonaChoicesState = RemoteValue<ChoicesByKey>;
const ownerOf = ({ personaId, date }: Asked): string => `${personaId}|${date}`;

export const personaChoicesReducer = createReducer(
  notLoaded as PersonaChoicesState,
  on(personaChoicesActions.load, (state, { payload }): PersonaChoicesState => startValue(state, ownerOf(payload))),
  on(personaChoicesActions.loadSuccess, (state, { payload }): PersonaChoicesState =>
    takeValue(state, payload.choices, ownerOf(payload)),
  ),
  on(personaChoicesActions.loadFail, (state, { payload }): PersonaChoicesState =>
    failValue(state, payload.error, ownerOf(payload)),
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
