import { InjectionToken } from '@angular/core';
import { of } from 'rxjs';
import { AreaChange, testChanges } from '../../../../core/changes/changes.fixtures';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { NavigationService } from '../../../../core/navigation/navigation.service';
import { teamTimesheetActions, timesheetActions as actions } from './timesheet.actions';
import { EmployeeTimesheet, TimesheetDay } from './timesheet.records';
import { provideWfmTimesheets } from './wfm-timesheets.providers';

const [startDate, endDate] = ['2024-03-18', '2024-03-31'] as CalendarDay[] as [CalendarDay, CalendarDay];
const timesheet: EmployeeTimesheet = {
  personaId: 'per-1',
  startDate,
  endDate,
  previousEndDate: null,
  nextStartDate: null,
  actions: [],
  minutes: { paid: 0, unpaid: 0 },
  aggregateDays: [{ date: startDate, version: 3 }],
  days: [{ date: startDate, status: 'SUBMITTED', parts: [] } as Partial<TimesheetDay> as TimesheetDay],
};
const show = (more: Partial<EmployeeTimesheet>) =>
  actions.wfmApiLoadEmployeeTimesheetSuccess({ payload: { timesheet: { ...timesheet, ...more } } });
const shown = {
  before: [show({})],
  loadsAnew: ['/timesheets/per-1?date=2024-03-18'],
  others: [show({ personaId: 'per-2' }), show({ startDate: '2024-03-04' as CalendarDay })],
};
const ofTeam = {
  before: [
    ...shown.before,
    teamTimesheetActions.wfmApiLoadTeamTimesheetSuccess({ payload: { teamTimesheet: {} as never } }),
    teamTimesheetActions.wfmApiLoadUnresolvedIssuesSuccess({ payload: { issues: [] } }),
  ],
};
const note = { date: startDate, text: 'Late train' };
const isManager = true;
const punch = {
  timestamp: '2024-03-18T08:00:00Z',
  type: 'CHECK_IN',
  timeZone: 'America/New_York',
  manuallyCreated: true,
  timestampUser: '2024-03-18T08:00:00Z',
  deleted: false,
  lmMap: null,
} as const;

const CHANGES: Readonly<Record<string, AreaChange>> = {
  'time is entered': {
    ...shown,
    begin: actions.wfmApiAddTimesheetEdit({
      payload: { date: startDate, dayPartIndex: 0, addTimeBody: { timeEditType: 'DURATION_EDIT', duration: 60 } },
    }),
    sends: '/days/2024-03-18/parts/0/edits',
  },
  'an entry is deleted': {
    ...shown,
    begin: actions.wfmApiDeleteTimesheetEdit({ payload: { date: startDate, dayPartIndex: 0, editId: 'e1' } }),
    sends: '/parts/0/edits/e1',
  },
  'a punch is entered': {
    ...shown,
    begin: actions.wfmApiSavePunch({ payload: { request: punch, type: 'add' } }),
    sends: '/punches/manual',
  },
  'a note on a day': {
    ...shown,
    begin: actions.wfmApiAddTimesheetDayNote({ payload: { addDayNote: note, isManager } }),
    sends: '/day/notes/per-1',
  },
  'a note on an entry': {
    ...shown,
    begin: actions.wfmApiAddTimesheetEditNote({
      payload: { addEditNote: { ...note, timesheetEditUuid: 'e1' }, isManager },
    }),
    sends: '/edits/notes/per-1',
  },
  'a note on a punch': {
    ...shown,
    begin: actions.wfmApiAddTimesheetPunchNote({ payload: { addPunchNote: { ...note, punchUuid: 'p1' }, isManager } }),
    sends: '/punches/notes/per-1',
  },
  'days are copied': {
    ...shown,
    begin: actions.wfmApiCopyTimesheet({ payload: { startDate, targetStartDate: endDate, numDays: 1 } }),
    sends: '/timesheets/per-1/copy',
  },
  'another shift is scheduled': {
    ...shown,
    begin: actions.wfmApiUpdateSchedule({ payload: { schedule: { date: startDate, shiftId: 's1' } } }),
    sends: '/schedules/update',
  },
  'an issue is resolved': {
    ...ofTeam,
    begin: actions.wfmApiResolveTimesheetIssue({
      payload: { issueId: 'i1', resolution: { resolutionType: 'IGNORE' }, isOfTeam: true },
    }),
    sends: '/timesheet-issues/i1/resolve',
    loadsAnew: [...shown.loadsAnew, '/unresolved-issue-details'],
  },
  'punches are processed': {
    ...shown,
    begin: actions.wfmApiProcessPunches({ payload: { personaId: 'per-1', startDate, endDate } }),
    sends: '/punches/per-1/process',
    isSilent: true,
    // its tap says whose they are
    others: undefined,
  },
  'the period is handed in': { ...shown, begin: actions.wfmApiSubmitTimesheet(), sends: '/timesheets/per-1/submit' },
  'the period is approved': {
    ...shown,
    ...ofTeam,
    begin: actions.wfmApiChangeTimesheetStatus({ payload: { status: { status: 'APPROVED' } } }),
    sends: '/timesheets/per-1/status',
    loadsAnew: [...shown.loadsAnew, '/team-timesheets'],
  },
};

const APP_SIDE = new InjectionToken<unknown>('the application');
testChanges(
  [
    { provide: APP_SIDE, useValue: { getCurrentTaCoid: () => of('C1'), getErrorMessageTranslated: () => undefined } },
    { provide: NavigationService, useValue: {} },
    provideWfmTimesheets({ timesheetsApiProvider: { useExisting: APP_SIDE } }),
  ],
  CHANGES,
);
