import { provideEffects } from '@ngrx/effects';
import { combineReducers } from '@ngrx/store';
import { provideSlices } from '../../core/app-state';
import { CalendarDay } from '../../core/dates/time-kinds';
import { keptAs, testAreaLoads } from '../../core/navigation/area-loads.fixtures';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { TIME_FEATURE } from '../shared/time.state';
import { WfmTimeClockEffects } from './clock/wfm-time-clock.effects';
import { selectWfmTimeClockState, wfmTimeClockActions, wfmTimeClockReducer } from './clock/wfm-time-clock.state';
import { WfmBalanceTransactionsActions, selectTransactionsOf } from './off/balance-transactions.state';
import { WfmBalanceTransactionsEffects, WfmBalancesEffects } from './off/balances.effects';
import { WfmBalancesActions } from './off/balances.state';
import { WfmPlannedTimeOffEffects } from './off/planned-time-off.effects';
import { WfmPlannedTimeOffActions, selectPlannedOf } from './off/planned-time-off.state';
import { wfmTimeOffReducer } from './off/toa.reducer';
import { availabilityActions } from './schedules/availability.actions';
import { WfmScheduleLoadsEffects } from './schedules/schedule-loads.effects';
import { selectScheduleValue } from './schedules/schedule-values';
import { employeeScheduleActions, teamScheduleActions } from './schedules/schedule.actions';
import { wfmScheduleReducer } from './schedules/schedule.reducer';
import { componentCompaniesReducer } from './shared/component-companies.state';
import { SourceProduct, selectToaSlice } from './shared/wfm-slice';
import { wfmCompanyActions } from './shared/wfm-company.actions';

const isAskedAnew = true as const;
const company = { id: 'c1', coId: 'C1', name: 'Northlake' };
const chosenFor = (product: SourceProduct) => [
  wfmCompanyActions.loadSuccess({ payload: { sourceProduct: product, wfmProductComponentCompanies: [company] } }),
  wfmCompanyActions.chooseCompany({ payload: { product, companyId: company.id } }),
];
const personaId = 'tom';
const page = { personaId, page: 1 };
const week = { startDate: '2024-03-18' as CalendarDay, endDate: '2024-03-24' as CalendarDay };
const timeOff = { isAskedAnew, before: chosenFor('toa') };
const schedule = { isAskedAnew, before: chosenFor('sched') };
const clock = { isAskedAnew, before: chosenFor('ta') };
const scheduleTeamId = 't1';

testAreaLoads(
  [
    provideKeysAsTexts(),
    provideSlices(TIME_FEATURE, {
      wfm: combineReducers({
        componentCompanies: componentCompaniesReducer,
        schedule: wfmScheduleReducer,
        timeClock: wfmTimeClockReducer,
        toa: wfmTimeOffReducer,
      }),
    }),
    provideEffects(
      WfmBalancesEffects,
      WfmBalanceTransactionsEffects,
      WfmPlannedTimeOffEffects,
      WfmScheduleLoadsEffects,
      WfmTimeClockEffects,
    ),
  ],
  {
    'what the clock offers': {
      ...clock,
      ask: wfmTimeClockActions.loadMyTimesheetConfigGroup({ payload: { personaId, date: week.startDate } }),
      path: `/timesheet-config-groups/tom?date=${week.startDate}`,
      answer: { timesheetType: 'TIME_CLOCK' },
      ...keptAs((state) => selectWfmTimeClockState(state).configGroup),
    },
    'whether the place of a punch counts': {
      ...clock,
      ask: wfmTimeClockActions.loadGeofenceEnforcement({ payload: { personaId } }),
      path: '/geofence-enforcement',
      answer: { geofenceEnforcement: 'NONE' },
      ...keptAs((state) => selectWfmTimeClockState(state).enforcement),
    },
    balances: {
      ...timeOff,
      ask: WfmBalancesActions.load({ payload: { personaId, date: week.startDate } }),
      path: `/tom/balances?asOfDate=${week.startDate}`,
      answer: [],
      ...keptAs((state) => selectToaSlice<Readonly<Record<string, object>>>('balances', {})(state)[personaId]),
    },
    'what has made them': {
      ...timeOff,
      ask: WfmBalanceTransactionsActions.refresh({ payload: { personaId } }),
      path: '/tom/balance-transactions?page=1&per_page=30',
      answer: [{ id: 'b1' }],
      value: (state) => selectTransactionsOf(personaId)(state).ids.length,
      error: (state) => selectTransactionsOf(personaId)(state).error,
    },
    requests: {
      ...timeOff,
      ask: WfmPlannedTimeOffActions.load({ payload: page }),
      path: '/tom/timeoff-requests/planned?page=1&per_page=30',
      answer: [{ id: 'r1' }],
      value: (state) => selectPlannedOf(personaId)(state).ids.length,
      error: (state) => selectPlannedOf(personaId)(state).error,
    },
    'the user’s schedule': {
      ...schedule,
      ask: employeeScheduleActions.loadPersonaSchedule({ payload: { personaId, ...week } }),
      path: `/tom/schedule?startDate=${week.startDate}&endDate=${week.endDate}`,
      answer: { days: [] },
      ...keptAs(selectScheduleValue('employeeSchedule')),
    },
    'templates of a team': {
      ...schedule,
      ask: teamScheduleActions.loadScheduleTemplates({ payload: { scheduleTeamId } }),
      path: '/sched/templates?scheduleTeamId=t1',
      answer: [],
      ...keptAs(selectScheduleValue('templates')),
    },
    'when the user would like to work': {
      ...schedule,
      ask: availabilityActions.loadAvailabilities(),
      path: '/sched/availabilities',
      answer: [],
      ...keptAs(selectScheduleValue('availabilities')),
    },
  },
);
