import type { Portrait } from './people/avatars';
import { packagingTeam } from './people/packaging-team';

/** Someone who works at the demo companies. What the peers tell of people comes from here. */
export interface Employee {
  readonly eeid: string;
  /** The home company first. */
  readonly coids: readonly [string, ...string[]];
  readonly firstName: string;
  readonly lastName: string;
  readonly preferredName?: string;
  readonly jobTitle: string;
  readonly manager?: string;
  readonly photo?: Portrait;
  readonly status?: 'L' | 'T';
  readonly terminationDate?: string;
  readonly hiddenInOrgChart?: boolean;
  /** In cents of the home company's currency; the hourly rate follows from it. */
  readonly annualPay: number;
}

const employee = (
  eeid: string,
  name: string,
  jobTitle: string,
  manager: string | undefined,
  annualPay: number,
  rest: Partial<Employee> = {},
): Employee => {
  const [firstName = '', lastName = ''] = name.split(' ');
  return { eeid, coids: ['C1'], firstName, lastName, jobTitle, manager, annualPay: annualPay * 100, ...rest };
};

export const workforce: readonly Employee[] = [
  employee('100101', 'Ruth Castellanos', 'Vice President Operations', undefined, 214_000, {
    photo: { skin: '#e2a97f', hair: '#b9b4ad', long: true, shirt: '#5b5076' },
  }),
  employee('100112', 'Daniel Okafor', 'Plant Manager', '100101', 132_000, {
    photo: { skin: '#6b4430', hair: '#2a1d18', shirt: '#3f5f8a' },
  }),
  employee('100245', 'Maya Lindqvist', 'Production Planning Lead', '100112', 86_400, {
    coids: ['C1', 'C2'],
    photo: { skin: '#f0c4a0', hair: '#b98a52', long: true, shirt: '#2f6f6b' },
  }),
  employee('100311', 'Priya Nair', 'Production Planner', '100245', 64_800, {
    photo: { skin: '#a96f4b', hair: '#2a1d18', long: true, shirt: '#8a4f5c' },
  }),
  employee('100318', 'Tomás Rivera', 'Line Scheduler', '100245', 57_600, { preferredName: 'Tom' }),
  employee('100326', 'Grace Kim', 'Inventory Analyst', '100245', 61_200, {
    status: 'L',
    photo: { skin: '#efc9a6', hair: '#1f1a1a', shirt: '#54683c' },
  }),
  employee('200087', 'Chloé Tremblay', 'Production Planner', '100245', 68_400, { coids: ['C2'] }),
  employee('100402', 'Sam Whitfield', 'Forklift Operator', '100112', 44_640),
  employee('100417', 'Inès Moreau', 'Quality Inspector', '100112', 52_800, {
    photo: { skin: '#e8b48e', hair: '#7a3f24', long: true, shirt: '#3f5f8a' },
  }),
  employee('100429', 'Victor Hale', 'Auditor', '100112', 96_000, {
    hiddenInOrgChart: true,
    photo: { skin: '#d9a57e', hair: '#5a4a3c', shirt: '#5b5076' },
  }),
  employee('100130', 'Leila Haddad', 'Packaging Manager', '100101', 118_800, {
    coids: ['C1', 'C2'],
    photo: { skin: '#d9a27c', hair: '#2a1d18', long: true, shirt: '#3f5f8a' },
  }),
  ...packagingTeam.map(([eeid, name, jobTitle, annualPay, rest]) =>
    employee(eeid, name, jobTitle, '100130', annualPay, rest),
  ),
];

/** By employee number, and at that company if one is named. */
export const findEmployee = (eeid: string, coid?: string | null): Employee | undefined =>
  workforce.find((one) => one.eeid === eeid && (!coid || one.coids.includes(coid)));

/** Who has got another manager, and from which day on; the newest first. */
const moves: { readonly eeid: string; readonly manager: string; readonly date: string }[] = [];
let today = (): string => '';

/** Everybody is back where the demo data have them. Kept for the whole process, which runs one world at a time. */
export function startTeams(day: () => string): void {
  moves.length = 0;
  today = day;
}
export const moveToTeam = (eeid: string, manager: string, date: string): void =>
  void moves.unshift({ eeid, manager, date });

const managerOf = ({ eeid, manager }: Employee): string | undefined =>
  moves.find((move) => move.eeid === eeid && move.date <= today())?.manager ?? manager;

export const reportsOf = (eeid: string): readonly Employee[] => workforce.filter((one) => managerOf(one) === eeid);

/** From the direct manager upwards. */
export function managersOf(eeid: string): readonly Employee[] {
  const employee = findEmployee(eeid);
  const manager = employee && findEmployee(managerOf(employee) ?? '');
  return manager ? [manager, ...managersOf(manager.eeid)] : [];
}

export const leads = (managerEeid: string, eeid: string): boolean =>
  managersOf(eeid).some((manager) => manager.eeid === managerEeid);
