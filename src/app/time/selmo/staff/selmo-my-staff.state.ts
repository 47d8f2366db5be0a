import { createActionGroup, createFeature, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../../core/lists/remote-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../../core/lists/remote-value';
import {
  SelmoAttendanceStatus,
  SelmoAttendanceSummary,
  SelmoLastClock,
  SelmoShift,
  SelmoStaffEmployee,
} from './selmo-my-staff-api.service';

/** A page of the list: `max` rows from the row `index` on. */
interface Rows {
  readonly status: SelmoAttendanceStatus;
  readonly index: number;
  readonly max: number;
}

export const SelmoMyStaffActions = createActionGroup({
  source: 'SELMO My Staff',
  events: {
    'Load Attendance Summary': emptyProps(),
    'Load Attendance Summary Success': props<{ payload: { readonly attendanceSummaryDto: SelmoAttendanceSummary } }>(),
    'Load Attendance Summary Fail': props<{ payload: { readonly err: unknown } }>(),
    'Load Employees': props<{ payload: Rows }>(),
    'Load Employees Success': props<{ payload: Rows & { readonly employees: readonly SelmoStaffEmployee[] } }>(),
    'Load Employees Fail': props<{ payload: { readonly status: SelmoAttendanceStatus; readonly error: unknown } }>(),
    'Load More Employees': emptyProps(),
    'Load Employee Last Clock': props<{ payload: { readonly empName: string } }>(),
    'Load Employee Last Clock Success': props<{
      payload: { readonly empName: string; readonly lastClockDto: SelmoLastClock };
    }>(),
    'Load Employee Schedule': props<{ payload: { readonly empName: string } }>(),
    'Load Employee Schedule Success': props<{
      payload: { readonly empName: string; readonly schedule: readonly SelmoShift[] };
    }>(),
    'Load Employee Detail Fail': props<{
      payload: { readonly empName: string; readonly detail: keyof SelmoStaffDetails; readonly error: unknown };
    }>(),
  },
});

export interface SelmoStaffDetails {
  readonly lastClock: RemoteValue<SelmoLastClock>;
  readonly schedule: RemoteValue<readonly SelmoShift[]>;
}
interface SelmoMyStaffState {
  readonly attendanceSummary: RemoteValue<SelmoAttendanceSummary>;
  /** Its owner is the status that the tab on show asks for. */
  readonly employees: RemoteCollection<SelmoStaffEmployee>;
  /** By the employee's name. */
  readonly details: Readonly<Record<string, SelmoStaffDetails>>;
}

const actions = SelmoMyStaffActions;
const steps = new RemoteCollectionSteps<SelmoStaffEmployee>({ selectId: ({ name }) => name });
const noDetails: SelmoStaffDetails = { lastClock: notLoaded, schedule: notLoaded };
const withDetails = (
  state: SelmoMyStaffState,
  empName: string,
  step: (details: SelmoStaffDetails) => Partial<SelmoStaffDetails>,
): SelmoMyStaffState => {
  const before = state.details[empName] ?? noDetails;
  return { ...state, details: { ...state.details, [empName]: { ...before, ...step(before) } } };
};

const initialState: SelmoMyStaffState = {
  attendanceSummary: notLoaded,
  employees: steps.initial,
  details: {},
};

export const selmoMyStaffFeature = createFeature({
  name: 'selmoMyStaff',
  reducer: createReducer(
    initialState,
    on(actions.loadAttendanceSummary, (state): SelmoMyStaffState => ({
      ...state,
      attendanceSummary: startValue(state.attendanceSummary),
    })),
    on(actions.loadAttendanceSummarySuccess, (state, { payload }): SelmoMyStaffState => ({
      ...state,
      attendanceSummary: takeValue(state.attendanceSummary, payload.attendanceSummaryDto),
    })),
    on(actions.loadAttendanceSummaryFail, (state, { payload }): SelmoMyStaffState => ({
      ...state,
      attendanceSummary: failValue(state.attendanceSummary, payload.err),
    })),
    on(actions.loadEmployees, (state, { payload }): SelmoMyStaffState => ({
      ...state,
      employees: steps.start(state.employees, { owner: payload.status }),
    })),
    on(actions.loadEmployeesSuccess, (state, { payload }): SelmoMyStaffState => ({
      ...state,
      employees: steps.success(state.employees, {
        items: payload.employees,
        page: payload.index / payload.max + 1,
        hasMore: payload.employees.length === payload.max,
        owner: payload.status,
      }),
    })),
    on(actions.loadEmployeesFail, (state, { payload }): SelmoMyStaffState => ({
      ...state,
      employees: steps.fail(state.employees, { error: payload.error, owner: payload.status }),
    })),
    on(actions.loadEmployeeLastClock, (state, { payload }): SelmoMyStaffState =>
      withDetails(state, payload.empName, ({ lastClock }) => ({ lastClock: startValue(lastClock) })),
    ),
    on(actions.loadEmployeeLastClockSuccess, (state, { payload }): SelmoMyStaffState =>
      withDetails(state, payload.empName, ({ lastClock }) => ({
        lastClock: takeValue(lastClock, payload.lastClockDto),
      })),
    ),
    on(actions.loadEmployeeSchedule, (state, { payload }): SelmoMyStaffState =>
      withDetails(state, payload.empName, ({ schedule }) => ({ schedule: startValue(schedule) })),
    ),
    on(actions.loadEmployeeScheduleSuccess, (state, { payload }): SelmoMyStaffState =>
      withDetails(state, payload.empName, ({ schedule }) => ({ schedule: takeValue(schedule, payload.schedule) })),
    ),
    on(actions.loadEmployeeDetailFail, (state, { payload: { empName, detail, error } }): SelmoMyStaffState =>
      withDetails(state, empName, (details) =>
        detail === 'lastClock'
          ? { lastClock: failValue(details.lastClock, error) }
          : { schedule: failValue(details.schedule, error) },
      ),
    ),
  ),
});

const employees = steps.selectors(selmoMyStaffFeature.selectEmployees);
export const selectSelmoStaff = employees.items;
export const selectSelmoStaffLoading = employees.loading;
export const selectSelmoStaffError = employees.error;
export const selectSelmoStaffHasMore = employees.hasMore;
export const selectSelmoStaffNextPage = employees.nextPage;
export const selectSelmoStaffStatus = createSelector(
  selmoMyStaffFeature.selectEmployees,
  ({ owner }) => owner as SelmoAttendanceStatus | null,
);
export const selectSelmoAttendanceSummary = selmoMyStaffFeature.selectAttendanceSummary;
export const selectSelmoStaffDetails = (empName: string) =>
  createSelector(selmoMyStaffFeature.selectDetails, (details) => details[empName] ?? noDetails);
