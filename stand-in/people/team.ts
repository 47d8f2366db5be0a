import { type Area, onGateway } from '../frame/area';
import { pageOf } from '../frame/paging';
import { leads, reportsOf } from '../workforce';
import { employeeOf, summary } from './people';

/** The people of the signed-in manager. */
export const team: Area = {
  routes: () => [
    onGateway('GET /api/v1/team/members', ({ user, query }) => pageOf(reportsOf(user.eeid).map(summary), query)),
    onGateway('GET /api/v1/team/members/count', ({ user }) => ({
      count: reportsOf(user.eeid).length,
      isExceeding: false,
    })),
    onGateway('GET /api/v1/team/associations/:eeid', (request) => ({
      sources: leads(request.user.eeid, employeeOf(request).eeid) ? ['CORE'] : [],
      isPartialResult: false,
    })),
  ],
};
