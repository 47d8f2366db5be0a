import { provideEffects } from '@ngrx/effects';
import { expect, test } from 'vitest';
import { AreaChange, testChanges } from '../../../core/changes/changes.fixtures';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { TIME_FEATURE } from '../../shared/time.state';
import { provideState } from '@ngrx/store';
import { selmoReducer } from '../selmo.fixtures';
import { clocksAfter } from './selmo-clocks-of-day';
import { elapsedTimesToSend, isUnchanged } from './selmo-entries-of-day';
import { SelmoTeamTimesheetActions as team } from './selmo-team-timesheets.actions';
import { SelmoTeamTimesheetsEffects } from './selmo-team-timesheets.effects';
import {
  SelmoElapsedTime,
  SelmoElapsedTimeBody,
  SelmoEmployeeTimesheet,
  SelmoTimesheetClock,
} from './selmo-timesheet.model';
import { SelmoTimesheetsEffects } from './selmo-timesheets.effects';
import { SelmoTimesheetActions as own } from './selmo-timesheets.state';

const clock = (index: number, name: string, hour: string): SelmoTimesheetClock => ({
  index,
  type: { name, locName: name },
  time: `2024-03-11T${hour}:00.000Z`,
  data: null,
  location: null,
  extData: null,
});
const [on, off] = [clock(0, 'ON', '08:00'), clock(1, 'OFF', '16:30')] as const;

const week = { empName: 'ANN', startDate: '2024-03-11' as CalendarDay, endDate: '2024-03-17' as CalendarDay };
const premium = { id: 3, workSummaryId: 1, minutes: 60, rate: 2 };
const day = {
  id: 1,
  empId: '7',
  workDate: '2024-03-11T00:00:00.000Z',
  wrkMins: 0,
  clocks: { clocks: [on] },
  premiums: [premium],
};
const timesheet = { ...week, id: '', workSummaries: [day] } as unknown as SelmoEmployeeTimesheet;
const shown = {
  before: [own.loadSelmoEmployeeTimesheetSuccess({ payload: { week, timesheet } })],
  answer: { messages: [{ error: false, text: 'No lunch on Friday' }] },
  refusal: { messages: [{ error: true, text: 'This day is locked.' }] },
  needsAnswer: true as const,
  isContested: true as const,
  loadsAnew: ['from=2024-03-11T00:00:00&to=2024-03-17T00:00:00&full=true'],
};
const dayNow = {
  'to=2024-03-11T00:00:00&full=true': { from: week.startDate, to: week.startDate, workSummaries: [day] },
};
const byStatus = { teamName: 'PACK', startDate: week.startDate, endDate: week.endDate, isAuthorized: false };

