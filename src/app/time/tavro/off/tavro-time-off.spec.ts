import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, combineReducers, provideState } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { AppNavigationReady } from '../../../core/app-state';
import { testChanges } from '../../../core/changes/changes.fixtures';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { pageShown } from '../../../core/navigation/navigation.fixtures';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { FormDialogs } from '../../../core/overlays/form-dialogs.service';
import { TIME_FEATURE } from '../../shared/time.state';
import {
  TavroCompanyScheduleSettingsEffects,
  TavroTimeOffBalancesEffects,
  TavroTimeOffRequestsEffects,
} from './tavro-time-off.effects';
import { TavroTimeOffForm } from './tavro-time-off-form.service';
import { getHoursInDay } from './tavro-time-off.page';
import { TavroRequest, hoursToDaysRounded, sumDays, sumHours, unitLabelKey } from './tavro-time-off.model';
import {
  CancelTavroTimeOffRequest,
  LoadTavroBalances,
  LoadTavroBalancesSuccess,
  LoadTavroCompanyScheduleSettings,
  LoadTavroEmployeeBalances,
  LoadTavroTimeOffRequest,
  LoadTavroTimeOffRequestSuccess,
  LoadTavroTimeOffRequestsPageSuccess,
  RefreshTavroTimeOff,
  SubmitTavroTimeOffRequest,
  selectTavroBalances,
  selectTavroCompanyScheduleSettings,
  tavroTimeOffOf,
  tavroTimeOffReducer,
} from './tavro-time-off.state';
import { isPartial, toRequestDetails, workDaysOf } from './tavro-work-days';

const day = (text: string) => text as CalendarDay;

describe('amounts', () => {
  it('are rounded after each row, halves up', () => {
    expect(hoursToDaysRounded(8, 3)).toBe(2.67);
    expect(sumHours([{ hours: 0.105 }, { hours: 0.2 }])).toBe(0.31);
    expect(sumDays([{ hours: 4 }, { hours: 8 }], 8)).toBe(1.5);
  });
  it('know their unit', () => {
    expect([unitLabelKey(1, true), unitLabelKey(1), unitLabelKey(0, true)]).toEqual([
      'mobile.time.dayWithValue',
      'mobile.time.hourWithValue',
      'mobile.time.daysWithValue',
    ]);
  });
  it('stay hours where nobody says how long a day is', () => {
    const row = { date: '', requestedHours: 4 };
    const rule = { cancelRequestAllowed: true, ptoBalanceWorkDayHours: 0, scheduleRequestHours: 0 };
    expect(getHoursInDay(rule, row)).toBe(4);
    expect(getHoursInDay({ ...rule, scheduleRequestHours: 8 }, row)).toBe(0.5);
  });
});

describe('the days of a request', () => {
  it('leave the weekend out, unless it is the only day', () => {
    const days = workDaysOf(day('2024-05-03'), day('2024-05-06'), false);
    expect(days.map(({ isWeekend }) => isWeekend)).toEqual([false, true, true, false]);
    expect(workDaysOf(day('2024-05-04'), day('2024-05-04'), false)[0]?.isWeekend).toBe(false);
    const amounts = { workDay0: 1, workDay1: 0, workDay2: 0, workDay3: 0.5 };
    expect(toRequestDetails(days, amounts, 8)).toEqual([
      { date: '05/03/2024', requestedHours: 8 },
      { date: '05/06/2024', requestedHours: 4 },
    ]);
  });
  it.each([
    ['whole days, without the weekend', { '2024-05-03': 8, '2024-05-06': 8 }, false],
    ['half a day', { '2024-05-03': 4 }, true],
    ['a day left out', { '2024-05-06': 8, '2024-05-08': 8 }, true],
    ['a Friday left out before a weekend of work', { '2024-05-02': 8, '2024-05-04': 8, '2024-05-06': 8 }, true],
  ])('may be parts: %s', (_, hours, expected) => {
    const requestDetails = Object.entries(hours).map(([date, requestedHours]) => ({ date, requestedHours }));
    const [fromDate, toDate] = [requestDetails[0].date, requestDetails.at(-1)!.date].map(day);
    expect(isPartial({ fromDate, toDate, requestDetails }, 8)).toBe(expected);
  });
});

it('asks again for the company’s settings after a failure, with the next visit and when the page is pulled down', () => {
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideState(navigationFeature),
      ...providers,
      provideEffects(TavroCompanyScheduleSettingsEffects),
    ],
  });
  const store = TestBed.inject<Store>(Store);
  const asked = () => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/time-off/settings'));
  const settings = store.selectSignal(selectTavroCompanyScheduleSettings);
  store.dispatch(AppNavigationReady());
  store.dispatch(LoadTavroCompanyScheduleSettings());
  asked()[0].flush(null, { status: 500, statusText: 'Down' });
  store.dispatch(pageShown('TimeOffPage'));
  asked()[0].flush(null, { status: 500, statusText: 'Down' });
  store.dispatch(RefreshTavroTimeOff());
  asked()[0].flush({ returnStatus: 0, responses: { cancelRequestAllowed: true } });
  expect(settings()).toEqual({ cancelRequestAllowed: true });
  store.dispatch(pageShown('TimeOffPage'));
  expect(asked()).toEqual([]);
});

