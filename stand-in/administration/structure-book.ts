import type { Clock } from '../frame/clock';
import { problem } from '../frame/answer';
import type { Settings } from '../frame/settings';
import type { Employee } from '../workforce';
import { type Locale, type OrgUnit, allUnits, codeOf, employed, findOrgType, unitsBelow, unitsOf } from './org-units';
import type { PositionBook } from './position-book';

export const statuses = {
  draft: 'DRAFT',
  published: 'PUBLISHED',
  deactivated: 'DEACTIVATED',
  generating: 'GENERATION_IN_PROGRESS',
  generated: 'GENERATION_COMPLETED',
  failed: 'GENERATION_FAILED',
  syncing: 'SYNC_IN_PROGRESS',
  waiting: 'SYNC_IN_WAIT',
} as const;
export type Status = (typeof statuses)[keyof typeof statuses];

export interface StructureTexts {
  readonly localeCode: Locale;
  readonly title: string;
  readonly description: string;
}

export interface StructureNode {
  readonly id: string;
  readonly parentId: string | null;
  readonly typeId: string;
  readonly unit: OrgUnit;
  /** An administrator has put it there; a generation keeps nothing of that. */
  readonly isAdded?: true;
}

export interface Structure {
  readonly id: string;
  texts: readonly StructureTexts[];
  status: Status;
  readonly effectiveStartDate: string;
  updatedOn: string;
  /** Ids of the types that make its levels. */
  rules: readonly string[];
  nodes: readonly StructureNode[];
  /** What the tree was made from: where people worked then. */
  madeFrom: string;
}

/** What is asked for is done only after some reads, as the real services are late. */
interface Work {
  readonly structureId: string;
  readonly parentId?: string | null;
  readsLeft: number;
  readonly finish: () => void;
}

/** The structures of one company group. Trees are made from its people, never typed in. */
export class StructureBook {
  private structures: Structure[] = [];
  private work: Work[] = [];
  private lastId = 100;
  private lastNode = 0;
  /** By side, while a generation runs: what is still to be told before the structure has settled. */
  private readonly steps = new Map<string, { sync: Status[]; bs: Status[]; pa: Status[] }>();

  constructor(
    private readonly clock: Clock,
    private readonly settings: Settings,
    private readonly positions: PositionBook,
  ) {}

  all(): readonly Structure[] {
    return this.structures;
  }

  find(id: string | undefined): Structure {
    const found = this.structures.find((one) => one.id === id);
    if (!found) throw problem(404, 'No such structure');
    return found;
  }

  add(texts: Structure['texts'], rules: readonly string[], more: Partial<Structure> = {}): Structure {
    const id = `S${++this.lastId}`;
    const today = this.clock.today();
    const structure: Structure = {
      id,
      texts,
      status: statuses.draft,
      effectiveStartDate: today,
      updatedOn: today,
      rules,
      nodes: [],
      madeFrom: '',
      ...more,
    };
    this.grow(structure);
    this.structures.push(structure);
    return structure;
  }

  remove(id: string): void {
    this.structures = this.structures.filter((one) => one.id !== id);
  }

  /**
   * Three reads on the structure's side, then two on that of the positions. Before the first structure of a company the
   * two services find each other.
   */
  generate(structure: Structure, isFirst = false): void {
    structure.status = statuses.generating;
    const { generating, generated, failed, syncing, waiting, draft } = statuses;
    const end = this.settings.structureGeneration === 'fails' ? failed : generated;
    this.steps.set(structure.id, {
      sync: isFirst ? [waiting, syncing, generated] : [],
      bs: [generating, generating, generating, end],
      pa: [syncing, syncing, draft],
    });
  }

  /** The status as one of the two services knows it. A read brings the work on. */
  statusOn(side: 'bs' | 'pa', structure: Structure): Status {
    const steps = this.steps.get(structure.id);
    if (!steps) return structure.status;
    if (side === 'pa' && steps.sync.length > 0) return steps.sync.shift()!;
    const left = steps[side];
    // the positions wait for the tree
    if (side === 'pa' && steps.bs.length > 1) return statuses.waiting;
    const status = left.length > 1 ? left.shift()! : left[0]!;
    structure.status = status;
    if (side === 'pa' && status === statuses.draft) {
      this.grow(structure);
      structure.updatedOn = this.clock.today();
      this.steps.delete(structure.id);
    }
    return status;
  }

  /** People have moved since, so that the tree no longer fits them. */
  hasChanged(structure: Structure): boolean {
    return structure.madeFrom !== this.placesIn(structure.rules);
  }

  isGenerating({ id }: Structure): boolean {
    return this.steps.has(id);
  }

  childrenOf({ nodes }: Structure, parentId: string | null): readonly StructureNode[] {
    return nodes.filter((node) => node.parentId === parentId);
  }

  node(structure: Structure, id: string | undefined): StructureNode {
    const found = structure.nodes.find((node) => node.id === id);
    if (!found) throw problem(404, 'No such node');
    return found;
  }

  /** From the root down, the node itself last. */
  pathOf(structure: Structure, id: string): readonly StructureNode[] {
    const node = this.node(structure, id);
    return node.parentId ? [...this.pathOf(structure, node.parentId), node] : [node];
  }

  addNode(structure: Structure, parentId: string, typeId: string, unit: OrgUnit): void {
    const node: StructureNode = { id: this.nodeId(structure), parentId, typeId, unit, isAdded: true };
    this.later(structure, parentId, () => (structure.nodes = [...structure.nodes, node]));
  }

