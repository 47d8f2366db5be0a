/*
 * Checks the pure functions that turn server nodes into rows, replace or close what lies below a
 * row, and choose the kinds of unit allowed there. The tests share one small tree, which they can
 * do because each function returns new rows and leaves the given ones alone.
 */
import { expect, test } from 'vitest';
import { OrgTypeRule } from '../../shared/structure-records';
import { BaseNode, NodeDto, asLoading, buildFromBaseNodes, withChildren } from './structure-node';
import { typesBelow } from './tree-rules';

const dto = (id: string, hasChildren = false): NodeDto => ({ id, title: id, hasChildren, typeCode: 'ORG1' }) as NodeDto;
const base = (id: string, ...children: BaseNode[]): BaseNode => ({
  ...dto(id, children.length > 0),
  structureNodeId: id,
  children,
});
const tree = buildFromBaseNodes([base('a', base('a1'), base('a2', base('a21'))), base('b', base('b1'))]);
/**
 * Writes a row as its id after one dot per level, so that order and depth show in one string:
 * `a21` at level 2 becomes `..a21`.
 */
const shown = (nodes: typeof tree) => nodes.map(({ id, level }) => '.'.repeat(level) + id).join(' ');

test('a node’s children take the place of all that stood below it', () => {
  expect(shown(tree)).toBe('a .a1 .a2 ..a21 b .b1');
  const opened = withChildren(tree, 'a2', [dto('new'), dto('a21')]);
  expect(shown(opened)).toBe('a .a1 .a2 ..new ..a21 b .b1');
  // Opening an open node again replaces its rows and doesn't double them.
  expect(shown(withChildren(opened, 'a2', [dto('new'), dto('a21')]))).toBe(shown(opened));
  expect(shown(withChildren(opened, 'a', null))).toBe('a b .b1');
});

test('a node without its last child is closed and can’t be opened; one that loads keeps what it has', () => {
  // Once `b1` is gone the rows end in `a21 b`, so the second of the last two is `b`.
  const [, emptied] = withChildren(tree, 'b', []).slice(-2);
  expect(emptied).toMatchObject({ id: 'b', hasChildren: false, isExpanded: false });
  expect(asLoading(tree, 'a2').find(({ id }) => id === 'a2')).toMatchObject({ hasChildren: true, isLoadingNode: true });
});

test('below a node stand the kinds after its own, but no jobs', () => {
  const rules = ['MAST', 'ORG10', 'ORG1', 'LOC', 'JOB'].map((orgTypeCode, order) => ({ order, orgTypeCode }));
  // `tree[0]` is of kind `ORG1`. `ORG10` stands earlier and contains that code, but the exact
  // match wins: its order is 2, which leaves `LOC` at 3, while `JOB` at 4 is dropped.
  const below = typesBelow(tree[0], rules as OrgTypeRule[]);
  expect(below.map(({ orgTypeCode }) => orgTypeCode)).toEqual(['LOC']);
});
