import { addDays } from '../../../src/app/core/dates/calendar-day';
import type { CalendarDay, Instant } from '../../../src/app/core/dates/time-kinds';
import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { findEmployee } from '../../workforce';
import {
  COMPLIANCE_RULES,
  SCHEDULE_MANAGER,
  type ScheduleStatus,
  type Shift,
  TEAMS,
  type Team,
  type Week,
  nameOf,
  ownTeams,
  personaIdOf,
  scheduleBook,
} from './workforce-schedule-book';
import { shiftRequestRoutes } from './workforce-shift-requests';
import { CHOICES, companyOf, ownPersona, personaOf, usesWorkforceTime } from './workforce-time';
import { dayOf } from './workforce-timesheet-book';

interface Days {
  readonly startDate: string;
  readonly endDate: string;
}
interface SentShift {
  readonly id: string | null;
  readonly note: string | null;
  readonly inCharge: boolean;
  readonly startTime: Instant;
  readonly endTime: Instant;
  readonly scheduleDay: { readonly id: string };
  readonly lmMap: Readonly<Record<string, { readonly id: string }>>;
  readonly personaScheduleDay: { readonly id: string | null };
}
interface Availability {
  readonly id: string;
  readonly name: string;
  readonly validFrom: string | null;
  readonly validTo: string | null;
  readonly days: readonly unknown[];
}

const TEMPLATES = [
  { id: 'template-full', name: 'Two shifts, Monday to Friday' },
  { id: 'template-count', name: 'Stock-count week' },
];
const COPY_TYPES = ['SCHEDULE', 'WORKLOAD', 'WORKLOAD_SCHEDULE'];
/** Last day of a request's range; it covers a week. */
const rangeOf = ({ startDate, endDate }: Days) => {
  const [first, last] = [dayOf(startDate), dayOf(endDate)];
  if (addDays(first, 6) !== last) throw problem(400, 'A week has seven days');
  return { first, last };
};
const asked = ({ query }: SignedInRequest) =>
  rangeOf({ startDate: query.get('startDate') ?? '', endDate: query.get('endDate') ?? '' });

