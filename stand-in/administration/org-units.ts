/*
 * Supplies the unit types and units from which a company tree is built, and works out which unit
 * of each type an employee belongs to. `allUnits` is the common source: `unitsOf` collects codes
 * from a person's placement, company and career and looks each up there, while `unitsBelow`
 * narrows locations by the units above them. Unit ids are built from type and code, and the
 * matching of parents relies on that form.
 */
import { careerOf, placeOf } from '../careers';
import { demoCompanies } from '../companies';
import type { SignedInRequest } from '../frame/area';
import { jobsOn, orgLevels } from '../jobs';
import { type Employee, workforce } from '../workforce';

/** What a company can build its tree from, the widest first. */
export interface OrgType {
  readonly orgTypeId: string;
  readonly orgTypeCode: string;
  readonly titles: Readonly<Record<Locale, string>>;
}
export type Locale = 'en-US' | 'fr-CA';
/**
 * Only the start of the header counts: 'fr-FR' gives 'fr-CA', while 'en, fr' or no header gives
 * 'en-US'.
 */
export const localeOf = ({ headers }: SignedInRequest): Locale =>
  headers['accept-language']?.startsWith('fr') ? 'fr-CA' : 'en-US';

export interface OrgUnit {
  readonly orgUnitId: string;
  readonly orgUnitCode: string;
  readonly orgUnitTitle: string;
}

const type = (orgTypeCode: string, english: string, french: string): OrgType => ({
  orgTypeId: `T-${orgTypeCode}`,
  orgTypeCode,
  titles: { 'en-US': english, 'fr-CA': french },
});

/**
 * The digit in ORG1 and ORG2 is the organisation level, which `allUnits` reads out of the code.
 */
export const orgTypes: readonly OrgType[] = [
  type('MAST', 'Master company', 'Société principale'),
  type('COMP', 'Component company', 'Société membre'),
  type('ORG1', 'Division', 'Division'),
  type('ORG2', 'Department', 'Service'),
  type('LOC', 'Location', 'Lieu'),
  type('JOB', 'Job', 'Poste'),
];
export const findOrgType = (orgTypeId: string): OrgType | undefined =>
  orgTypes.find((one) => one.orgTypeId === orgTypeId);
/**
 * An unknown id gives an empty text rather than an error.
 */
export const codeOf = (orgTypeId: string): string => findOrgType(orgTypeId)?.orgTypeCode ?? '';

interface Location {
  readonly code: string;
  readonly title: string;
  readonly coid: string;
  readonly department: string;
}
const location = (coid: string, department: string, code: string, title: string): Location => ({
  coid,
  department,
  code,
  title,
});
const DEPOTS = 300;
const locations: readonly Location[] = [
  location('C1', 'PACK', 'HALL-A', 'Packaging hall A'),
  location('C1', 'PACK', 'HALL-B', 'Packaging hall B'),
  location('C1', 'PLAN', 'LAKE', 'Lakeside offices'),
  location('C1', 'PLANT', 'MILL', 'Mill Road plant'),
  location('C2', 'PACK', 'GUELPH', 'Guelph packing house'),
  location('C2', 'PLAN', 'LAVAL', 'Bureaux de Laval'),
  // more than a screen can draw at once
  ...Array.from({ length: DEPOTS }, (_, at) => {
    // Three digits keep text order equal to number order: 'DEPOT-002' comes before 'DEPOT-010'.
    const number = String(at + 1).padStart(3, '0');
    return location('C3', 'PACK', `DEPOT-${number}`, `Depot ${number}`);
  }),
];

/** In which unit of each type somebody works. */
export function unitsOf(employee: Employee, today: string): Readonly<Record<string, OrgUnit>> {
  const { orgLevels: places } = placeOf(employee);
  // Only the first company of an employee counts.
  const coid = employee.coids[0];
  const near = locations.filter((one) => one.coid === coid && one.department === places['2']);
  // Spreads people over the first two matching locations at most: with two, number 7 gets index 1
  // and number 8 index 0. With none, the remainder is NaN, so no location is found.
  const at = near[Number(employee.eeid) % Math.min(near.length, 2)];
  // Matched by the exact title, since the career entry is compared with the job's description.
  const job = jobsOn(today).find(({ description }) => description === careerOf(employee)[0]?.jobTitle);
  const codes = {
    MAST: 'NORTHLAKE',
    COMP: coid,
    ORG1: places['1'],
    ORG2: places['2'],
    LOC: at?.code,
    JOB: job?.code,
  };
  const units: Record<string, OrgUnit> = {};
  for (const [type, code] of Object.entries(codes)) {
    const found = allUnits(type, today).find(({ orgUnitCode }) => orgUnitCode === code);
    // A type whose code is missing or unknown gets no key at all, so callers must expect gaps.
    if (found) units[type] = found;
  }
  return units;
}

/**
 * 'LOC' and 'MILL' give the id 'LOC-MILL'. `unitsBelow` writes the same form out by hand, so both
 * must change together.
 */
const unit = (typeCode: string, orgUnitCode: string, orgUnitTitle: string): OrgUnit => ({
  orgUnitId: `${typeCode}-${orgUnitCode}`,
  orgUnitCode,
  orgUnitTitle,
});

export function allUnits(typeCode: string, today: string): readonly OrgUnit[] {
  switch (typeCode) {
    case 'MAST':
      return [unit('MAST', 'NORTHLAKE', 'Northlake Foods')];
    case 'COMP':
      return demoCompanies.map(({ companyId, companyName }) => unit('COMP', companyId, companyName));
    case 'LOC':
      return locations.map(({ code, title }) => unit('LOC', code, title));
    case 'JOB':
      return jobsOn(today).map(({ code, description }) => unit('JOB', code, description));
    default:
      // 'ORG2' gives 2, less one is index 1 of the levels. A type code that leads to no level
      // gives an empty list.
      return (orgLevels[Number(typeCode.slice(3)) - 1]?.values ?? []).map(({ code, description }) =>
        unit(typeCode, code.code, description),
      );
  }
}

/** Those of a type that can stand below the given units: each company and department has locations of its own. */
export function unitsBelow(typeCode: string, above: Readonly<Record<string, string>>, today: string) {
  // Other types aren't narrowed, whatever stands above them.
  if (typeCode !== 'LOC') return allUnits(typeCode, today);
  // A company or department that isn't given doesn't restrict. 'COMP-C2' with 'ORG2-PACK' leaves
  // only GUELPH; 'COMP-C2' alone leaves GUELPH and LAVAL.
  const near = locations.filter(
    ({ coid, department }) =>
      (!above['COMP'] || above['COMP'] === `COMP-${coid}`) &&
      (!above['ORG2'] || above['ORG2'] === `ORG2-${department}`),
  );
  return near.map(({ code, title }) => unit('LOC', code, title));
}

/** Who works for the companies today. */
export const employed = (): readonly Employee[] => workforce.filter(({ status }) => status !== 'T');
