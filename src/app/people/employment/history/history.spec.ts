/*
 * Checks the history from its plain functions up to its loading through the store. The tables in
 * the first part need no Angular: they vary one base record and look at the events, details, rows
 * and lengths of service that come out. The last block sets up the employment providers with a
 * fake HTTP backend, dispatches page visits and other actions, and looks at the requests sent and
 * the entry kept. In those tests the order of the steps matters, as each one builds on what the
 * store already holds.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { FormDialogs } from '../../../core/overlays/form-dialogs.service';
import { Store } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { AppNavigationReady } from '../../../core/app-state/app.actions';
import { employeeDataForTests, gatewayProfile } from '../../../core/employee-data/employee-data.fixtures';
import { myselfActions } from '../../../core/employee-data/myself/myself.actions';
import { personPageActions, reinitializePeople } from '../../../core/employee-data/people/employee.actions';
import { toEmployee, toProfile } from '../../../core/employee-data/people/employee.normalizer';
import { answerRepeatedly } from '../../../core/http/gateway.fixtures';
import { pageShown } from '../../../core/navigation/navigation.fixtures';
import { provideEmployment } from '../employment.providers';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { TerminationDecided } from '../job-data/employment.actions';
import { detailRows } from './detail-rows';
import { transformHistoryItemDetails } from './history-details';
import { recordsOfType, toHistoryItems } from './history-items';
import {
  EmploymentHistoryItem,
  EmploymentHistoryItemDetails,
  EmploymentHistoryType as Type,
  HistoryValueChange,
  JobHistoryDetail,
  JobHistoryRecord,
  SalaryHistoryDetail,
} from './job-history.model';
import { getJobHistoryByEmployeeId } from './job-history.state';
import { seniorityOn } from './seniority';
import { timelineRows } from './timeline-rows';

const all = { salary: true, job: true, status: true };
const none = { salary: false, job: false, status: false };
/**
 * Marks the value as changed in every case. Unchanged values are written out by hand, without the
 * flag.
 */
const change = <T>(oldValue: T | null, newValue: T | null): HistoryValueChange<T> => ({
  changed: true,
  oldValue,
  newValue,
});
/**
 * A raise of 10 percent from 50,000 to 55,000. The job code carries no changed flag, so it serves
 * as a subtitle but not as a change in the details. Overrides replace a whole top-level part and
 * aren't merged into it.
 */
const record = (changes: Partial<JobHistoryRecord> = {}): JobHistoryRecord => ({
  historyId: '7',
  reasonCode: { description: 'Merit' },
  historyTypes: ['SalaryChange'],
  effectiveDate: '2024-01-01',
  jobHistoryDetail: { jobCode: { newValue: { description: 'Planner' } } },
  salaryHistoryDetail: {
    payRates: { annualSalaryRate: change(50_000, 55_000) },
    currencyCode: { newValue: { code: 'USD' } },
    percentChange: { newValue: 10 },
  },
  ...changes,
});
/**
 * Has no reason, so it is told only because it is a change of status with its details.
 */
const statusChange = record({
  reasonCode: null,
  historyTypes: ['StatusChange'],
  isStatusChange: true,
  statusHistoryDetailDto: { employeeStatusCode: change({ description: 'Active' }, { description: 'On leave' }) },
});
/**
 * What the summary of the base record has to carry.
 */
const raise = { newSalary: 55_000, newSalaryCurrency: 'USD', deltaSalary: 10 };

// Name, record, rights and the part of the event that is looked at. Without any right, the raise
// ends as a restricted job event whose details are null.
test.each<[string, JobHistoryRecord, typeof all, Partial<EmploymentHistoryItem>]>([
  ['a raise', record(), all, { summaryType: Type.Compensation, isRestrictedItem: false, ...raise }],
  ['one without the salary right', record(), { ...all, salary: false }, { summaryType: Type.Job, subtitle: 'Planner' }],
  ['one without any right', record(), none, { summaryType: Type.Job, isRestrictedItem: true, details: null }],
  [
    'a hire with pay',
    record({ historyTypes: ['Hire', 'SalaryChange'] }),
    all,
    { summaryType: Type.Hire, subtitle: 'Planner' },
  ],
  ['a promotion', record({ historyTypes: ['Promotion'] }), all, { summaryType: Type.Job }],
  ['a status', statusChange, all, { summaryType: Type.Status, title: 'pellix.Status', subtitle: 'On leave' }],
])('%s on the timeline', (_, one, rights, item) => {
  // The status feature is on for all rows, or the status row would yield no event. Comparing the
  // whole list also proves that exactly one event comes out.
  expect(toHistoryItems([one], rights, true)).toEqual([expect.objectContaining(item)]);
});

