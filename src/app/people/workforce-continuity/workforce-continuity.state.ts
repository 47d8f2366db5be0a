/*
 * Holds the open form ids and the manager for each employee id, with the actions that change them.
 * The effects dispatch the loads and their outcomes, the reducer turns these into entries, and the
 * selectors read one entry, undefined if there is none. What an entry holds also steers the
 * effects: loadedOn and error decide whether they ask again.
 */
import { createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { selectPeopleSlice } from '../people.state';
import { ManagerInfo } from './workforce-continuity.model';

interface Of {
  readonly employeeId: string;
}

export const workforceContinuityActions = createActionGroup({
  source: 'Workforce Continuity',
  events: {
    'Load Form Ids': props<Of>(),
    'Load Form Ids Success': props<Of & { forms: readonly string[] }>(),
    /** `cache`: to ask again would bring the same refusal. */
    'Load Form Ids Failure': props<Of & { error: unknown; cache: boolean }>(),
    'Load Form Ids If Stale': props<Of>(),
    'Load Manager Info': props<Of>(),
    'Load Manager Info Success': props<Of & { manager: ManagerInfo }>(),
    'Load Manager Info Failure': props<Of & { error: unknown }>(),
    'Clear Workforce Continuity Data': emptyProps(),
  },
});

/**
 * Comes in three shapes: forms with loadedOn after a success, no forms with error and loadedOn
 * after a refusal that is kept, and the earlier forms with error alone after any other failure.
 */
export interface FormIdsEntry {
  readonly forms: readonly string[];
  /** Absent when a later load may succeed. */
  readonly loadedOn?: number;
  readonly error?: unknown;
}
/**
 * Written whole at each step, so neither an old manager nor an old error outlives the start of a
 * new load.
 */
export interface ManagerInfoEntry {
  readonly manager?: ManagerInfo;
  readonly loading: boolean;
  readonly error?: unknown;
}
interface WorkforceContinuityState {
  readonly formIds: Readonly<Record<string, FormIdsEntry>>;
  readonly managerInfo: Readonly<Record<string, ManagerInfoEntry>>;
}

const initialState: WorkforceContinuityState = { formIds: {}, managerInfo: {} };
type State = WorkforceContinuityState;
const actions = workforceContinuityActions;

const withForms = (state: State, employeeId: string, entry: FormIdsEntry): State => ({
  ...state,
  formIds: { ...state.formIds, [employeeId]: entry },
});
/** After an answer it is asked by the number alone what is still open, at any company. */
function withoutClosedForms(state: State, employeeId: string, open: readonly string[]): State {
  const { eeid, coid } = splitEmployeeId(employeeId);
  // An id with a company concerns its own entry only. For '7' with F2 open, the entries 7|C1 and
  // 7|C2 keep at most F2, and those of other employees stay as they are. Their loadedOn isn't
  // renewed, so they age as before.
  if (coid) return state;
  const entries = Object.entries(state.formIds).map(([id, entry]): [string, FormIdsEntry] => {
    const isSame = splitEmployeeId(id).eeid === eeid;
    return [id, isSame ? { ...entry, forms: entry.forms.filter((form) => open.includes(form)) } : entry];
  });
  return { ...state, formIds: Object.fromEntries(entries) };
}
const withManager = (state: State, employeeId: string, entry: ManagerInfoEntry): State => ({
  ...state,
  managerInfo: { ...state.managerInfo, [employeeId]: entry },
});

/**
 * A manager failure that brings no error value is stored as true, because the effect tests the
 * error for truth before it asks again.
 */
export const workforceContinuityReducer = createReducer(
  initialState,
  on(actions.loadFormIdsSuccess, (state, { employeeId, forms }): State =>
    withForms(withoutClosedForms(state, employeeId, forms), employeeId, { forms, loadedOn: Date.now() }),
  ),
  on(actions.loadFormIdsFailure, (state, { employeeId, error, cache }): State => {
    // What was known so far survives a failure that may pass; a kept refusal empties it.
    const forms = state.formIds[employeeId]?.forms ?? [];
    return withForms(state, employeeId, cache ? { forms: [], error, loadedOn: Date.now() } : { forms, error });
  }),
  on(actions.loadManagerInfo, (state, { employeeId }): State => withManager(state, employeeId, { loading: true })),
  on(actions.loadManagerInfoSuccess, (state, { employeeId, manager }): State =>
    withManager(state, employeeId, { manager, loading: false }),
  ),
  on(actions.loadManagerInfoFailure, (state, { employeeId, error }): State =>
    withManager(state, employeeId, { loading: false, error: error ?? true }),
  ),
  on(actions.clearWorkforceContinuityData, (): State => initialState),
);

const selectState = selectPeopleSlice('workforceContinuity', initialState);
export const selectFormIdsState = ({ employeeId }: Of) =>
  createSelector(selectState, ({ formIds }): FormIdsEntry | undefined => formIds[employeeId]);
export const selectManagerInfoState = ({ employeeId }: Of) =>
  createSelector(selectState, ({ managerInfo }): ManagerInfoEntry | undefined => managerInfo[employeeId]);
