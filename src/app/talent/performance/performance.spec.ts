import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, Router, convertToParamMap, provideRouter } from '@angular/router';
import { gql } from 'apollo-angular';
import { BehaviorSubject, firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LivePages } from './live-pages';
import { LiveQuery } from './live-query';
import { Participant } from './participant';
import { performanceAccess } from './performance-access';
import { PerformanceGraphQLClient } from './performance-graphql.client';
import { PerformancePermissionService, checkInPermissionsConfig } from './performance-permission.service';
import { performanceForTests } from './performance.fixtures';
import { NamedPerson, PageInfo, PerformancePermission, firstNameOf, fullNameOf } from './performance.model';

let peers: ReturnType<typeof performanceForTests>;
beforeEach(() => {
  vi.useFakeTimers();
  peers = performanceForTests();
});
afterEach(() => void vi.useRealTimers());

const COUNT = gql<{ count: number }, { of: string }>`
  query counts($of: String) {
    count(of: $of)
  }
`;
const counts = () => TestBed.runInInjectionContext(() => new LiveQuery(COUNT, ({ count }) => count));

test('a question names the company and the application, and waits until it is known where to ask', async () => {
  peers.serviceUrl.next(undefined);
  counts().ask({ of: 'jars' });
  await peers.settle();
  expect(peers.sent()).toEqual([]);
  peers.serviceUrl.next('https://performance.example');
  await peers.settle();
  const [request] = peers.sent();
  const headers = ['Authorization', 'X-Tenant', 'X-Application'].map((name) => request?.request.headers.get(name));
  expect(headers).toEqual(['Bearer token-1', 'tenant-1', 'PERF']);
});

test.each([
  ['token', 'Unable to get access token', () => (peers.session.usableToken = new BehaviorSubject(''))],
  ['company', 'Unable to get tenant ID', () => peers.tenantId.next(null)],
  ['address', 'Unable to get Performance Gateway URL', () => peers.serviceUrl.next(undefined)],
])('without a %s a question fails after a minute, and is never sent', async (_, message, take) => {
  take();
  const query = counts();
  query.ask({ of: 'jars' });
  await vi.advanceTimersByTimeAsync(61_000);
  expect(peers.sent()).toEqual([]);
  expect([String(query.answer().error), query.answer().loading]).toEqual([`Error: ${message}`, false]);
  expect(peers.logger.lines()).toContain(`error PerformanceGraphQLMiddlewareService: error: ${message}`);
});

test('a page keeps what it shows while it asks again and when that fails, and shows the next answer', async () => {
  const query = counts();
  const state = () => {
    const { value, loading, error } = query.answer();
    return [value, loading, !!error];
  };
  query.ask({ of: 'jars' });
  await peers.answer({ counts: { count: 3 } });
  expect(state()).toEqual([3, false, false]);
  query.ask({ of: 'jars' });
  expect(state()).toEqual([3, true, false]);
  await peers.answer({ counts: 503 });
  expect(state()).toEqual([3, false, true]);
  query.ask({ of: 'jars' });
  // by its day pages tell the second try from the first load, in whose place they show nothing else
  expect(query.answer().day).not.toBeNull();
  await peers.answer({ counts: { count: 3 } });
  expect(state()).toEqual([3, false, false]);
  query.ask({ of: 'lids' });
  await peers.answer({ counts: { count: 5 } });
  expect(state()).toEqual([5, false, false]);
  for (const nothing of [null, {}]) {
    query.ask({ of: 'tins' });
    await peers.answer({ counts: nothing });
    expect(state()).toEqual([5, false, true]);
  }
});

test('whoever waits for the answer of a page that closes isn’t kept waiting, nor given an old one', () => {
  const query = counts();
  query.ask({ of: 'jars' });
  query.end();
  expect(query.answer()).toMatchObject({ loading: false, day: null });
});

test('a list goes on with the page that couldn’t be loaded', async () => {
  const document = gql<{ found: { page: PageInfo } }, { page: number }>`
    query found($page: Int) {
      found(page: $page)
    }
  `;
  const list = TestBed.runInInjectionContext(() => new LivePages(document, ({ found }) => found));
  const page = (number: number) => ({
    found: { found: { page: { number, size: 1, totalElements: 2, totalPages: 2 } } },
  });
  list.start({});
  await peers.answer(page(0));
  list.loadMore();
  await peers.answer({ found: 500 });
  expect([list.hasMore(), !!list.error()]).toEqual([true, true]);
  list.loadMore();
  expect((await peers.answer(page(1))).map(({ variables }) => variables)).toEqual([{ page: 1 }]);
  expect([list.hasMore(), list.error(), list.answers().length]).toEqual([false, null, 2]);
});

