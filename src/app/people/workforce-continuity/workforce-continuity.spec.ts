/*
 * Runs the store, effects and services of the check-in against HttpTestingController, with
 * fixtures that control the flags and the session. The first block follows the form ids through
 * loading, ageing, refusal and closing. The tests after it cover the manager and the number to
 * call, the texts of the reply, answers refused by the server, and the way from questions to a
 * submission. Tests of the effects provide provideWorkforceContinuity themselves, because the
 * reducer and effects must be there before the first dispatch.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { FormBuilder } from '@angular/forms';
import { Store } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { employeeDataForTests, employeeSummary, gatewayProfile } from '../../core/employee-data/employee-data.fixtures';
import { myselfActions } from '../../core/employee-data/myself/myself.actions';
import { Employee } from '../../core/employee-data/people/employee.model';
import { toEmployee, toProfile } from '../../core/employee-data/people/employee.normalizer';
import { answerRepeatedly } from '../../core/http/gateway.fixtures';
import { AppNavigationReady } from '../../core/app-state/app.actions';
import { pageShown } from '../../core/navigation/navigation.fixtures';
import { getDefaultManager, mainPhoneNumber } from './employee-manager.service';
import { AppLoadingService } from '../../core/overlays/app-loading.service';
import { EmployeeStatusFormService } from './employee-status-form.service';
import { EmployeeStatusFormMapper } from './employee-status-form-mapper';
import { thanksTexts } from './thanks-texts';
import { ChoiceType, ReplyType } from './workforce-continuity.model';
import { CHECK_IN_PAGE, CHECK_IN_THANKS_PAGE } from './workforce-continuity.pages';
import { provideWorkforceContinuity } from './workforce-continuity.providers';
import { selectFormIdsState, selectManagerInfoState, workforceContinuityActions } from './workforce-continuity.state';

describe('the forms that wait for an answer', () => {
  // The part before the bar is the number that the addresses carry, so this employee is asked for
  // at /7/forms.
  const employeeId = '7|C1';
  let peers: ReturnType<typeof employeeDataForTests>;

  beforeEach(() => {
    // Freezes Date.now() as well, which the reducer stamps on an entry and the effect compares, so
    // the age of an entry is exact to the millisecond.
    vi.useFakeTimers();
    peers = employeeDataForTests();
    peers.flags.on.next(['CORE_WORKFORCE_CONTINUITY']);
    TestBed.configureTestingModule({ providers: [...peers.providers, provideWorkforceContinuity()] });
  });
  afterEach(() => void vi.useRealTimers());

  // match() also takes the requests off the open list, so each call returns only what was sent
  // since the last one.
  const sent = () => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/7/forms'));
  // Dispatches what the effect for the home page would, without a navigation.
  const visitHome = () => {
    TestBed.inject(Store).dispatch(workforceContinuityActions.loadFormIdsIfStale({ employeeId }));
    return sent();
  };

  it('are asked for again after five seconds', () => {
    for (const request of visitHome()) request.flush({ forms: ['F1'] });
    expect(TestBed.inject(Store).selectSignal(selectFormIdsState({ employeeId }))()?.forms).toEqual(['F1']);
    vi.advanceTimersByTime(5_000);
    // At exactly 5000 ms the age isn't yet greater than FRESH; one millisecond later it is.
    expect(visitHome()).toHaveLength(0);
    vi.advanceTimersByTime(1);
    expect(visitHome()).toHaveLength(1);
  });

  // A 403 is stored with loadedOn and holds back every later visit, hence 0. A 500 is stored
  // without it, hence 1.
  it.each([
    [403, 0],
    [500, 1],
  ])('after a %i are asked for %i times more', (status, times) => {
    const fail = (request: ReturnType<typeof sent>[number]) => request.flush(null, { status, statusText: 'No' });
    visitHome().forEach(fail);
    answerRepeatedly(sent, fail);
    // Far beyond the five seconds, so a visit that sends nothing is held back by the kept refusal
    // and not by the age of the entry.
    vi.advanceTimersByTime(60_000);
    expect(visitHome()).toHaveLength(times);
  });

  // The id '7' names no company, so its answer is read as the list of what is still open. F1 isn't
  // in it and leaves the entry of 7|C1; F3 isn't added there, because existing entries are only
  // cut down.
  it('are gone at once when an answer has closed them', () => {
    for (const request of visitHome()) request.flush({ forms: ['F1', 'F2'] });
    TestBed.inject(Store).dispatch(workforceContinuityActions.loadFormIds({ employeeId: '7' }));
    for (const request of sent()) request.flush({ forms: ['F2', 'F3'] });
    expect(TestBed.inject(Store).selectSignal(selectFormIdsState({ employeeId }))()?.forms).toEqual(['F2']);
  });

  // With the flag off, whileAllowed fails before the request is subscribed to, so nothing reaches
  // the server.
  it('aren’t asked for without the right', () => {
    peers.flags.on.next([]);
    expect(visitHome()).toHaveLength(0);
  });
});

test.each([CHECK_IN_PAGE, CHECK_IN_THANKS_PAGE])(
  'the manager is loaded on the %s, and not again by a sign-out',
  async (page) => {
    const peers = employeeDataForTests();
    peers.flags.on.next(['CORE_WORKFORCE_CONTINUITY']);
    TestBed.configureTestingModule({ providers: [...peers.providers, provideWorkforceContinuity()] });
    const store = TestBed.inject<Store>(Store);
    const employee = toEmployee(gatewayProfile(), 'C1', null);
    // The effect starts from the employee's own id, so the employee has to be in the store before
    // the page is shown.
    store.dispatch(myselfActions.loadSuccess({ payload: { employee, profile: toProfile(gatewayProfile()) } }));
    store.dispatch(AppNavigationReady());
    store.dispatch(pageShown(page));
    // Waits for one timer turn, which lets the work put off by asapScheduler run before the
    // requests are collected. This needs real timers.
    const asked = async (path: string) => {
      await new Promise((resolve) => setTimeout(resolve));
      return TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith(path));
    };
    for (const request of await asked('/7/managers')) request.flush({ items: [employeeSummary('1')] });
    for (const request of await asked('/1/profile')) request.flush(gatewayProfile({ eeid: '1' }));
    const entry = store.selectSignal(selectManagerInfoState({ employeeId: '7|C1' }));
    expect(entry()?.manager?.employee.id).toBe('1|C1');

    // The store is emptied before the sign-out is told, with no wait in between. That is the order
    // the effect has to bear: an entry that vanishes this way is no reason to ask for the manager
    // again.
    store.dispatch(workforceContinuityActions.clearWorkforceContinuityData());
    peers.session.signedOut.next();
    expect(await asked('/7/managers')).toHaveLength(0);
    expect(entry()).toBeUndefined();
  },
);

// For 7|C1 the first manager with C1 wins, 2|C1 and not 3|C1. Nobody is at C9, so the first of the
// list is taken. An empty list throws.
test('the manager at one’s own company comes first', () => {
  const items = ['1|C2', '2|C1', '3|C1'].map((id) => ({ id }) as Employee);
  expect(getDefaultManager('7|C1', { items }).id).toBe('2|C1');
  expect(getDefaultManager('7|C9', { items }).id).toBe('1|C2');
  expect(() => getDefaultManager('7|C1', { items: [] })).toThrow('No managers found for the given employee.');
});

// The type counts whatever its case, as 'work' and 'Work' show. A private work number gives null
// and doesn't fall back to Home; only without a work number is another one taken, and private ones
// are passed over.
test.each([
  [
    'the work number',
    [
      ['Home', '1'],
      ['work', '2'],
    ],
    '2',
  ],
  [
    'none, when the work number is private',
    [
      ['Home', '1'],
      ['Work', '2', true],
    ],
    null,
  ],
  [
    'another one, when there is none for work',
    [
      ['Home', '1', true],
      ['Mobile', '2'],
    ],
    '2',
  ],
  ['none', [], null],
] as const)('of a manager is offered %s', (_, phones, expected) => {
  const phoneNumbers = phones.map(([type, number, isPrivate]) => ({ type, number, private: !!isPrivate }));
  expect(mainPhoneNumber({ phoneNumbers })).toBe(expected);
});

// toMatchObject compares only the keys named in a row. 'toString' is a name that plain objects
// inherit, so a lookup by type must not mistake it for a known reply. The custom message comes
// back with a capital first letter.
test.each([
  [undefined, { title: 'pellix.Feedback', error: true }],
  [
    { type: ReplyType.GLAD_SAFE },
    { title: 'mobile.common.thankYou', line1Text: 'mobile.people.safety.gladYouAreSafe' },
  ],
  [{ type: ReplyType.CONTACT_SUPERVISOR }, { title: 'mobile.people.safety.contactManager', error: false }],
  [
    { type: ReplyType.GLAD_SAFE, customReplyMessage: 'see you soon' },
    { title: 'mobile.common.thankYou', customReplyText: 'See you soon' },
  ],
  [{ type: 'toString' as ReplyType }, { title: undefined, error: true }],
])('the reply %o is told', (response, expected) => expect(thanksTexts(response)).toMatchObject(expected));

// After a try that got no answer, a 409 may mean that the first try was taken after all. The pages
// decide: none open gives RECEIVED, a question still open leaves it an error.
test.each([
  ['closed, the answers count', { pages: [] }, ReplyType.RECEIVED],
  ['open, they are refused', { pages: [{ text: '', questions: [{ id: 'how', text: '' }] }] }, null],
])('answers are refused after a try without an answer: with the check-in %s', (_, pages, type) => {
  const peers = employeeDataForTests();
  TestBed.configureTestingModule({
    providers: [
      ...peers.providers,
      { provide: AppLoadingService, useValue: { watchObservable: (answer$: unknown) => answer$ } },
    ],
  });
  const profile = toProfile(gatewayProfile());
  TestBed.inject<Store>(Store).dispatch(
    myselfActions.loadSuccess({ payload: { profile, employee: toEmployee(profile, 'C1', null) } }),
  );
  // An error is noted as null, so one list shows both outcomes and also that there was exactly
  // one.
  const replies: (ReplyType | null)[] = [];
  TestBed.inject(EmployeeStatusFormService)
    .answersOf({ matchingChecks: [], answers: [] }, true)
    .send([])
    .subscribe({ next: (reply) => replies.push(reply.type), error: () => replies.push(null) });
  const server = TestBed.inject(HttpTestingController);
  // The refusal is answered first; the pages are then asked for to find out whether the check-in
  // is still open.
  server.expectOne(({ url }) => url.endsWith('/7/answers')).flush(null, { status: 409, statusText: 'Closed' });
  server.expectOne(({ url }) => url.endsWith('/7/pages')).flush(pages);
  expect(replies).toEqual([type]);
});

// 'since' has a value but depends on ILL, and 'how' is SAFE, so it is left out. The question with
// an unknown choice type is left out too and doesn't keep the form from being valid.
test('only what was asked is sent', () => {
  const question = { choiceType: ChoiceType.SINGLE, text: '' };
  const form = EmployeeStatusFormMapper.buildForm(
    {
      pages: [
        {
          text: '',
          questions: [
            { ...question, id: 'how' },
            { ...question, id: 'since', askedAfter: { questionId: 'how', answers: ['ILL'] } },
            { ...question, id: 'needs', choiceType: ChoiceType.MULTI, optional: true },
            { ...question, id: 'of a later version', choiceType: 'SCALE' as ChoiceType },
          ],
        },
      ],
      matchingChecks: [{ checkId: 'C' }],
    },
    new FormBuilder(),
  );
  const { formGroup } = form.formData[0];
  // 'how' is required and still empty.
  expect(formGroup.valid).toBe(false);
  formGroup.patchValue({ how: 'SAFE', since: '2024-03-01', needs: ['WATER', 'POWER'] });
  expect(formGroup.valid).toBe(true);
  // A single choice is sent as a list as well, so 'SAFE' becomes ['SAFE'].
  expect(EmployeeStatusFormMapper.buildSubmission(form.matchingChecks, form)).toEqual({
    matchingChecks: [{ checkId: 'C' }],
    answers: [
      { questionId: 'how', answers: ['SAFE'] },
      { questionId: 'needs', answers: ['WATER', 'POWER'] },
    ],
  });
});
