/*
 * Answers the manager's questions about their own reports. The list and the count both start from
 * reportsOf with the user's eeid, so the count covers the whole list while the list itself is cut
 * into pages by the query.
 */
import type { Area } from './frame/area';
import { pageOf } from './frame/paging';
import { employeeOf, summary } from './people';
import { leads, reportsOf } from './workforce';

/** The people of the signed-in manager. */
export const team: Area = {
  name: 'team',
  routes: () => [
    {
      service: 'gateway',
      on: 'GET /api/v1/team/members',
      answer: ({ user, query }) => pageOf(reportsOf(user.eeid).map(summary), query),
    },
    {
      service: 'gateway',
      on: 'GET /api/v1/team/members/count',
      answer: ({ user }) => ({ count: reportsOf(user.eeid).length, isExceeding: false }),
    },
    {
      service: 'gateway',
      on: 'GET /api/v1/team/associations/:eeid',
      // Somebody the user doesn't lead gives an empty list of sources in a normal answer, not an
      // error.
      answer: (request) => ({
        sources: leads(request.user.eeid, employeeOf(request).eeid) ? ['CORE'] : [],
        isPartialResult: false,
      }),
    },
  ],
};
