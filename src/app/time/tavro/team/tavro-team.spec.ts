/*
 * Tests the team time-off area from small functions up to whole flows. The first groups check pure
 * functions for amounts, balances, initials and the vanishing search field. The flows after them
 * run the real reducer and effects against a fake HTTP backend: they dispatch an action, answer
 * the requests it caused and look at state, navigation or new requests. At the end, approving and
 * denying go through the common checks for changes.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Store, combineReducers, provideState } from '@ngrx/store';
import { of } from 'rxjs';
import { describe, expect, it, vi } from 'vitest';
import { AppNavigationReady } from '../../../core/app-state';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { pageShown } from '../../../core/navigation/navigation.fixtures';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { ModalController } from '../../../core/overlays/modal-controller';
import { TIME_FEATURE } from '../../shared/time.state';
import { TavroRequestStatus } from '../off/tavro-time-off.model';
import { balanceAfterApproval } from './tavro-team-detail.page';
import { getInitials, teamAmountKey } from './tavro-team-list-item';
import { TavroTeamTimeOffEffects } from './tavro-team.effects';
import {
  ApproveTimeOffRequests,
  DenyTimeOffRequests,
  LoadTeamRequests,
  TavroTeamBalance,
  TavroTeamRequest,
  selectIsDeciding,
  teamTimeOffReducer,
  withBalance,
} from './tavro-team.state';
import { VanishingToolbar, afterScroll } from './vanishing-toolbar';
import { testChanges } from '../../../core/changes/changes.fixtures';
import { InboxPageItemActionComplete, inboxMayHaveChanged } from '../../../core/changes/inbox-item.actions';
import { ShownTexts } from '../../../core/text/shown-texts';
import { TextFiles } from '../../../core/text/text-files';
import { tavroTeamSmartLabel } from './tavro-team-smart-label';

/**
 * The numbers below rest on these 18 hours. The type id is the number 1, while a balance has its
 * pay code as the text '1'; the two still have to be matched.
 */
const request: TavroTeamRequest = {
  requestId: 'R1',
  empId: 'T1',
  eeId: '1',
  employeeInfo: { employeeName: 'Amara Boateng' },
  requestType: { id: 1, description: 'Vacation' },
  totalHours: 18,
  fromDate: '05/06/2024',
  toDate: '05/08/2024',
  requestStatus: 'Pending',
  requestStatusCode: TavroRequestStatus.PENDING,
};
/**
 * The overrides are spread last, so a test can replace the employee or the pay code and keep the
 * 40 hours available.
 */
const balance = (hoursInWorkDay: number, rest: Partial<TavroTeamBalance> = {}): TavroTeamBalance => ({
  empId: 'T1',
  payCodeId: '1',
  description: 'Vacation',
  availableBalance: 40,
  ptoBalancePreference: { displayInDays: true, hoursInWorkDay },
  ...rest,
});

describe('a team member’s request', () => {
  it('counts in days only where its own balance does', () => {
    // 18 hours at 8 a day make 2.25 days. The balance of T2 comes first in the list and must be
    // passed over.
    expect(withBalance(request, [balance(8, { empId: 'T2' }), balance(8)]).totalDays).toBe(2.25);
    // A working day of 0 hours can't be divided by, so no days are given.
    expect(withBalance(request, [balance(0)])).not.toHaveProperty('totalDays');
    // Without a request type there is no pay code to look for, and so no balance.
    expect(withBalance({ ...request, requestType: undefined }, [balance(8)])).not.toHaveProperty('balance');
  });
  it('tells what would be left', () => {
    // 40 hours less 18 leave 22, which are 2.75 days of 8 hours. The balance with pay code 2
    // doesn't belong to the request and is left out.
    expect(balanceAfterApproval(request, [balance(8), balance(8, { payCodeId: '2' })])).toEqual([
      { description: 'Vacation', quantity: 2.75, isInDays: true },
    ]);
    // whoever approves a cancellation gives time back
    const cancellation = { ...request, requestStatusCode: TavroRequestStatus.CANCEL_PENDING };
    expect(balanceAfterApproval(cancellation, [balance(8)])).toEqual([]);
  });
  it('has the singular up to one', () => {
    // The flag chooses between days and hours, the amount between singular and plural: 0.5 and 1
    // take the singular, 2.25 the plural.
    expect([teamAmountKey(0.5, true), teamAmountKey(1, false), teamAmountKey(2.25, true)]).toEqual([
      'mobile.time.dayWithValue',
      'mobile.time.hourWithValue',
      'mobile.time.daysWithValue',
    ]);
  });
  // First and last word count and the ones between don't. A single word is both first and last,
  // which gives its letter twice.
  it('has initials', () => expect([getInitials('ana de Souza'), getInitials('Cher')]).toEqual(['AS', 'CC']));
});

