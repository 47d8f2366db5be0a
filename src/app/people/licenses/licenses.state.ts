import { createReducer, createSelector, on } from '@ngrx/store';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { RemoteCollection, RemoteCollectionSteps } from '../../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { selectPeopleSlice } from '../people.state';
import { licenseActions as actions } from './licenses.actions';
import { License, LicenseSummary } from './licenses.model';

interface Choices {
  readonly licenseTypes: readonly CodeDescription[];
  readonly providerTypes: readonly CodeDescription[];
}
type Licenses = RemoteCollection<License>;

export interface LicensesState {
  /** Both by the whole id of the employee. */
  readonly lists: Readonly<Record<string, Licenses>>;
  readonly summaries: Readonly<Record<string, LicenseSummary>>;
  readonly choices: RemoteValue<Choices>;
}

const steps = new RemoteCollectionSteps<License>({ selectId: ({ id }) => id });
const initialState: LicensesState = { lists: {}, summaries: {}, choices: notLoaded };

function change(state: LicensesState, employeeId: string, step: (list: Licenses) => Licenses): LicensesState {
  return { ...state, lists: { ...state.lists, [employeeId]: step(state.lists[employeeId] ?? steps.initial) } };
}

export const licensesReducer = createReducer(
  initialState,
  on(actions.loadLicenses, (state, { payload }): LicensesState =>
    change(state, payload.employeeId, (list) => steps.start(list)),
  ),
  on(actions.loadLicensesSuccess, (state, { payload: { employeeId, ...page } }): LicensesState =>
    change(state, employeeId, (list) => steps.success(list, page)),
  ),
  on(actions.loadLicensesFail, (state, { payload: { employeeId, error } }): LicensesState =>
    change(state, employeeId, (list) => steps.fail(list, { error })),
  ),
  // a list that comes late, or not at all, would offer it for another deletion
  on(actions.licenseRemoved, (state, { payload: { employeeId, id } }): LicensesState =>
    change(state, employeeId, (list) => steps.entrySuccess(list, id, null)),
  ),
  on(actions.loadSummarySuccess, (state, { payload: { employeeId, expiringCount } }): LicensesState => ({
    ...state,
    summaries: { ...state.summaries, [employeeId]: { expiringCount } },
  })),
  on(actions.loadChoices, (state): LicensesState => ({ ...state, choices: startValue(state.choices) })),
  on(actions.loadChoicesSuccess, (state, { payload }): LicensesState => ({
    ...state,
    choices: takeValue(state.choices, payload),
  })),
  on(actions.loadChoicesFail, (state, { payload }): LicensesState => ({
    ...state,
    choices: failValue(state.choices, payload.error),
  })),
);

const getState = selectPeopleSlice('licenses', initialState);

interface Of {
  readonly employeeId: string;
}
export const getLicenseList = ({ employeeId }: Of) =>
  createSelector(getState, ({ lists }): Licenses => lists[employeeId] ?? steps.initial);
export const getLicenses = (of: Of) => steps.selectors(getLicenseList(of)).items;
export const getNextLicensesPage = (of: Of) => steps.selectors(getLicenseList(of)).nextPage;
export const getLicenseSummary = ({ employeeId }: Of) =>
  createSelector(getState, ({ summaries }): LicenseSummary | null => summaries[employeeId] ?? null);
export const getLicenseChoices = createSelector(getState, ({ choices }) => choices);
