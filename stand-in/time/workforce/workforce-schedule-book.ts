/*
 * Holds the teams and their weekly schedules in memory and turns them into the answers that the
 * schedule routes send. weekOf is the way in: it finds the first day of the team's week, returns
 * the week if it is held already, or else plans and stores it, and gives null beyond the planned
 * span. shiftsOn, brokenBy and toSchedule read through weekOf, so building one answer can plan
 * weeks of other teams too. Week objects are shared and changed in place, so routes that should
 * see each other's edits must use the same book.
 */
import { addDays, daysBetween, weekdayOf } from '../../../src/app/core/dates/calendar-day';
import { dayAt, instantAt, minutesBetween } from '../../../src/app/core/dates/instant';
import type { CalendarDay, ClockTime, Instant } from '../../../src/app/core/dates/time-kinds';
import { problem } from '../../frame/answer';
import type { SignedInRequest } from '../../frame/area';
import type { World } from '../../frame/world';
import { findEmployee } from '../../workforce';
import { CHOICES, companyOf, metrics } from './workforce-time';
import { ZONES } from './workforce-timesheet-days';

export interface Team {
  readonly id: string;
  readonly name: string;
  readonly coid: string;
  readonly members: readonly string[];
  /** How many weeks after this one are out, and how many more are in the making. */
  readonly posted: number;
  readonly drafts: number;
}
/** Maya plans them all. Some of the people whom she plans have no account here. */
export const SCHEDULE_MANAGER = '100245';
/**
 * The order of members matters: plan uses a person's place in the list to choose their shift,
 * their free day and their booked job.
 */
export const TEAMS: readonly Team[] = [
  {
    id: 'st-11',
    name: 'Line planning',
    coid: 'C1',
    members: ['100245', '100318', '100326', '100501', '100502', '100505'],
    posted: 1,
    drafts: 1,
  },
  { id: 'st-12', name: 'Harbor warehouse', coid: 'C1', members: ['100318', '100402', '100501'], posted: 0, drafts: 1 },
  { id: 'st-21', name: 'Montréal office', coid: 'C2', members: ['100245', '200087'], posted: 1, drafts: 0 },
];
const ON_LEAVE = '100326';

/**
 * A piece of work on one date, for one person or still open. A shift past midnight belongs to the
 * date on which it starts. Its id, team and date stay as they were made; saving changes the rest.
 */
export interface Shift {
  readonly id: string;
  readonly teamId: string;
  readonly date: CalendarDay;
  /** Null: nobody has it yet. */
  eeid: string | null;
  startTime: Instant;
  endTime: Instant;
  inCharge: boolean;
  note: string | null;
  lmMap: Readonly<Record<string, unknown>>;
}
export type ScheduleStatus = 'DRAFT' | 'POSTED' | 'INREVISION';
export interface Week {
  readonly id: string;
  readonly team: Team;
  readonly startDate: CalendarDay;
  status: ScheduleStatus;
  shifts: Shift[];
  readonly notes: Map<CalendarDay, string>;
  /**
   * The eeid of each person who has confirmed the week; setting the status to POSTED empties it.
   */
  readonly acknowledged: Set<string>;
}

/**
 * Gives per-100318-c1, for example. Ids of a person's day end in this, and the planning routes
 * read the person back from that ending.
 */
export const personaIdOf = (eeid: string, coid: string): string => `per-${eeid}-${coid.toLowerCase()}`;
export const nameOf = (eeid: string): string => {
  // Somebody whom findEmployee doesn't know gets a single space as a name, not an error.
  const { firstName = '', lastName = '', preferredName } = findEmployee(eeid) ?? {};
  return `${preferredName ?? firstName} ${lastName}`;
};
export const personOf = (eeid: string, coid: string) => ({
  id: personaIdOf(eeid, coid),
  preferredName: nameOf(eeid),
});

const SHIFTS = [
  ['06:00', '14:30'],
  ['14:00', '22:30'],
  ['08:00', '16:30'],
  ['22:00', '06:00'],
] as const;
/**
 * brokenBy refers to these ids and holds the limits of 10 and 9 hours itself, so a new limit has
 * to be changed in both places.
 */
export const COMPLIANCE_RULES = [
  { id: 'rule-rest', errorType: 'ERROR', type: 'MINIMUM_REST', name: 'At least 10 hours of rest between two shifts' },
  { id: 'rule-long', errorType: 'WARNING', type: 'MAXIMUM_SHIFT', name: 'No shift longer than 9 hours' },
];