describe('the search above the list', () => {
  const at = (isVisible: boolean, lastScrollPosition: number): VanishingToolbar => ({ isVisible, lastScrollPosition });
  // From the top, the field vanishes beyond 56, and not at all while it may not vanish. Once
  // hidden it stays so on the way down, and also when the position hasn't changed, as from 300 to
  // 300. A single step up to 299 brings it back, and so does being close to the top.
  it.each`
    before                                           | scrollTop | mayVanish | isVisible
    ${at(true, 0)}                                   | ${57}     | ${true}   | ${false}
    ${at(true, 0)}                                   | ${56}     | ${true}   | ${true}
    ${at(true, 0)}                                   | ${300}    | ${false}  | ${true}
    ${at(false, 9)}                                  | ${300}    | ${true}   | ${false}
    ${at(false, 9)}                                  | ${9}      | ${true}   | ${true}
    ${{ isVisible: false, lastScrollPosition: 300 }} | ${299}    | ${true}   | ${true}
    ${{ isVisible: false, lastScrollPosition: 300 }} | ${300}    | ${true}   | ${false}
  `('from $before to $scrollTop', ({ before, scrollTop, mayVanish, isVisible }) => {
    // The new position is recorded in every case, also when the visibility stays the same, since
    // the next comparison starts from it.
    expect(afterScroll(before, scrollTop, mayVanish)).toEqual(at(isVisible, scrollTop));
  });
});

/**
 * Shared by the tests in this file and not reset between them. The counts in the next test start
 * at zero because nothing before it navigates back.
 */
const back = vi.fn();
/**
 * The reducer is nested as the selectors expect it, under tavro within the time feature. The stub
 * for navigation has just the one method that a decision may call.
 */
const teamTimeOff = [
  provideState(TIME_FEATURE, combineReducers({ tavro: combineReducers({ teamTimeOff: teamTimeOffReducer }) })),
  provideEffects(TavroTeamTimeOffEffects),
  { provide: FeatureFlagsService, useValue: { hasAny: () => of(true) } },
  { provide: NavigationService, useValue: { back } },
  { provide: ModalController, useValue: {} },
];

it('leaves only the page of the request that was decided', () => {
  TestBed.configureTestingModule({
    providers: [...gatewayForTests().providers, provideState(navigationFeature), ...teamTimeOff],
  });
  const store = TestBed.inject<Store>(Store);
  const isDeciding = store.selectSignal(selectIsDeciding);
  // Answers the open requests whose address ends with this part, wrapped in the envelope the
  // gateway reads. Matching also takes them off the queue, so a later call finds just the newer
  // ones.
  const answer = (part: string, body: unknown) =>
    TestBed.inject(HttpTestingController)
      .match(({ url }) => url.endsWith(part))
      .forEach((sent) => sent.flush({ responses: body }));
  const approve = () => store.dispatch(ApproveTimeOffRequests({ payload: { requestIds: ['R1'], comment: '' } }));
  store.dispatch(AppNavigationReady());

  store.dispatch(pageShown('TeamTimeOffDetailPage', { id: 'R1' }));
  approve();
  // The user goes on to another request before the answer for R1 is there. The decision stays
  // under way, but its success must not close the page of R2.
  store.dispatch(pageShown('TeamTimeOffDetailPage', { id: 'R2' }));
  expect(isDeciding()).toBe(true);
  answer('/approve', {});
  expect([isDeciding(), back.mock.calls.length]).toEqual([false, 0]);

  // the address may name the row
  store.dispatch(pageShown('TeamTimeOffDetailPage', { id: 'row-1' }));
  // The store now holds R1 under the owner "row-1". Through that pair the decision on R1 is
  // recognised as the one on the page shown.
  answer('/row-1', request);
  approve();
  answer('/approve', {});
  expect(back).toHaveBeenCalledOnce();

  // whoever has tapped on isn't called back
  approve();
  // The navigation isn't awaited, so it is still under way when the answer comes. Its outcome
  // doesn't matter here, hence the catch.
  void TestBed.inject(Router)
    .navigateByUrl('/pay')
    .catch(() => null);
  answer('/approve', {});
  // The decision is finished, but the count stays at the one call from before.
  expect([isDeciding(), back.mock.calls.length]).toEqual([false, 1]);
});

