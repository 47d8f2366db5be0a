// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { StandIn } from './frame/stand-in';
import { startForTest, TestClient } from './test-client';

let standIn: StandIn;
let client: TestClient;
let token: string;
beforeAll(async () => {
  standIn = await startForTest();
  client = new TestClient(standIn);
  token = (await client.signIn()).access_token;
});
afterAll(() => standIn.close());

interface People {
  items: { lastName: string }[];
  page: number;
  hasMore: boolean;
}

test.each([
  ['employees/search?name=ines%20mor', 'Moreau', 1, false],
  ['employees/search?companyId=C2', 'Lindqvist Tremblay', 1, false],
  ['employees/100112/directreports?limit=2&page=2&filterOrgChartExclusions=true', 'Moreau', 2, false],
  ['employees/100245/directreports?limit=3&focusEeid=200087', 'Tremblay', 2, false],
  ['employees/100311/managers?limit=2', 'Lindqvist Okafor', 1, true],
  ['team/members?limit=3', 'Nair Rivera Kim', 1, true],
])('%s finds %s', async (path, names, page, hasMore) => {
  const found = (await (await client.get(path, token)).json()) as People;
  expect([found.items.map(({ lastName }) => lastName).join(' '), found.page, found.hasMore]).toEqual([
    names,
    page,
    hasMore,
  ]);
});

test.each([
  ['100311', ['CORE']],
  ['100112', []],
])('%s is on the team through %s', async (eeid, sources) => {
  const association = await (await client.get(`team/associations/${eeid}`, token)).json();
  expect(association).toEqual({ sources, isPartialResult: false });
});

test('feedback must be JSON, say so, and hold what it promises', async () => {
  const send = async (body: object, contentType: string): Promise<number> => {
    const headers = { authorization: `Bearer ${token}`, 'content-type': contentType };
    const address = `${standIn.world.addresses.services.gateway}/api/v1/feedback/submit`;
    return (await fetch(address, { method: 'POST', headers, body: JSON.stringify(body) })).status;
  };
  const feedback = { title: 'Negative Review Feedback', notes: 'Bigger buttons', contactMe: false };
  const statuses = [
    send(feedback, 'application/json'),
    send(feedback, 'text/plain'),
    send({ ...feedback, notes: '' }, 'application/json'),
  ];
  expect(await Promise.all(statuses)).toEqual([204, 415, 400]);
});