test('what says nothing, or isn’t for the viewer, is left out', () => {
  // A reason without a description counts as no reason.
  const silent = record({ reasonCode: {} });
  // Of three records the silent one drops out and two stay.
  expect(recordsOfType([silent, statusChange, record()], Type.All)).toHaveLength(2);
  expect(recordsOfType([statusChange, record()], Type.Promotion)).toEqual([]);
  // Here the right is there and the feature is off, in the next line it is the other way round: a
  // change of status needs both.
  expect(toHistoryItems([statusChange], all, false)).toEqual([]);
  expect(toHistoryItems([statusChange], { ...all, status: false }, true)).toEqual([]);
});

/**
 * The hourly rate is 0 to show that zero isn't taken for missing. None of the rates is flagged as
 * changed.
 */
const rates = { hourlyRate: { newValue: 0 }, weeklyRate: { newValue: 1 }, periodRate: { newValue: 2 } };
/**
 * The salary part is emptied so that the raise of the base record doesn't show up among the job
 * changes; salary below does the reverse.
 */
const job = (jobHistoryDetail: JobHistoryDetail) => record({ jobHistoryDetail, salaryHistoryDetail: null });
const salary = (salaryHistoryDetail: SalaryHistoryDetail) => record({ salaryHistoryDetail, jobHistoryDetail: null });
// Only the named keys are compared. In the row with other rates, the 4 lacks the changed flag and
// is left out, while the 5 that became null is told as -1.
test.each<[string, JobHistoryRecord, object]>([
  [
    'a raise',
    record(),
    { newYearlySalary: 55_000, prevYearlySalary: 50_000, percentageSalaryChange: 10, salaryCurrency: 'USD' },
  ],
  [
    'one without its percentage',
    salary({ payRates: { annualSalaryRate: change(1, 2) } }),
    { percentageSalaryChange: 0, noChangesDetected: false },
  ],
  [
    'all rates, though none has changed',
    salary({ payRates: { ...rates, annualSalaryRate: { newValue: 3 } }, currencyCode: { newValue: { code: 'CAD' } } }),
    {
      ratesData: { currencyCode: 'CAD', hourly: '0', weekly: '1', period: '2', annual: '3' },
      noChangesDetected: false,
    },
  ],
  [
    'another rate that was taken away',
    salary({ otherRates: { otherRate1: { newValue: 4 }, otherRate2: change<number>(5, null) } }),
    { otherRates: [{ rate: change<number>(5, -1), translationStr: 'pellix.OtherRate2' }] },
  ],
  ['no hours', job({ scheduledWorkHours: change(40, 0) }), { scheduledWorkHours: 0, prevScheduledWorkHours: 40 }],
  ['hours that are missing', job({ scheduledWorkHours: change<number>(40, null) }), { scheduledWorkHours: -1 }],
  [
    'a title that was taken away',
    job({ altJobTitle: change(' Boss ', null) }),
    { altJobTitle: '', prevAltJobTitle: 'Boss' },
  ],
  ['nothing at all', record({ jobHistoryDetail: null, salaryHistoryDetail: null }), { noChangesDetected: true }],
])('the details tell %s', (_, one, details) => {
  // With the job type an unchanged status stays untold; the test for a termination covers that
  // exception.
  const item = { id: '7', effectiveDate: '', summaryType: Type.Job };
  expect(transformHistoryItemDetails(one, item, all)).toMatchObject(details);
});

test('a termination tells the status, changed or not', () => {
  // No changed flag here, so the status comes through solely because of the termination type
  // below.
  const one = job({ employeeStatusCode: { newValue: { description: 'Terminated' } } });
  const item = { id: '7', effectiveDate: '', summaryType: Type.Termination };
  expect(transformHistoryItemDetails(one, item, all)).toMatchObject({ employeeStatus: 'Terminated' });
});

