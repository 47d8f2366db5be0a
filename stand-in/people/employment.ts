import { employmentOf, historyOf, startCareers } from '../careers';
import { findCompany } from '../companies';
import { problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { jobChangeReasons, jobGroups, jobsOn, orgLevels, payGroupsOf } from '../jobs';
import { leads } from '../workforce';
import { waitingChanges } from './changes';
import { employeeOf, mayLookAfter } from './people';

/** The job codes of the changes that each counter counts. */
const counters = {
  'profile/job-counts': ['AddrPhoneWizard'],
  'employment/salary/job-counts': ['JobPosition'],
  'terminate/job-counts': ['Termination'],
} as const;

/** The person of the request, for whoever may look at the job and pay. */
function ownOrTeam(request: SignedInRequest) {
  const employee = employeeOf(request);
  if (!mayLookAfter(request.user, employee)) throw problem(403, 'Only for oneself and one’s team');
  return employee;
}

function countryOf({ params }: SignedInRequest): string {
  const country = params['country'] ?? '';
  if (!['USA', 'CAN', 'GBR'].includes(country)) throw problem(404, 'The company has no jobs there');
  return country;
}

/** Jobs and pay: what they are, what they were, and the lists from which a change is made. */
export const employment: Area = {
  flags: () => ({
    CORE_MYSELF_SALARY_INFO_VIEW: true,
    CORE_MYSELF_JOB_HISTORY_SUMMARY: true,
    CORE_MYSELF_JOB_HISTORY_JOB_DETAILS: true,
    CORE_MYSELF_JOB_HISTORY_SALARY_DETAILS: true,
    CORE_MYSELF_STATUS_HISTORY_DETAILS: true,
    STATUS_HISTORY_FEATURE_ENABLED: true,
  }),
  flagsFor: (user, { eeid }) => {
    const isTheirs = leads(user.eeid, eeid);
    return {
      CORE_TEAM_EMPLOYEE_JOB_AND_ORG_VIEW: isTheirs,
      CORE_TEAM_SALARY_VIEW: isTheirs,
      CORE_TEAM_JOB_HISTORY_SUMMARY: isTheirs,
      CORE_TEAM_JOB_HISTORY_JOB_DETAILS: isTheirs,
      CORE_TEAM_JOB_HISTORY_SALARY_DETAILS: isTheirs,
      CORE_TEAM_JOB_HISTORY_STATUS_DETAILS: isTheirs,
    };
  },
  routes: (world) => {
    startCareers(world.clock);
    const today = () => world.clock.today();
    return [
      onGateway('GET /api/v1/employees/:eeid/employment', (request) => {
        const employee = ownOrTeam(request);
        return employmentOf(employee, employee.coid);
      }),
      onGateway('GET /api/v1/history/:eeid', (request) => {
        const employee = ownOrTeam(request);
        return historyOf(employee, employee.coid);
      }),
      onGateway('GET /api/v1/job-change-reasons', () => ({ reasons: jobChangeReasons })),
      onGateway('GET /api/v1/job-groups/:country', (request) => ({ country: countryOf(request), jobGroups })),
      onGateway('GET /api/v2/jobs/:country', (request) => {
        const [group, jobs] = [request.query.get('jobGroupCode'), jobsOn(today())];
        const country = countryOf(request);
        return { country, jobs: group ? jobs.filter(({ jobGroupCodes }) => jobGroupCodes.includes(group)) : jobs };
      }),
      onGateway('GET /api/v1/org-levels', () => ({ orgLevels })),
      onGateway('GET /api/v1/pay-groups', ({ query }) => {
        const coid = query.get('coid') ?? '';
        if (!findCompany(coid)) throw problem(404, 'No such company');
        return { payGroups: payGroupsOf(coid) };
      }),
      ...Object.entries(counters).map(([path, jobCodes]) =>
        onGateway(`GET /api/v1/employees/:eeid/${path}`, (request) => {
          const { eeid } = ownOrTeam(request);
          const waiting = waitingChanges(world).filter(
            (one) => one.eeid === eeid && (jobCodes as readonly string[]).includes(one.jobCode),
          );
          return { inProgressCount: 0, pendingApprovalsCount: waiting.length, toDoCount: 0 };
        }),
      ),
    ];
  },
};
