// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { StandIn } from '../frame/stand-in';
import { TestClient, startForTest } from '../test-client';

let standIn: StandIn;
const tokens: Record<string, string> = {};

beforeAll(async () => {
  standIn = await startForTest();
  const client = new TestClient(standIn);
  for (const name of ['ruth.castellanos', 'daniel.okafor']) tokens[name] = (await client.signIn(name)).access_token;
});
afterAll(() => standIn.close());

const ask = async (on: string, body?: unknown, user = 'ruth.castellanos') => {
  const [method, path] = on.split(' ');
  const answer = await fetch(`${standIn.world.addresses.services.gateway}/api/${path}`, {
    method,
    headers: { authorization: `Bearer ${tokens[user]}`, 'content-type': 'application/json' },
    body: body && JSON.stringify(body),
  } as RequestInit);
  return { status: answer.status, body: (await answer.json().catch(() => null)) as never };
};
interface Node {
  readonly title: string;
  readonly structureNodeId: string;
  readonly id: string;
  readonly hasChildren: boolean;
  readonly cummulativeEmployeeCount: number;
  readonly children: readonly Node[];
}
const childrenOf = async (id: string, structure = 'S101'): Promise<readonly Node[]> =>
  (await ask(`GET bs/v1/structures/${structure}/nodes/${id}/children`)).body;

test('the tree holds the people of the companies, and one node has 300 children', async () => {
  const { structureNodes } = (await ask('GET bs/v1/structures/S101/nodes')).body as { structureNodes: Node[] };
  const [group] = structureNodes;
  expect(group!.children.map(({ title }) => title)).toHaveLength(3);
  const counted = group!.children.reduce((sum, { cummulativeEmployeeCount }) => sum + cummulativeEmployeeCount, 0);
  expect(counted).toBe(group!.cummulativeEmployeeCount);
  let nodes: readonly Node[] = await childrenOf(group!.children[2]!.structureNodeId);
  while (nodes.length === 1) nodes = await childrenOf(nodes[0]!.id);
  expect(nodes).toHaveLength(300);
});

test('a changed node shows from the second read on', async () => {
  const draft = 'S103';
  const tree = (await ask(`GET bs/v1/structures/${draft}/nodes`)).body as { structureNodes: Node[] };
  const company = tree.structureNodes[0]!.children[2]!.structureNodeId;
  const [division] = await childrenOf(company, draft);
  const units = (await ask('GET bs/v1/org-units?type=T-ORG2')).body as { orgUnitId: string }[];
  const [present] = await childrenOf(division!.id, draft);
  const other = units.find(({ orgUnitId }) => !orgUnitId.endsWith('PACK'))!;
  expect(present!.title).toBe('Packaging');
  const added = await ask(`POST bs/v1/structures/${draft}/nodes`, { ...other, parentStructureNodeId: division!.id });
  expect(added.status).toBe(202);
  expect(await childrenOf(division!.id, draft)).toHaveLength(1);
  expect(await childrenOf(division!.id, draft)).toHaveLength(2);
});

test('a tree is generated on both sides, one after the other', async () => {
  await ask('POST bs/v1/generate-tree/structures/S103');
  const statuses: string[] = [];
  for (const side of ['pa', 'bs', 'bs', 'bs', 'bs', 'pa', 'pa', 'pa']) {
    statuses.push(((await ask(`GET ${side}/v1/structures/S103`)).body as { status: string }).status);
  }
  expect(statuses).toEqual([
    'SYNC_IN_WAIT',
    ...Array<string>(3).fill('GENERATION_IN_PROGRESS'),
    'GENERATION_COMPLETED',
    'SYNC_IN_PROGRESS',
    'SYNC_IN_PROGRESS',
    'DRAFT',
  ]);
});

test('who may only look is refused', async () => {
  expect((await ask('GET bs/v1/structures', undefined, 'daniel.okafor')).status).toBe(200);
  expect((await ask('DELETE bs/v1/structures/S103', undefined, 'daniel.okafor')).status).toBe(403);
});
