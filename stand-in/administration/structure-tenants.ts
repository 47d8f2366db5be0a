import type { DemoUser } from '../demo-users';
import type { SignedInRequest } from '../frame/area';
import type { World } from '../frame/world';
import { tenants } from '../tenants';
import { PositionBook } from './position-book';
import { statuses, StructureBook, type StructureTexts } from './structure-book';

export const ADMINISTRATOR = 'ruth.castellanos';
export const ONLY_LOOKS = 'daniel.okafor';
export const viewRights = ['PA_BUSINESS_STRUCTURES_WEB_ACCESS_VIEW', 'PA_POSITIONS_WEB_ACCESS_VIEW'];
export const changeRights = [
  'PA_BUSINESS_STRUCTURES_WEB_ACCESS_ADD',
  'PA_BUSINESS_STRUCTURES_WEB_ACCESS_EDIT',
  'PA_POSITIONS_WEB_ACCESS_ADD',
  'PA_POSITIONS_WEB_ACCESS_EDIT',
];
const behaviour = { ENABLE_SECONDARY_JOB_FEATURE: true, DISABLE_JOB_STRUCTURE_NODE_CREATION: true };

/** Rights and switches of the two services; what the control page says lies over them. */
export function administrationRights({ username }: DemoUser, settings: World['settings']) {
  const isAdministrator = username === ADMINISTRATOR;
  const looks = isAdministrator || username === ONLY_LOOKS;
  const granted: Readonly<Record<string, boolean>> = {
    ...Object.fromEntries(viewRights.map((name) => [name, looks])),
    ...Object.fromEntries(changeRights.map((name) => [name, isAdministrator])),
    ...behaviour,
    ...settings.flags,
  };
  return granted;
}

/** What one company group has: its features, and its structures. */
export interface StructureTenant {
  readonly features: readonly string[];
  readonly book: StructureBook;
  readonly positions: PositionBook;
  isActive: { bs: boolean; pa: boolean };
}

/** Makes a route for those who have the rights, with the structures of their company group. */
export type On = (route: string, answer: (request: SignedInRequest, its: StructureTenant) => unknown) => unknown;

export const english = (title: string, description: string): StructureTexts => ({
  localeCode: 'en-US',
  title,
  description,
});
const french = (title: string, description: string): StructureTexts => ({ localeCode: 'fr-CA', title, description });
const rulesOf = (...codes: readonly string[]) => codes.map((code) => `T-${code}`);
const allRules = rulesOf('MAST', 'COMP', 'ORG1', 'ORG2', 'LOC', 'JOB');
export const defaultRules = rulesOf('MAST', 'COMP', 'ORG1', 'ORG2', 'JOB');

/** By the id of the tenant; the position service works on the same structures. */
export function structureTenants({ clock, settings }: World): ReadonlyMap<string, StructureTenant> {
  const [northlake, brand, quiet] = tenants;
  const yearsAgo = (years: number) => `${Number(clock.today().slice(0, 4)) - years}-01-01`;
  const known = new Map<string, StructureTenant>();
  const tenant = (id: string, features: readonly string[], isActive: boolean) => {
    const positions = new PositionBook(clock);
    const book = new StructureBook(clock, settings, positions);
    const entry = { features, book, positions, isActive: { bs: isActive, pa: isActive } };
    known.set(id, entry);
    return entry.book;
  };
  const first = tenant(northlake!.id, ['EFFECTIVE_DATING', 'LOCALISATION_ENABLED'], true);
  first.add(
    [
      english('Northlake Foods', 'Everybody, by company and place'),
      french('Aliments Northlake', 'Par société et lieu'),
    ],
    allRules,
    { status: statuses.published, effectiveStartDate: yearsAgo(1), updatedOn: yearsAgo(0) },
  );
  first.add([english('Northlake Foods before the merger', 'The two companies of that time')], defaultRules, {
    status: statuses.deactivated,
    effectiveStartDate: yearsAgo(4),
    updatedOn: yearsAgo(2),
  });
  first.add(
    [
      english('Northlake Foods, new departments', 'To be published'),
      french('Aliments Northlake, nouveaux services', ''),
    ],
    defaultRules,
  );
  first.add([english('Northlake Foods by division', 'Given up after a few months')], rulesOf('MAST', 'ORG1', 'JOB'), {
    status: statuses.deactivated,
    effectiveStartDate: yearsAgo(2),
    updatedOn: yearsAgo(1),
  });
  tenant(brand!.id, [], true).add([english('Northlake Brand', 'Companies, divisions and departments')], defaultRules, {
    status: statuses.published,
    effectiveStartDate: yearsAgo(1),
    updatedOn: yearsAgo(0),
  });
  tenant(quiet!.id, [], false);
  return known;
}
