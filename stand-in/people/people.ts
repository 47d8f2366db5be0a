import { jobTitleOf, placeOf } from '../careers';
import { demoCompanies, findCompany } from '../companies';
import type { DemoUser } from '../demo-users';
import { problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { pageOf } from '../frame/paging';
import { orgLevels } from '../jobs';
import { type Employee, findEmployee, leads, managersOf, reportsOf, workforce } from '../workforce';
import { departureOf, statusOf } from './departures';
import { forgetPersonalData, personalDataOf, withoutAccents } from './personal-data';
import { photoOf } from './stored-photos';

/** The employee that a path names, at the company that the query names. */
export function employeeOf(
  { params, query, user }: SignedInRequest,
  coidParameter = 'coid',
): Employee & { coid: string } {
  const eeid = params['eeid'] === 'myself' ? user.eeid : (params['eeid'] ?? '');
  const coid = query.get(coidParameter);
  const employee = findEmployee(eeid, coid);
  if (!employee) throw problem(404, 'No such employee');
  return { ...employee, coid: coid || employee.coids[0] };
}

/** One's own data, and those of everybody below. */
export const mayLookAfter = (user: DemoUser, { eeid }: Pick<Employee, 'eeid'>): boolean =>
  eeid === user.eeid || leads(user.eeid, eeid);

const photoId = (employee: Employee): string | null => photoOf(employee)?.id ?? null;

/** All that everybody may know of it. */
function terminationInfo(employee: Employee): { terminationDate: string } | null {
  const departure = departureOf(employee);
  return departure && { terminationDate: departure.terminationDate };
}

const names = (employee: Employee, coid?: string) => {
  const { firstName, lastName, preferredName } = personalDataOf(employee, coid);
  return { firstName, lastName, preferredName };
};

export const summary = (employee: Employee) => ({
  eeid: employee.eeid,
  coid: employee.coids[0],
  ...names(employee),
  fullName: `${names(employee).firstName} ${names(employee).lastName}`,
  jobTitle: jobTitleOf(employee),
  directReports: reportsOf(employee.eeid).length,
  photoId: photoId(employee),
  employmentStatus: statusOf(employee),
  terminationInfo: terminationInfo(employee),
});

function profile(employee: Employee & { coid: string }) {
  const { eeid, coid, coids } = employee;
  const { dateOfLastHire, orgLevels: places, ...place } = placeOf(employee);
  return {
    eeid,
    employeeId: eeid,
    employeeNumber: eeid,
    companyId: coid,
    companyName: findCompany(coid)?.companyName,
    companyCountryCode: findCompany(coid)?.country,
    isInternationalCompany: !['USA', 'CAN'].includes(findCompany(coid)?.country ?? ''),
    homeCompanyId: coids[0],
    otherCompanies: coids.filter((id) => id !== coid).map((companyId) => ({ companyId })),
    ...personalDataOf(employee, coid),
    ...place,
    orgLevels: orgLevels.map(({ level, label, values }) => ({
      level,
      label,
      value: values.find(({ code }) => code.code === places[level])?.description,
    })),
    terminationEligibilityInfo: { dateOfLastHire, hasDirectDeposit: true },
    jobTitle: jobTitleOf(employee),
    directReports: reportsOf(eeid).length,
    photoId: photoId(employee),
    employmentStatus: statusOf(employee),
    terminationInfo: departureOf(employee),
  };
}

/** One page of related employees: the page asked for, or the one that `focusEeid` stands on. */
function related(request: SignedInRequest, relation: (eeid: string) => readonly Employee[]) {
  const { query } = request;
  const { eeid } = employeeOf(request, 'employeeCoid');
  const all = relation(eeid).filter(
    ({ hiddenInOrgChart }) => !hiddenInOrgChart || query.get('filterOrgChartExclusions') !== 'true',
  );
  const focus = all.findIndex((one) => one.eeid === query.get('focusEeid'));
  return pageOf(all.map(summary), query, focus);
}

const searchFilters = [
  {
    key: 'companyId',
    label: 'Company',
    values: demoCompanies.map(({ companyId, companyName }) => ({ code: companyId, description: companyName })),
  },
];

/** Everybody whose name holds each of the words; the newer search also finds people who have left. */
function search({ query }: SignedInRequest, alsoFormer: boolean) {
  const words = withoutAccents(query.get('name') ?? '').split(' ');
  const coid = query.get('companyId');
  const found = workforce.filter((employee) => {
    if (statusOf(employee) === 'T' && !alsoFormer) return false;
    const name = withoutAccents(Object.values(names(employee)).join(' '));
    return words.every((word) => name.includes(word)) && (!coid || employee.coids.includes(coid));
  });
  return pageOf(found.map(summary), query);
}

const routes = [
  onGateway('GET /api/v1/employees/search', (request) => search(request, false)),
  onGateway('GET /api/v2/employees/search', (request) => search(request, true)),
  onGateway('GET /api/v1/employees/search/filters', () => searchFilters),
  onGateway('GET /api/v1/employees/:eeid/profile', (request) => {
    const employee = employeeOf(request);
    if (mayLookAfter(request.user, employee)) return profile(employee);
    if (employee.hiddenInOrgChart) throw problem(403, 'Only for their managers');
    const { phoneNumbers, ...others } = profile(employee);
    const forColleagues = phoneNumbers.filter((phone) => phone.primary && !phone.private);
    const ownMatters = { employeeStatus: null, fullOrPartTime: null, terminationEligibilityInfo: null };
    return {
      ...others,
      ...ownMatters,
      phoneNumbers: forColleagues,
      addresses: [],
      namePronunciation: null,
      terminationInfo: terminationInfo(employee),
    };
  }),
  onGateway('GET /api/v1/employees/:eeid/directreports', (request) => related(request, reportsOf)),
  onGateway('GET /api/v1/employees/:eeid/managers', (request) => related(request, managersOf)),
  onGateway('GET /api/v1/employees/:eeid/companies/:coid', (request) => {
    const { coids } = employeeOf(request);
    const coid = request.params['coid'] === '_home' ? coids[0] : request.params['coid'];
    const company = coids.includes(coid ?? '') && findCompany(coid ?? '');
    if (!company) throw problem(404, 'The employee does not work at this company');
    const { companyId, companyName, country } = company;
    return { companyId, companyName, country };
  }),
];

export const people: Area = {
  flags: ({ eeid }) => ({
    CORE_EMPLOYEE_PHOTO: true,
    CORE_MYSELF_PROFILE_VIEW: true,
    CORE_CROSSLINK_TO_PROFILE: true,
    CORE_DIRECTORY_VIEW: true,
    CORE_TEAM_VIEW: reportsOf(eeid).length > 0,
  }),
  flagsFor: (user, { eeid }) => ({ CORE_TEAM_EMPLOYEE_NAME_ADDRESS_PHONE_VIEW: leads(user.eeid, eeid) }),
  routes: () => {
    forgetPersonalData();
    return routes;
  },
};