test('what is changed while a list is on its way is in it, whichever answer comes first', async () => {
  const query = counts();
  query.ask({ of: 'jars' });
  await peers.settle();
  const [before] = peers.sent();
  TestBed.inject(PerformanceGraphQLClient).askAnew('counts');
  await peers.answer({ counts: { count: 4 } });
  if (!before?.cancelled) before?.flush({ data: { count: 3 } });
  await peers.settle();
  expect(query.answer()).toMatchObject({ value: 4, loading: false });
});

test('a refresh asks again what couldn’t be told of the other person, and nothing else', async () => {
  const paramMap = convertToParamMap({ participantId: 'P1' });
  TestBed.configureTestingModule({ providers: [{ provide: ActivatedRoute, useValue: { snapshot: { paramMap } } }] });
  const participant = TestBed.runInInjectionContext(() => new Participant());
  const known = {
    ...permissions(checkIns),
    performancePersonById: { performancePersonById: { id: 'P1', name: null } },
  };
  participant.load();
  await peers.answer({ ...known, permissionsAndPermissionConfig: 500 });
  await peers.answer({ ...known, permissionsAndPermissionConfig: 500 });
  expect([participant.person().value?.id, participant.hasPermissions()]).toEqual(['P1', false]);
  participant.load();
  const asked = [...(await peers.answer(known)), ...(await peers.answer(known))];
  expect(asked.map(({ operationName }) => operationName)).toEqual(['permissionsAndPermissionConfig']);
  expect(participant.hasPermissions()).toBe(true);
});

const permissions = (...codes: string[]) => ({
  currentUser: { currentUser: { id: 'P1', businessId: 'B1', name: null } },
  permissionsAndPermissionConfig: {
    permissionsByUserIds: { permissionsList: [{ id: 'P1', permissions: codes }] },
    getTenantConfig: { continuousPerformanceConfig: { continuousPerformanceEnabled: false } },
  },
});
const { NU_PERFORMANCE_CHECK_IN: checkIns, NU_PERFORMANCE_CONTINUOUS_FEEDBACK: feedback } = PerformancePermission;

test.each([
  ['who holds check-ins may, whatever the company’s switch for feedback says', [checkIns], checkIns, true],
  ['who doesn’t may not', [feedback], checkIns, false],
  ['feedback needs the company’s switch, too', [feedback], feedback, false],
])('%s', async (_, held, asked, expected) => {
  const config = { ...checkInPermissionsConfig, additionalPermissions: [asked] };
  const answer = firstValueFrom(
    TestBed.inject(PerformancePermissionService).currentUserHasPerformancePermissions(config),
  );
  await peers.answer(permissions(...held));
  await peers.answer(permissions(...held));
  expect(await answer).toBe(expected);
});

test('who may not use a page is led to the one that says so; whoever has gone on, when they come back', async () => {
  const lost = { path: 'lost', canActivate: [() => false], children: [] };
  TestBed.configureTestingModule({ providers: [provideRouter([lost, { path: '**', children: [] }])] });
  const open = async (address: string) => {
    void TestBed.inject(Router).navigateByUrl(address);
    await peers.settle();
  };
  await open('/my-meetings');
  TestBed.runInInjectionContext(() => performanceAccess(checkInPermissionsConfig, 'Check-ins'));
  await open('/form');
  await peers.answer(permissions());
  await peers.answer(permissions());
  expect(peers.navigation.setRootPage).not.toHaveBeenCalled();
  await open('/my-meetings');
  // a page that doesn't open isn't asked for again and again
  await open('/lost');
  expect(peers.navigation.setRootPage).toHaveBeenCalledExactlyOnceWith(checkInPermissionsConfig.noAccessPage);
});

test.each([
  ['who the user is', { currentUser: {} }],
  ['who the user is, at all', { currentUser: null }],
  ['what they may', { ...permissions(checkIns), permissionsAndPermissionConfig: {} }],
])('an answer that doesn’t say %s is a failure, and no refusal', async (_, answers) => {
  const permission = TestBed.inject(PerformancePermissionService);
  const answer = firstValueFrom(permission.currentUserHasPerformancePermissions(checkInPermissionsConfig));
  const outcome = expect(answer).rejects.toThrow();
  await peers.answer(answers);
  await peers.answer(answers);
  await outcome;
  expect(peers.navigation.setRootPage).not.toHaveBeenCalled();
});

test.each<[NamedPerson, string, string]>([
  [{ id: '1', name: { firstName: 'Tomás', preferredName: 'Tom', lastName: 'Rivera' } }, 'Tom', 'Tom Rivera'],
  [{ id: '1', name: { firstName: 'Tomás', preferredName: '' } }, 'Tomás', 'Tomás'],
  [{ uuid: '1', name: 'T. Rivera', first_name: 'Tomás', last_name: 'Rivera' }, 'Tomás', 'Tomás Rivera'],
  [{ id: '1', name: null }, '', ''],
  [undefined, '', ''],
])('the names of %o', (person, first, full) => {
  expect([firstNameOf(person), fullNameOf(person)]).toEqual([first, full]);
});