export const ownTeams = (eeid: string, coids: readonly string[]): readonly Team[] =>
  TEAMS.filter(({ members, coid }) => members.includes(eeid) && coids.includes(coid));

/** The schedules of all teams, week by week: planned when somebody first asks for them. */
export function scheduleBook({ clock }: World) {
  const weeks = new Map<string, Week>();
  let count = 0;
  const newId = (kind: string) => `${kind}-${++count}`;
  const zoneOf = ({ coid }: Team) => ZONES[coid] ?? 'America/Los_Angeles';
  const now = (): Instant => clock.now().toISOString() as Instant;
  // The day depends on the team's zone, so around midnight two teams can be on different days.
  const today = (team: Team) => dayAt(now(), zoneOf(team));
  /** The Montréal office begins its weeks on Sunday. */
  const firstDayOf = ({ coid }: Team) => (coid === 'C2' ? 7 : 1);
  // Goes back 0 to 6 days; adding 7 keeps the remainder from turning negative. A Wednesday (3)
  // gives (3 - 1 + 7) % 7 = 2 days back to Monday, and in Montréal (3 - 7 + 7) % 7 = 3 days back
  // to Sunday.
  const weekStart = (team: Team, day: CalendarDay) => addDays(day, -((weekdayOf(day) - firstDayOf(team) + 7) % 7));

  function toMoments(team: Team, date: CalendarDay, [start, end]: readonly [string, string]) {
    // Clock times compare as text because their hours have two digits. A shift from 22:00 to 06:00
    // ends on the next day; 08:00 to 16:30 stays on one.
    const last = end < start ? addDays(date, 1) : date;
    return {
      startTime: instantAt(date, start as ClockTime, zoneOf(team)),
      endTime: instantAt(last, end as ClockTime, zoneOf(team)),
    };
  }
  const booked = (at: number) => {
    const chosen = (code: string) => {
      const list = CHOICES[code] ?? [];
      // Hands out at most the first five choices in turn: place 6 gets 6 % 5 = 1, the second of
      // them. With no choices, laborMetric stands alone.
      return { ...list[at % Math.min(list.length, 5)], laborMetric: { id: `lm-${code}` } };
    };
    return { LOCATION: chosen('LOCATION'), JOB: chosen('JOB') };
  };

  function plan(team: Team, startDate: CalendarDay): Shift[] {
    // Whole weeks from a fixed Monday, so a week's pattern is the same whenever it is planned.
    // Rounding serves the weeks that begin on Sunday: 6 days give 6 / 7, which becomes 1.
    const turn = Math.abs(Math.round(daysBetween('2024-01-01' as CalendarDay, startDate) / 7));
    const isSecond = team.id === 'st-12';
    const shiftAt = (at: number, day: number): Shift | null => {
      const eeid = team.members[at] ?? null;
      const date = addDays(startDate, day);
      // Runs from 1 on Monday to 7 on Sunday. Outside st-12 the remainder by 5 below frees one day
      // from Monday to Friday for each member and shifts it from week to week: place 0 with turn 1
      // is off on day 4, since (0 + 4 + 1) % 5 = 0, which is Friday in a week that begins on
      // Monday.
      const weekday = weekdayOf(date);
      // who works in two teams goes to the second one on Saturdays
      const works = isSecond
        ? at === 0
          ? weekday === 6
          : weekday < 6
        : weekday < 6 && (at + day + turn) % 5 !== 0 && (eeid !== '100501' || weekday < 3);
      // A place past the end of members has no eeid; such open shifts skip the working-day test.
      if (eeid === ON_LEAVE || (eeid !== null && !works)) return null;
      // These 10.5 hours break rule-long; the entries of SHIFTS last 8 or 8.5 hours and stay below
      // its limit.
      const isLong = eeid === '100502' && weekday === 4;
      // Neighbours in the list get neighbouring shifts, and from one week to the next everybody
      // moves on by one. Montréal stays on 08:00 to 16:30.
      const times = isLong ? (['08:00', '18:30'] as const) : SHIFTS[team.coid === 'C2' ? 2 : (at + turn) % 4]!;
      return {
        id: newId('shift'),
        teamId: team.id,
        date,
        eeid,
        ...toMoments(team, date, times),
        inCharge: eeid === SCHEDULE_MANAGER,
        note: weekday === 3 && at < 2 ? 'Stock count at the end of the shift' : null,
        lmMap: booked(at),
      };
    };
    const days = [0, 1, 2, 3, 4, 5, 6];
    const taken = days.flatMap((day) => team.members.flatMap((_, at) => shiftAt(at, day) ?? []));
    // The place just past the members makes open shifts, here on the third and fifth day, which
    // are Wednesday and Friday at C1.
    const open = team.coid === 'C1' ? [2, 4].flatMap((day) => shiftAt(team.members.length, day) ?? []) : [];
    return [...taken, ...open];
  }

  const keyOf = (team: Team, startDate: CalendarDay) => `${team.id}|${startDate}`;
  function addWeek(team: Team, startDate: CalendarDay, status: ScheduleStatus, shifts: Shift[]): Week {
    const id = `sched-${team.id}-${startDate}`;
    const week: Week = { id, team, startDate, status, shifts, notes: new Map(), acknowledged: new Set() };
    weeks.set(keyOf(team, startDate), week);
    return week;
  }
  /** Null where nothing has been planned. */
  function weekOf(team: Team, day: CalendarDay): Week | null {
    const startDate = weekStart(team, day);
    // Held weeks come first, so edits are kept, and a week that was added beyond the planned span
    // is found as well.
    const known = weeks.get(keyOf(team, startDate));
    if (known) return known;
    const ahead = daysBetween(weekStart(team, today(team)), startDate) / 7;
    // For st-11, with one posted and one draft, weeks 0 and 1 become POSTED, week 2 DRAFT, and
    // week 3 is null; backwards the span ends after 52 weeks. The status is set when a week is
    // first planned and doesn't follow the clock afterwards.
    if (ahead > team.posted + team.drafts || ahead < -52) return null;
    const week = addWeek(team, startDate, ahead > team.posted ? 'DRAFT' : 'POSTED', plan(team, startDate));
    // what is over has been seen, but for those who never say so
    if (ahead < 0) for (const eeid of team.members) if (eeid !== '100505') week.acknowledged.add(eeid);
    if (ahead === 0) week.acknowledged.add('100501').add(SCHEDULE_MANAGER);
    return week;
  }

  /** Of all teams of the company. */
  const shiftsOn = (coid: string, eeid: string, date: CalendarDay): readonly Shift[] =>
    TEAMS.filter((team) => team.coid === coid).flatMap(
      (team) => weekOf(team, date)?.shifts.filter((shift) => shift.eeid === eeid && shift.date === date) ?? [],
    );
  const findShift = (id: string | undefined): { week: Week; shift: Shift } => {
    // Searches the weeks held so far and plans nothing.
    for (const week of weeks.values()) {
      const shift = week.shifts.find((one) => one.id === id);
      if (shift) return { week, shift };
    }
    throw problem(404, 'No such shift');
  };

  /** The rules that a shift breaks. */
  function brokenBy(shift: Shift, coid: string): readonly string[] {
    const isLong = minutesBetween(shift.startTime, shift.endTime) > 9 * 60;
    // The day before can lie in another week or hold a shift of another team of the company;
    // drafts count too. An open shift has nobody who needs the rest.
    const before = shift.eeid ? shiftsOn(coid, shift.eeid, addDays(shift.date, -1)) : [];
    // A shift that ends at 22:30 before one that starts at 06:00 leaves 450 minutes and breaks the
    // rule; exactly 600 minutes doesn't.
    const isEarly = before.some(({ endTime }) => minutesBetween(endTime, shift.startTime) < 10 * 60);
    return [...(isEarly ? ['rule-rest'] : []), ...(isLong ? ['rule-long'] : [])];
  }
  const toPart = (shift: Shift, dayId: string, coid: string) => {
    const { id, startTime, endTime, inCharge, note, lmMap, teamId } = shift;
    return {
      id,
      startTime,
      endTime,
      inCharge,
      lmMap,
      ...(note === null ? {} : { note }),
      scheduleTeam: { id: teamId },
      lastPersonaScheduleDay: { id: shift.eeid ? `${dayId}|${personaIdOf(shift.eeid, coid)}` : null },
      complianceViolations: brokenBy(shift, coid).map((rule) => ({ id: `${id}|${rule}` })),
    };
  };

  // A member's row shows their shifts in all teams of the company on that day, while totalMins and
  // the open row count this week's own shifts alone. Each day's id ends in its number from 1 to 7,
  // which the planning routes cut off again to find the day.
  function toSchedule(week: Week) {
    const { id, team, startDate, status } = week;
    const { coid, members } = team;
    const scheduleDays = [0, 1, 2, 3, 4, 5, 6].map((at) => {
      const date = addDays(startDate, at);
      const dayId = `${id}-${at + 1}`;
      const ofDay = week.shifts.filter((shift) => shift.date === date);
      const personaDay = (shifts: readonly Shift[], suffix: string) => ({
        id: `${dayId}|${suffix}`,
        parts: shifts.map((shift) => toPart(shift, dayId, coid)),
        complianceViolations: shifts.flatMap((shift) =>
          brokenBy(shift, coid).map((rule) => ({ id: `${shift.id}|${rule}`, complianceRule: { id: rule } })),
        ),
      });
      const open = ofDay.filter(({ eeid }) => eeid === null);
      const note = week.notes.get(date);
      return {
        id: dayId,
        date,
        totalMins: ofDay.reduce((sum, { startTime, endTime }) => sum + minutesBetween(startTime, endTime), 0),
        ...(note === undefined ? {} : { note }),
        status,
        schedule: { id },
        scheduleTeam: { id: team.id },
        personaSchedules: [
          ...members.map((eeid) => ({
            persona: { id: personaIdOf(eeid, coid), employee: { eeId: eeid, preferredName: nameOf(eeid) } },
            days: [personaDay(shiftsOn(coid, eeid, date), personaIdOf(eeid, coid))],
          })),
          ...(open.length > 0 ? [{ persona: null, days: [personaDay(open, 'open')] }] : []),
        ],
      };
    });
    // Members without a shift in this week have nothing to confirm and are left out.
    const scheduled = members.filter((eeid) => week.shifts.some((shift) => shift.eeid === eeid));
    return {
      ...summaryOf(week),
      status,
      scheduleDays,
      acknowledgements:
        status === 'POSTED'
          ? scheduled.map((eeid) => ({
              persona: { id: personaIdOf(eeid, coid) },
              status: week.acknowledged.has(eeid) ? 'ACKNOWLEDGED' : 'PENDING',
            }))
          : [],
    };
  }
  const summaryOf = ({ id, team, startDate }: Week) => ({
    id,
    scheduleTeam: { id: team.id },
    startDate,
    endDate: addDays(startDate, 6),
  });

  /** What teams are called and how they are shown. */
  const toTeam = (team: Team, eeid?: string) => ({
    id: team.id,
    name: team.name,
    coid: team.coid,
    ...(eeid ? { personaId: personaIdOf(eeid, team.coid) } : {}),
    acknowledgementEnabled: team.coid === 'C1',
    timezone: zoneOf(team),
    startDayOfTheWeek: firstDayOf(team),
    laborMetricDisplay: 'NAME',
  });

  /** The team that a request names, at the company that it names; only managers get further than their own. */
  function teamFor(request: SignedInRequest, id: string | null | undefined, { managed = false } = {}): Team {
    const coid = companyOf(request);
    const team = TEAMS.find((one) => one.id === id && one.coid === coid);
    // An unknown team and a team of another company get the same 404, before rights are looked at.
    if (!team) throw problem(404, 'No such schedule team at this company');
    const { eeid } = request.user;
    // The manager passes for any team of the company, member or not; managed shuts out everybody
    // else.
    if (eeid !== SCHEDULE_MANAGER && (managed || !team.members.includes(eeid))) {
      throw problem(403, 'Only for the team, and its manager');
    }
    return team;
  }
  const editable = (week: Week): Week => {
    // DRAFT and INREVISION pass, so a published week needs a change of status before it can be
    // edited.
    if (week.status === 'POSTED') throw problem(409, 'A published schedule can’t be changed');
    return week;
  };

  return {
    weeks,
    newId,
    now,
    today,
    weekStart,
    weekOf,
    addWeek,
    plan,
    shiftsOn,
    findShift,
    toPart,
    toSchedule,
    summaryOf,
    toTeam,
    teamFor,
    editable,
    laborMetricSettings: metrics
      .filter(({ code }) => CHOICES[code])
      .map((laborMetric) => ({ available: true, required: laborMetric.code === 'JOB', laborMetric })),
  };
}
export type ScheduleBook = ReturnType<typeof scheduleBook>;