const CHANGES: Readonly<Record<string, AreaChange>> = {
  'a clock is added': {
    ...shown,
    begin: own.saveSelmoClocks({ payload: { workSummaryId: 1, before: null, after: off } }),
    reads: dayNow,
    sends: '/clocks',
  },
  'time is written down': {
    ...shown,
    begin: own.saveSelmoElapsedTimes({
      payload: { workSummaryId: 1, empId: '7', before: null, after: { minutes: 30 } as never },
    }),
    reads: dayNow,
    sends: '/work-summaries/1/elapsed-times',
  },
  'a period of work or a premium is added': {
    ...shown,
    begin: own.saveSelmoWorkDetail({ payload: { before: null, detail: { workSummaryId: 1 } as never } }),
    sends: '/work-details',
  },
  'a period of work or a premium is changed': {
    ...shown,
    begin: own.saveSelmoWorkDetail({ payload: { before: premium, detail: { id: 3, workSummaryId: 1 } as never } }),
    reads: dayNow,
    sends: '/work-details',
  },
  'an entry is deleted': {
    ...shown,
    begin: own.deleteSelmoEntry({ payload: { workSummaryId: 1, kind: 'work-details', id: 3 } }),
    sends: '/work-details/delete',
  },
  'an absence of the whole day': {
    ...shown,
    begin: own.setSelmoAbsentCode({ payload: { workSummaryId: 1, absentTimeCodeName: 'SICK' } }),
    sends: '/absent',
  },
  'an absence of some hours': {
    ...shown,
    begin: own.setSelmoPartialAbsence({ payload: { partialAbsentDto: { workSummaryId: 1 } as never } }),
    sends: '/partial-absent',
  },
  'a comment on the day': {
    ...shown,
    begin: own.updateSelmoWorkSummaryComments({ payload: { workSummaryId: 1, before: '', comments: 'Late train' } }),
    reads: dayNow,
    sends: '/work-summary-comments',
  },
  'the week is handed in': {
    ...shown,
    begin: own.submitSelmoWeeklyTimesheet({
      payload: { selmoWeeklyTimesheetSubmitDto: { workSummaryIds: [1] } as never },
    }),
    sends: '/weekly-timesheet',
  },
  'the hours are approved': {
    ...shown,
    begin: own.attestSelmoTimeApprovals({
      payload: { attestApprovals: { timeApprovals: [] }, decision: 'APPROVE', days: [1] },
    }),
    sends: '/time-approvals',
  },
  'the manager replies': {
    ...shown,
    begin: own.sendSelmoWorkmail({ payload: { sendWorkmailDto: { timeAttestationId: 1, message: '' }, days: [1] } }),
    sends: '/workmail',
  },
  'days are authorized, in a list by status': {
    ...shown,
    before: [...shown.before, team.setSelmoTeamTimesheetsFilters({ payload: byStatus })],
    begin: team.authorizeSelmoWorkSummaries({ payload: { ...week, authorized: true, workSummaryIds: [1] } }),
    sends: '/work-summary-authorized',
    loadsAnew: [...shown.loadsAnew, '/team-work-summaries'],
  },
};

testChanges(
  [
    provideKeysAsTexts(),
    provideState(TIME_FEATURE, { selmo: selmoReducer }),
    provideEffects(SelmoTimesheetsEffects, SelmoTeamTimesheetsEffects),
  ],
  CHANGES,
);

test('a clock is changed in the list that the server has now', () => {
  const late = { ...off, time: '2024-03-11T17:00:00Z' };
  const break_ = clock(1, 'OFF', '12:00');
  // somebody has added a break since the page was loaded
  const now = [on, break_, { ...off, index: 2 }];
  expect(clocksAfter(now, { before: null, after: off })).toEqual([...now, { ...off, index: 3 }]);
  expect(clocksAfter(now, { before: off, after: late })).toMatchObject([on, break_, { time: late.time }]);
  expect(clocksAfter(now, { before: off, after: null })).toEqual([on, break_]);
  expect(clocksAfter([on], { before: off, after: null })).toBeNull();
});

test('an entry that somebody else has changed is not replaced; what the day has by itself now is sent along', () => {
  const job = (name: string) => ({ ...premium, job: { name, locName: name } });
  expect(isUnchanged(job('J1'), [premium, { ...job('J1'), team: null }])).toBe(true);
  expect(isUnchanged(job('J1'), [job('J2')])).toBe(false);

  const [ofDay, written] = [null, 'E1'].map((ovrId) => ({ ovrId, minutes: 30 })) as [
    SelmoElapsedTime,
    SelmoElapsedTime,
  ];
  const after = { ovrId: null, minutes: 45 } as SelmoElapsedTimeBody;
  expect(elapsedTimesToSend([ofDay], { before: null, after })).toEqual([ofDay, after]);
  expect(elapsedTimesToSend([written], { before: null, after })).toEqual([after]);
  expect(elapsedTimesToSend([written], { before: written, after })).toEqual([after]);
  expect(elapsedTimesToSend([{ ...written, minutes: 60 }], { before: written, after })).toBeNull();
});
