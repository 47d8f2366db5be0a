import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, combineReducers, provideState } from '@ngrx/store';
import { of } from 'rxjs';
import { describe, expect, it, vi } from 'vitest';
import { AppNavigationReady } from '../../../core/app-state';
import { testChanges } from '../../../core/changes/changes.fixtures';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { pageShown } from '../../../core/navigation/navigation.fixtures';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { TIME_FEATURE } from '../../shared/time.state';
import { TavroSettingsActions } from '../shared/tavro-settings.state';
import { tavroReducer } from '../tavro.fixtures';
import { ShownTimesheet } from './shown-timesheet.service';
import { TavroTeamTimesheetsEffects } from './tavro-team-timesheets.effects';
import * as team from './tavro-team-timesheets.state';
import { TavroTimesheetEffects } from './tavro-timesheet.effects';
import { TavroTimesheetSettings, TavroTimesheetStatus } from './tavro-timesheet.model';
import { TavroTimesheetActions, selectTavroTimesheet } from './tavro-timesheet.state';
import { TavroTimeEntry } from './time-entry';

const providersOf = (hasOwn = true) => [
  provideState(TIME_FEATURE, combineReducers({ tavro: tavroReducer })),
  provideEffects(TavroTimesheetEffects, TavroTeamTimesheetsEffects),
  {
    provide: FeatureFlagsService,
    useValue: { hasAny: () => of(true), isOn: (id: string) => of(hasOwn || !id.includes('MYSELF')) },
  },
  { provide: NavigationService, useValue: { replaceQueryParams: vi.fn() } },
  { provide: OverlayOpener, useValue: {} },
];

/** The page of a timesheet; what the gateway answers depends on the test. */
function timesheets({ hasOwn = true, approvalList = ['T7', 'T8'] } = {}) {
  TestBed.configureTestingModule({
    providers: [...gatewayForTests().providers, provideState(navigationFeature), ...providersOf(hasOwn)],
  });
  const store = TestBed.inject<Store>(Store);
  const http = TestBed.inject(HttpTestingController);
  const answer = (part: string, responses: unknown, returnStatus = 0) => {
    const sent = http.match(({ url }) => url.endsWith(part));
    sent.forEach((one) => one.flush({ returnStatus, responses }));
    return sent.map(({ request: { params } }) => `${params.get('empId') ?? 'own'} ${params.get('date')}`);
  };
  /** What was asked for: "own 2024-03-14". */
  const asked = (): readonly string[] => {
    answer('/time-manager/settings', { payCycles: [], approvalList });
    const week = (date: string) => ({ startDate: date, endDate: `${date.slice(0, 8)}20T00:00:00`, days: [] });
    return [
      ...answer('/time-employee/timesheet', week('2024-03-14')),
      ...answer('/time-manager/timesheet', week('2024-03-14')),
    ];
  };
  const open = (queryParams: Record<string, string>, page = 'EmployeeTimesheetsPage') =>
    store.dispatch(pageShown(page, {}, queryParams));
  store.dispatch(AppNavigationReady());
  store.dispatch(TavroSettingsActions.loadMyEmpIdSuccess({ payload: { empId: 'T1' } }));
  return { store, open, asked, answer, http, timesheet: store.selectSignal(selectTavroTimesheet) };
}

