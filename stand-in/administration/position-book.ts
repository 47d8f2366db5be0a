import { problem } from '../frame/answer';
import type { Clock } from '../frame/clock';
import { findEmployee } from '../workforce';
import { type Locale, type OrgUnit, codeOf } from './org-units';
import { firstPositions } from './position-seed';
import type { StructureNode } from './structure-book';

export type PositionStatus = 'ACTIVE' | 'INACTIVE' | 'PROPOSED';

/** How a position is from a day on. */
export interface PositionVersion {
  readonly start: string;
  /** Null: until further notice. */
  readonly end: string | null;
  readonly titles: Readonly<Partial<Record<Locale, string>>>;
  readonly positionNumber: string;
  readonly alternatePositionNumber: string;
  readonly notes: Readonly<Partial<Record<Locale, string>>>;
  readonly fte: number;
  readonly statusCode: PositionStatus;
}

export interface Holder {
  readonly eeid: string;
  readonly employeeFte: number;
  /** A day to come: somebody else until then. */
  readonly from: string;
  /** The company has still to approve it. */
  readonly isPending?: true;
}

export interface Position {
  readonly positionId: string;
  /** By the code of its type: where it hangs in whatever tree has these units. */
  readonly units: Readonly<Record<string, OrgUnit>>;
  /** Oldest first, each up to the day before the next. */
  readonly versions: readonly PositionVersion[];
  readonly holders: readonly Holder[];
  readonly movedFrom?: { readonly day: string; readonly path: string };
}

export const dayAfter = (day: string, days: number): string =>
  new Date(Date.parse(day) + days * 86_400_000).toISOString().slice(0, 10);

/** The positions of one company group, which its people hold. */
export class PositionBook {
  private positions: readonly Position[];

  constructor(private readonly clock: Clock) {
    this.positions = firstPositions(clock.today());
  }

  find(id: string | undefined): Position {
    const found = this.positions.find(({ positionId }) => positionId === id);
    if (!found) throw problem(404, 'No such position');
    return found;
  }

  /** Those that hang below the last of these nodes; the path begins at the root. */
  below(path: readonly StructureNode[]): readonly Position[] {
    return this.positions.filter(({ units }) =>
      path.every(({ typeId, unit }) => units[codeOf(typeId)]?.orgUnitId === unit.orgUnitId),
    );
  }

  /** That of today; of one that is still to come its first. */
  versionOn({ versions }: Position, day = this.clock.today()): PositionVersion {
    return versions.findLast(({ start }) => start <= day) ?? versions[0]!;
  }

  holdersOn({ holders }: Position, day = this.clock.today()): readonly Holder[] {
    return holders.filter(({ from, eeid }) => from <= day && findEmployee(eeid)?.status !== 'T');
  }

  isOpen(position: Position): boolean {
    const { statusCode, start } = this.versionOn(position);
    return statusCode === 'ACTIVE' && start <= this.clock.today() && this.holdersOn(position).length === 0;
  }

  /** How much somebody can still take on. */
  freeFteOf(eeid: string): number {
    const taken = this.positions.flatMap((one) => this.holdersOn(one).filter((holder) => holder.eeid === eeid));
    return Math.max(0, Math.round((1 - taken.reduce((sum, { employeeFte }) => sum + employeeFte, 0)) * 100) / 100);
  }

  add(units: Position['units'], version: Omit<PositionVersion, 'positionNumber' | 'end'>): Position {
    const numbers = this.positions.flatMap(({ versions }) =>
      versions.map(({ positionNumber }) => Number(positionNumber)),
    );
    const positionNumber = String(Math.max(...numbers) + 1);
    const position: Position = {
      positionId: `P${positionNumber}`,
      units,
      versions: [{ ...version, positionNumber, end: null }],
      holders: [],
    };
    this.positions = [...this.positions, position];
    return position;
  }

  /** A version from that day on; one that begins on the same day is replaced. */
  put(id: string, version: Omit<PositionVersion, 'positionNumber' | 'end'>): void {
    const position = this.find(id);
    const { positionNumber } = this.versionOn(position);
    const others = position.versions.filter(({ start }) => start !== version.start);
    const versions = [...others, { ...version, positionNumber, end: null }].sort((a, b) =>
      a.start < b.start ? -1 : 1,
    );
    this.change(id, () => ({ versions: joined(versions) }));
  }

  change(id: string, change: (position: Position) => Partial<Position>): void {
    this.positions = this.positions.map((one) => (one.positionId === id ? { ...one, ...change(one) } : one));
  }

  remove(id: string): void {
    this.positions = this.positions.filter(({ positionId }) => positionId !== id);
  }

  /** The version before it goes on instead. */
  removeVersion(position: Position, start: string): void {
    const left = position.versions.filter((version) => version.start !== start);
    if (left.length === position.versions.length) throw problem(404, 'No version starts on that day');
    if (left.length === 0) return this.remove(position.positionId);
    this.change(position.positionId, () => ({ versions: joined(left) }));
  }
}

const joined = (versions: readonly PositionVersion[]): readonly PositionVersion[] =>
  versions.map((version, at) => {
    const next = versions[at + 1];
    return { ...version, end: next ? dayAfter(next.start, -1) : null };
  });