/** Schedules of the workforce product. */
export const workforceSchedules: Area = {
  flags: ({ eeid }) => ({
    WFM_MYSELF_TEAM_SCHEDULE_VIEW: usesWorkforceTime(eeid),
    WFM_TEAM_SCHEDULE_VIEW: eeid === SCHEDULE_MANAGER,
    WFM_SCHEDULING_PXS_ENABLED: eeid === SCHEDULE_MANAGER,
  }),
  routes: (world) => {
    const book = scheduleBook(world);
    const { weekOf, weekStart, addWeek, plan, newId, toSchedule, summaryOf, toTeam, teamFor, findShift, editable } =
      book;
    const availabilities = new Map<string, Availability[]>();
    const availabilitiesOf = (request: SignedInRequest): Availability[] => {
      const { id, componentCompany } = ownPersona(request);
      if (componentCompany.coId !== 'C1') throw problem(403, 'Availability isn’t used at this company');
      const known = availabilities.get(id) ?? firstAvailabilities(world.clock.today() as CalendarDay);
      availabilities.set(id, known);
      return known;
    };

    /** By its id, for its manager. */
    const weekById = (request: SignedInRequest, id: string | undefined): Week => {
      const week = [...book.weeks.values()].find((one) => one.id === id);
      if (!week) throw problem(404, 'No such schedule');
      teamFor(request, week.team.id, { managed: true });
      return week;
    };
    const weekByRange = (request: SignedInRequest, teamId: string | undefined, startDate: string): Week => {
      const week = weekOf(teamFor(request, teamId, { managed: true }), dayOf(startDate));
      if (!week) throw problem(404, 'There is no schedule for this week');
      return week;
    };
    const emptyWeek = (team: Team, startDate: CalendarDay, shifts: Shift[]) => {
      if (weekOf(team, startDate)) throw problem(409, 'There is a schedule for this week already');
      return { id: addWeek(team, weekStart(team, startDate), 'DRAFT', shifts).id };
    };

    const eeidAt = (week: Week, personaScheduleDay: string | null): string | null => {
      if (personaScheduleDay === null) return null;
      const { coid, members } = week.team;
      const eeid = members.find((one) => personaScheduleDay.endsWith(`|${personaIdOf(one, coid)}`));
      if (!eeid) throw problem(400, 'The shift goes to nobody of this team');
      return eeid;
    };
    function saveShifts(week: Week, sent: readonly SentShift[]): void {
      editable(week);
      for (const part of sent) {
        const day = Number(part.scheduleDay.id.split('-').at(-1));
        if (!(part.endTime > part.startTime)) throw problem(400, 'A shift ends after it begins');
        const lmMap = Object.fromEntries(
          Object.entries(part.lmMap).map(([code, { id }]) => {
            const choice = CHOICES[code]?.find((one) => one.id === id);
            if (!choice) throw problem(400, `${code} has no choice ${id}`);
            return [code, { ...choice, laborMetric: { id: `lm-${code}` } }];
          }),
        );
        const { startTime, endTime, inCharge, note } = part;
        const changes = { startTime, endTime, inCharge, note, lmMap, eeid: eeidAt(week, part.personaScheduleDay.id) };
        if (part.id) Object.assign(findShift(part.id).shift, changes);
        else {
          const date = addDays(week.startDate, day - 1);
          week.shifts.push({ id: newId('shift'), teamId: week.team.id, date, ...changes });
        }
      }
    }
    const copyInto = (source: Week, body: Days & { readonly copyType: string }) => {
      if (!COPY_TYPES.includes(body.copyType)) throw problem(400, 'No such way to copy');
      const { first } = rangeOf(body);
      const { id } = emptyWeek(source.team, first, plan(source.team, weekStart(source.team, first)));
      const copy = weekOf(source.team, first)!;
      // the workload alone is work that nobody has yet
      if (body.copyType === 'WORKLOAD') for (const shift of copy.shifts) shift.eeid = null;
      return { id };
    };
    const setStatus = (week: Week, postStatus: string) => {
      if (!['DRAFT', 'POSTED', 'INREVISION'].includes(postStatus)) throw problem(400, 'No such status');
      week.status = postStatus as ScheduleStatus;
      if (postStatus === 'POSTED') week.acknowledged.clear();
      return { status: postStatus };
    };
    const setNote = (week: Week, dayId: string | undefined, { comment }: { comment: string }) => {
      const at = Number(dayId?.split('-').at(-1));
      if (!comment || !(at >= 1 && at <= 7)) throw problem(400, 'A note has a text and a day');
      editable(week).notes.set(addDays(week.startDate, at - 1), comment);
    };

    /** What employees see: nothing before it is published. */
    const weeksFor = (teams: readonly Team[], { first, last }: ReturnType<typeof asked>) =>
      teams.flatMap((team) => {
        const found = [weekOf(team, first), weekOf(team, last)].filter((week) => week !== null);
        return [...new Set(found)];
      });
    const personaIn = (request: SignedInRequest): { eeid: string; coid: string } => {
      const coid = companyOf(request);
      const all = new Set(TEAMS.filter((team) => team.coid === coid).flatMap(({ members }) => members));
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
        return ownTeams(eeid, coids)
          .filter(({ coid }) => ids.includes(personaIdOf(eeid, coid)))
          .map((team) => toTeam(team, eeid));
      }),
      onGateway('GET /api/v1/sched/schedule-teams/myself/companies', (request) => {
        companyOf(request);
        const coids = request.query.getAll('coids');
        return request.user.eeid === SCHEDULE_MANAGER
          ? TEAMS.filter(({ coid }) => coids.includes(coid)).map((team) => toTeam(team))
          : [];
      }),
      onGateway('GET /api/v1/sched/schedule-teams/:team', (request) => {
        const team = teamFor(request, request.params['team']);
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
            const week = weekOf(team, date);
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
        const teamId = request.query.get('scheduleTeamId');
        // coworkers only as far as a swap needs them
        if (!isOwn(request, eeid) || teamId) teamFor(request, teamId);
        const range = asked(request);
        const teams = ownTeams(eeid, [coid]).filter(({ id }) => !teamId || id === teamId);
        const weeks = weeksFor(teams, range);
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
                  const id = `own-${date}`;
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
        return weeksFor(ownTeams(eeid, [coid]), asked(request))
          .filter(({ status, team }) => status === 'POSTED' && toTeam(team).acknowledgementEnabled)
          .map(({ team, acknowledged }) => ({ scheduleTeam: { id: team.id }, acknowledged: acknowledged.has(eeid) }));
      }),
      onGateway('POST /api/v1/sched/acknowledgements', (request) => {
        const { eeid } = request.user;
        const weeks = weeksFor(ownTeams(eeid, [companyOf(request)]), rangeOf(request.body as Days));
        for (const week of weeks) if (week.status === 'POSTED') week.acknowledged.add(eeid);
      }),

      onGateway('GET /api/v1/sched/templates', (request) =>
        teamFor(request, request.query.get('scheduleTeamId'), { managed: true }).coid === 'C1' ? TEMPLATES : [],
      ),
      onGateway('GET /api/v1/sched/compliance-rules', (request) => {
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

      onGateway('GET /api/v1/sched/schedules', (request) => {
        const team = teamFor(request, request.query.get('scheduleTeamId'), { managed: true });
        const week = weekOf(team, asked(request).first);
        return week ? [toSchedule(week)] : [];
      }),
      onGateway('GET /api/v1/sched/schedules/available-for-copy', (request) => {
        const team = teamFor(request, request.query.get('scheduleTeamId'), { managed: true });
        const recent = [0, -1, -2, -3].map((ahead) => weekOf(team, addDays(book.today(team), ahead * 7)));
        return recent.filter((week) => week !== null).map(summaryOf);
      }),
      onGateway('POST /api/v1/sched/schedules', (request) => {
        const body = request.body as Days & { scheduleTeam: { id: string }; template?: { id: string } };
        const team = teamFor(request, body.scheduleTeam.id, { managed: true });
        const { first } = rangeOf(body);
        if (body.template && !TEMPLATES.some(({ id }) => id === body.template?.id))
          throw problem(400, 'No such template');
        return emptyWeek(team, first, body.template ? plan(team, weekStart(team, first)) : []);
      }),
      onGateway('POST /api/v1/sched/schedules/copy', (request) => {
        const body = request.body as Days & { copyType: string; schedule: { id: string } };
        return copyInto(weekById(request, body.schedule.id), body);
      }),
      onGateway('POST /api/v1/sched/schedules/copy-by-range', (request) => {
        const body = request.body as Days & {
          copyType: string;
          schedule: Days & { scheduleTeam: { id: string } };
        };
        const { scheduleTeam, startDate } = body.schedule;
        return copyInto(weekByRange(request, scheduleTeam.id, startDate), body);
      }),
      onGateway('PUT /api/v1/sched/schedules/:schedule/status', (request) =>
        setStatus(weekById(request, request.params['schedule']), (request.body as { postStatus: string }).postStatus),
      ),
      onGateway('PUT /api/v1/sched/schedule-teams/:team/schedule-status', (request) => {
        const { startDate, postStatus } = request.body as Days & { postStatus: string };
        return setStatus(weekByRange(request, request.params['team'], startDate), postStatus);
      }),
      onGateway('PUT /api/v1/sched/schedules/:schedule/days/:day/note', (request) =>
        setNote(
          weekById(request, request.params['schedule']),
          request.params['day'],
          request.body as { comment: string },
        ),
      ),
      onGateway('PUT /api/v1/sched/schedule-teams/:team/days/:day/note', (request) => {
        const body = request.body as Days & { comment: string };
        setNote(weekByRange(request, request.params['team'], body.startDate), request.params['day'], body);
      }),
      onGateway('PUT /api/v1/sched/shifts', (request) => {
        const body = request.body as { schedule: { id: string }; scheduleDayParts: SentShift[] };
        saveShifts(weekById(request, body.schedule.id), body.scheduleDayParts);
      }),
      onGateway('PUT /api/v1/sched/shifts/by-range', (request) => {
        const body = request.body as {
          schedule: Days & { scheduleTeam: { id: string } };
          scheduleDayParts: SentShift[];
        };
        const { scheduleTeam, startDate } = body.schedule;
        saveShifts(weekByRange(request, scheduleTeam.id, startDate), body.scheduleDayParts);
      }),
      onGateway('DELETE /api/v1/sched/shifts/:shift', (request) => {
        const { week, shift } = findShift(request.params['shift']);
        teamFor(request, week.team.id, { managed: true });
        editable(week).shifts = week.shifts.filter((one) => one !== shift);
      }),

      onGateway('GET /api/v1/sched/availabilities', availabilitiesOf),
      onGateway('GET /api/v1/sched/availabilities/configuration', (request) => {
        availabilitiesOf(request);
        return { lockAvailabilityEnabled: true, lockAvailabilityBeforeDays: 14 };
      }),
      onGateway('GET /api/v1/sched/availabilities/:id', (request) => {
        const found = availabilitiesOf(request).find(({ id }) => id === request.params['id']);
        if (!found) throw problem(404, 'No such availability');
        return found;
      }),
      onGateway('POST /api/v1/sched/availabilities', (request) => {
        const body = request.body as Omit<Availability, 'id'>;
        if (!body.name) throw problem(400, 'An availability has a name');
        const added = { ...body, id: newId('availability') };
        availabilitiesOf(request).push(added);
        return added;
      }),
      onGateway('PUT /api/v1/sched/availabilities/:id', (request) => {
        const all = availabilitiesOf(request);
        const at = all.findIndex(({ id }) => id === request.params['id']);
        if (at < 0) throw problem(404, 'No such availability');
        all[at] = { ...(request.body as Availability), id: all[at]!.id };
        return all[at];
      }),
      ...shiftRequestRoutes(book),
    ];
  },
};

const period = (id: string, date: CalendarDay, start: string, end: string, preferred: boolean) => ({
  id,
  startTime: `${date}T${start}:00`,
  endTime: `${date}T${end}:00`,
  preferred,
});
/** Mondays to Fridays by day, never on Sundays; and how it was in the summer before. */
function firstAvailabilities(today: CalendarDay): Availability[] {
  const weekday = (dayOfTheWeek: number) => ({
    week: 1,
    dayOfTheWeek,
    details:
      dayOfTheWeek === 1
        ? [period('window-1', today, '00:00', '00:00', false)]
        : dayOfTheWeek < 7
          ? [period(`window-${dayOfTheWeek}`, today, '07:00', '17:00', true)]
          : [],
  });
  const days = [1, 2, 3, 4, 5, 6, 7].map(weekday);
  return [
    { id: 'availability-usual', name: 'Usual week', validFrom: addDays(today, -200), validTo: null, days },
    {
      id: 'availability-school',
      name: 'While school is out',
      validFrom: addDays(today, -120),
      validTo: addDays(today, -60),
      days: days.slice(1, 6),
    },
  ];
}
