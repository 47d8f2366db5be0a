import { HttpHeaders } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { gql } from 'apollo-angular';
import { BehaviorSubject, NEVER, of } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { failureKind } from '../errors/failure-kind';
import { GATEWAY, gatewayForTests } from '../http/gateway.fixtures';
import { isUnanswered } from '../http/retry-with-backoff';
import { TenantIdToken } from '../session/session';
import { GraphQlClient } from './graphql-client';

const QUERY = gql`
  query Viewer {
    viewer
  }
`;

let peers: ReturnType<typeof gatewayForTests>;
let tenantId: BehaviorSubject<string | null>;
let http: HttpTestingController;

beforeEach(() => {
  vi.useFakeTimers();
  peers = gatewayForTests();
  tenantId = new BehaviorSubject<string | null>('tenant-1');
  TestBed.configureTestingModule({
    providers: [...peers.providers, { provide: TenantIdToken, useValue: tenantId }],
  });
  http = TestBed.inject(HttpTestingController);
});
afterEach(() => void vi.useRealTimers());

const settle = () => vi.advanceTimersByTimeAsync(10);
const ask = async (headers?: HttpHeaders) => {
  const seen: { viewer?: unknown; error?: unknown } = {};
  TestBed.inject(GraphQlClient)
    .query<{ viewer: string }>({ query: QUERY, context: { headers } })
    .subscribe({ next: ({ data }) => (seen.viewer = data?.viewer), error: (error: unknown) => (seen.error = error) });
  await settle();
  return seen;
};
const sent = () => http.match(`${GATEWAY}/graphql`);
const answer = async (viewer: string) => {
  for (const request of sent()) request.flush({ data: { viewer } });
  await settle();
};

test('an operation waits for company and sign-in, keeps its headers, and goes out with the token of now', async () => {
  tenantId.next(null);
  peers.session.usableToken = of('token-7');
  const seen = await ask(new HttpHeaders({ 'X-Own': '1' }));
  expect(sent()).toEqual([]);
  tenantId.next('tenant-1');
  await settle();
  const [request] = sent();
  expect(['X-Own', 'Authorization'].map((name) => request?.request.headers.get(name))).toEqual(['1', 'Bearer token-7']);
  request?.flush({ data: { viewer: 'Maya' } });
  await settle();
  expect(seen.viewer).toBe('Maya');
});

test('it fails after a minute without a token, and sends nothing', async () => {
  peers.session.usableToken = NEVER;
  const seen = await ask();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(sent()).toEqual([]);
  expect(String(seen.error)).toContain('dependencies were not resolved');
});

test.each([
  [0, 'offline', true],
  [403, 'no right', false],
  [500, 'failed', false],
  [504, 'failed', true],
])('status %i tells what has failed (%s), and whether it leaves open what became of a change: %s', async (...row) => {
  const [status, kind, isOpen] = row;
  const seen = await ask();
  for (const request of sent()) request.error(new ProgressEvent('error'), { status, statusText: 'Failed' });
  await settle();
  expect([failureKind(seen.error), isUnanswered(seen.error)]).toEqual([kind, isOpen]);
});

test('the next user gets no answer of the last one', async () => {
  await ask();
  await answer('Maya');
  expect((await ask()).viewer).toBe('Maya');
  expect(sent()).toEqual([]);
  peers.session.signedOut.next();
  await settle();
  const seen = await ask();
  expect(seen.viewer).toBeUndefined();
  await answer('Priya');
  expect(seen.viewer).toBe('Priya');
});
