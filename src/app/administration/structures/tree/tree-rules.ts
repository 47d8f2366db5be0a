/*
 * Decides what may be done at a node from its kind, its place and the state of its structure. The
 * functions are pure, so whoever calls them has to pass the current status, import and flags.
 */
import { BsPaFeatureFlag } from '../../shared/rights/bs-pa-feature-flag';
import { IMPORT_IN_PROGRESS, OrgTypeRule, StructureRecord, StructureStatus } from '../../shared/structure-records';
import { BusinessStructureNode, COMPONENT_COMPANY, JOB } from './structure-node';

/** The kinds of unit that may stand below a node, from the widest on. Jobs come with positions. */
export function typesBelow({ typeCode }: BusinessStructureNode, rules: readonly OrgTypeRule[]): readonly OrgTypeRule[] {
  // The exact code goes first, for a partial match alone could take `ORG10` for a node of kind
  // `ORG1`.
  const own =
    rules.find(({ orgTypeCode }) => orgTypeCode === typeCode) ??
    rules.find(({ orgTypeCode }) => orgTypeCode.includes(typeCode));
  // Strictly greater, so a node's own kind is left out. A kind without a rule allows nothing below
  // it.
  return own ? rules.filter(({ order, orgTypeCode }) => order > own.order && orgTypeCode !== JOB) : [];
}

type Circumstances = Pick<StructureRecord, 'status'> & {
  readonly importStatus: string | undefined;
  readonly flags: { isOn(flag: BsPaFeatureFlag): boolean };
};

/**
 * Leaves out jobs and the root, which can be neither removed nor archived.
 */
const isInner = ({ typeCode, parentNodeId }: BusinessStructureNode) => typeCode !== JOB && parentNodeId !== null;

export const canRemove = (node: BusinessStructureNode, { status, importStatus }: Circumstances): boolean =>
  isInner(node) && status === StructureStatus.DRAFT && importStatus !== IMPORT_IN_PROGRESS;

/**
 * Needs a published structure where `canRemove` needs a draft, so the two don't hold at once.
 */
export const canArchive = (node: BusinessStructureNode, { status, importStatus, flags }: Circumstances): boolean =>
  isInner(node) &&
  status === StructureStatus.PUBLISHED &&
  importStatus !== IMPORT_IN_PROGRESS &&
  !(node.typeCode === COMPONENT_COMPANY && flags.isOn(BsPaFeatureFlag.canDisableArchiveForComponentCompany));
