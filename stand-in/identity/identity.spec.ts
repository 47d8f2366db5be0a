// @vitest-environment node
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { StandIn } from '../frame/stand-in';
import { startForTest, TestClient } from '../test-client';
import type { TokenAnswer } from './sessions';

let standIn: StandIn;
let client: TestClient;
beforeAll(async () => {
  standIn = await startForTest();
});
// The server is shared by all tests, so each one begins with a reset and a new client.
beforeEach(async () => {
  client = new TestClient(standIn);
  await client.control('POST', '/reset');
});
afterAll(() => standIn.close());

/**
 * Reads the body, which a response allows only once, so a test can't look at it again afterwards.
 */
const errorOf = async (response: Response): Promise<unknown> => [
  response.status,
  ((await response.json()) as { error: string }).error,
];
const tokensOf = async (response: Response): Promise<TokenAnswer> => (await response.json()) as TokenAnswer;

test('a code is worth tokens once, and a second use ends the session that it began', async () => {
  const code = await client.code();
  const tokens = await tokensOf(await client.exchange(code));
  expect((await client.get('employees/myself/profile', tokens.access_token)).status).toBe(200);

  // The second use must do more than fail: the refresh token from the first, proper exchange has
  // to be dead afterwards as well.
  expect(await errorOf(await client.exchange(code))).toEqual([400, 'invalid_grant']);
  expect(await errorOf(await client.renew(tokens.refresh_token))).toEqual([400, 'invalid_grant']);
});

// Each row spoils one field of an otherwise good exchange. The verifier of 43 characters has a
// valid length, so it fails for its hash and not for its form. The status is left out of the
// comparison because an unknown client gets 401 and the others 400.
test.each([
  ['another verifier', { code_verifier: 'x'.repeat(43) }, 'invalid_grant'],
  ['another redirect', { redirect_uri: 'http://127.0.0.1:1/oauth-callback' }, 'invalid_grant'],
  ['another client', { client_id: 'somebody' }, 'invalid_client'],
])('a code is worth nothing with %s', async (_, changes, error) => {
  const [, got] = (await errorOf(await client.exchange(await client.code(), changes))) as [number, string];
  expect(got).toBe(error);
});

test('a code expires', async () => {
  const code = await client.code();
  // One second more than the 60,000 ms that a code lives.
  await client.control('POST', '/clock', { advanceMs: 61_000 });
  expect(await errorOf(await client.exchange(code))).toEqual([400, 'invalid_grant']);
});

test('an unknown redirect never gets an answer; a known one learns what was wrong', async () => {
  const stopped = await client.authorize('maya.lindqvist', {
    redirect_uri: 'https://elsewhere.example/oauth-callback',
  });
  expect([stopped.status, stopped.headers.get('location')]).toEqual([400, null]);

  // Here the redirect is a registered one, so the error travels back to it together with the
  // state, and no code comes along.
  const plain = await client.authorize('maya.lindqvist', { code_challenge_method: 'plain' });
  const back = new URL(plain.headers.get('location') ?? '').searchParams;
  expect([back.get('error'), back.get('state'), back.get('code')]).toEqual(['invalid_request', 'a-state', null]);
});

test('an account on hold reaches the token request by its name', async () => {
  // The sign-in itself succeeds and yields a code; the refusal comes only when the code is
  // exchanged.
  const response = await client.exchange(await client.code('ines.moreau'));
  expect(await response.json()).toMatchObject({ error_description: 'AccountOnHold' });
});

test('refresh tokens rotate; a lost answer may be asked for once more, any other second use ends the session', async () => {
  const first = await client.signIn();
  // The first token is used twice in a row, and the second answer is the one that counts. Once its
  // successor has been renewed too, the first token is refused, and the newest token dies with the
  // session.
  await client.renew(first.refresh_token); // its answer gets lost
  const second = await tokensOf(await client.renew(first.refresh_token));
  const third = await tokensOf(await client.renew(second.refresh_token));
  expect((await client.get('featureflags', third.access_token)).status).toBe(200);

  expect((await client.renew(first.refresh_token)).status).toBe(400);
  expect((await client.renew(third.refresh_token)).status).toBe(400);
});

test('a refresh token that comes again too late ends the session', async () => {
  const { refresh_token } = await client.signIn();
  const renewed = await tokensOf(await client.renew(refresh_token));
  // Long enough that the repeat no longer passes for a lost answer; the token from the renewal
  // must then fail too.
  await client.control('POST', '/clock', { advanceMs: 11_000 });
  expect((await client.renew(refresh_token)).status).toBe(400);
  expect((await client.renew(renewed.refresh_token)).status).toBe(400);
});

test('what is high-risk wants a fresh sign-in', async () => {
  const days = (count: number): number => count * 24 * 3600;
  // The token has to outlive the 31 days below. Otherwise it would be refused as expired, and the
  // test would say nothing about the age of the sign-in.
  await client.control('POST', '/settings', { accessTokenSeconds: days(60) });
  const { access_token } = await client.signIn();
  await client.control('POST', '/clock', { advanceMs: days(31) * 1000 });
  expect((await client.get('featureflags', access_token)).status).toBe(200);
  const refused = await client.get('featureflags', access_token, { 'high-risk-feature': 'true' });
  expect(await refused.json()).toMatchObject({ type: '/error.mobile-gateway.expired-last-login-error' });
});

test('access tokens expire, and revoked refresh tokens renew nothing', async () => {
  await client.control('POST', '/settings', { accessTokenSeconds: 5 });
  const { access_token, refresh_token } = await client.signIn();
  await client.control('POST', '/clock', { advanceMs: 6_000 });
  const refused = await client.get('featureflags', access_token);
  expect([refused.status, await refused.json()]).toMatchObject([
    401,
    { type: '/error.mobile-gateway.invalid-access-token-error' },
  ]);
  await client.control('POST', '/revoke', { user: 'maya.lindqvist' });
  expect((await client.renew(refresh_token)).status).toBe(400);
  // Revoking ends what was there before but doesn't lock the user out: a new sign-in works at
  // once.
  expect((await client.get('featureflags', (await client.signIn()).access_token)).status).toBe(200);
});