describe('the timesheet of an employee', () => {
  it('is asked for again only beyond its period', () => {
    const { store, open, asked } = timesheets();
    open({ currentDate: '2024-03-19' });
    expect(asked()).toEqual(['own 2024-03-19']);
    open({ currentDate: '2024-03-19' }, 'TavroTimesheetDayPage');
    store.dispatch(TavroTimesheetActions.nextDay());
    expect(asked()).toEqual([]);
    store.dispatch(TavroTimesheetActions.nextDay());
    expect(asked()).toEqual(['own 2024-03-21']);
  });

  it('never shows that of the one before, on the same day', () => {
    const { open, asked, timesheet } = timesheets();
    open({ empId: 'T7', currentDate: '2024-03-19' });
    expect(asked()).toEqual(['T7 2024-03-19']);
    expect(timesheet().value).not.toBeNull();
    open({ empId: 'T8', currentDate: '2024-03-19' }, 'TavroTimesheetDayPage');
    expect(timesheet().value).toBeNull();
    expect(asked()).toEqual(['T8 2024-03-19']);
  });

  it.each`
    whose                | empId        | hasOwn   | isAllowed
    ${'one’s own'}       | ${undefined} | ${true}  | ${true}
    ${'one’s own'}       | ${'T1'}      | ${true}  | ${true}
    ${'one’s own'}       | ${'T1'}      | ${false} | ${false}
    ${'a team member’s'} | ${'T7'}      | ${false} | ${true}
    ${'somebody else’s'} | ${'T9'}      | ${true}  | ${false}
  `('$whose ($empId), with an own one: $hasOwn, is there: $isAllowed', ({ empId, hasOwn, isAllowed }) => {
    const { open, asked, timesheet } = timesheets({ hasOwn: hasOwn as boolean });
    open(empId ? { empId: empId as string } : {});
    expect(asked()).toHaveLength(isAllowed ? 1 : 0);
    expect(timesheet().error).toEqual(isAllowed ? null : { status: 403 });
  });

  it('says so where the user may look at nobody’s, and comes with the next try', () => {
    const { store, open, asked, http, timesheet } = timesheets();
    open({});
    open({ empId: 'T7' });
    const refuse = (status: number) =>
      http.expectOne(({ url }) => url.endsWith('/time-manager/settings')).flush(null, { status, statusText: 'No' });
    refuse(403);
    // one's own is late, and isn't theirs
    expect(asked()).toHaveLength(1);
    expect(timesheet()).toMatchObject({ value: null, loading: false, error: { status: 403 } });
    store.dispatch(TavroTimesheetActions.reloadTimesheet());
    expect(asked()).toEqual([expect.stringContaining('T7')]);
    expect(timesheet()).toMatchObject({ value: {}, error: null });
  });

  it('lets an entry be changed again once it holds the last change, and only on its own day', async () => {
    const { store, open, answer } = timesheets();
    const load = () => {
      const days = [{ date: '2024-03-19T00:00:00', parts: [{ id: 'P1' }] }];
      const week = { empId: 'T1', startDate: '2024-03-14', endDate: '2024-03-20', days };
      return answer('/time-employee/timesheet', week).length;
    };
    open({ currentDate: '2024-03-19' });
    load();
    const edit = () => {
      const opened = vi.fn();
      store.dispatch(TavroTimesheetActions.updateTimeEntry({ payload: { timeId: 'P1' } as TavroTimeEntry }));
      void TestBed.inject(ShownTimesheet).entryToEdit('P1').then(opened);
      return async () => {
        TestBed.tick();
        await new Promise((resolve) => setTimeout(resolve));
        return opened.mock.lastCall?.[0] as unknown;
      };
    };
    const isOpen = edit();
    expect(await isOpen()).toBeUndefined();
    answer('/time-entry', null);
    expect(await isOpen()).toBeUndefined();
    expect(load()).toBe(1);
    expect(await isOpen()).toEqual({ empId: 'T1', dayPartId: 'P1' });

    const isOpenElsewhere = edit();
    store.dispatch(TavroTimesheetActions.nextDay());
    answer('/time-entry', null);
    load();
    expect(await isOpenElsewhere()).toBeNull();
  });

  it('isn’t submitted where the server refuses with a good status', () => {
    const { store, open, asked, answer } = timesheets();
    open({});
    asked();
    const submitting = store.selectSignal((state: object) => JSON.stringify(state).includes('"submitting":true'));
    store.dispatch(TavroTimesheetActions.submitTimesheet({ payload: { startDate: 'a', endDate: 'b' } }));
    expect(submitting()).toBe(true);
    answer('/timesheet/submit', null, 5);
    expect(submitting()).toBe(false);
    // somebody else may have done so
    expect(asked()).toHaveLength(1);
  });
});