  /** That of the job below the given node, which may itself be a job's. Positions don't wait for it. */
  jobNode(structure: Structure, parentId: string, unit: OrgUnit): string {
    const given = this.node(structure, parentId);
    const parent = codeOf(given.typeId) === 'JOB' && given.parentId ? given.parentId : parentId;
    const known = this.childrenOf(structure, parent).find((node) => node.unit.orgUnitId === unit.orgUnitId);
    if (known) return known.id;
    const node: StructureNode = { id: this.nodeId(structure), parentId: parent, typeId: 'T-JOB', unit };
    structure.nodes = [...structure.nodes, node];
    return node.id;
  }

  /** Makes what is missing of a path that a position has moved to. */
  growTo(structure: Structure, ids: readonly string[], units: Readonly<Record<string, OrgUnit>>): void {
    let parentId: string | null = null;
    for (const orgUnitId of ids) {
      const [code, unit] = Object.entries(units).find(([, one]) => one.orgUnitId === orgUnitId) ?? [];
      if (!code || !unit) throw problem(400, `${orgUnitId} is no unit`);
      let node: StructureNode | undefined = this.childrenOf(structure, parentId).find(
        (one) => one.unit.orgUnitId === orgUnitId,
      );
      if (!node) {
        node = { id: this.nodeId(structure), parentId, typeId: `T-${code}`, unit };
        structure.nodes = [...structure.nodes, node];
      }
      parentId = node.id;
    }
  }

  removeNode(structure: Structure, id: string): void {
    const gone = new Set([id]);
    for (const node of structure.nodes) if (node.parentId && gone.has(node.parentId)) gone.add(node.id);
    this.later(structure, this.node(structure, id).parentId, () => {
      structure.nodes = structure.nodes.filter((node) => !gone.has(node.id));
    });
  }

  /** After each read of a node's children, or of the whole tree: a change shows from the second one on. */
  wasRead(structure: Structure, parentId?: string): void {
    for (const work of this.work.filter((one) => one.structureId === structure.id)) {
      if (parentId !== undefined && work.parentId !== parentId) continue;
      if (--work.readsLeft === 0) work.finish();
    }
    this.work = this.work.filter(({ readsLeft }) => readsLeft > 0);
  }

  /** Counts for many nodes at once: where everybody works is looked up a single time. */
  counter(structure: Structure) {
    const today = this.clock.today();
    const people = employed().map((employee) => ({ employee, units: unitsOf(employee, today) }));
    const peopleAt = (id: string): readonly Employee[] => {
      const path = this.pathOf(structure, id);
      return people
        .filter(({ units }) => path.every(({ typeId, unit }) => units[codeOf(typeId)]?.orgUnitId === unit.orgUnitId))
        .map(({ employee }) => employee);
    };
    const countsOf = (id: string) => {
      const employees = peopleAt(id).length;
      const open = this.positions.below(this.pathOf(structure, id)).filter((one) => this.positions.isOpen(one)).length;
      return {
        cummulativeEmployeeCount: employees,
        cummulativeOpenPositionCount: open,
        cummulativePositionCount: employees + open,
      };
    };
    return { peopleAt, countsOf };
  }

  /** Units of a type that may stand below a node, or anywhere. */
  unitsFor(typeId: string, structure?: Structure, parentId?: string | null): readonly OrgUnit[] {
    const today = this.clock.today();
    const code = codeOf(typeId);
    if (!structure || !parentId) return allUnits(code, today);
    const above = this.pathOf(structure, parentId).map((node) => [codeOf(node.typeId), node.unit.orgUnitId] as const);
    return unitsBelow(code, Object.fromEntries(above), today);
  }

  private grow(structure: Structure): void {
    structure.nodes = this.treeOf(structure);
    structure.madeFrom = this.placesIn(structure.rules);
  }

  private placesIn(rules: readonly string[]): string {
    const today = this.clock.today();
    const places = employed().map((employee) => {
      const units = unitsOf(employee, today);
      return rules.map((typeId) => units[codeOf(typeId)]?.orgUnitId).join('/');
    });
    return [...new Set(places)].sort().join();
  }

  private later(structure: Structure, parentId: string | null, finish: () => void): void {
    structure.updatedOn = this.clock.today();
    this.work.push({ structureId: structure.id, parentId, readsLeft: 1, finish });
  }

  private nodeId({ id }: Pick<Structure, 'id'>): string {
    return `${id}-N${++this.lastNode}`;
  }

  /** A node for each unit in which somebody works; locations also without anybody. */
  private treeOf({ id, rules }: Structure): StructureNode[] {
    const today = this.clock.today();
    const people = employed().map((employee) => unitsOf(employee, today));
    const nodes: StructureNode[] = [];
    const grow = (
      parentId: string | null,
      level: number,
      above: Readonly<Record<string, string>>,
      here: typeof people,
    ) => {
      const typeId = rules[level];
      const code = typeId && findOrgType(typeId)?.orgTypeCode;
      if (!typeId || !code) return;
      const known = unitsBelow(code, above, today);
      const used = known.filter(
        ({ orgUnitId }) => code === 'LOC' || here.some((units) => units[code]?.orgUnitId === orgUnitId),
      );
      for (const unit of used) {
        const node: StructureNode = { id: this.nodeId({ id }), parentId, typeId, unit };
        nodes.push(node);
        const below = here.filter((units) => units[code]?.orgUnitId === unit.orgUnitId);
        grow(node.id, level + 1, { ...above, [code]: unit.orgUnitId }, below);
      }
    };
    grow(null, 0, {}, people);
    return nodes;
  }
}
