import { type Employee, findEmployee, workforce } from '../workforce';

/** The company, as this service calls it. */
export const BUSINESS_ID = 'B-100';
const PREFIX = '7c9e6679-7425-40de-944b-000000';

/** The performance service has ids of its own for people. */
export const performanceId = (eeid: string): string => PREFIX + eeid;
export const employeeWithId = (id: string): Employee | undefined =>
  id.startsWith(PREFIX) ? findEmployee(id.slice(PREFIX.length)) : undefined;

const fullName = ({ firstName, preferredName, lastName }: Employee): string =>
  `${preferredName ?? firstName} ${lastName}`;

const mailOf = ({ eeid }: Employee): string => `${eeid}@northlake.example`;

/** As its answers about one person name them. */
export const performancePerson = (employee: Employee) => ({
  id: performanceId(employee.eeid),
  businessId: BUSINESS_ID,
  name: {
    firstName: employee.firstName,
    lastName: employee.lastName,
    preferredName: employee.preferredName ?? null,
  },
  jobTitle: employee.jobTitle,
  email: mailOf(employee),
  customFields: { PERCEPTION_DIRECTORY_FIELD: { email: mailOf(employee), job_title: employee.jobTitle } },
});

/** As its lists name them. */
export const listedPeople = (ids: readonly string[]) =>
  [...new Set(ids)].flatMap((id) => {
    const employee = employeeWithId(id);
    return employee
      ? [
          {
            uuid: id,
            name: fullName(employee),
            first_name: employee.firstName,
            last_name: employee.lastName,
            preferred_name: employee.preferredName ?? null,
            job_title: employee.jobTitle,
            email: mailOf(employee),
          },
        ]
      : [];
  });

/** Newcomers have no check-ins yet, and who has left has none any more. */
const withoutCheckIns = ['200087', '100429'];
const withoutFeedback = ['100101'];
const withoutNudges = ['100318'];
export const permissionsOf = (id: string): readonly string[] => {
  const employee = employeeWithId(id);
  if (!employee || employee.status === 'T') return [];
  return [
    ...(withoutFeedback.includes(employee.eeid) ? [] : ['NU_PERFORMANCE_CONTINUOUS_FEEDBACK']),
    ...(withoutNudges.includes(employee.eeid) ? [] : ['NU_PERFORMANCE_NUDGE']),
    ...(withoutCheckIns.includes(employee.eeid) ? [] : ['NU_PERFORMANCE_CHECK_IN', 'NU_PERFORMANCE_ACTION_ITEM']),
  ];
};

/** Everybody whose name begins a word with what was typed, and who may use the feature. */
export const findPeople = (text: string, feature: string): readonly Employee[] => {
  const words = text.toLowerCase().split(/\s+/).filter(Boolean);
  return workforce.filter((employee) => {
    const names = fullName(employee).toLowerCase().split(' ');
    return (
      words.every((word) => names.some((name) => name.startsWith(word))) &&
      permissionsOf(performanceId(employee.eeid)).includes(feature)
    );
  });
};
