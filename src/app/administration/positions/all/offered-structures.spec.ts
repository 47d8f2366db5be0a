import { expect, test } from 'vitest';
import { StructureRecord, StructureStatus } from '../../shared/structure-records';
import { offeredStructures } from './offered-structures';

test('the structure in force comes first, then drafts, then the former ones, the newest change first', () => {
  const { DRAFT, PUBLISHED, DEACTIVATED, GEN_IN_PROGRESS } = StructureStatus;
  const all = [
    ['A', DRAFT, '2024-01-05'],
    ['B', PUBLISHED, '2024-01-01'],
    ['C', DEACTIVATED, '2023-01-01'],
    ['D', DEACTIVATED, '2023-05-01'],
    ['E', GEN_IN_PROGRESS, '2024-02-01'],
  ].map(([id, status, updatedOn]) => ({ id, status, updatedOn }) as StructureRecord);
  expect(offeredStructures(all).map(({ id }) => id)).toEqual(['B', 'A', 'D', 'C']);
});
