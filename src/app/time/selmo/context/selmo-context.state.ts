/*
 * Holds the actions, reducers and selectors for what the product knows about its user, about other
 * people, and about being refused by the server. The effects dispatch most of the loading steps;
 * three reducers store the answers in separate slices, and the selectors read them back for
 * callers and for the effects themselves. Rights are kept per form and people by name, with their
 * HR ids in a second table under the server's id. Ids without an entry in that table are what the
 * effects go on to ask for.
 */
import { createAction, createActionGroup, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import { joinEmployeeId } from '../../../core/ids/employee-id';
import { SelmoHrIds } from '../foundation/selmo-employees-api.service';
import { SelmoEmployeeLookup, SelmoFormPermissions, SelmoUser, SelmoUserLocale } from '../foundation/selmo-records';
import { selectSelmoSlice } from '../selmo-slices';

/** A page of the product was opened. */
export const SelmoPageActions = createActionGroup({
  source: 'Router',
  events: {
    'Navigated To SELMO Time Clock': emptyProps(),
    'Navigated To SELMO Time Off Calendar': emptyProps(),
    'Navigated To SELMO Timesheet': emptyProps(),
    'Navigated To SELMO Team Timesheets': emptyProps(),
    'Navigated To SELMO Schedule': emptyProps(),
    'Navigated To SELMO Team Schedule': emptyProps(),
  },
});
/** One day of a timesheet was opened. */
export const SelmoTimesheetDayInit = createAction('[SELMO Timesheet Day Page] Init');
/**
 * The two clears reach different slices: clearData resets the user context, clearAllData the
 * employees and the error flag. Neither includes the other.
 */
export const SelmoActions = createActionGroup({
  source: 'SELMO',
  events: {
    'Load User Context': emptyProps(),
    'Clear Data': emptyProps(),
    'Clear All Data': emptyProps(),
    /** The server doesn't let this user in. */
    'Error Detected': emptyProps(),
    /** Somebody's list has named people. */
    'Employees Received': props<{ payload: { readonly employeeLookups: readonly SelmoEmployeeLookup[] } }>(),
  },
});
export const SelmoApiActions = createActionGroup({
  source: 'SELMO API',
  events: {
    'Load User': emptyProps(),
    'Load User Success': props<{ payload: { readonly user: SelmoUser } }>(),
    'Load User Fail': props<{ payload: { readonly err: unknown } }>(),
    'Load User Locale': emptyProps(),
    'Load User Locale Success': props<{ payload: { readonly userLocale: SelmoUserLocale } }>(),
    'Load User Locale Fail': props<{ payload: { readonly err: unknown } }>(),
    'Load Accessible Elements': props<{ payload: { readonly formName: string } }>(),
    'Load Accessible Elements Success': props<{
      payload: { readonly formName: string; readonly accessibleElements: SelmoFormPermissions };
    }>(),
    'Load Accessible Elements Fail': props<{ payload: { readonly formName: string; readonly error: unknown } }>(),
    'Load Employee lookup': props<{ payload: { readonly empName: string } }>(),
    'Load Employee lookup Success': props<{
      payload: { readonly empName: string; readonly employeeLookups: readonly SelmoEmployeeLookup[] };
    }>(),
    'Load Employee lookup Fail': props<{ payload: { readonly empName: string; readonly error: unknown } }>(),
  },
});
/**
 * Inner capitals survive in the creators' names: 'Get Employee EEIDs and COIDs' becomes
 * getEmployeeEEIDsAndCOIDs. The ids asked for travel with the answer, since the response alone
 * can't show who was not found.
 */
export const SelmoEmployeeApiActions = createActionGroup({
  source: 'SELMO Employee API',
  events: {
    'Get Employee EEIDs and COIDs': props<{ payload: { readonly ids: readonly string[] } }>(),
    'Get Employee EEIDs and COIDs Success': props<{
      payload: { readonly ids: readonly string[]; readonly response: readonly SelmoHrIds[] };
    }>(),
    'Get Employee EEIDs and COIDs Fail': props<{
      payload: { readonly ids: readonly string[]; readonly error: unknown };
    }>(),
  },
});
/**
 * There is no matching load or fail event: the lookup arrives with the inbox item, without a
 * request.
 */
export const SelmoEmployeeInboxActions = createActionGroup({
  source: 'SELMO Employee Inbox',
  events: {
    'Load Employee from Inbox Success': props<{ payload: { readonly employeeLookup: SelmoEmployeeLookup } }>(),
  },
});

/**
 * By form name. A form nobody has asked for has no key, and readers fall back to notLoaded.
 */
type Forms = Readonly<Record<string, RemoteValue<SelmoFormPermissions>>>;
interface SelmoUserContextState {
  readonly user: RemoteValue<SelmoUser>;
  readonly userLocale: RemoteValue<SelmoUserLocale>;
  readonly accessibleElements: Forms;
}
interface SelmoEmployeesState {
  /** By the name that requests take. */
  readonly employeeLookups: Readonly<Record<string, SelmoEmployeeLookup>>;
  /** By the server's id; null for whom HR doesn't know. */
  readonly pxaEmployeeIds: Readonly<Record<string, string | null>>;
}

const nobody: SelmoUserContextState = { user: notLoaded, userLocale: notLoaded, accessibleElements: {} };
const noEmployees: SelmoEmployeesState = { employeeLookups: {}, pxaEmployeeIds: {} };
const api = SelmoApiActions;

/**
 * Applies one step of a load to a single form and keeps the others as they are. A first load finds
 * no entry and begins with notLoaded: from accessibleElements {} and the name 'A',
 * startValue(notLoaded) ends up under 'A'.
 */
const withForm = (
  state: SelmoUserContextState,
  name: string,
  step: (form: RemoteValue<SelmoFormPermissions>) => RemoteValue<SelmoFormPermissions>,
): SelmoUserContextState => ({
  ...state,
  accessibleElements: { ...state.accessibleElements, [name]: step(state.accessibleElements[name] ?? notLoaded) },
});

const userContext = createReducer(
  nobody,
  on(api.loadUser, (state): SelmoUserContextState => ({ ...state, user: startValue(state.user) })),
  on(api.loadUserSuccess, (state, { payload }): SelmoUserContextState => ({
    ...state,
    user: takeValue(state.user, payload.user),
  })),
  on(api.loadUserFail, (state, { payload }): SelmoUserContextState => ({
    ...state,
    user: failValue(state.user, payload.err),
  })),
  on(api.loadUserLocale, (state): SelmoUserContextState => ({ ...state, userLocale: startValue(state.userLocale) })),
  on(api.loadUserLocaleSuccess, (state, { payload }): SelmoUserContextState => ({
    ...state,
    userLocale: takeValue(state.userLocale, payload.userLocale),
  })),
  on(api.loadUserLocaleFail, (state, { payload }): SelmoUserContextState => ({
    ...state,
    userLocale: failValue(state.userLocale, payload.err),
  })),
  // at once, so that the next question waits for the same answer
  on(api.loadAccessibleElements, (state, { payload }): SelmoUserContextState =>
    withForm(state, payload.formName, (form) => startValue(form)),
  ),
  on(api.loadAccessibleElementsSuccess, (state, { payload }): SelmoUserContextState =>
    withForm(state, payload.formName, (form) => takeValue(form, payload.accessibleElements)),
  ),
  on(api.loadAccessibleElementsFail, (state, { payload }): SelmoUserContextState =>
    withForm(state, payload.formName, (form) => failValue(form, payload.error)),
  ),
  on(SelmoActions.clearData, (): SelmoUserContextState => nobody),
);

/**
 * Merges by name, so a later lookup replaces an earlier one, also within the same list. Copying
 * just id, name and fullname keeps other fields of the incoming records out of the store.
 */
const withLookups = (state: SelmoEmployeesState, lookups: readonly SelmoEmployeeLookup[]): SelmoEmployeesState => ({
  ...state,
  employeeLookups: {
    ...state.employeeLookups,
    ...Object.fromEntries(lookups.map(({ id, name, fullname }) => [name, { id, name, fullname }])),
  },
});

const employees = createReducer(
  noEmployees,
  on(api.loadEmployeeLookupSuccess, SelmoActions.employeesReceived, (state, { payload }): SelmoEmployeesState =>
    withLookups(state, payload.employeeLookups),
  ),
  on(SelmoEmployeeInboxActions.loadEmployeeFromInboxSuccess, (state, { payload }): SelmoEmployeesState =>
    withLookups(state, [payload.employeeLookup]),
  ),
  on(SelmoEmployeeApiActions.getEmployeeEEIDsAndCOIDsSuccess, (state, { payload }): SelmoEmployeesState => {
    // For ids ['1', '2'] and a response that holds '1' alone, asked becomes '1' with its joined id
    // and '2' with null. An id in the response that wasn't asked for is ignored, because the
    // result is built from payload.ids.
    const known = new Map(payload.response.map(({ id, eeid, coid }) => [id, joinEmployeeId(eeid, coid)]));
    // without an entry of their own, those whom HR doesn't know would be asked for again and again
    const asked = Object.fromEntries(payload.ids.map((id) => [id, known.get(id) ?? null]));
    return { ...state, pxaEmployeeIds: { ...state.pxaEmployeeIds, ...asked } };
  }),
  on(SelmoActions.clearAllData, (): SelmoEmployeesState => noEmployees),
);

interface SelmoErrorState {
  readonly selmoErrorDetected: boolean;
}
const noError: SelmoErrorState = { selmoErrorDetected: false };
/**
 * Once set, the flag stays until clearAllData; a later load that succeeds doesn't take it back.
 */
const error = createReducer(
  noError,
  on(SelmoActions.errorDetected, (): SelmoErrorState => ({ selmoErrorDetected: true })),
  on(SelmoActions.clearAllData, (): SelmoErrorState => noError),
);

/**
 * The keys are the slice names that the selectSelmoSlice calls below ask for, so the two have to
 * be renamed together.
 */
export const selmoContextReducers = { userContext, employees, error };

const selectContext = selectSelmoSlice('userContext', nobody);
/**
 * The whole RemoteValue, for callers who need the state of the load as well; selectSelmoUser gives
 * the bare value.
 */
export const selectSelmoUserLoad = createSelector(selectContext, ({ user }) => user);
export const selectSelmoUser = createSelector(selectSelmoUserLoad, ({ value }) => value);
/** What requests name the user by; null until it is known. */
export const selectSelmoUserEmployeeName = createSelector(selectSelmoUser, (user) => user?.employee.name ?? null);
export const selectSelmoUserLocaleLoad = createSelector(selectContext, ({ userLocale }) => userLocale);
export const selectSelmoUserLocale = createSelector(selectSelmoUserLocaleLoad, ({ value }) => value);
export const selectSelmoAccessibleElements = createSelector(
  selectContext,
  ({ accessibleElements }) => accessibleElements,
);
/**
 * Each call builds a new selector with its own memory, so a caller gains from keeping the one it
 * got. The fallback makes a form without an entry look like one that isn't loaded.
 */
export const selectSelmoForm = (form: string) =>
  createSelector(selectSelmoAccessibleElements, (forms) => forms[form] ?? notLoaded);
/** A failed load counts as none: the next one who asks tries again. */
export const isFormMissing = (forms: Forms, form: string): boolean => {
  // A first load under way has no value yet but isn't missing, which holds back a second request.
  // A value at hand counts as present even while it is loaded again.
  const { value, loading } = forms[form] ?? notLoaded;
  return value === null && !loading;
};

const selectEmployees = selectSelmoSlice('employees', noEmployees);
/**
 * An id has no key until it has been matched, null when HR doesn't know it, and otherwise the
 * joined id. That is why selectUnmatchedEmployeeIds tests with 'in': a test of the value would ask
 * for those with null again.
 */
export const selectPxaEmployeeIds = createSelector(selectEmployees, ({ pxaEmployeeIds }) => pxaEmployeeIds);
export const selectSelmoEmployeeLookups = createSelector(selectEmployees, ({ employeeLookups }) => employeeLookups);
/** Those of whom nobody knows yet who they are for HR. */
export const selectUnmatchedEmployeeIds = createSelector(
  selectSelmoEmployeeLookups,
  selectPxaEmployeeIds,
  (lookups, known) =>
    Object.values(lookups)
      .map(({ id }) => id)
      .filter((id) => !(id in known)),
);
/**
 * Gives null without a name, and undefined while the name has no lookup. Reading it requests
 * nothing.
 */
export const selectSelmoEmployeeFullName = ({ empName }: { readonly empName: string | null | undefined }) =>
  createSelector(selectSelmoEmployeeLookups, (lookups) => (empName ? lookups[empName]?.fullname : null));
/**
 * Goes from the name to the server's id in the lookups, then from that id to the joined one. Null
 * means no name or unknown to HR; undefined means that no match has been recorded yet.
 */
export const selectPxaEmployeeIdByEmpName = ({ empName }: { readonly empName: string | null | undefined }) =>
  createSelector(selectSelmoEmployeeLookups, selectPxaEmployeeIds, (lookups, known) =>
    empName ? known[lookups[empName]?.id ?? ''] : null,
  );

export const selectSelmoErrorDetected = createSelector(
  selectSelmoSlice('error', noError),
  ({ selmoErrorDetected }) => selmoErrorDetected,
);
