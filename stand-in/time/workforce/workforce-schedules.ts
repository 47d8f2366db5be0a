/*
 * Puts together the schedule routes for employees and the manager around one book, made when
 * routes is called. The same book goes to the planning, availability and shift request routes, so
 * a week that the manager edits is the very one that employees read. Routes that show or confirm
 * shifts narrow things down in steps: first the company, then the persona or team, then the seven
 * days asked for, and at last the weeks that are published.
 */
import { addDays } from '../../../src/app/core/dates/calendar-day';
import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { findEmployee } from '../../workforce';
import { availabilityRoutes } from './workforce-availability';
import {
  COMPLIANCE_RULES,
  nameOf,
  ownTeams,
  personaIdOf,
  SCHEDULE_MANAGER,
  scheduleBook,
  type Team,
  TEAMS,
} from './workforce-schedule-book';
import { planningRoutes } from './workforce-schedule-planning';
import { asked, type Days, rangeOf } from './workforce-schedule-weeks';
import { shiftRequestRoutes } from './workforce-shift-requests';
import { CHOICES, companyOf, personaOf, usesWorkforceTime } from './workforce-time';
import { dayOf } from './workforce-timesheet-book';

/** Schedules of the workforce product. */
export const workforceSchedules: Area = {
  // Flags depend on the person alone; the routes check rights for themselves.
  flags: ({ eeid }) => ({
    WFM_MYSELF_TEAM_SCHEDULE_VIEW: usesWorkforceTime(eeid),
    WFM_TEAM_SCHEDULE_VIEW: eeid === SCHEDULE_MANAGER,
    WFM_SCHEDULING_PXS_ENABLED: eeid === SCHEDULE_MANAGER,
  }),
  routes: (world) => {
    // A second book would hold weeks and a counter of its own, and edits made in one wouldn't show
    // in the other.
    const book = scheduleBook(world);
    const { weekOf, toTeam, teamFor } = book;

    /** What employees see: nothing before it is published. */
    const weeksFor = (teams: readonly Team[], { first, last }: ReturnType<typeof asked>) =>
      teams.flatMap((team) => {
        // Seven days can touch two weeks of a team. Monday to Sunday does so in Montréal, where
        // that last Sunday begins a new week; at C1 both lookups give the same object, and the Set
        // leaves one. Drafts are still among the results, so callers look at the status
        // themselves.
        const found = [weekOf(team, first), weekOf(team, last)].filter((week) => week !== null);
        return [...new Set(found)];
      });
    const personaIn = (request: SignedInRequest): { eeid: string; coid: string } => {
      const coid = companyOf(request);
      const all = new Set(TEAMS.filter((team) => team.coid === coid).flatMap(({ members }) => members));
      // Builds the id of each team member at this company and compares, so somebody who is in no
      // team there gets a 404.
      const eeid = [...all].find((one) => personaIdOf(one, coid) === request.params['persona']);
      if (!eeid) throw problem(404, 'No such persona at this company');
      return { eeid, coid };
    };
    const isOwn = (request: SignedInRequest, eeid: string) => request.user.eeid === eeid;

    return [
      onGateway('GET /api/v1/sched/personas/coids', (request) => {
        companyOf(request);
        return request.query.getAll('coids').map((coid) => personaOf(request.user.eeid, coid));
      }),
      onGateway('GET /api/v1/sched/schedule-teams/personas', (request) => {
        companyOf(request);
        const { eeid } = request.user;
        const coids = findEmployee(eeid)?.coids ?? [];
        const ids = request.query.getAll('personaIds');
        // A persona is one person at one company, so the ids asked for select companies, and each
        // team comes back with the matching personaId.
        return ownTeams(eeid, coids)
          .filter(({ coid }) => ids.includes(personaIdOf(eeid, coid)))
          .map((team) => toTeam(team, eeid));
      }),
      onGateway('GET /api/v1/sched/schedule-teams/myself/companies', (request) => {
        companyOf(request);
        const coids = request.query.getAll('coids');
        // Everybody but the manager gets an empty list here, not a refusal.
        return request.user.eeid === SCHEDULE_MANAGER
          ? TEAMS.filter(({ coid }) => coids.includes(coid)).map((team) => toTeam(team))
          : [];
      }),
      onGateway('GET /api/v1/sched/schedule-teams/:team', (request) => {
        const team = teamFor(request, request.params['team']);
        // Switches the features below on for C1 and off elsewhere. Coverage asks for two people
        // fewer than the team has: 4 of the 6 in st-11 and 1 of the 3 in st-12.
        const isPlant = team.coid === 'C1';
        return {
          ...toTeam(team),
          employeeTeamScheduleEnabled: isPlant,
          scheduleExists: true,
          shiftSwappingEnabled: isPlant,
          employeeGiveawayShiftToUnassignedEnabled: isPlant,
          managerApprovalRequiredForShiftSwapEnabled: isPlant,
          inChargeShiftEnabled: isPlant,
          coverageEnabled: isPlant,
          coverage: isPlant
            ? [1, 2, 3, 4, 5].map((dayOfTheWeek) => ({ dayOfTheWeek, required: team.members.length - 2 }))
            : [],
          targetHoursEnabled: isPlant,
          targetHours: isPlant ? 150 : null,
          scheduleCostDays: isPlant ? [1, 2, 3, 4, 5, 6, 7] : [],
          scheduleCostType: 'HOURLY_PAY_RATE',
          scheduleBudget: isPlant ? 5200 : null,
        };
      }),
      onGateway('GET /api/v1/sched/schedule-teams/:team/members', (request) => {
        const team = teamFor(request, request.params['team'], { managed: true });
        // The result isn't used: the members are the same on every date.
        dayOf(request.query.get('asOfDate'));
        return team.members.map((eeid) => ({
          id: `member-${team.id}-${eeid}`,
          persona: { id: personaIdOf(eeid, team.coid), employee: { eeId: eeid } },
          preferredName: nameOf(eeid),
          teamName: team.name,
        }));
      }),
      onGateway('GET /api/v1/sched/schedule-teams/:team/labor-metric-settings', (request) => {
        teamFor(request, request.params['team']);
        return book.laborMetricSettings;
      }),
      onGateway('GET /api/v1/sched/schedule-teams/:team/labor-metric-choices', (request) => {
        teamFor(request, request.params['team'], { managed: true });
        return CHOICES;
      }),
      onGateway('GET /api/v1/sched/schedule-teams/:team/persona-rates', (request) => {
        const team = teamFor(request, request.params['team'], { managed: true });
        return {
          personaRates: team.members.map((eeid) => {
            // Rounding before the division by 100 leaves two decimals: 10,000,000 / 2080 is about
            // 4807.69, rounds to 4808 and gives 48.08. A member without an employee record gets 0.
            const value = Math.round((findEmployee(eeid)?.annualPay ?? 0) / 2080) / 100;
            const rate = { validFrom: '2020-01-01', validTo: '2099-12-31', value };
            return { personaUuid: personaIdOf(eeid, team.coid), hourlyPayRates: [rate], jobRates: [] };
          }),
        };
      }),
      onGateway('GET /api/v1/sched/schedule-teams/:team/coworkers', (request) => {
        const team = teamFor(request, request.params['team']);
        const { first } = asked(request);
        return {
          days: [0, 1, 2, 3, 4, 5, 6].map((at) => {
            const date = addDays(first, at);
            // Looked up for each day, because the seven days may lie in two weeks of the team.
            const week = weekOf(team, date);
            // Without a published week the coworkers are still listed, but with empty parts. These
            // are the shifts of this team alone, not of the whole company.
            const shifts = week?.status === 'POSTED' ? week.shifts.filter((shift) => shift.date === date) : [];
            return {
              date,
              coworkers: team.members
                .filter((eeid) => !isOwn(request, eeid))
                .map((eeid) => ({
                  employee: { eeId: eeid, preferredName: nameOf(eeid) },
                  parts: shifts
                    .filter((shift) => shift.eeid === eeid)
                    .map((shift) => book.toPart(shift, `${week?.id}-${at + 1}`, team.coid)),
                })),
            };
          }),
        };
      }),

      onGateway('GET /api/v1/sched/personas/:persona/schedule', (request) => {
        const { eeid, coid } = personaIn(request);
        // Optional for one's own schedule, where it narrows the answer to one team. For a coworker
        // it is needed: without it teamFor finds no team and answers 404.
        const teamId = request.query.get('scheduleTeamId');
        // coworkers only as far as a swap needs them
        if (!isOwn(request, eeid) || teamId) teamFor(request, teamId);
        const range = asked(request);
        // Empty if the persona isn't in the named team, and then schedules and days come back
        // empty too.
        const teams = ownTeams(eeid, [coid]).filter(({ id }) => !teamId || id === teamId);
        const weeks = weeksFor(teams, range);
        // Unpublished weeks give no shifts, though the list of schedules below still names them,
        // with posted false.
        const shown = weeks.filter(({ status }) => status === 'POSTED').flatMap(({ shifts }) => shifts);
        return {
          personaId: request.params['persona'],
          teamManagerships:
            eeid === SCHEDULE_MANAGER ? TEAMS.filter((t) => t.coid === coid).map(({ id }) => ({ id })) : [],
          schedules: weeks.map(({ team, status }) => ({ scheduleTeam: { id: team.id }, posted: status === 'POSTED' })),
          days:
            weeks.length === 0
              ? []
              : [0, 1, 2, 3, 4, 5, 6].map((at) => {
                  const date = addDays(range.first, at);
                  // A day can gather shifts from several teams, so its id is made from the date
                  // and not from one schedule.
                  const id = `own-${date}`;
                  // filter makes a new array, so sorting by start time leaves the order in the
                  // book alone.
                  const parts = shown
                    .filter((shift) => shift.eeid === eeid && shift.date === date)
                    .sort((a, b) => (a.startTime < b.startTime ? -1 : 1));
                  return { id, date, parts: parts.map((shift) => book.toPart(shift, id, coid)) };
                }),
        };
      }),
      onGateway('GET /api/v1/sched/personas/:persona/acknowledgements', (request) => {
        const { eeid, coid } = personaIn(request);
        if (!isOwn(request, eeid)) throw problem(403, 'Only for oneself');
        // Leaves out teams that don't ask for confirmation; toTeam turns that on for C1.
        return weeksFor(ownTeams(eeid, [coid]), asked(request))
          .filter(({ status, team }) => status === 'POSTED' && toTeam(team).acknowledgementEnabled)
          .map(({ team, acknowledged }) => ({ scheduleTeam: { id: team.id }, acknowledged: acknowledged.has(eeid) }));
      }),
      onGateway('POST /api/v1/sched/acknowledgements', (request) => {
        const { eeid } = request.user;
        const weeks = weeksFor(ownTeams(eeid, [companyOf(request)]), rangeOf(request.body as Days));
        // Confirms the published weeks that the range touches, in all of the person's teams at the
        // company, and passes over drafts. Sending it twice changes nothing, since acknowledged is
        // a set.
        for (const week of weeks) if (week.status === 'POSTED') week.acknowledged.add(eeid);
      }),

      onGateway('GET /api/v1/sched/compliance-rules', (request) => {
        // Team and range are checked, but the rules that come back are the same for every team.
        teamFor(request, request.query.get('scheduleTeamId'), { managed: true });
        asked(request);
        return COMPLIANCE_RULES;
      }),
      onGateway('GET /api/v1/sched/compliance-rules/types', (request) => {
        companyOf(request);
        return COMPLIANCE_RULES.map(({ type, name }) => ({ code: type, nameKey: name }));
      }),
      onGateway('GET /api/v1/sched/skill', (request) => {
        companyOf(request);
        return [
          { id: 'skill-forklift', name: 'Forklift licence' },
          { id: 'skill-aid', name: 'First aid' },
        ];
      }),

      ...planningRoutes(book),
      ...availabilityRoutes(world, book),
      ...shiftRequestRoutes(book),
    ];
  },
};
