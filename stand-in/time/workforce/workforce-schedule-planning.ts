/*
 * Lets the manager create, copy, publish and edit the weekly schedules of a team in the shared
 * book. Each route passes teamFor with managed set, directly or through weekById and weekByRange,
 * before it changes a week, and then works on the Week object that the book holds. Shifts and
 * notes also go through editable, so a published week must change its status first. Requests by
 * range name a team and a date and may plan the week on the way; those by id need a week that is
 * held already.
 */
import { addDays } from '../../../src/app/core/dates/calendar-day';
import { type CalendarDay, type Instant } from '../../../src/app/core/dates/time-kinds';
import { problem } from '../../frame/answer';
import { onGateway, type Route, type SignedInRequest } from '../../frame/area';
import {
  personaIdOf,
  type ScheduleBook,
  type ScheduleStatus,
  type Shift,
  type Team,
  type Week,
} from './workforce-schedule-book';
import { asked, type Days, rangeOf } from './workforce-schedule-weeks';
import { CHOICES } from './workforce-time';
import { dayOf } from './workforce-timesheet-book';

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
const TEMPLATES = [
  { id: 'template-full', name: 'Two shifts, Monday to Friday' },
  { id: 'template-count', name: 'Stock-count week' },
];
const COPY_TYPES = ['SCHEDULE', 'WORKLOAD', 'WORKLOAD_SCHEDULE'];

