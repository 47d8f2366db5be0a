/*
 * Tests loading, rights, reloads and editing of job and pay through the real store and effects,
 * with the gateway's answers given by hand. Each test sets flags, dispatches an action or calls a
 * service, answers the requests that this caused and then reads the state. The helpers sent and
 * open rest on the testing controller, which hands out each request once, so the order of the
 * calls within a test matters.
 */
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { FormDialogs } from '../../../core/overlays/form-dialogs.service';
import { Store, provideState } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { inboxMayHaveChanged } from '../../../core/changes/inbox-item.actions';
import { LoadPendingWorkflowItemsCountSuccess } from '../../../core/changes/pending-workflow.actions';
import { pendingWorkflowFeature } from '../../../core/changes/pending-workflow.state';
import { employeeDataForTests, gatewayProfile } from '../../../core/employee-data/employee-data.fixtures';
import { myselfActions } from '../../../core/employee-data/myself/myself.actions';
import {
  LoadEmploymentInfo,
  personPageActions,
  reinitializePeople,
} from '../../../core/employee-data/people/employee.actions';
import { toEmployee, toProfile } from '../../../core/employee-data/people/employee.normalizer';
import { answerRepeatedly } from '../../../core/http/gateway.fixtures';
import { PeopleConstants } from '../../people-constants';
import { getJobInfoByEmployeeId, getSalaryInfoByEmployeeId } from '../../people.state';
import { provideEmployment } from '../employment.providers';
import { ApiLoadEmploymentInfo, EditJob, EditJobAndSalary, EditSalary, LoadJobGroups } from './employment.actions';
import { getJobGroupsByCountryCode, getOrgLevelsState } from './employment.state';
import { JobDataService } from './job-data.service';
import { JobSalaryActionsService } from './job-salary-actions.service';
import { PendingRequestsCounterService } from './pending-requests-counter.service';

const OWN = 'CORE_MYSELF_SALARY_INFO_VIEW';
const PAY = 'CORE_TEAM_SALARY_VIEW';
const JOB = 'CORE_TEAM_EMPLOYEE_JOB_AND_ORG_VIEW';
const EDIT = 'CORE_TEAM_EMPLOYEE_JOB_AND_SALARY_EDIT';
/**
 * Holds both parts, because an entry without job or salary counts as missing and would be fetched
 * at each visit.
 */
const answer = { jobInfo: { usePayScales: false }, salaryInfo: { currencyCode: 'USD' } };
const failure = { status: 500, statusText: 'Down' };

