/*
 * Assembles the time-off area from its parts. Flags tell the client what a user may see and edit,
 * for oneself, for the team and for one given employee. Building the routes creates a single book,
 * which the balances, the inbox and the request routes all share, so what one of them books is
 * visible to the others.
 */
import { type Area, onGateway } from '../../frame/area';
import { leads, reportsOf } from '../../workforce';
import { companyOf, usesWorkforceTime } from './workforce-time';
import { balanceRoutes } from './workforce-time-off-balances';
import { timeOffBook } from './workforce-time-off-book';
import { decideInInbox } from './workforce-time-off-inbox';
import { pages } from './workforce-time-off-policies';
import { timeOffRequestRoutes } from './workforce-time-off-requests';

/** Time off of the workforce product: each balance is the sum of what has been booked on it. */
export const workforceTimeOff: Area = {
  flags: ({ eeid }) => {
    // Having reports is not enough: the manager must keep time with this product too.
    const hasTeam = usesWorkforceTime(eeid) && reportsOf(eeid).length > 0;
    return {
      WFM_MYSELF_TIME_OFF_VIEW: usesWorkforceTime(eeid),
      WFM_MYSELF_TIME_OFF_EDIT: usesWorkforceTime(eeid),
      EMPLOYEE_TEAM_CALENDAR: usesWorkforceTime(eeid),
      WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW: hasTeam,
      WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT: hasTeam,
      WFM_TEAM_TIME_OFF_VIEW: hasTeam,
      WFM_TEAM_TIME_OFF_EDIT: hasTeam,
    };
  },
  // Answers for one particular employee, so both people must use the product and the user must
  // lead that employee.
  flagsFor: (user, { eeid }) => {
    const isMine = usesWorkforceTime(user.eeid) && usesWorkforceTime(eeid) && leads(user.eeid, eeid);
    return { WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW: isMine, WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT: isMine };
  },
  routes: (world) => {
    const book = timeOffBook(world);
    // Called for its effect on the world, and given the same book as the routes so that both work
    // on the same requests.
    decideInInbox(world, book);
    return [
      ...balanceRoutes(world, book),
      ...timeOffRequestRoutes(book),
      onGateway('GET /api/v1/toa/teams', (request) => {
        // Called only for its check: it throws 403 when the header names no company of the user.
        companyOf(request);
        if (reportsOf(request.user.eeid).length === 0) return [];
        return pages(
          [
            { id: 'team-lines', name: 'Line scheduling' },
            { id: 'team-stock', name: 'Inventory', delegatedTeam: true },
          ],
          request,
        );
      }),
      onGateway('GET /api/v1/wfm/companies/:alias/display-preferences/toa', (request) => ({
        displayPreferences: {
          durationDisplayOption: companyOf(request) === 'C1' ? 'HOURS_AND_MINUTES' : 'DECIMAL',
        },
      })),
    ];
  },
};
