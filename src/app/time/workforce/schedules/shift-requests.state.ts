import { createReducer, createSelector, on } from '@ngrx/store';
import { now } from '../../../core/dates/instant';
import { selectWfmSlice } from '../shared/wfm-slice';
import { selectorsOfValue } from './schedule-values';
import { EmployeeSchedule, ScheduleDayPart } from './schedule.records';
import { latestShiftRequestStatuses } from './shift-request-helpers';
import { shiftRequestActions as actions } from './shift-request.actions';
import { ScheduleChangeRequest, ShiftMatchPersona } from './shift-request.records';

/** What the forms offer. Null until it has come. */
interface State {
  readonly matchPersonas: readonly ShiftMatchPersona[] | null;
  readonly mySchedule: EmployeeSchedule | null;
  readonly coworkerSchedule: EmployeeSchedule | null;
  /** Why something of this hasn't come. */
  readonly failures: Partial<Readonly<Record<FormLoad, unknown>>>;
}
type FormLoad = 'matchPersonas' | 'mySchedule' | 'coworkerSchedule';
const initialState: State = {
  matchPersonas: null,
  mySchedule: null,
  coworkerSchedule: null,
  failures: {},
};

/** Asked for anew. */
const started = (state: State, load: FormLoad): State => ({
  ...state,
  [load]: null,
  failures: { ...state.failures, [load]: undefined },
});
const failed = (state: State, load: FormLoad, error: unknown): State => ({
  ...state,
  failures: { ...state.failures, [load]: error ?? true },
});

export const shiftRequestsReducer = createReducer(
  initialState,
  on(actions.loadScheduleShiftMatchPersonas, (state): State => started(state, 'matchPersonas')),
  on(actions.loadScheduleShiftMatchPersonasFail, (state, { payload }): State =>
    failed(state, 'matchPersonas', payload.error),
  ),
  on(actions.loadScheduleShiftMatchPersonasSuccess, (state, { payload: { matchPersonas } }): State => ({
    ...state,
    matchPersonas,
  })),
  on(actions.loadShiftSwapMySchedule, (state): State => started(state, 'mySchedule')),
  on(actions.loadShiftSwapMyScheduleFail, (state, { payload }): State => failed(state, 'mySchedule', payload.error)),
  on(actions.loadShiftSwapMyScheduleSuccess, (state, { payload }): State => ({
    ...state,
    mySchedule: payload.personaSchedule,
  })),
  on(actions.loadShiftSwapSelectedEmployeeSchedule, (state): State => started(state, 'coworkerSchedule')),
  on(actions.loadShiftSwapSelectedEmployeeScheduleFail, (state, { payload }): State =>
    failed(state, 'coworkerSchedule', payload.error),
  ),
  on(actions.loadShiftSwapSelectedEmployeeScheduleSuccess, (state, { payload }): State => ({
    ...state,
    coworkerSchedule: payload.personaSchedule,
  })),
  on(actions.clearShiftRequestForm, (): State => initialState),
);

const selectState = createSelector(
  selectWfmSlice<{ readonly shiftRequests?: State }>('schedule', {}),
  ({ shiftRequests }) => shiftRequests ?? initialState,
);
const requests = selectorsOfValue('shiftRequests');

export const getShiftRequestsLoading = requests.loading;
export const getShiftRequestsError = requests.error;
/** By id; null before they have come. */
export const getShiftSwapRequestMap = createSelector(
  requests.value,
  (value): Readonly<Record<string, ScheduleChangeRequest>> | null =>
    value && Object.fromEntries(value.requests.map((request) => [request.id, request])),
);
/** All steps that requests have gone. */
export const getShiftRequestApprovals = createSelector(requests.value, (value) => value?.approvals ?? []);
export const getShiftSwapFilteredApprovals = createSelector(requests.value, (value) =>
  latestShiftRequestStatuses(value?.approvals),
);

/** Nobody can hand on a shift that has begun. */
export const isUpcoming = ({ startTime }: ScheduleDayPart): boolean => startTime > now();
const upcoming = (schedule: EmployeeSchedule | null): readonly ScheduleDayPart[] | null =>
  schedule?.days.flatMap(({ parts }) => parts).filter(isUpcoming) ?? null;

export const getShiftRequestFormFailures = createSelector(selectState, ({ failures }) => failures);
export const getShiftMatchPersonas = createSelector(selectState, ({ matchPersonas }) => matchPersonas);
export const getMyAvailableShifts = createSelector(selectState, ({ mySchedule }) => upcoming(mySchedule));
export const getEmployeeShiftsToSwap = createSelector(selectState, ({ coworkerSchedule }) =>
  upcoming(coworkerSchedule),
);
