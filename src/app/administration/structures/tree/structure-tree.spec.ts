/*
 * Drives `StructureTree` against a played server and looks at the rows and the error it ends up
 * with. One test covers the second attempt after a 404, the other the reopening of branches on a
 * second load. Requests have to be answered in the order in which the tree makes them, since each
 * further level is asked for after the one above has arrived.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { NodeDto } from './structure-node';
import { StructureTree } from './structure-tree.service';

const child = (id: string, hasChildren = true) => ({ id, title: id, hasChildren }) as NodeDto;

test('a tree that is opened at a node which is gone shows all the same', () => {
  TestBed.configureTestingModule({ providers: [gatewayForTests().providers, StructureTree] });
  const [tree, http] = [TestBed.inject(StructureTree), TestBed.inject(HttpTestingController)];
  tree.load('S1', 'gone');
  http.expectOne(({ params }) => params.get('to') === 'gone').flush(null, { status: 404, statusText: 'Not Found' });
  // The second attempt leaves out `to`, so the whole tree is asked for and the 404 doesn't end up
  // in `error`.
  http.expectOne(({ params }) => !params.has('to')).flush({ structureNodes: [] });
  expect([tree.nodes(), tree.error()]).toEqual([[], null]);
});

test('whoever comes back finds the branches open that were open, with what stands there now', () => {
  TestBed.configureTestingModule({ providers: [gatewayForTests().providers, StructureTree] });
  const [tree, http] = [TestBed.inject(StructureTree), TestBed.inject(HttpTestingController)];
  // Matching the end of the address tells the tree itself (`/nodes`) from the children of one node
  // (`/nodes/a/children`). `expectOne` fails if such a request is missing or made twice.
  const answer = (end: string, body: object) =>
    http.expectOne(({ url }) => url.endsWith(`structures/S1/nodes${end}`)).flush(body);
  const root = { ...child('root'), structureNodeId: 'root' };
  const base = { structureNodes: [{ ...root, children: [{ ...child('a'), structureNodeId: 'a', children: [] }] }] };
  const shown = () => tree.nodes()!.map(({ id, level }) => '.'.repeat(level) + id);

  tree.load('S1');
  answer('', base);
  for (const id of ['a', 'a1']) {
    tree.toggle(id);
    answer(`/${id}/children`, [child(`${id}1`)]);
  }
  expect(shown()).toEqual(['root', '.a', '..a1', '...a11']);

  tree.load('S1');
  answer('', base);
  // `a` was open and comes back closed, so its children are read again, then those of `a1`. `new`
  // has children too but wasn't open, so nothing is asked for it.
  answer('/a/children', [child('a1'), child('new')]);
  answer('/a1/children', [child('a11')]);
  expect(shown()).toEqual(['root', '.a', '..a1', '...a11', '..new']);
});
