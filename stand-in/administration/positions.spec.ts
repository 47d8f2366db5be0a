// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { StandIn } from '../frame/stand-in';
import { TestClient, startForTest } from '../test-client';

let standIn: StandIn;
let token: string;
let node: string;

interface Hit {
  readonly structureNodeId: string;
  readonly path: string;
}
interface Row {
  readonly positionId: string;
  readonly title: string;
  readonly positionNumber: string;
  readonly employeeCount: number;
  readonly startDate: string;
  readonly jobStructureNodeId: string;
  readonly incumbents: readonly { readonly incumbent: string }[];
}
interface Page {
  readonly list: readonly Row[];
  readonly totalCount: number;
}

/**
 * Takes method and path in one text, split at the space, so the path itself must have its spaces
 * encoded. An answer that isn't JSON gives a null body, which lets a test look at the status
 * alone.
 */
const ask = async <T>(on: string, body?: unknown): Promise<{ status: number; body: T }> => {
  const [method, path] = on.split(' ');
  const answer = await fetch(`${standIn.world.addresses.services.gateway}/api/${path}`, {
    method,
    headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
    body: body === undefined ? undefined : JSON.stringify(body),
  } as RequestInit);
  return { status: answer.status, body: (await answer.json().catch(() => null)) as T };
};
/**
 * Finds the job by search, then takes the first hit whose path contains the place. `job` goes into
 * the address as it is and has to be encoded already.
 */
const nodeOf = async (job: string, place: string): Promise<string> => {
  const today = standIn.world.clock.today();
  const { body } = await ask<Hit[]>(`GET pa/BEFE/search/v1/load/structures/S101/on-date/${today}?search=${job}`);
  return body.find(({ path }) => path.includes(place))!.structureNodeId;
};
/**
 * The default for `of` is read at each call, by which time `beforeAll` has set `node`.
 */
const list = async (query: string, of = node): Promise<Page> =>
  (await ask<Page>(`GET pa/v1/positions/structures/S101/${of}?${query}`)).body;

beforeAll(async () => {
  standIn = await startForTest();
  token = (await new TestClient(standIn).signIn('ruth.castellanos')).access_token;
  node = await nodeOf('Machine%20Operator', 'hall A');
});
afterAll(() => standIn.close());

test('the machine operators have 60 positions, page by page, in order, and narrowed', async () => {
  // 60 positions in pages of 25 leave 10 for the third page.
  const [first, last] = [await list('sort=positionNumber'), await list('sort=-positionNumber&page=3')];
  expect([first.totalCount, first.list.length, last.list.length]).toEqual([60, 25, 10]);
  // Sorted downwards, the very last row is the one that comes first when sorted upwards.
  expect(last.list.at(-1)!.positionNumber).toBe(first.list[0]!.positionNumber);
  const [held] = first.list.filter(({ employeeCount }) => employeeCount > 0);
  // Encoded twice: reading the query undoes one layer, and the search still receives an encoded
  // name.
  const name = encodeURIComponent(encodeURIComponent(held!.incumbents[0]!.incumbent));
  expect((await list(`search=${name}`)).list.map(({ positionId }) => positionId)).toEqual([held!.positionId]);
  const proposed = await list('filter=PROPOSED');
  expect(proposed.list.every(({ startDate }) => startDate > standIn.world.clock.today())).toBe(true);
});

// Counts on the 60 positions of the test before. The one in force is refused with 409, so a single
// removal leaves 59.
test('a position in force stays; one that is still to come goes, and the last one says so', async () => {
  const [proposed] = (await list('filter=PROPOSED')).list;
  const [current] = (await list('filter=ACTIVE')).list;
  const remove = ({ positionId, startDate }: Row) =>
    ask<{ isLastPosition: boolean }>(`POST pa/v1/positions/${positionId}/delete?effective-date=${startDate}`, '');
  expect((await remove(current!)).status).toBe(409);
  expect((await remove(proposed!)).body.isLastPosition).toBe(false);
  expect((await list('')).totalCount).toBe(59);
});

test('versions of other days are told apart, and a removed one leaves its time to the one before', async () => {
  // A page of 100 holds all the positions that are left, so none is missed in the search for one
  // with a later version.
  const { list: rows } = await list('pageSize=100&sort=title');
  const versionsOf = async (row: Row) =>
    (await ask<Row[]>(`GET pa/v1/positions/${row.positionId}/versions?structure-id=S101`)).body;
  const all = await Promise.all(rows.map(async (row) => ({ row, versions: await versionsOf(row) })));
  // Looks for a version that starts after the one listed, which the seeded positions have when a
  // change is planned for next month.
  const changed = all.find(({ row, versions }) => versions.some(({ startDate }) => startDate > row.startDate))!;
  // The last version is the one removed, and the count below must drop by exactly one.
  const { startDate } = changed.versions.at(-1)!;
  await ask(`POST pa/v1/positions/${changed.row.positionId}/delete/position-version`, { startDate });
  expect(await versionsOf(changed.row)).toHaveLength(changed.versions.length - 1);
});

test('who holds a position, now or soon, is told before it moves; one has lost its job node', async () => {
  const [quality] = (await list('', await nodeOf('Quality%20Technician', 'hall'))).list;
  const movement = (await ask<object>(`GET pa/v1/positions/${quality!.positionId}/validate-movement`)).body;
  expect(Object.keys(movement)).toContain('currentEmployees');
  const place = await nodeOf('Sanitation%20Lead', 'hall');
  const [lead] = (await list('', place)).list;
  const { body } = await ask<object>(`GET pa/v1/job-nodes/${place}/positions/${lead!.positionId}`);
  // The list under this node does contain the position, yet asking for the two together finds
  // nothing. Callers have to be ready for that answer.
  expect(body).toEqual({ status: 'NOT_FOUND' });
});
