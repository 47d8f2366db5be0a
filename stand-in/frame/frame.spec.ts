// @vitest-environment node
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { startForTest, TestClient } from '../test-client';
import type { Entry } from './journal';
import type { StandIn } from './stand-in';

/**
 * Started once and shared by the tests here, so whatever one test changes in it stays until the
 * next reset.
 */
let standIn: StandIn;
let client: TestClient;
let gateway: string;
beforeAll(async () => {
  standIn = await startForTest();
  gateway = standIn.world.addresses.services.gateway;
});
// Journal, faults and settings go back to their start before each test; a leftover fault would
// otherwise meet the next test's requests.
beforeEach(async () => {
  client = new TestClient(standIn);
  await client.control('POST', '/reset');
});
afterAll(() => standIn.close());

/**
 * Gives the status, or 0 when the fetch fails, so that a cut line can be compared like any other
 * outcome.
 */
const preLogin = (): Promise<number> =>
  fetch(`${gateway}/api/v1/featureflags/pre-login`).then(
    ({ status }) => status,
    () => 0,
  );
/**
 * Numbers start at 1, so the default 0 asks for all entries that are kept.
 */
const journal = async (since = 0): Promise<Entry[]> =>
  (await (await client.control('GET', `/journal?since=${since}`)).json()) as Entry[];

test('the journal holds what was sent and answered, from a number on', async () => {
  await preLogin();
  await fetch(`${standIn.world.addresses.services.logger}/bulk/?a=1`, { method: 'POST', body: '{"msg": "hello"}' });
  const [first, second] = await journal();
  expect(first).toMatchObject({
    service: 'gateway',
    method: 'GET',
    path: '/api/v1/featureflags/pre-login',
    status: 200,
  });
  expect(second).toMatchObject({ service: 'logger', query: { a: '1' }, body: { msg: 'hello' }, status: 400 });
  // The number is taken from the entry because counting goes on across resets; `since` leaves out
  // the entry with that very number.
  expect(await journal(first!.n)).toEqual([second]);
});

test('faults meet the requests that they name, the oldest first, and as often as they say', async () => {
  await client.control('POST', '/faults', { service: 'gateway', path: '*/pre-login', status: 503, times: 2 });
  await client.control('POST', '/faults', { method: 'GET', drop: true, times: 1 });
  await client.control('POST', '/faults', { service: 'logger', status: 500 });
  await client.control('POST', '/faults', { method: 'POST', status: 500 });
  // The first fault takes requests one and two and is then used up, the dropping one takes the
  // third, and the fourth gets through because the faults that are left name another service or
  // another method.
  expect([await preLogin(), await preLogin(), await preLogin(), await preLogin()]).toEqual([503, 503, 0, 200]);
  // The cut request keeps the 0 that it was entered with, because the line is destroyed before a
  // status would be noted.
  expect((await journal()).map(({ status }) => status)).toEqual([503, 503, 0, 200]);
});

test('a hanging answer never comes, a delayed one comes late, and both count as received', async () => {
  await client.control('POST', '/faults', { hang: true, times: 1 });
  await client.control('POST', '/faults', { delay: 80, times: 1 });
  const hanging = preLogin();
  // Waiting for the entry makes sure that the first request has taken the hanging fault; sent side
  // by side, either request could meet it.
  await expect.poll(async () => (await journal()).length).toBe(1);
  const started = performance.now();
  expect(await preLogin()).toBe(200);
  expect(performance.now() - started).toBeGreaterThanOrEqual(79);
  // The reset destroys the hanging socket, so the pending fetch fails and gives 0.
  await client.control('POST', '/reset');
  expect(await hanging).toBe(0);
});

test('a fault with a typing error is refused', async () => {
  const response = await client.control('POST', '/faults', { paht: '/x', status: 500 });
  expect([response.status, await response.json()]).toEqual([400, { error: '"paht" is unknown here.' }]);
});

test('a page of another origin may send the known headers and no others, also while its requests fail', async () => {
  await client.control('POST', '/faults', { path: '/api/*', status: 500 });
  const ask = (headers: string): Promise<Response> =>
    fetch(`${gateway}/api/v1/featureflags`, {
      method: 'OPTIONS',
      headers: { origin: 'http://localhost', 'access-control-request-headers': headers },
    });
  const allowed = await ask('authorization,x-feature-flags');
  expect([allowed.status, allowed.headers.get('access-control-allow-origin')]).toEqual([204, '*']);
  expect(allowed.headers.get('access-control-allow-headers')).toContain('x-feature-flags');
  expect((await ask('authorization,x-secret')).status).toBe(403);
  // Failures need the origin header too, else a browser would hide the 500 from the page.
  const failed = await fetch(`${gateway}/api/v1/featureflags`);
  expect([failed.status, failed.headers.get('access-control-allow-origin')]).toEqual([500, '*']);
});

test('a token is refused by every peer that it is not for', async () => {
  const { access_token } = await client.signIn();
  const headers = { authorization: `Bearer ${access_token}` };
  const { logger, tenants } = standIn.world.addresses.services;
  const statuses = [
    `${logger}/bulk/`,
    `${tenants}/v2/activation`,
    `${gateway}/t/northlake-quiet/api/v1/featureflags`,
  ].map(async (address) => (await fetch(address, { headers })).status);
  // Promise.all keeps the order of the addresses, whichever answers first.
  expect(await Promise.all(statuses)).toEqual([400, 400, 401]);
});
