/*
 * Checks time off at three depths: plain functions for hours, dates and warnings; selectors over a
 * state made by running actions through the reducer; and effects with a real store and a fake
 * server. The selector tests need no TestBed, since they put the reduced state under time.core by
 * hand. The effect tests set the state by dispatching success or failure actions first, so their
 * order matters.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { testChanges } from '../../../core/changes/changes.fixtures';
import { InboxPageItemActionComplete } from '../../../core/changes/inbox-item.actions';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { ShownTexts } from '../../../core/text/shown-texts';
import { TIME_FEATURE } from '../../shared/time.state';
import { balanceKey, hoursWarning } from './core-request-form';
import { CoreTimeOffHubEffects, CoreTimeOffRequestsEffects } from './core-time-off.effects';
import {
  CorePtoPlan,
  CorePtoPlanType,
  CorePtoRequest,
  NewCorePtoRequest,
  localMidnight,
  scheduledHours,
  yearOf,
} from './core-time-off.model';
import {
  CreateCorePtoRequest,
  LoadAccrualsPageSuccess,
  LoadCorePtoPendingCountSuccess,
  LoadCorePtoPlans,
  LoadCorePtoPlansSuccess,
  LoadCorePtoRequests,
  LoadCorePtoRequestsSuccess,
  LoadCorePtoSummaryFail,
  SelectCorePtoPlan,
  coreRequestsOf,
  coreTimeReducer,
  getCoreTimeOffAccrualsGroupedByYear,
  selectCorePtoPlan,
  selectRequestablePlans,
  selectVisibleCorePlans,
} from './core-time-off.state';
import { PlanFilter } from './plan-filter.service';

const day = (text: string) => text as CalendarDay;
/**
 * Without changes this is a visible plan in hours with 40 available, 8 hours a day and weekends
 * left out. Each test names only what differs.
 */
const plan = (rest: Partial<CorePtoPlan> = {}): CorePtoPlan => ({
  planCode: 'VAC',
  planName: 'Vacation',
  companyId: 'C1',
  companyName: 'Northlake Foods Inc.',
  type: CorePtoPlanType.Hours,
  earned: 40,
  taken: 0,
  available: 40,
  isUnlimitedPto: false,
  userCanView: true,
  includeWeekends: false,
  dailyHours: 8,
  ...rest,
});

// Friday to Monday is two working days, 2 * 8 = 16, or four days with weekends, 4 * 8 = 32. A
// Saturday and Sunday alone book nothing, and neither does a missing end. The last case is three
// days of 8.4 hours, which toBe matches only because the product is rounded.
it('books the working days of the plan', () => {
  const [friday, monday] = [day('2024-05-03'), day('2024-05-06')];
  expect(scheduledHours(friday, monday, plan())).toBe(16);
  expect(scheduledHours(friday, monday, plan({ includeWeekends: true }))).toBe(32);
  expect(scheduledHours(day('2024-05-04'), day('2024-05-05'), plan())).toBe(0);
  expect(scheduledHours(friday, null, plan())).toBe(0);
  expect(scheduledHours(day('2024-05-01'), friday, plan({ dailyHours: 8.4 }))).toBe(25.2);
});

// The day is read back with local getters, so the test holds in any time zone. The pay date is
// midnight in UTC, which west of Greenwich is still 31 December 2023; the year must come from the
// written day.
it('sends the midnight of the chosen day, wherever the user is', () => {
  const sent = new Date(localMidnight(day('2024-05-06')));
  expect([sent.getDate(), sent.getHours()]).toEqual([6, 0]);
  expect(yearOf({ payDate: '2024-01-01T00:00:00Z' })).toBe(2024);
});

// The balance goes before the schedule: 20 hours of 16 scheduled with 10 available warn of the
// balance, not of the excess. An unlimited or hidden balance gives no such warning, and with 0
// hours scheduled there is nothing to compare with.
describe('the warning beside the hours', () => {
  it.each`
    hours | scheduled | rest                                       | warning
    ${16} | ${16}     | ${{}}                                      | ${null}
    ${20} | ${16}     | ${{}}                                      | ${'pellix.HoursExceedSchedHoursMsg'}
    ${8}  | ${16}     | ${{}}                                      | ${'pellix.HoursAreLessThanSchedHrsMsg'}
    ${8}  | ${0}      | ${{}}                                      | ${null}
    ${20} | ${16}     | ${{ available: 10 }}                       | ${'mobile.core.pto.warning.negativeBalance'}
    ${16} | ${16}     | ${{ available: 10, isUnlimitedPto: true }} | ${null}
    ${16} | ${16}     | ${{ available: 10, userCanView: false }}   | ${null}
  `('$hours of $scheduled with $rest: $warning', ({ hours, scheduled, rest, warning }) => {
    // Rows with an empty rest keep the 40 available hours of plan(), so the balance can't be the
    // reason for their warning.
    expect(hoursWarning(hours, scheduled, plan(rest))).toBe(warning);
  });
});

it('tells the balance only where there is one to see', () => {
  expect(balanceKey(plan({ available: 1 }))).toBe('mobile.time.hourAvailableWithValue');
  expect(balanceKey(plan({ type: CorePtoPlanType.Currency, available: 2 }))).toBe(
    'mobile.time.dollarsAvailableWithValue',
  );
  // isUnlimitedPto stays false in this plan, so the code alone decides here.
  expect(balanceKey(plan({ planCode: 'UNLIM' }))).toBeNull();
  expect(balanceKey(plan({ userCanView: false }))).toBeNull();
});

