// @vitest-environment node
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { StandIn } from '../frame/stand-in';
import { startForTest } from '../test-client';

let standIn: StandIn;
let folder: string;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'stand-in-'));
  await mkdir(join(folder, 'www'));
  await writeFile(join(folder, 'secret.txt'), 'secret');
  await writeFile(join(folder, 'www/index.html'), '<title>The app</title>');
  await writeFile(join(folder, 'www/main-4RTQ7DXK.js'), 'start()');
  standIn = await startForTest(join(folder, 'www'));
});
afterAll(async () => {
  await standIn.close();
  await rm(folder, { recursive: true });
});

/** Sends the path as it is; `fetch` would tidy it first. */
const get = (path: string): Promise<{ status: number; headers: Record<string, unknown>; body: string }> =>
  new Promise((done, fail) => {
    request(
      `${standIn.world.addresses.services.app}`,
      { path, headers: { 'accept-encoding': 'gzip, br' } },
      (response) => {
        let body = '';
        response
          .on('data', (data) => (body += data))
          .on('end', () => done({ status: response.statusCode ?? 0, headers: response.headers, body }));
      },
    )
      .on('error', fail)
      .end();
  });

test.each([
  ['/', 200, 'text/html; charset=utf-8', 'no-cache'],
  ['/pay/statements/C1/P20240315?x=a.b', 200, 'text/html; charset=utf-8', 'no-cache'],
  ['/main-4RTQ7DXK.js', 200, 'text/javascript; charset=utf-8', 'public, max-age=31536000, immutable'],
])('%s comes compressed, with its type and as long as it lasts', async (path, status, type, cache) => {
  const response = await get(path);
  expect(response.status).toBe(status);
  expect(response.headers).toMatchObject({ 'content-type': type, 'cache-control': cache, 'content-encoding': 'br' });
});

test.each([
  '/missing.js',
  '/../secret.txt',
  '/%2e%2e/secret.txt',
  '/..%2fsecret.txt',
  '/x/..%5c..%2f..%2fsecret.txt',
  '/%00.txt',
])('%s is no file of the app', async (path) => {
  const { status, body } = await get(path);
  expect([status, body.includes('secret')]).toEqual([404, false]);
});
