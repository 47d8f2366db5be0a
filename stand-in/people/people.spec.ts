// @vitest-environment node
import { expect, test } from 'vitest';
import { gatewayForTest } from '../test-client';

const gateway = gatewayForTest();

interface People {
  items: { lastName: string }[];
  page: number;
  hasMore: boolean;
}

test.each([
  ['employees/search?name=ines%20mor', 'Moreau', 1, false],
  ['employees/search?companyId=C2', 'Lindqvist Tremblay Haddad Gagnon', 1, false],
  ['employees/search?name=vance', '', 1, false],
  ['../v2/employees/search?name=vance', 'Vance', 1, false],
  ['employees/100130/directreports?page=2', 'Zhang Moore Amrani Novak', 2, false],
  ['employees/100112/directreports?limit=2&page=2&filterOrgChartExclusions=true', 'Moreau', 2, false],
  ['employees/100245/directreports?limit=3&focusEeid=200087', 'Tremblay', 2, false],
  ['employees/100311/managers?limit=2', 'Lindqvist Okafor', 1, true],
  ['team/members?limit=3', 'Nair Rivera Kim', 1, true],
])('%s finds %s', async (path, names, page, hasMore) => {
  const found = (await (await gateway(path)).json()) as People;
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
  const association = await (await gateway(`team/associations/${eeid}`)).json();
  expect(association).toEqual({ sources, isPartialResult: false });
});

test('feedback must be JSON, say so, and hold what it promises', async () => {
  const send = async (body: object, contentType: string): Promise<number> => {
    const request = { method: 'POST', headers: { 'content-type': contentType }, body: JSON.stringify(body) };
    return (await gateway('feedback/submit', request)).status;
  };
  const feedback = { title: 'Negative Review Feedback', notes: 'Bigger buttons', contactMe: false };
  const statuses = [
    send(feedback, 'application/json'),
    send(feedback, 'text/plain'),
    send({ ...feedback, notes: '' }, 'application/json'),
  ];
  expect(await Promise.all(statuses)).toEqual([204, 415, 400]);
});