// The hidden plan is the one selected, yet the selector gives the visible one, so a selection
// can't bring a hidden balance to light. The list for new requests still has both.
it('shows no balance that the user may not see, and lets its plan be asked for', () => {
  const [hidden, seen] = [plan({ userCanView: false }), plan({ planCode: 'SICK' })];
  const payload = { planCode: hidden.planCode, companyId: hidden.companyId };
  const actions = [
    LoadCorePtoPlans(),
    LoadCorePtoPlansSuccess({ payload: [hidden, seen] }),
    SelectCorePtoPlan({ payload }),
  ];
  const state = { time: { core: actions.reduce(coreTimeReducer, undefined) } };
  expect([selectCorePtoPlan(state), selectVisibleCorePlans(state).value]).toEqual([seen, [seen]]);
  expect(selectRequestablePlans(state)).toEqual([hidden, seen]);
});

// An accrual carries no company, so the three entries are equal in every field and can't be told
// apart. All must stay, both the two within page 1 and the one that page 2 adds; dropping
// duplicates by content would lose booked hours.
it('shows what two companies have booked on one day into plans of the same code', () => {
  const accrual = { payDate: '2024-03-15', planCode: 'VAC', planName: 'Vacation', hours: 5 };
  const pages = [[accrual, accrual], [accrual]].map((items, at) =>
    LoadAccrualsPageSuccess({ payload: { pageNumber: at + 1, pageSize: 2, items } }),
  );
  const [year] = getCoreTimeOffAccrualsGroupedByYear()({ time: { core: pages.reduce(coreTimeReducer, undefined) } });
  expect([year?.year, year?.items.length]).toEqual([2024, 3]);
});

// The empty answer for SICK comes last and must leave the unfiltered list alone. That list is
// filled with planCode null and read without an argument, so both have to mean the same list.
it('shows the hub all requests while the list is filtered by a plan without any', () => {
  const answered = (planCode: string | null, requests: readonly CorePtoRequest[]) => {
    const payload = { page: 1, planCode };
    return [
      LoadCorePtoRequests({ payload }),
      LoadCorePtoRequestsSuccess({ payload: { ...payload, requests, hasMore: false } }),
    ];
  };
  const actions = [...answered(null, [{ planName: 'Vacation' } as CorePtoRequest]), ...answered('SICK', [])];
  const state = { time: { core: actions.reduce(coreTimeReducer, undefined) } };
  expect([coreRequestsOf()(state).ids.length, coreRequestsOf('SICK')(state).ids.length]).toEqual([1, 0]);
});

it('counts anew what waits when something was taken back in the inbox', () => {
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideState(TIME_FEATURE, { core: coreTimeReducer }),
      provideEffects(CoreTimeOffHubEffects),
    ],
  });
  const store = TestBed.inject<Store>(Store);
  // match() also takes the requests it finds off the open ones, so each call counts only those
  // sent since the call before.
  const asked = () => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/pto/zq/summary')).length;
  const takeBack = () => {
    const payload = { selfHref: '/inbox/items/1', currentInboxStatus: null, shouldStayOnPage: false };
    store.dispatch(InboxPageItemActionComplete({ payload }));
    return asked();
  };
  // With nothing pending the inbox action is filtered out and no summary is asked for. With a
  // count of 1 the same action leads to exactly one call.
  store.dispatch(LoadCorePtoPendingCountSuccess({ payload: 0 }));
  expect(takeBack()).toBe(0);
  store.dispatch(LoadCorePtoPendingCountSuccess({ payload: 1 }));
  expect(takeBack()).toBe(1);
});

// The failed summary leaves the store without plans when the filter is opened. ask() is therefore
// not awaited until the plans have been dispatched; awaiting it at once would hold the test before
// the answer it waits for.
it('offers all plans at the first tap, though they were missing until then', async () => {
  const alerts = { choose: vi.fn().mockResolvedValue(undefined) };
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideState(TIME_FEATURE, { core: coreTimeReducer }),
      { provide: AlertsService, useValue: alerts },
      { provide: ShownTexts, useValue: { translate: String } },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  store.dispatch(LoadCorePtoSummaryFail({ payload: 'no answer' }));
  const asked = TestBed.inject(PlanFilter).ask(null);
  // another company uses its code for a plan of another name
  const payload = [plan(), plan({ companyId: 'C2', planName: 'Annual leave' })];
  store.dispatch(LoadCorePtoPlansSuccess({ payload }));
  await asked;
  // Two plans share the code VAC, so they make one option that carries both names. The option
  // before it isn't examined.
  const options = [expect.anything(), expect.objectContaining({ value: 'VAC', label: 'Vacation, Annual leave' })];
  expect(alerts.choose).toHaveBeenCalledWith(expect.anything(), options, expect.anything());
});

const request = { hoursRequested: 8, planCode: 'VAC' } as NewCorePtoRequest;
// Both effect classes are needed: the request itself and the list are sent by the one, the summary
// by the other. The limit of 30 in the address is the default page size of the test's environment.
testChanges(
  [
    provideState(TIME_FEATURE, { core: coreTimeReducer }),
    provideEffects(CoreTimeOffHubEffects, CoreTimeOffRequestsEffects),
  ],
  {
    'time off is asked for': {
      begin: CreateCorePtoRequest({ request }),
      sends: '/pto/zq/requests',
      loadsAnew: ['/pto/zq/summary', '/pto/zq/requests?page=1&limit=30'],
    },
  },
);