it('shows no hours of one pay cycle below the dates of another, though both are of the same day', () => {
  const { store, answer, http } = timesheets();
  const rows = store.selectSignal(team.selectTeamRows);
  const choose = (name: string, policies: readonly number[]) =>
    store.dispatch(
      team.TavroTeamTimesheetsActions.selectPayCycle({
        payload: { payCycle: { name, policies }, currentDate: '2024-03-13' },
      }),
    );
  const summaries = (policies: readonly number[]) => {
    const request = { date: '2024-03-13', policies, status: team.ALL_STATUSES, page: 1, pageSize: 30 };
    store.dispatch(team.TavroTeamTimesheetsActions.loadTeamSummaries({ payload: request }));
    answer('/time-manager/timesheets', { summaries: [{ empId: 'T7' }], employeeCount: 1 });
  };
  choose('Office', [1]);
  answer('/time-manager/pay-cycle', { startDate: '2024-02-29', endDate: '2024-03-13', statuses: [] });
  summaries([1]);
  expect(rows()).toHaveLength(1);
  choose('Production', [2]);
  expect(rows()).toEqual([]);
  http
    .match(({ url }) => url.endsWith('/pay-cycle'))
    .forEach((one) => one.flush(null, { status: 400, statusText: 'No' }));
  summaries([2]);
  expect(rows()).toEqual([]);
});

const date = '2024-03-19' as CalendarDay;
const period = { startDate: '2024-03-14', endDate: '2024-03-20' };
const entry = { timeId: 'P1' } as TavroTimeEntry;
const change = {
  before: [
    TavroTimesheetActions.showTimesheet({ payload: { empId: null, date } }),
    // the list of the team, to which a manager goes back
    team.TavroTeamTimesheetsActions.selectPayCycle({
      payload: { payCycle: { name: 'Weekly', policies: [11] }, currentDate: date },
    }),
  ],
  answer: { returnStatus: 0, responses: null },
  refusal: { returnStatus: 5, responses: { description: 'Closed' } },
  needsAnswer: true,
  loadsAnew: ['/time-employee/timesheet?date=2024-03-19', '/time-manager/pay-cycle', '/time-manager/timesheets'],
} as const;
testChanges(providersOf(), {
  'a timesheet is handed in': {
    ...change,
    begin: TavroTimesheetActions.submitTimesheet({ payload: period }),
    sends: '/timesheet/submit',
  },
  'a timesheet is attested': {
    ...change,
    begin: TavroTimesheetActions.attestTimesheet({ payload: { ...period, attested: true, employeeComment: '' } }),
    sends: '/timesheet/attest',
  },
  'a timesheet is opened again': {
    ...change,
    begin: TavroTimesheetActions.openTimesheet({ payload: { ...period, empIds: ['T1'] } }),
    sends: '/timesheet/open',
  },
  'time is entered': {
    ...change,
    begin: TavroTimesheetActions.addTimeEntry({ payload: entry }),
    sends: '/time-entry',
  },
  'an entry is changed': {
    ...change,
    begin: TavroTimesheetActions.updateTimeEntry({ payload: entry }),
    sends: '/time-entry',
  },
  'an entry is deleted': {
    ...change,
    begin: TavroTimesheetActions.deleteTimeEntry({ payload: entry }),
    sends: '/time-entry/P1',
  },
  'timesheets of the team are approved': {
    ...change,
    begin: team.TavroTeamTimesheetsActions.approveTimesheets({
      payload: { ...period, approvalStatusId: TavroTimesheetStatus.APPROVED, empIds: ['T7'] },
    }),
    sends: '/time-manager/approve',
  },
});

describe('a row of the team', () => {
  const summary = {
    empId: 'T7',
    employeeName: 'Boateng, Amara',
    status: 'Submitted',
    hours: 9,
    displayAttestation: true,
  };
  const payCycle = {
    startDate: '2024-03-14',
    endDate: '2024-03-20',
    statuses: [
      { statusId: '0', status: 'Open' },
      { statusId: '1', status: 'SUBMITTED' },
    ],
  };
  const row = (rest: object = {}, displayAttestation?: boolean) =>
    team.toTeamRow(
      { ...summary, ...rest },
      payCycle,
      { attestationConfiguration: { displayAttestation } },
      '2024-03-18',
    );

  it.each`
    rest                                                                         | displayAttestation | isWarned
    ${{}}                                                                        | ${undefined}       | ${true}
    ${{}}                                                                        | ${false}           | ${false}
    ${{ agreedToAttest: true }}                                                  | ${true}            | ${false}
    ${{ status: 'open' }}                                                        | ${true}            | ${false}
    ${{ employeeSubmittedTimesheet: true, employeeSubmittedAttestation: false }} | ${true}            | ${false}
    ${{ employeeSubmittedTimesheet: true, employeeSubmittedAttestation: true }}  | ${true}            | ${true}
    ${{ agreedToAttest: true, missingPunch: true }}                              | ${true}            | ${true}
  `('with $rest and $displayAttestation wants attention: $isWarned', ({ rest, displayAttestation, isWarned }) => {
    expect(team.needsAttention(row(rest as object, displayAttestation as boolean))).toBe(isWarned);
  });

  it('has one line for each kind of hours', () => {
    const detail = (payCode: string, type: string, hours: number) => ({ payCode, type, hours });
    const details = [detail('reg', 'a', 0.1), detail('ot', 'a', 1), detail('reg', 'a', 0.2)];
    expect(row({ details }).combinedDetails).toEqual([detail('reg', 'a', 0.3), detail('ot', 'a', 1)]);
  });
});