/** What a manager plans for a team: weeks, shifts and notes. */
export function planningRoutes(book: ScheduleBook): readonly Route[] {
  const { weekOf, weekStart, addWeek, plan, newId, toSchedule, summaryOf, teamFor, findShift, editable } = book;

  /** By its id, for its manager. */
  const weekById = (request: SignedInRequest, id: string | undefined): Week => {
    // Unlike weekOf this plans nothing: an id is known once an earlier request has planned or
    // added its week.
    const week = [...book.weeks.values()].find((one) => one.id === id);
    if (!week) throw problem(404, 'No such schedule');
    // An id can belong to any team, so the right to manage is checked against the week's own team.
    teamFor(request, week.team.id, { managed: true });
    return week;
  };
  const weekByRange = (request: SignedInRequest, teamId: string | undefined, startDate: string): Week => {
    const week = weekOf(teamFor(request, teamId, { managed: true }), dayOf(startDate));
    if (!week) throw problem(404, 'There is no schedule for this week');
    return week;
  };
  const emptyWeek = (team: Team, startDate: CalendarDay, shifts: Shift[]) => {
    // weekOf plans a week inside the span on the spot, so such a week is refused even if nobody
    // has opened it. For st-11, the first week ahead that can be added is the third.
    if (weekOf(team, startDate)) throw problem(409, 'There is a schedule for this week already');
    // The given date needn't be the team's first day; it is moved back to it here.
    return { id: addWeek(team, weekStart(team, startDate), 'DRAFT', shifts).id };
  };

  const eeidAt = (week: Week, personaScheduleDay: string | null): string | null => {
    if (personaScheduleDay === null) return null;
    const { coid, members } = week.team;
    // The id of a person's day ends in the persona, so sched-st-11-2024-01-01-3|per-100318-c1
    // gives 100318. The bar in front makes the whole persona id match, not just its end.
    const eeid = members.find((one) => personaScheduleDay.endsWith(`|${personaIdOf(one, coid)}`));
    if (!eeid) throw problem(400, 'The shift goes to nobody of this team');
    return eeid;
  };
  function saveShifts(week: Week, sent: readonly SentShift[]): void {
    editable(week);
    for (const part of sent) {
      // The last piece of a day's id is its number: sched-st-11-2024-01-01-3 gives 3, and a new
      // shift then falls on the first day plus 2.
      const day = Number(part.scheduleDay.id.split('-').at(-1));
      // Both are full instants, so a night shift passes: its end carries the next day's date.
      // Asked this way round, the test refuses a missing time too.
      if (!(part.endTime > part.startTime)) throw problem(400, 'A shift ends after it begins');
      const lmMap = Object.fromEntries(
        Object.entries(part.lmMap).map(([code, { id }]) => {
          // The sent id is swapped for the full choice, in the form that plan writes as well. An
          // unknown code is refused like an unknown choice.
          const choice = CHOICES[code]?.find((one) => one.id === id);
          if (!choice) throw problem(400, `${code} has no choice ${id}`);
          return [code, { ...choice, laborMetric: { id: `lm-${code}` } }];
        }),
      );
      const { startTime, endTime, inCharge, note } = part;
      const changes = { startTime, endTime, inCharge, note, lmMap, eeid: eeidAt(week, part.personaScheduleDay.id) };
      // An existing shift keeps its id, team and date; the day is used for new shifts alone.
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
    // The source gives its team; the shifts come from plan for the new week.
    const { id } = emptyWeek(source.team, first, plan(source.team, weekStart(source.team, first)));
    // emptyWeek has just stored this week, so it can't be null, and changes to it are changes to
    // the stored week.
    const copy = weekOf(source.team, first)!;
    // the workload alone is work that nobody has yet
    if (body.copyType === 'WORKLOAD') for (const shift of copy.shifts) shift.eeid = null;
    return { id };
  };
  const setStatus = (week: Week, postStatus: string) => {
    if (!['DRAFT', 'POSTED', 'INREVISION'].includes(postStatus)) throw problem(400, 'No such status');
    week.status = postStatus as ScheduleStatus;
    // After publishing, everybody has to confirm afresh, including those who had confirmed an
    // earlier state.
    if (postStatus === 'POSTED') week.acknowledged.clear();
    return { status: postStatus };
  };
  const setNote = (week: Week, dayId: string | undefined, { comment }: { comment: string }) => {
    const at = Number(dayId?.split('-').at(-1));
    // Takes a bare number or a whole day id. A missing or unreadable day becomes NaN, fails both
    // comparisons and is refused as well.
    if (!comment || !(at >= 1 && at <= 7)) throw problem(400, 'A note has a text and a day');
    editable(week).notes.set(addDays(week.startDate, at - 1), comment);
  };

  return [
    onGateway('GET /api/v1/sched/templates', (request) =>
      teamFor(request, request.query.get('scheduleTeamId'), { managed: true }).coid === 'C1' ? TEMPLATES : [],
    ),
    onGateway('GET /api/v1/sched/schedules', (request) => {
      const team = teamFor(request, request.query.get('scheduleTeamId'), { managed: true });
      const week = weekOf(team, asked(request).first);
      return week ? [toSchedule(week)] : [];
    }),
    onGateway('GET /api/v1/sched/schedules/available-for-copy', (request) => {
      const team = teamFor(request, request.query.get('scheduleTeamId'), { managed: true });
      // This week and the three before it, counted from today in the team's zone.
      const recent = [0, -1, -2, -3].map((ahead) => weekOf(team, addDays(book.today(team), ahead * 7)));
      return recent.filter((week) => week !== null).map(summaryOf);
    }),
    onGateway('POST /api/v1/sched/schedules', (request) => {
      const body = request.body as Days & { scheduleTeam: { id: string }; template?: { id: string } };
      const team = teamFor(request, body.scheduleTeam.id, { managed: true });
      const { first } = rangeOf(body);
      if (body.template && !TEMPLATES.some(({ id }) => id === body.template?.id))
        throw problem(400, 'No such template');
      // Any known template gives the same planned week; without one the week starts empty.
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
      // The schedule inside the body names the week to copy from; the body's own dates name the
      // week to fill.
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
      // The path names no team, so the shift is found first, and rights are then checked against
      // the team of its week.
      const { week, shift } = findShift(request.params['shift']);
      teamFor(request, week.team.id, { managed: true });
      editable(week).shifts = week.shifts.filter((one) => one !== shift);
    }),
  ];
}