// Each row is drawn as its letter, then ^ for a line above and v for one below, newest first. In
// JHTH the line ends at each hire, so the job and its hire are one piece, the termination and the
// older hire another. In JJJJH the third and fourth job give way to the row for more, and the line
// runs on through it; in JHJH it doesn't, since that row would join two employments.
test.each([
  ['JHTH', false, 'J(-v) H(^-) T(-v) H(^-)'],
  ['JJJ', true, 'J(-v) J(^v) J(^-)'],
  ['JJJJH', true, 'J(-v) J(^v) …(^v) H(^-)'],
  ['JHJH', true, 'J(-v) H(^-) …(--) H(--)'],
])('the line of %s, in short: %s', (types, isSummary, drawn) => {
  const kinds: Record<string, Type> = { J: Type.Job, H: Type.Hire, T: Type.Termination };
  const items = [...types].map((kind) => ({ title: kind, summaryType: kinds[kind] }) as EmploymentHistoryItem);
  // A row without an item is the one for more and is drawn as an ellipsis.
  const rows = timelineRows(items, isSummary).map(
    ({ item, lineAbove, lineBelow }) => `${item?.title ?? '…'}(${lineAbove ? '^' : '-'}${lineBelow ? 'v' : '-'})`,
  );
  expect(rows.join(' ')).toBe(drawn);
});

const USD = { salaryCurrency: 'USD' };
// Zero and -1 must not be mixed up: hours of 0 are told as 0, -1 as no value. A former step of 0
// isn't told, though former hours of 0 are. With an empty job title only the alternative one
// appears.
test.each<[Partial<EmploymentHistoryItemDetails>, string[]]>([
  [{ scheduledWorkHours: 0, prevScheduledWorkHours: 40 }, ['0 < 40']],
  [{ scheduledWorkHours: -1, prevScheduledWorkHours: 0 }, ['mobile.people.history.noValue < 0']],
  [{ payScaleStepNumber: 2, prevPayScaleStepNumber: 0 }, ['2']],
  [{ payPeriod: '', prevPayPeriod: 'Weekly' }, ['mobile.people.history.noValue < Weekly']],
  [{ jobTitle: '', altJobTitle: 'Boss' }, ['Boss']],
  [{ newYearlySalary: 2, prevYearlySalary: 1, ...USD }, ['$2.00 USD / pellix.Year < $1.00 USD / pellix.Year']],
  [
    { otherRates: [{ rate: { newValue: -1, oldValue: 5 }, translationStr: '' }], ...USD },
    ['mobile.people.history.noValue < $5.00 USD'],
  ],
])('%j is told as %j', (changes, rows) => {
  const details = { id: '7', title: 'Merit', effectiveDate: '2024-01-01', noChangesDetected: false, ...changes };
  // Gives the key back as the text, so the expectations don't depend on any translation.
  const texts = { translate: (key: string) => key };
  // Writes a row as the new value, then < and the former one; the filter drops a former value that
  // is missing.
  const told = detailRows(details, 'en-US', texts).map(({ value, previous }) =>
    [value.value ?? value.translationKey, previous].filter(Boolean).join(' < '),
  );
  // The title and the date lead the list whatever has changed.
  expect(told).toEqual(['Merit', 'January 1, 2024', ...rows]);
  // The flag outweighs the changes that are still in the object: a single row remains.
  expect(detailRows({ ...details, noChangesDetected: true }, 'en-US', texts)).toHaveLength(1);
});

// From 20 August 2019 four years are full in August 2023 and six more months on 20 February; the
// seventh would need two more days. From 31 January to 29 February counts as a full month, since
// February has no later day. A hire still to come gives zeros, not negative numbers.
test.each([
  ['2024-03-18', '2019-08-20', 4, 6],
  ['2024-03-18', '2023-03-18', 1, 0],
  ['2024-02-29', '2024-01-31', 0, 1],
  ['2024-03-18', '2024-04-01', 0, 0],
])('on %s somebody hired on %s has been there for %i years and %i months', (day, hired, years, months) => {
  expect(seniorityOn(day as CalendarDay, hired as CalendarDay)).toEqual({ years, months });
});

