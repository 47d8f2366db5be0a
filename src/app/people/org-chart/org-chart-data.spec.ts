/*
 * Runs the org chart's effects, reducer and people service together on a fake HTTP backend. A test
 * focuses an employee, answers the requests by the end of their path and looks at what the people
 * service's streams gave. The order matters: the manager's reports are asked for after the answer
 * about the manager, whose number is part of that path.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { provideSlices } from '../../core/app-state/feature-slices';
import { employeeDataForTests, employeeSummary } from '../../core/employee-data/employee-data.fixtures';
import { EmployeeSummary } from '../../core/employee-data/people/employee.normalizer';
import { PEOPLE_FEATURE } from '../people.state';
import { OrgChartPeople, RelationList } from './org-chart-people.service';
import { FocusOrgChartEmployee } from './org-chart.actions';
import { OrgChartEffects } from './org-chart.effects';
import { orgChartReducer } from './org-chart.state';

let peers: ReturnType<typeof employeeDataForTests>;
let people: OrgChartPeople;

/**
 * Takes the full id, such as "7|C1"; the paths of the requests hold just the number before the
 * bar.
 */
const focus = (id: string) => TestBed.inject(Store).dispatch(FocusOrgChartEmployee({ payload: { id } }));
/** Answers what was asked for under this end of a path; gives the questions. */
function answer(path: string, items: readonly EmployeeSummary[], hasMore = false): string[] {
  // `match` also takes the requests off the open ones, so a later call sees only new questions,
  // and an empty result proves that nothing more was asked.
  const requests = TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith(path));
  for (const request of requests) {
    const page = Number(request.request.params.get('page') ?? 1);
    request.flush({ items, page, limit: 30, hasMore });
  }
  return requests.map(({ request }) => request.params.toString());
}
/**
 * The spy keeps every value and not just the latest, so a test can also check that nothing came
 * yet. An error is recorded as the value "failed".
 */
const last = <T>(stream: Observable<T>) => {
  const seen = vi.fn<(value: T | 'failed') => void>();
  stream.subscribe({ next: seen, error: () => seen('failed') });
  return seen;
};
/**
 * A place without a person comes out as undefined instead of breaking the comparison.
 */
const ids = (list: RelationList | 'failed' | undefined) =>
  list === 'failed' ? list : list?.people.map((person) => person?.id);

beforeEach(() => {
  peers = employeeDataForTests();
  TestBed.configureTestingModule({
    providers: [
      ...peers.providers,
      provideSlices(PEOPLE_FEATURE, { orgChart: orgChartReducer }),
      provideEffects(OrgChartEffects),
    ],
  });
  people = TestBed.inject(OrgChartPeople);
});

test('around the focus is asked for only what isn’t known, and without whom the chart leaves out', () => {
  // Subscribed before anything is loaded, so the list checked further down arrives through the
  // stream as the answers come in.
  const found = last(people.getPeersFromStore('7|C1'));
  focus('7|C1');
  answer('/7/managers', [employeeSummary('1', { directReports: 3 })]);
  expect(answer('/7/directreports', [employeeSummary('8', { directReports: 0 })])[0]).toContain(
    'filterOrgChartExclusions=true',
  );
  // Employee 1 became known as the manager through the answer above. The reports of that manager
  // are the peers, and they include the focused employee.
  expect(answer('/1/directreports', [employeeSummary('7'), employeeSummary('9', { directReports: 0 })])[0]).toContain(
    'focusEeid=7',
  );
  expect(ids(found.mock.lastCall?.[0])).toEqual(['7|C1', '9|C1']);

  // Employee 9 came with the peers, is known to have no reports and shares manager 1, so the new
  // focus leaves nothing to ask.
  focus('9|C1');
  expect([answer('/9/managers', []), answer('/9/directreports', []), answer('/1/directreports', [])]).toEqual([
    [],
    [],
    [],
  ]);
  expect(found.mock.lastCall?.[0]).toMatchObject({ length: 2 });
});

test('an employee whom the list leaves out ends the wait for it', () => {
  focus('7|C1');
  answer('/7/managers', [employeeSummary('1')]);
  // The manager is known by now but the list of peers isn't, so the stream must stay silent
  // instead of giving an empty list.
  const found = last(people.getPeersFromStore('7|C1'));
  expect(found).not.toHaveBeenCalled();
  // The answer lacks employee 7. The list must come all the same, or whoever waits for 7 in it
  // would wait forever.
  answer('/1/directreports', [employeeSummary('9')]);
  expect(ids(found.mock.lastCall?.[0])).toEqual(['9|C1']);
});

test('a failed load is told, and tried again with the next focus', () => {
  focus('7|C1');
  const fail = () =>
    TestBed.inject(HttpTestingController)
      .match(({ url }) => url.endsWith('/7/managers'))
      .map((request) => request.flush(null, { status: 403, statusText: 'No' }));
  expect(fail()).toHaveLength(1);
  // Subscribed after the failure, so the failure has to be remembered in the state for a late
  // subscriber.
  const found = last(people.getManagerFromStore('7|C1'));
  expect(found).toHaveBeenCalledWith('failed');
  focus('7|C1');
  // A new subscription is needed, because the error ended the first stream. An empty list of
  // managers then gives null, which is an answer and not a failure.
  const again = last(people.getManagerFromStore('7|C1'));
  answer('/7/managers', []);
  expect(again).toHaveBeenCalledWith(null);
});
