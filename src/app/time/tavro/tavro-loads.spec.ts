/*
 * Describes the loads of the Tavro area as a table and hands it to the shared test helper. Each
 * row pairs an action with the path it should request, an answer to give and the selectors that
 * read value and error from the store. Real effects and reducers lie between the action and the
 * selectors, so a row covers the way from the question to the stored result. A new load is covered
 * by adding a row.
 */
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state';
import { CalendarDay } from '../../core/dates/time-kinds';
import { NavigationService } from '../../core/navigation/navigation.service';
import { keptAs, testAreaLoads } from '../../core/navigation/area-loads.fixtures';
import { ModalController } from '../../core/overlays/modal-controller';
import { TIME_FEATURE } from '../shared/time.state';
import { TavroTimeClockEffects } from './clock/tavro-time-clock.effects';
import * as clock from './clock/tavro-time-clock.state';
import { tavroTimeOffEffects } from './off/tavro-time-off.effects';
import * as off from './off/tavro-time-off.state';
import { tavroReducer } from './tavro.fixtures';
import { TavroTeamTimeOffEffects } from './team/tavro-team.effects';
import * as team from './team/tavro-team.state';
import { TavroTeamTimesheetsEffects } from './timesheets/tavro-team-timesheets.effects';
import * as teamTimesheets from './timesheets/tavro-team-timesheets.state';
import { TavroTimesheetEffects } from './timesheets/tavro-timesheet.effects';
import * as timesheet from './timesheets/tavro-timesheet.state';

/**
 * A constant of this name lets the rows use the shorthand property; as const keeps its type at
 * true instead of boolean.
 */
const isAskedAnew = true as const;
const actions = clock.TavroTimeClockActions;
/**
 * Goes into the timesheet's path as it is and into its answer with a time added, as
 * 2024-03-18T00:00:00. The cast is needed because a plain string isn't accepted as a CalendarDay.
 */
const day = '2024-03-18' as CalendarDay;
/**
 * One request serves four rows, the lists and the single requests of both the employee and the
 * team. Its dates are written month first, so 03/18/2024 is the same day as the constant above.
 */
const request = { id: 'R1', requestId: 'R1', empId: 'T1', fromDate: '03/18/2024', toDate: '03/18/2024' };
/**
 * The id ends up as the last part of the path, so it has to agree with the R1 in the paths of both
 * single requests.
 */
const payload = { id: 'R1' };

// Navigation and modals are empty objects: injecting them works, but calling a method on them
// would throw, so no load in the table may depend on one. The paths leave out the common beginning
// of the gateway's addresses. Two rows also list wrong answers, one with empty responses and one
// with null, for loads whose content must have a certain shape.
testAreaLoads(
  [
    provideSlices(TIME_FEATURE, { tavro: tavroReducer }),
    provideEffects(tavroTimeOffEffects),
    provideEffects(TavroTimeClockEffects, TavroTeamTimeOffEffects, TavroTeamTimesheetsEffects, TavroTimesheetEffects),
    { provide: NavigationService, useValue: {} },
    { provide: ModalController, useValue: {} },
  ],
  {
    'what the clock may do': {
      isAskedAnew,
      ask: actions.loadEmployeeSchedule(),
      path: '/tavro/employeeschedule',
      answer: { responses: { isDevicePunchAllowed: true, currentTime: '2024-03-18T09:00:00' } },
      value: clock.selectTavroEmployeeSchedule,
      error: clock.selectTavroEmployeeScheduleError,
    },
    'recent punches': {
      isAskedAnew,
      ask: actions.loadRecentActivity(),
      path: '/tavro/punches',
      answer: { responses: [{}] },
      // Counts the entries instead of comparing them, as the answer holds a single punch without
      // any fields.
      value: (state) => clock.selectTavroRecentActivities(state).length,
      error: clock.selectTavroRecentActivitiesError,
    },
    'groups to be transferred to': {
      isAskedAnew,
      ask: actions.loadEmployeeGroups(),
      path: '/tavro/transfergroups',
      answer: { responses: { transferGroups: [] } },
      ...keptAs(clock.selectTavroTransferGroups),
    },
    balances: {
      isAskedAnew,
      ask: off.LoadTavroBalances(),
      path: '/tavro/time-off/balances',
      answer: { responses: [{ payCodeId: 1, empId: 'T1' }] },
      // The stored balances are counted too; the answer above has one, for pay code 1 of T1.
      value: (state) => off.selectTavroBalances(state).length,
      error: off.selectTavroBalancesError,
    },
    requests: {
      isAskedAnew,
      ask: off.LoadTavroTimeOffRequestsPage({ payload: { page: 1 } }),
      path: '/tavro/time-off/requests?page=1&limit=30',
      answer: { responses: [request] },
      // The action names page 1 alone; the limit of 30 in the path is added by the code under
      // test.
      value: (state) => off.selectTavroRequests(state).length,
      // The error is read through the view that tavroTimeOffOf builds, since it belongs to the
      // list and not to a single request.
      error: (state) => off.tavroTimeOffOf().requests(state).error,
    },
    'one request': {
      isAskedAnew,
      ask: off.LoadTavroTimeOffRequest({ payload }),
      path: '/tavro/time-off/requests/R1',
      answer: { responses: request },
      ...keptAs(off.selectTavroRequestDetail),
    },
    'how the company counts': {
      isAskedAnew,
      ask: off.LoadTavroCompanyScheduleSettings(),
      path: '/tavro/time-off/settings',
      answer: { responses: {} },
      ...keptAs(off.selectTavroScheduleSettings),
    },
    'requests of the team': {
      isAskedAnew,
      ask: team.LoadTeamRequests({ payload: { page: 1 } }),
      path: '/tavro/team-timeoff/requests?page=1&limit=30',
      answer: { responses: [request] },
      value: (state) => team.selectAllTeamRequests(state).length,
      // Called twice on purpose: the first call, with an empty object, builds the selector, and
      // the second applies it to the state.
      error: (state) => team.selectTeamRequestsOf({})(state).error,
    },
    'one request of the team': {
      isAskedAnew,
      ask: team.LoadTeamRequest({ payload }),
      path: '/tavro/team-timeoff/requests/R1',
      answer: { responses: request },
      ...keptAs(team.selectTeamRequest),
    },
    'a timesheet': {
      isAskedAnew,
      ask: timesheet.TavroTimesheetActions.loadMyTimesheet({ payload: { date: day } }),
      path: `/time-employee/timesheet?date=${day}`,
      answer: { responses: { days: [{ date: `${day}T00:00:00` }] } },
      ...keptAs(timesheet.selectTavroTimesheet),
    },
    'rules of a timesheet': {
      isAskedAnew,
      ask: timesheet.TavroTimesheetActions.loadTimesheetSettings({ payload: { empId: null } }),
      path: '/time-employee/settings',
      answer: { responses: { allPaycodes: [], availableTimesheetColumns: [] } },
      wrong: [{ responses: {} }],
      ...keptAs(timesheet.selectTavroTimesheetSettings),
    },
    'whose timesheets a manager may open': {
      isAskedAnew,
      ask: teamTimesheets.TavroTeamTimesheetsActions.loadManagerSettings(),
      path: '/time-manager/settings',
      answer: { responses: { payCycles: [], approvalList: [] } },
      wrong: [{ responses: null }],
      ...keptAs(teamTimesheets.selectManagerSettings),
    },
  },
);