it('never shows a team member’s balances as one’s own', () => {
  const balances = [{ availableBalance: 8, empId: 'T1', payCodeId: '1' }];
  const steps = [
    LoadTavroEmployeeBalances({ payload: { empId: 'T1' } }),
    LoadTavroBalancesSuccess({ payload: { empId: 'T1', balances } }),
  ];
  const mine = [{ availableBalance: 5, empId: 'T2', payCodeId: '1' }];
  const timeOff = [LoadTavroBalances(), LoadTavroBalancesSuccess({ payload: { balances: mine } }), ...steps].reduce(
    tavroTimeOffReducer,
    tavroTimeOffReducer(undefined, { type: 'start' }),
  );
  const state = { time: { tavro: { timeOff } } };
  // both pages may stay open, one below the other
  expect(selectTavroBalances(state)).toMatchObject([{ quantity: 5 }]);
  expect(tavroTimeOffOf('T1').shownBalances(state).items).toMatchObject([{ quantity: 8 }]);
  expect(tavroTimeOffOf('T3').shownBalances(state).items).toEqual([]);
});

it('the list says what a request’s own page has learned', () => {
  const request = (requestStatus: string) => ({ id: 'R1', requestStatus }) as TavroRequest;
  const timeOff = [
    LoadTavroTimeOffRequestsPageSuccess({ payload: { page: 1, requests: [request('Pending')], hasMore: false } }),
    LoadTavroTimeOffRequestSuccess({ payload: { id: 'R1', request: request('Approved') } }),
  ].reduce(tavroTimeOffReducer, tavroTimeOffReducer(undefined, { type: 'start' }));
  const { items } = tavroTimeOffOf().shownRequests({ time: { tavro: { timeOff } } });
  expect(items).toMatchObject([{ statusDescription: 'Approved' }]);
});

const body = {
  payCodeId: '1',
  fromDate: '05/06/2024',
  toDate: '05/08/2024',
  requestDetails: [],
  description: '',
  comments: '',
};
const requested = {
  answer: { responses: {} },
  refusal: { returnStatus: 'ERROR', responses: {} },
  needsAnswer: true,
  goesOnTo: LoadTavroTimeOffRequest({ payload: { id: 'R2' } }),
  loadsAnew: ['/tavro/time-off/balances', '/tavro/time-off/requests?page=1&limit=30'],
} as const;
const anewWithDetail = [...requested.loadsAnew, '/requests/R1'];
const providers = [
  provideState(TIME_FEATURE, combineReducers({ tavro: combineReducers({ timeOff: tavroTimeOffReducer }) })),
  provideEffects(TavroTimeOffBalancesEffects, TavroTimeOffRequestsEffects),
];

it('lets a request be changed again once it holds the last change', async () => {
  const opened = vi.fn();
  const open = (load: () => Promise<unknown>) => load().then(opened);
  TestBed.configureTestingModule({
    providers: [...gatewayForTests().providers, ...providers, { provide: FormDialogs, useValue: { open } }],
  });
  const store = TestBed.inject<Store>(Store);
  const answer = (method: string) =>
    TestBed.inject(HttpTestingController)
      .match((request) => request.method === method && request.url.endsWith('/requests/R1'))
      .forEach((request) => request.flush({ returnStatus: 0, responses: { id: 'R1', ...body } }));
  const isOpen = async () => {
    TestBed.tick();
    await new Promise((resolve) => setTimeout(resolve));
    return opened.mock.calls.length > 0;
  };
  store.dispatch(LoadTavroTimeOffRequest({ payload: { id: 'R1' } }));
  answer('GET');
  store.dispatch(SubmitTavroTimeOffRequest({ payload: { id: 'R1', body } }));
  TestBed.inject(TavroTimeOffForm).open({ requestId: 'R1' });
  expect(await isOpen()).toBe(false);
  answer('PUT');
  expect(await isOpen()).toBe(false);
  answer('GET');
  // the form's own scripts come now
  await vi.waitFor(async () => expect(await isOpen()).toBe(true));
});

testChanges(providers, {
  'time off is asked for': {
    ...requested,
    begin: SubmitTavroTimeOffRequest({ payload: { body } }),
    sends: '/time-off/requests',
  },
  'a request is changed': {
    ...requested,
    begin: SubmitTavroTimeOffRequest({ payload: { id: 'R1', body } }),
    sends: '/requests/R1',
    loadsAnew: anewWithDetail,
  },
  'a request is taken back': {
    ...requested,
    begin: CancelTavroTimeOffRequest({ payload: 'R1' }),
    sends: '/requests/R1',
    loadsAnew: anewWithDetail,
  },
});
