import { type Employee, findEmployee, workforce } from '../workforce';

const PREFIX = '7c9e6679-7425-40de-944b-000000';

/** The performance service has ids of its own for people. */
export const performanceId = (eeid: string): string => PREFIX + eeid;
export const employeeWithId = (id: string): Employee | undefined =>
  id.startsWith(PREFIX) ? findEmployee(id.slice(PREFIX.length)) : undefined;

const fullName = ({ firstName, preferredName, lastName }: Employee): string =>
  `${preferredName ?? firstName} ${lastName}`;

/** As its answers about one person name them. */
export const performancePerson = (employee: Employee) => ({
  id: performanceId(employee.eeid),
  businessId: 'B-100',
  name: {
    firstName: employee.firstName,
    lastName: employee.lastName,
    preferredName: employee.preferredName ?? null,
  },
  jobTitle: employee.jobTitle,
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
            email: `${employee.eeid}@northlake.example`,
          },
        ]
      : [];
  });

/** Newcomers have no check-ins yet, and who has left has none any more. */
const withoutCheckIns = ['200087', '100429'];
export const permissionsOf = (id: string): readonly string[] => {
  const employee = employeeWithId(id);
  if (!employee || employee.status === 'T') return [];
  return [
    'NU_PERFORMANCE_CONTINUOUS_FEEDBACK',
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