describe('a history', () => {
  const peers = employeeDataForTests();
  let store: Store;
  // match takes the requests it finds out of the open ones, so each call sees only those sent
  // since the last.
  const sent = () => TestBed.inject(HttpTestingController).match(({ url }) => url.includes('/api/v1/history/'));
  // Reports the page as shown and returns the requests this has caused. The default id is the word
  // for the viewer, not a complete id.
  const visit = (id = 'myself') => {
    store.dispatch(pageShown('EmploymentHistoryPage', { id }));
    return sent();
  };
  // Flushing an error status makes HttpClient fail the request, as a server's answer would.
  const fail = (status: number) =>
    answerRepeatedly(sent, (request) => request.flush(null, { status, statusText: 'No' }));
  // Reads the state at the moment of the call, under the complete id, even when the visit used
  // 'myself'.
  const entry = () => store.selectSignal(getJobHistoryByEmployeeId({ employeeId: '7|C1' }))();

  beforeEach(() => {
    // Only the timers are faked; Date keeps running, so nothing here may rely on a fixed day.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
    // Answers questions about one employee from the general list of flags, so a test sets a single
    // list for both.
    Object.assign(peers.flags, { hasAnyForEmployee: (flags: string[]) => peers.flags.hasAny(flags) });
    // Lets the viewer see the own history, which the tests need unless they replace the list.
    peers.flags.on.next(['CORE_MYSELF_JOB_HISTORY_SUMMARY']);
    TestBed.configureTestingModule({
      providers: [...peers.providers, { provide: FormDialogs, useValue: {} }, provideEmployment()],
    });
    store = TestBed.inject(Store);
    store.dispatch(AppNavigationReady());
    const profile = toProfile(gatewayProfile());
    // Makes the viewer known in the store, so that 'myself' can be resolved to 7|C1. It has to
    // come before the first visit.
    store.dispatch(myselfActions.loadSuccess({ payload: { profile, employee: toEmployee(profile, 'C1', null) } }));
  });
  afterEach(() => void vi.useRealTimers());

  test('is fetched once, whichever id names the person, and again when people are forgotten', () => {
    // Flushing an array stands for the server's answer; the entry below then holds it and is no
    // longer loading.
    visit()[0]?.flush([record()]);
    expect(entry()).toMatchObject({ loading: false, jobHistory: [{ historyId: '7' }] });
    // The other id leads to the same entry, so nothing is sent.
    expect(visit('7|C1')).toHaveLength(0);
    // After a refresh the held history no longer satisfies a visit, and the next one has a request
    // to answer.
    store.dispatch(personPageActions.refreshRequested({ payload: { id: '7|C1' } }));
    visit('7|C1')[0].flush([record()]);
    store.dispatch(reinitializePeople());
    // Forgetting the people sends a request by itself, with no visit in between.
    expect(sent()).toHaveLength(1);
  });

  test('that is held is fetched anew when the employment may have ended', () => {
    const end = () => store.dispatch(TerminationDecided({ payload: { id: '7|C1' } }));
    // With no history held there is nothing to renew, and the first call sends nothing. The second
    // comes after an answer and does send.
    end();
    expect(sent()).toHaveLength(0);
    visit()[0]?.flush([record()]);
    end();
    expect(sent()).toHaveLength(1);
  });

  test('needs the right to see it', () => {
    // Replaces the list from beforeEach: the viewer may now see the team's histories but not the
    // own one, so the first visit sends nothing and the one to 8|C1 does.
    peers.flags.on.next(['CORE_TEAM_JOB_HISTORY_SUMMARY']);
    expect(visit()).toHaveLength(0);
    expect(visit('8|C1')).toHaveLength(1);
  });

  // The status and the number of requests at the next visit: after a 500 it is worth asking again,
  // after a 403 it isn't.
  test.each([
    [500, 1],
    [403, 0],
  ])('that fails with %i is asked for %i times by the next visit, and not before', (status, again) => {
    // Answers the first request by hand; fail then deals with any that follow it.
    visit()[0]?.flush(null, { status, statusText: 'No' });
    fail(status);
    expect(entry()).toMatchObject({ loading: false, error: { status } });
    // Asked before the visit, so a request counted below can come only from the visit.
    expect(sent()).toHaveLength(0);
    expect(visit()).toHaveLength(again);
  });

  test('isn’t loaded for the next user when one leaves', () => {
    visit()[0]?.flush([record()]);
    // Signing out must come first: the same reinitializing that fetches again in the first test
    // sends nothing here.
    peers.session.signedOut.next();
    store.dispatch(reinitializePeople());
    expect(sent()).toHaveLength(0);
  });
});
