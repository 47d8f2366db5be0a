import { provideEffects } from '@ngrx/effects';
import { combineReducers, provideState } from '@ngrx/store';
import { of } from 'rxjs';
import { AreaChange, testChanges } from '../../../core/changes/changes.fixtures';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { TIME_FEATURE } from '../../shared/time.state';
import { componentCompaniesReducer } from '../shared/component-companies.state';
import { personasReducer } from '../shared/personas.state';
import { wfmCompanyActions, wfmPersonaActions } from '../shared/wfm-company.actions';
import { availabilityActions } from './availability.actions';
import { WfmAvailabilityEffects } from './availability.effects';
import { WfmScheduleEffects } from './employee-schedule.effects';
import { WfmScheduleLoadsEffects } from './schedule-loads.effects';
import { scheduleValueActions } from './schedule-values';
import { employeeScheduleActions as own, teamScheduleActions as team } from './schedule.actions';
import { wfmScheduleReducer } from './schedule.reducer';
import { WfmShiftRequestEffects } from './shift-request.effects';
import { shiftRequestActions } from './shift-request.actions';
import { WfmTeamScheduleEffects } from './team-schedule.effects';

const company = { id: 'c1', coId: 'C1', name: 'Northlake' };
const persona = { id: 'p1', componentCompany: { id: 'c1', coId: 'C1' } };
const startDate = '2024-03-04' as CalendarDay;
const week = { from: new Date('2024-03-04T12:00').getTime(), to: new Date('2024-03-10T12:00').getTime() };
const ofTeam = { id: 't1', coid: 'C1', startDayOfTheWeek: 1 };
const schedule = { id: 's1', scheduleTeam: { id: 't1' }, startDate, endDate: '2024-03-10' as CalendarDay };
const arrived = (topic: 'teams' | 'teamSchedules', value: unknown, owner: string | null = null) =>
  scheduleValueActions.loadSuccess({ payload: { topic, owner, value } });

const before = [
  wfmCompanyActions.loadSuccess({ payload: { sourceProduct: 'sched', wfmProductComponentCompanies: [company] } }),
  wfmCompanyActions.chooseCompany({ payload: { product: 'sched', companyId: company.id } }),
  wfmPersonaActions.loadForCompaniesSuccess({
    payload: { coids: ['C1'], personas: [persona], sourceProduct: 'sched' },
  }),
];
const onTeam = {
  before: [
    ...before,
    arrived('teams', [ofTeam]),
    team.setTeamScheduleSelectedTeam({ payload: { teamId: 't1' } }),
    team.setTeamScheduleDateRange({ payload: week }),
    arrived('teamSchedules', [schedule], JSON.stringify({ scheduleTeamId: 't1', ...week })),
  ],
  answer: { id: 's1' },
  loadsAnew: ['/schedules'],
};
const onOwn = {
  before: [...before, own.setEmployeeScheduleDateRange({ payload: week })],
  answer: {},
  loadsAnew: ['/p1/schedule'],
};
const ofAvailability = { before, answer: {}, loadsAnew: ['/availabilities'] };
const availabilityRequest = { name: 'Summer', validFrom: null, validTo: null, days: [] };
const shiftRequest = { schedule, scheduleDayParts: [] } as never;

const CHANGES: Readonly<Record<string, AreaChange>> = {
  'a shift is added': {
    ...onTeam,
    begin: team.upsertShifts({ payload: { shiftRequest, isNewShift: true } }),
    sends: '/shifts/by-range',
  },
  'a shift is deleted': { ...onTeam, begin: team.deleteShift({ payload: { shiftId: 'x' } }), sends: '/shifts/x' },
  'a schedule is created': {
    ...onTeam,
    begin: team.createSchedule({ payload: {} }),
    sends: '/schedules',
    loadsAnew: ['/schedules', '/available-for-copy'],
  },
  'a schedule is copied': {
    ...onTeam,
    begin: team.copySchedule({ payload: { schedule, copyType: 'SCHEDULE' } }),
    sends: '/copy-by-range',
  },
  'a schedule is published': {
    ...onTeam,
    begin: team.changeScheduleStatus({ payload: { postStatus: 'POSTED' } }),
    sends: '/t1/schedule-status',
  },
  'a day gets a comment': {
    ...onTeam,
    begin: team.addNoteToScheduleDay({ payload: { scheduleTeam: { id: 't1' }, dayId: 'd1', comment: 'Fair' } }),
    sends: '/days/d1/note',
  },
  // where schedules are known by their ids
  'a shift is changed by itself': {
    ...onTeam,
    begin: team.upsertShiftsWithoutPXS({ payload: { shiftRequest, isNewShift: false } }),
    sends: '/sched/shifts',
  },
  'a schedule is copied by its id': {
    ...onTeam,
    begin: team.copyScheduleWithoutPXS({ payload: { scheduleId: 's1', copyType: 'SCHEDULE' } }),
    sends: '/schedules/copy',
  },
  'a schedule is published by its id': {
    ...onTeam,
    begin: team.changeScheduleStatusWithoutPXS({ payload: { postStatus: 'POSTED' } }),
    sends: '/schedules/s1/status',
  },
  'a day of one schedule gets a comment': {
    ...onTeam,
    begin: team.addNoteToScheduleDayWithoutPXS({ payload: { scheduleId: 's1', dayId: 'd1', comment: 'Fair' } }),
    sends: '/schedules/s1/days/d1/note',
  },
  'the own schedule is confirmed': {
    ...onOwn,
    begin: own.acknowledgeSchedule({ payload: { startDate, endDate: startDate } }),
    sends: '/sched/acknowledgements',
  },
  'a change of a shift is asked for': {
    ...onOwn,
    begin: shiftRequestActions.createShiftRequest({ payload: { requestType: 'SWAP', requestBody: {} as never } }),
    sends: '/shift-requests?requestType=SWAP',
  },
  'a request is decided': {
    ...onOwn,
    begin: shiftRequestActions.decideShiftRequest({ payload: { requestId: 'r1', decision: 'APPROVE', comment: '' } }),
    sends: '/r1/decision',
    isInInbox: true,
    isSilent: true,
  },
  'an availability is added': {
    ...ofAvailability,
    begin: availabilityActions.wfmCreateAvailability({ payload: { availabilityRequest } }),
    sends: '/availabilities',
  },
  'an availability is changed': {
    ...ofAvailability,
    begin: availabilityActions.wfmUpdateAvailability({ payload: { id: 'a1', availabilityRequest } }),
    sends: '/availabilities/a1',
  },
};

testChanges(
  [
    provideKeysAsTexts(),
    provideState(
      TIME_FEATURE,
      combineReducers({
        wfm: combineReducers({
          componentCompanies: componentCompaniesReducer,
          personas: personasReducer,
          schedule: wfmScheduleReducer,
        }),
      }),
    ),
    provideEffects(
      WfmScheduleLoadsEffects,
      WfmScheduleEffects,
      WfmTeamScheduleEffects,
      WfmShiftRequestEffects,
      WfmAvailabilityEffects,
    ),
    { provide: FeatureFlagsService, useValue: { hasAny: () => of(true), isOn: () => of(true) } },
  ],
  CHANGES,
);
