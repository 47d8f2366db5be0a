import { StructureRecord, StructureStatus } from '../../shared/structure-records';

export const STRUCTURE_STATUS_LABELS: Readonly<Partial<Record<StructureStatus, string>>> = {
  [StructureStatus.PUBLISHED]: 'vemp.positionStructure.status.published',
  [StructureStatus.DRAFT]: 'vemp.positionStructure.status.draft',
  [StructureStatus.DEACTIVATED]: 'vemp.positionStructure.status.deactivated',
};

/** Those whose positions can be looked at: in force, drafts, and the former ones, the newest change first. */
export function offeredStructures(all: readonly StructureRecord[]): readonly StructureRecord[] {
  const having = (wanted: StructureStatus) => all.filter(({ status }) => status === wanted);
  const former = having(StructureStatus.DEACTIVATED).sort((a, b) => b.updatedOn.localeCompare(a.updatedOn));
  return [...having(StructureStatus.PUBLISHED), ...having(StructureStatus.DRAFT), ...former];
}
