/*
 * Answers the routes about a team's hours in the period around a date. The main one picks the
 * employees, gets their days from the book, and sums the lines of those days by time code, pay
 * type and labor metric, next to a summary for each employee. The figures are worked out anew on
 * each request; nothing is stored here.
 */
import { onGateway, type Route } from '../../frame/area';
import { findEmployee } from '../../workforce';
import { metrics } from './workforce-time';
import { dayOf, type TimesheetBook, type TimesheetStatus } from './workforce-timesheet-book';
import { daysIn, issuesOf, linesOf, PAY_TYPES, periodAround } from './workforce-timesheet-days';

const PAY_GROUPS = [{ id: 'pay-biweekly', description: 'Every two weeks' }];

/** The hours of a whole team. */
export const teamTimesheetRoutes = (book: TimesheetBook): readonly Route[] => [
  onGateway('GET /api/v1/wfm/teams/myself', book.teamsOf),
  onGateway('GET /api/v1/wfm/pay-groups/info-for-teams', (request) => {
    book.askedTeams(request);
    return PAY_GROUPS;
  }),
  onGateway('GET /api/v1/wfm/team-timesheets', (request) => {
    const { query } = request;
    const teams = book.askedTeams(request);
    const period = periodAround(dayOf(query.get('date')));
    // A filter left out of the query reads as null, which both lists contain, so it lets everybody
    // through. An employee whose record has a status counts as INACTIVE, one without as ACTIVE.
    const wanted = book.teamOf(request).filter((persona) => {
      const { status } = findEmployee(persona.employee.eeId) ?? {};
      const employment = query.get('employmentStatus');
      return (
        book.isInTeam(persona, teams) &&
        [null, book.statusOf(persona, period)].includes(query.get('bucket') as TimesheetStatus | null) &&
        [null, status ? 'INACTIVE' : 'ACTIVE'].includes(employment)
      );
    });
    const daysOfAll = wanted.flatMap((persona) => daysIn(period).map((date) => book.dayFor(persona, date)));
    const lines = daysOfAll.flatMap(linesOf);
    // Sums minutes per choice id, in the order the ids first appear. Lines for which `read` gives
    // nothing are passed over, and a line without duration adds 0: 240 and 60 minutes on one id
    // give a single entry of 300.
    const totalsBy = (read: (line: (typeof lines)[number]) => { id: string } | undefined) => {
      const totals = new Map<string, { choice: object; minutes: number }>();
      for (const line of lines) {
        const choice = read(line);
        if (!choice) continue;
        const { minutes = 0 } = totals.get(choice.id) ?? {};
        totals.set(choice.id, { choice, minutes: minutes + (line.duration ?? 0) });
      }
      return [...totals.values()];
    };
    return {
      ...book.around(period),
      minutes: book.minutesOf(daysOfAll),
      bucketSummary: {
        employeeTimesheetSummaryRows: wanted.map((persona) => {
          const own = daysIn(period).map((date) => book.dayFor(persona, date));
          // Split below by `error`: issues without it count as exceptions, the others as errors.
          const issues = own.flatMap((day) => issuesOf(day, book.today(), book.zoneOf(persona)));
          const { eeId, firstName, lastName } = persona.employee;
          return {
            personaId: persona.id,
            eeId,
            coId: persona.componentCompany.coId,
            firstName,
            lastName,
            totalMinutes: book.minutesOf(own).paid,
            exceptionTotal: issues.filter(({ error }) => !error).length,
            errorTotal: issues.filter(({ error }) => error).length,
          };
        }),
      },
      timeCodes: totalsBy(({ timeCode }) => timeCode),
      payTypes: totalsBy(({ payType }) => (payType === PAY_TYPES.meal ? undefined : payType)),
      laborMetrics: metrics.slice(0, 2).map((laborMetric) => {
        // The metric's code in lower case doubles as the name of the line's property, so LOCATION
        // reads line.location.
        const field = laborMetric.code.toLowerCase() as 'location' | 'job';
        const choices = totalsBy(
          (line) => (line as { readonly [field in 'location' | 'job']?: { readonly id: string } })[field],
        );
        return { laborMetric, choices };
      }),
    };
  }),
];