it('asks for the team’s rows once after all filters were saved, without empty groups', async () => {
  vi.useFakeTimers();
  const { store, http } = timesheets();
  const { selectPayCycle, setGroupSelections, setStatus } = team.TavroTeamTimesheetsActions;
  const option = { id: 4, code: 'PAC', description: 'Packaging' };
  const payload = [
    { groupNumber: 1, options: [option] },
    { groupNumber: 2, options: [] },
  ];
  store.dispatch(setGroupSelections({ payload }));
  store.dispatch(
    selectPayCycle({ payload: { payCycle: { name: 'Weekly', policies: [11] }, currentDate: '2024-03-18' } }),
  );
  store.dispatch(setStatus({ payload: '1' }));
  await vi.runAllTimersAsync();
  const sent = http.match(({ url }) => url.endsWith('/time-manager/timesheets'));
  expect(sent.map(({ request }) => request.body as unknown)).toEqual([
    {
      date: '2024-03-18',
      policies: [11],
      status: '1',
      page: 1,
      pageSize: 20,
      groups: [{ groupNumber: 1, selectedValues: ['4'] }],
    },
  ]);
  vi.useRealTimers();
});

it('has today’s rows of the team also where the pay cycles can’t be loaded anew', () => {
  const { store, open, http } = timesheets();
  const payCycle = { name: 'Weekly', policies: [11] };
  store.dispatch(team.TavroTeamTimesheetsActions.selectPayCycle({ payload: { payCycle, currentDate: '2024-03-18' } }));
  open({}, 'TeamTimesheetsPage');
  http.match(({ url }) => url.endsWith('/pay-cycle'));
  http.expectOne(({ url }) => url.endsWith('/time-manager/settings')).flush(null, { status: 400, statusText: 'No' });
  expect(http.match(({ url }) => url.endsWith('/pay-cycle'))).toHaveLength(1);
});

it('warns of a timesheet of the team whatever holds for the one that was looked at last', () => {
  const { store, answer } = timesheets();
  const payCycle = { name: 'Weekly', policies: [11] };
  const date = '2024-03-18';
  store.dispatch(team.TavroTeamTimesheetsActions.selectPayCycle({ payload: { payCycle, currentDate: date } }));
  answer('/pay-cycle', { startDate: date, endDate: date, statuses: [] });
  const request = { date, policies: [11], status: team.ALL_STATUSES, page: 1, pageSize: 30 };
  store.dispatch(team.TavroTeamTimesheetsActions.loadTeamSummaries({ payload: request }));
  answer('/time-manager/timesheets', { summaries: [{ empId: 'T7', displayAttestation: true }], employeeCount: 1 });
  const settings = { attestationConfiguration: { displayAttestation: false } } as TavroTimesheetSettings;
  const isWarned = (empId: string | null) => {
    store.dispatch(TavroTimesheetActions.loadTimesheetSettingsSuccess({ payload: { empId, settings } }));
    return store.selectSignal(team.selectTeamRows)()[0]?.displayAttestation;
  };
  expect([isWarned('T8'), isWarned(null)]).toEqual([true, false]);
});

it('knows from the page of the team whose timesheets may be opened', () => {
  const { store, http } = timesheets();
  store.dispatch(pageShown('TeamMembersPage'));
  expect(http.match(({ url }) => url.endsWith('/time-manager/settings'))).toHaveLength(1);
});