it('follows what was decided in the inbox', () => {
  TestBed.configureTestingModule({
    providers: [...gatewayForTests().providers, provideState(navigationFeature), ...teamTimeOff],
  });
  const store = TestBed.inject<Store>(Store);
  // Covers the list and the counts alike. Each call removes what it found, so it tells what was
  // asked since the last one.
  const asked = () => TestBed.inject(HttpTestingController).match(({ url }) => url.includes('/team-timeoff/requests'));
  const decide = (selfHref: string | null) =>
    store.dispatch(
      InboxPageItemActionComplete({ payload: { selfHref, currentInboxStatus: null, shouldStayOnPage: false } }),
    );
  store.dispatch(LoadTeamRequests({ payload: { page: 1 } }));
  // The list has to be loaded first, because the effect ignores the inbox as long as there is
  // nothing to refresh.
  asked()[0].flush({ responses: [] });
  // a decision on the team's own page has asked already
  decide(null);
  expect(asked()).toHaveLength(0);
  decide('/api/v1/inbox/items/unified-inbox/1');
  // These are the counts and the list. No single request has been opened, so there is no third.
  expect(asked()).toHaveLength(2);
});

it('counts anew what waits when something was decided', () => {
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideEffects(),
      { provide: TextFiles, useValue: { open: () => of(null) } },
      { provide: ShownTexts, useValue: { translate: (_: string, { count }: { count: number }) => `${count} wait` } },
    ],
  });
  const labels: (string | null)[] = [];
  tavroTeamSmartLabel(TestBed.inject(Injector)).subscribe((label) => labels.push(label));
  // Answers the count that is open and then reports a change in the inbox, which makes the label
  // ask again. The next call thus finds a new request.
  const answer = (responses: object | null) => {
    TestBed.inject(HttpTestingController)
      .match(({ url }) => url.endsWith('/requests/counts'))
      .forEach((sent) => sent.flush({ responses }));
    TestBed.inject<Store>(Store).dispatch(inboxMayHaveChanged());
  };
  answer({ new: 16, modifiedPending: 0, cancelPending: 0 });
  answer(null);
  answer({ new: 14, modifiedPending: 0, cancelPending: 0 });
  // The null answer counts as 0, for which there is no label. That 14 still arrives after it shows
  // that a failed count doesn't end the stream.
  expect(labels).toEqual(['16 wait', null, '14 wait']);
});

const decision = { requestIds: ['R1'], comment: '' };
/**
 * The list loaded beforehand has a type, so the reload must ask for that type again, from page 1.
 * This checks that the type survives being stored as the owner and taken apart. The cast is there
 * because the plain text isn't accepted as a member of the enum.
 */
const decided = {
  before: [LoadTeamRequests({ payload: { page: 1, type: 'PENDING' as never } })],
  answer: { responses: {} },
  refusal: { returnStatus: 'ERROR', responses: {} },
  needsAnswer: true,
  loadsAnew: ['/requests/counts', '/requests?type=PENDING&page=1&limit=30'],
  isInInbox: true,
} as const;
// Both decisions must behave alike, so they share their expectations and differ in the action that
// begins them and the address it is sent to.
testChanges(teamTimeOff, {
  'a request is approved': { ...decided, begin: ApproveTimeOffRequests({ payload: decision }), sends: '/approve' },
  'a request is denied': { ...decided, begin: DenyTimeOffRequests({ payload: decision }), sends: '/deny' },
});
