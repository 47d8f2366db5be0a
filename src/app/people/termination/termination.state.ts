import { createReducer, createSelector, on } from '@ngrx/store';
import { today } from '../../core/dates/instant';
import { reinitializePeople } from '../../core/employee-data/people/employee.actions';
import { Code } from '../../core/employee-data/people/employment.model';
import { KeptOnDay, isOfToday } from '../../core/lists/kept-day';
import { selectPeopleSlice } from '../people.state';
import { EditTermination, terminationActions as actions } from './termination.actions';
import { TerminationReasonSet } from './termination.model';

/** What the form offers is absent until it has come. */
export interface EditTerminationState extends KeptOnDay {
  /** By country. */
  readonly terminationTypes?: Readonly<Record<string, TerminationReasonSet>>;
  readonly cobraQualifyingReasons?: readonly Code[];
  readonly roeReasons?: readonly Code[];
  /** Why the form that is open can't be filled. */
  readonly loadError: unknown;
}

const initialState: EditTerminationState = { day: null, loadError: null };

export const editTerminationReducer = createReducer(
  initialState,
  on(EditTermination, (state): EditTerminationState => ({
    ...(isOfToday(state) ? state : { ...initialState, day: today() }),
    loadError: null,
  })),
  on(actions.typesLoaded, (state, { payload }): EditTerminationState => ({
    ...state,
    terminationTypes: { ...state.terminationTypes, [payload.countryCode]: payload.reasonSet },
  })),
  on(actions.cobraReasonsLoaded, (state, { payload }): EditTerminationState => ({
    ...state,
    cobraQualifyingReasons: payload.reasons,
  })),
  on(actions.roeReasonsLoaded, (state, { payload }): EditTerminationState => ({
    ...state,
    roeReasons: payload.reasons,
  })),
  on(actions.formDataFailed, (state, { payload }): EditTerminationState => ({
    ...state,
    loadError: payload.error ?? true,
  })),
  on(reinitializePeople, (): EditTerminationState => initialState),
);

const getState = selectPeopleSlice('editTermination', initialState);

export const selectTerminationTypesByCountry = ({ countryCode }: { readonly countryCode: string }) =>
  createSelector(getState, ({ terminationTypes }): TerminationReasonSet | undefined => terminationTypes?.[countryCode]);
export const selectCobraQualifyingReasons = createSelector(
  getState,
  ({ cobraQualifyingReasons }) => cobraQualifyingReasons,
);
export const selectRoeReasons = createSelector(getState, ({ roeReasons }) => roeReasons);
export const selectTerminationLoadError = createSelector(getState, ({ loadError }) => loadError);
