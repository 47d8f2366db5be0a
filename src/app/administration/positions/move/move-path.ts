/** A unit that can be chosen for a level. */
export interface PathUnit {
  readonly orgUnitId: string;
  readonly orgUnitName: string;
}
export interface LevelUnits {
  readonly orgTypeCode: string;
  readonly orgUnits: readonly PathUnit[];
}
export interface Level {
  readonly orgTypeCode: string;
  readonly orgTypeTitle: string;
}
/** By the code of the level. */
export type ChosenUnits = Readonly<Record<string, PathUnit | undefined>>;

export const LOCATION = 'LOC';
export const COMPANY = 'COMP';
const MASTER = 'MAST';
const JOB = 'JOB';

/** The group itself is given, and the job has a field of its own. */
export const movableLevels = <T extends Level>(levels: readonly T[]): readonly T[] =>
  levels.filter(({ orgTypeCode }) => orgTypeCode !== MASTER && orgTypeCode !== JOB);

/** "Acme / North / Clerk": a location's name ends at its first "-", unless it begins the path. */
export function newPathOf(levels: readonly Level[], chosen: ChosenUnits, jobTitle: string | undefined): string | null {
  const names = levels.flatMap(({ orgTypeCode }) => {
    const name = chosen[orgTypeCode]?.orgUnitName;
    return name ? [{ orgTypeCode, name }] : [];
  });
  if (names.length === 0) return null;
  const shown = names.map(({ orgTypeCode, name }, at) =>
    at > 0 && orgTypeCode === LOCATION ? (name.split('-')[0] ?? '') : name,
  );
  return [...shown, ...(jobTitle ? [jobTitle] : [])].join(' / ');
}

/** The group first, then what was chosen, from the top of the tree down. */
export function orderedUnitIds(levels: readonly Level[], chosen: ChosenUnits, groups: readonly LevelUnits[]): string[] {
  const group = groups.find(({ orgTypeCode }) => orgTypeCode === MASTER)?.orgUnits[0];
  const units = levels.map(({ orgTypeCode }) => chosen[orgTypeCode]);
  return [group, ...units].flatMap((unit) => (unit ? [unit.orgUnitId] : []));
}
