import { findEmployee, reportsOf } from '../../workforce';

/** Somebody whom the time product "Selmo" knows. Most of them work for a contractor: HR has never heard of them. */
export interface SelmoPerson {
  readonly id: string;
  /** What requests name them by. */
  readonly name: string;
  /** Family name, given name. */
  readonly fullname: string;
  readonly homeTeam: string;
  readonly eeid?: string;
  readonly coid?: string;
  readonly workPhone: string | null;
  readonly primaryEmail: string | null;
  /** Whether they have come to their shift today. */
  readonly status: 'absent' | 'present';
}

/** The one who clocks with it and leads all the others. */
export const SELMO_MANAGER = '100112';
export const TEAMS = [
  { id: 'TM1', name: 'PACK', locName: 'Packaging' },
  { id: 'TM2', name: 'RECV', locName: 'Receiving' },
  { id: 'TM3', name: 'QUAL', locName: 'Quality' },
];

const GIVEN = ['Amina', 'Bruno', 'Clara', 'Deepak', 'Elena', 'Farid', 'Gita', 'Hugo', 'Irina', 'Jonas', 'Keiko'];
const FAMILY = ['Abbott', 'Okoro', 'Svensson'];

function fromHr(eeid: string, at: number): SelmoPerson {
  const { firstName, lastName, coids } = findEmployee(eeid)!;
  return {
    id: String(900 + at),
    name: `${firstName.charAt(0)}${lastName}`.toUpperCase(),
    fullname: `${lastName}, ${firstName}`,
    homeTeam: TEAMS[2]!.locName,
    eeid,
    coid: coids[0],
    workPhone: `206555${eeid.slice(-4)}`,
    primaryEmail: `${firstName}.${lastName}@northlake.example`.toLowerCase(),
    status: 'present',
  };
}

const contractors = FAMILY.flatMap((family, row) =>
  GIVEN.map((given, column): SelmoPerson => {
    const at = row * GIVEN.length + column;
    return {
      id: String(1000 + at),
      // as the server has them: with signs that no selector takes
      name: `${given}.${family}#${at + 1}`.toUpperCase(),
      fullname: `${family}, ${given}`,
      homeTeam: TEAMS[at % 2]!.locName,
      workPhone: at % 5 === 4 ? null : `2065558${String(at).padStart(3, '0')}`,
      primaryEmail: at % 4 === 3 ? null : `${given}.${family}@crew.example`.toLowerCase(),
      status: at % 11 === 2 ? 'absent' : 'present',
    };
  }),
);

export const selmoManager = fromHr(SELMO_MANAGER, 0);
/** In the order in which the server lists them. */
export const selmoStaff: readonly SelmoPerson[] = [
  ...reportsOf(SELMO_MANAGER)
    .filter(({ lastName }) => ['Moreau', 'Hale'].includes(lastName))
    .map(({ eeid }, at) => fromHr(eeid, at + 1)),
  ...contractors,
].sort((a, b) => a.fullname.localeCompare(b.fullname));

export const everybodyAtSelmo: readonly SelmoPerson[] = [selmoManager, ...selmoStaff];
export const lookupOf = ({ id, name, fullname }: SelmoPerson) => ({ id, name, fullname });

/** When somebody's shifts begin and end: one half comes early, the other late. */
export const shiftHoursOf = ({ id }: SelmoPerson): readonly [string, string] =>
  id === selmoManager.id ? ['08:00', '16:00'] : Number(id) % 2 ? ['14:00', '22:00'] : ['06:00', '14:00'];