describe('jobs and pay', () => {
  const peers = employeeDataForTests();
  let store: Store;
  // Matching takes the requests off the controller's list, so a second call returns just those
  // sent since.
  const sent = (path: string) =>
    TestBed.inject(HttpTestingController).match(({ urlWithParams }) => urlWithParams.includes(path));
  const job = (employeeId: string) => store.selectSignal(getJobInfoByEmployeeId({ employeeId }))();
  // Plays a visit to the person's page and returns the requests that it caused; an empty array
  // means that the store was good enough or the rights were missing.
  const open = (id: string): TestRequest[] => {
    store.dispatch(LoadEmploymentInfo({ payload: { id } }));
    return sent('/employment?');
  };

  beforeEach(() => {
    // Date isn't in the list, so it stays real while the timers stand still until a test moves
    // them.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
    // per-employee flags are the same list here, for whomever they are asked
    Object.assign(peers.flags, { hasAnyForEmployee: (flags: string[]) => peers.flags.hasAny(flags) });
    TestBed.configureTestingModule({
      providers: [
        ...peers.providers,
        { provide: FormDialogs, useValue: {} },
        provideState(pendingWorkflowFeature),
        provideEmployment(),
      ],
    });
    store = TestBed.inject(Store);
    const profile = toProfile(gatewayProfile());
    // Makes the signed-in user known, whose complete id is '7|C1'; the tests use it to show that
    // "myself" ends up under that key.
    store.dispatch(myselfActions.loadSuccess({ payload: { profile, employee: toEmployee(profile, 'C1', null) } }));
  });
  afterEach(() => void vi.useRealTimers());

  // The flag OWN opens one's own data but not that of '8|C1', while one team flag for job or
  // editing is enough there.
  test.each([
    ['myself', [OWN], true],
    ['myself', [PAY], true],
    ['myself', [], false],
    ['8|C1', [OWN], false],
    ['8|C1', [JOB], true],
    ['8|C1', [EDIT], true],
  ])('of %s with %j are fetched: %s', (id, flags, isFetched) => {
    peers.flags.on.next(flags);
    expect(open(id)).toHaveLength(isFetched ? 1 : 0);
  });

  test('are kept under the complete id, asked for once, and again after a failure', () => {
    peers.flags.on.next([OWN]);
    // Both ids lead to the entry '7|C1'. The second question finds it loading and adds no request.
    const [first] = [...open('myself'), ...open('7|C1')];
    expect(job('7|C1')?.loading).toBe(true);
    first?.flush(null, failure);
    // Whatever is sent again after the first failure has to fail as well before the entry takes
    // the error.
    answerRepeatedly(
      () => sent('/employment?'),
      (request) => request.flush(null, failure),
    );
    expect(job('7|C1')).toMatchObject({ loading: false, error: { status: 500 } });
    // The failed entry has no jobInfo and its day is null, so this visit asks again.
    open('myself')[0]?.flush(answer);
    expect(job('7|C1')).toMatchObject({ loading: false, error: null, jobInfo: { usePayScales: false } });
    // Both parts are there, they are of today and nothing waits, so no reason for a request is
    // left.
    expect(open('7|C1')).toHaveLength(0);
    // Takes away the day but not the data, which is why jobInfo can still be read before the new
    // answer.
    store.dispatch(personPageActions.refreshRequested({ payload: { id: '7|C1' } }));
    expect(job('7|C1')?.jobInfo, 'stays on the screen').toBeTruthy();
    open('7|C1')[0]?.flush(answer);
    // a change that waited may have been approved: here, or by somebody else
    store.dispatch(inboxMayHaveChanged());
    // There is no ?. after the index here, so the line throws if the visit sent no request.
    open('7|C1')[0].flush(answer);
    // The entry is of today again by now; the count of 1 alone makes the next visit ask.
    const waiting = { employeeId: '7|C1', jobCode: PeopleConstants.JobPosition, count: 1 };
    store.dispatch(LoadPendingWorkflowItemsCountSuccess({ payload: waiting }));
    open('7|C1')[0].flush(answer);

    // a reload that fails takes nothing away
    store.dispatch(ApiLoadEmploymentInfo({ payload: { id: '7|C1' } }));
    answerRepeatedly(
      () => sent('/employment?'),
      (request) => request.flush(null, failure),
    );
    const salary = store.selectSignal(getSalaryInfoByEmployeeId({ employeeId: '7|C1' }))();
    // The failed reload changed just loading and error, so the currency of the last good answer
    // stands beside the new error.
    expect([salary?.salaryInfo?.currencyCode, !!salary?.error]).toEqual(['USD', true]);
    expect(open('7|C1'), 'the next visit asks again').toHaveLength(1);
    // Resetting the people leads to ResetEmploymentInfo, which empties the whole slice instead of
    // ending single entries.
    store.dispatch(reinitializePeople());
    expect(job('7|C1')).toBeNull();
  });

  test('a list for another country cuts the first off, which leaves neither list nor error', () => {
    store.dispatch(LoadJobGroups({ payload: { countryCode: 'USA' } }));
    store.dispatch(LoadJobGroups({ payload: { countryCode: 'CAN' } }));
    // The requests come in the order in which they were sent, so the first is for 'USA', even
    // though it has been cancelled by now.
    const [usa, canada] = sent('/job-groups/');
    expect(usa?.cancelled).toBe(true);
    canada?.flush({ jobGroups: [{ code: 'OPS' }] });
    const groups = (countryCode: string) => store.selectSignal(getJobGroupsByCountryCode({ countryCode }))();
    // No success or fail action ever comes for 'USA', so its loading mark has to go through what
    // the load for 'CAN' does to the lists.
    expect(groups('USA')).toMatchObject({ value: null, error: null, loading: false });
    expect(groups('CAN')?.value).toEqual([{ code: 'OPS' }]);
  });

  test('a form hears only of its own loads', () => {
    const data = TestBed.inject(JobDataService);
    const errors: unknown[] = [];
    const request = { countryCode: 'USA', coid: 'C1' };
    const fail = () =>
      answerRepeatedly(
        () => sent('/org-levels'),
        (one) => one.flush(null, failure),
      );
    data.load(request);
    fail();
    // Makes sure that the store really holds an old error before the form opens a second time.
    expect(store.selectSignal(getOrgLevelsState)().error).toBeTruthy();
    data.load(request);
    // Subscribed after load, while the entry is loading, so the error of the first round isn't
    // heard.
    data.getOrgLevelsError$().subscribe((error) => errors.push(error));
    expect(errors).toEqual([]);
    // An empty list is a successful end: the entry settles with a value and the error stream stays
    // silent.
    sent('/org-levels')[0]?.flush({ orgLevels: [] });
    expect(errors).toEqual([]);
    data.load(request);
    fail();
    // The third load fails while the same subscription is still open, and it hears that error
    // once.
    expect(errors).toHaveLength(1);
  });

  // Without pay scales the section's own right decides, and the form for that section opens even
  // if the user may edit both. With pay scales only the combined form is left, which needs EDIT,
  // JOB and PAY together: EDIT and JOB alone give null.
  test.each([
    ['job', [EDIT, JOB], false, EditJob],
    ['job', [EDIT, JOB, PAY], false, EditJob],
    ['salary', [EDIT, JOB, PAY], false, EditSalary],
    ['salary', [EDIT, JOB], false, null],
    ['job', [JOB, PAY], false, null],
    ['job', [EDIT, JOB], true, null],
    ['salary', [EDIT, JOB, PAY], true, EditJobAndSalary],
  ] as const)('editing the %s with %j, pay scales: %s', async (section, flags, usePayScales, action) => {
    peers.flags.on.next(flags);
    // The answer has to be in the store first, as getEditAction emits nothing until the job is
    // known.
    open('8|C1')[0]?.flush({ ...answer, jobInfo: { usePayScales } });
    const edit$ = TestBed.inject(JobSalaryActionsService).getEditAction('8|C1', section);
    // Compares the action creator itself, not an action made by it.
    expect(await firstValueFrom(edit$)).toBe(action);
  });

  test('counts of what waits tell a failure from none, and don’t wait for a gateway', () => {
    const counter = TestBed.inject(PendingRequestsCounterService);
    const counts: unknown[] = [];
    const count = () => counter.getPendingTerminationRequestsCount('8|C1').subscribe((one) => counts.push(one));
    count();
    // The id '8|C1' is split for the request: 8 goes into the path and C1 into the coid parameter.
    sent('/8/terminate/job-counts?coid=C1')[0]?.flush(null, failure);
    // The count is 0 here as well, so only the error tells this outcome from a person with nothing
    // waiting.
    expect(counts).toEqual([
      expect.objectContaining({ pendingApprovalsCount: 0, error: expect.anything() as unknown }),
    ]);
    peers.gatewayUrl.next('');
    count();
    // The second result is there as soon as count returns, without any request being answered, and
    // it carries an error but no count.
    expect(counts[1]).toEqual({ error: new Error('Invalid gateway url.') });
  });
});
