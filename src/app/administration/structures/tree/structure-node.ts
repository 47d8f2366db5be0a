/** A node as the server tells it: of the whole tree with `structureNodeId`, of one level with `id`. */
interface NodeFacts {
  readonly title: string;
  readonly typeTitle: string;
  readonly typeCode: string;
  readonly hasChildren: boolean;
  readonly cummulativeEmployeeCount: number;
  readonly cummulativeOpenPositionCount: number;
  readonly cummulativePositionCount: number;
  readonly affectedNodeInfo: { readonly isInvalid: boolean } | null;
  readonly typeId: string;
  readonly unitId: string;
}
export interface NodeDto extends NodeFacts {
  readonly id: string;
}
export interface BaseNode extends NodeFacts {
  readonly structureNodeId: string;
  readonly children: readonly BaseNode[];
}

/** A row of the tree. Rows stand in the order in which they are drawn, each followed by those below it. */
export interface BusinessStructureNode extends Omit<NodeFacts, 'title' | 'typeTitle'> {
  readonly id: string;
  readonly name: string;
  readonly type: string;
  readonly parentNodeId: string | null;
  /** From 0 at the root. */
  readonly level: number;
  readonly isExpanded: boolean;
  /** Its children are on their way. */
  readonly isLoadingNode: boolean;
}
export type StructureNodes = readonly BusinessStructureNode[];

export const MASTER_COMPANY = 'MAST';
export const COMPONENT_COMPANY = 'COMP';
export const JOB = 'JOB';
export const LOCATION = 'LOC';

const toNode = (
  { title, typeTitle, ...facts }: NodeFacts,
  id: string,
  place: Pick<BusinessStructureNode, 'parentNodeId' | 'level' | 'isExpanded'>,
): BusinessStructureNode => ({ ...facts, id, name: title, type: typeTitle, ...place, isLoadingNode: false });

/** The rows of a tree that is open down to some node, or just at its root. */
export function buildFromBaseNodes(nodes: readonly BaseNode[], parent?: BusinessStructureNode): StructureNodes {
  return nodes.flatMap(({ structureNodeId: id, children, ...facts }) => {
    const isExpanded = children.length > 0;
    const node = toNode(facts, id, { parentNodeId: parent?.id ?? null, level: (parent?.level ?? -1) + 1, isExpanded });
    return [node, ...buildFromBaseNodes(children, node)];
  });
}

/** The row after the last one that lies below the node. */
function endOf(nodes: StructureNodes, at: number): number {
  const level = nodes[at].level;
  const next = nodes.findIndex((node, index) => index > at && node.level <= level);
  return next < 0 ? nodes.length : next;
}

/** The node with new children in place of all that stood below it. Without children it is closed. */
export function withChildren(nodes: StructureNodes, id: string, children: readonly NodeDto[] | null): StructureNodes {
  const at = nodes.findIndex((node) => node.id === id);
  const parent = nodes[at];
  if (!parent) return nodes;
  const isExpanded = !!children?.length;
  const rows = (children ?? []).map(({ id: childId, ...facts }) =>
    toNode(facts, childId, { parentNodeId: id, level: parent.level + 1, isExpanded: false }),
  );
  const hasChildren = children ? isExpanded : parent.hasChildren;
  return [
    ...nodes.slice(0, at),
    { ...parent, isExpanded, hasChildren, isLoadingNode: false },
    ...rows,
    ...nodes.slice(endOf(nodes, at)),
  ];
}

/** The node waits for its children; those that stood below it are gone. */
export function asLoading(nodes: StructureNodes, id: string): StructureNodes {
  return withChildren(nodes, id, null).map((node) => (node.id === id ? { ...node, isLoadingNode: true } : node));
}

export function iconOf({ parentNodeId, typeCode }: BusinessStructureNode): string {
  if (!parentNodeId || typeCode === MASTER_COMPANY) return 'business-outline';
  if (typeCode === COMPONENT_COMPANY) return 'git-network-outline';
  return typeCode === JOB ? 'briefcase-outline' : 'people-outline';
}
