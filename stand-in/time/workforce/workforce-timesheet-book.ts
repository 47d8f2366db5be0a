/*
 * Keeps timesheets in memory and offers the operations that routes build on. Days are made when
 * first asked for and then kept, so readers and writers share the same mutable objects. A change
 * of punches passes through `change`, which refuses closed periods, and ends in the persona's
 * history. The status of a period is worked out from today's date until one is stored. Functions
 * that take a persona do not check access themselves, so callers need to get it from personaIn,
 * teamOf or ownPersona.
 */
import { addDays, parseDay } from '../../../src/app/core/dates/calendar-day';
import type { CalendarDay } from '../../../src/app/core/dates/time-kinds';
import { punchNameKey } from '../../../src/app/time/workforce/shared/domain/punches';
import { problem } from '../../frame/answer';
import { onGateway, type SignedInRequest } from '../../frame/area';
import type { World } from '../../frame/world';
import { findEmployee, reportsOf } from '../../workforce';
import {
  companyOf,
  ownPersona,
  type Persona,
  personaFor,
  personaOf,
  refusal,
  usesWorkforceTime,
} from './workforce-time';
import {
  type Day,
  type DayPunch,
  type Edit,
  type Period,
  TIME_CODES,
  ZONES,
  freshDay,
  issuesOf,
  linesOf,
  paidMinutes,
  periodAround,
  unpaidMinutes,
} from './workforce-timesheet-days';

export type TimesheetStatus = 'NOT_SUBMITTED' | 'SUBMITTED' | 'APPROVED' | 'REJECTED';
/**
 * Looked up with date.slice(5), so 2024-07-04 is found under 07-04 and the year plays no part.
 */
const HOLIDAYS: Readonly<Record<string, string>> = {
  '01-01': 'New Year’s Day',
  '07-04': 'Independence Day',
  '03-29': 'Good Friday',
  '12-25': 'Christmas Day',
};

/** A day of a request. */
export const dayOf = (text: string | null | undefined): CalendarDay => {
  // The shape is checked before parsing, so a missing value or a longer timestamp is refused with
  // 400 and never reaches the keys of the maps.
  const day = /^\d{4}-\d\d-\d\d$/.test(text ?? '') ? parseDay(text) : null;
  if (!day) throw problem(400, `${text} is no day`);
  return day;
};

/** All timesheets, and what may be done with them. It is written anew on every reset. */
export function timesheetBook({ clock }: World) {
  // Days are kept under persona id and date, statuses under persona id and the first day of the
  // period, history under the persona id alone. The maps of days and statuses are handed out as
  // they are, so whoever writes to them must build the same keys.
  const days = new Map<string, Day>();
  const statuses = new Map<string, TimesheetStatus>();
  const history = new Map<string, object[]>();
  let ids = 0;
  const newId = (kind: string): string => `${kind}-new-${++ids}`;
  const today = (): CalendarDay => clock.today() as CalendarDay;
  const zoneOf = ({ componentCompany }: Persona): string => ZONES[componentCompany.coId] ?? 'UTC';

  // Even reading stores the day. This way notes, edits and punches put on the returned object are
  // still there at the next call.
  const dayFor = (persona: Persona, date: CalendarDay): Day => {
    const key = `${persona.id}|${date}`;
    const day = days.get(key) ?? freshDay(persona, date, today(), !!HOLIDAYS[date.slice(5)]);
    days.set(key, day);
    return day;
  };
  // A stored status wins. Otherwise the date decides: if today is 2024-03-20, a period ending that
  // day or later is not submitted, one ending 2024-03-06 is still submitted because 14 days later
  // is today, and one ending 2024-03-05 is approved.
  const statusOf = (persona: Persona, { startDate, endDate }: Period): TimesheetStatus => {
    const known = statuses.get(`${persona.id}|${startDate}`);
    if (known) return known;
    if (endDate >= today()) return 'NOT_SUBMITTED';
    return addDays(endDate, 14) >= today() ? 'SUBMITTED' : 'APPROVED';
  };
  /** The persona of a path, which may say "myself". */
  const personaIn = (request: SignedInRequest, id = request.params['persona']): Persona =>
    id === 'myself' ? ownPersona(request) : personaFor(request, id);
  // Compares ids only. It holds because personaFor lets through nobody but the person and those
  // who lead them.
  const isManagerOf = ({ user }: SignedInRequest, { employee }: Persona): boolean => user.eeid !== employee.eeId;

  // Builds the day as the client gets it. The caller passes the status of the whole period,
  // because a day has none of its own.
  const toDay = (request: SignedInRequest, persona: Persona, date: CalendarDay, status: TimesheetStatus) => {
    const day = dayFor(persona, date);
    const isOpen = status === 'NOT_SUBMITTED' || status === 'REJECTED';
    const isManager = isManagerOf(request, persona);
    const isClocked = persona.componentCompany.coId === 'C1';
    const holiday = HOLIDAYS[date.slice(5)];
    // Permissions follow from three facts: an open period, a company with a time clock (C1) and a
    // manager looking. Punches can be edited only when all three hold, the schedule needs the
    // first and the last, and notes are possible even when the period is closed.
    return {
      date,
      timeZone: zoneOf(persona),
      status,
      type: isClocked ? 'TIME_CLOCK' : 'TIME_ENTRY',
      canEdit: isOpen,
      canEditPunches: isOpen && isClocked && isManager,
      canAddNotes: true,
      canChangeSchedule: isOpen && isManager,
      notes: day.notes,
      holidayDetails: holiday ? [{ description: holiday }] : [],
      parts: [
        {
          edits: day.edits,
          punches: day.punches.map((punch) => ({ ...punch, time: punch.timestampUser ?? punch.timestamp })),
          issues: issuesOf(day, today(), zoneOf(persona)),
          totalAttendance: paidMinutes(day),
          scheduleStartTime: day.shift?.startTime ?? null,
          scheduleEndTime: day.shift?.endTime ?? null,
        },
      ],
      details: linesOf(day),
    };
  };
  // Open periods offer the same actions to employee and manager. Once submitted, only the manager
  // can act, and after approval only take the approval back.
  const actionsOf = (status: TimesheetStatus, isManager: boolean): readonly string[] => {
    if (status === 'NOT_SUBMITTED' || status === 'REJECTED') return ['SUBMIT', 'COPY_FROM'];
    if (!isManager) return [];
    return status === 'SUBMITTED' ? ['APPROVE', 'REJECT'] : ['UNAPPROVE'];
  };
  // The next period is withheld once the shown one starts after today, so paging forward ends one
  // period after the current one. On 2024-03-20 a period starting 2024-03-18 has a next one; a
  // period starting 2024-03-25 has none.
  const around = ({ startDate, endDate }: Period) => ({
    startDate,
    endDate,
    previousEndDate: addDays(startDate, -1),
    nextStartDate: startDate > today() ? null : addDays(endDate, 1),
  });
  const minutesOf = (all: readonly Day[]) => ({
    paid: all.reduce((total, day) => total + paidMinutes(day), 0),
    unpaid: all.reduce((total, day) => total + unpaidMinutes(day), 0),
  });

  /** An open period's day, about to be changed. */
  const change = (request: SignedInRequest, persona: Persona, date: CalendarDay): Day => {
    // The status is checked before the day is touched, so a refused change leaves no trace.
    // Callers get the live day, with its version already raised, and alter it directly.
    const status = statusOf(persona, periodAround(date));
    if (status !== 'NOT_SUBMITTED' && status !== 'REJECTED') throw refusal(400, 'errors.timesheet.closed');
    const day = dayFor(persona, date);
    day.version++;
    return day;
  };
  /** Tomás had entered a training that he never went to; his manager took it out the next day. */
  const changesBefore = (persona: Persona): object[] => {
    // Only this one employee starts with a history; everybody else gets an empty list.
    if (persona.employee.eeId !== '100318') return [];
    const date = periodAround(today()).startDate;
    // Inside this function the name hides the outer `change`: here it only builds a history entry
    // and opens no day.
    const change = (type: string, by: string, on: CalendarDay, previous: number | null, current: number | null) => {
      const { firstName, lastName } = findEmployee(by) ?? {};
      const made = { createdTimestamp: `${on}T22:40:07.000Z`, createdBy: `${firstName} ${lastName}` };
      const changes = [{ fieldName: 'domain.time.duration', previous, current }];
      return {
        type,
        date,
        timeZone: zoneOf(persona),
        currentEdit: { timeCode: TIME_CODES[1], duration: 90, ...made },
        changes,
      };
    };
    // Newest first, as remember also keeps it: the removal from 90 minutes to nothing, dated a day
    // later, stands before the addition.
    return [change('DELETED', '100245', addDays(date, 1), 90, null), change('ADDED', '100318', date, null, 90)];
  };
  const historyOf = (persona: Persona): object[] => {
    // The prepared entries are stored at the first call, so their dates stay put even if the clock
    // later moves to another period.
    const known = history.get(persona.id) ?? changesBefore(persona);
    history.set(persona.id, known);
    return known;
  };
  // Author and time are spread in last, so they always come from the signed-in user and the clock,
  // whatever the entry carries. An entry may, however, bring its own date or time zone.
  const remember = (request: SignedInRequest, persona: Persona, date: CalendarDay, entry: object): void => {
    const by = findEmployee(request.user.eeid);
    const { currentEdit, ...rest } = entry as { currentEdit: object };
    const made = { createdTimestamp: clock.now().toISOString(), createdBy: `${by?.firstName} ${by?.lastName}` };
    const change = { date, timeZone: zoneOf(persona), ...rest, currentEdit: { ...currentEdit, ...made } };
    historyOf(persona).unshift(change);
  };
  // The order is fixed because changesBetween pairs old and new amounts by their index.
  const amountsOf = (edit: Partial<Edit>) =>
    [
      ['domain.shift.startTime', edit.startTime],
      ['domain.shift.endTime', edit.endTime],
      ['domain.time.duration', edit.duration],
      ['domain.timeCode.datatype.currency', edit.currency],
      ['domain.timeCode.datatype.numeric', edit.numeric],
    ] as const;
  // Lists only amounts that differ, counting null and undefined as the same. Going from a duration
  // of 60 to 90 gives one entry with previous 60 and current 90; two absent currencies give none.
  const changesBetween = (before: Partial<Edit>, now: Partial<Edit>) =>
    amountsOf(now).flatMap(([fieldName, current], index) => {
      const previous = amountsOf(before)[index]?.[1];
      return (current ?? null) === (previous ?? null) ? [] : [{ fieldName, previous, current }];
    });
  // Adds, updates or deletes, depending on whether the id is known and the body says `deleted`. It
  // calls change first, so a closed period stops it before any punch is touched.
  const savePunch = (request: SignedInRequest, persona: Persona, date: CalendarDay, punch: Partial<DayPunch>) => {
    const day = change(request, persona, date);
    const known = day.punches.find(({ id }) => id === punch.id);
    const isDeleted = !!(request.body as { deleted?: boolean } | null)?.deleted;
    // Takes the old punch out first, so that an update replaces it and a deletion merely skips the
    // push below. For a new punch nothing is removed.
    day.punches = day.punches.filter((one) => one !== known);
    // A known punch keeps its id, notes and original timestamp; a correction goes into
    // timestampUser, so the time first recorded is not lost.
    const saved: DayPunch = {
      id: known?.id ?? newId('punch'),
      type: punch.type ?? 'CHECK_IN',
      timestamp: known?.timestamp ?? punch.timestamp ?? '',
      timestampRounded: null,
      timestampUser: punch.timestampUser ?? null,
      timeZone: zoneOf(persona),
      lmMap: punch.lmMap ?? null,
      notes: known?.notes ?? [],
    };
    if (!isDeleted) day.punches.push(saved);
    // Comparing as text gives the order of time for timestamps written in one format and zone.
    day.punches.sort((a, b) => a.timestamp.localeCompare(b.timestamp));
    // The history takes the time as it was shown before, corrected if there was a correction, and
    // null as the current value of a deleted punch.
    remember(request, persona, date, {
      type: isDeleted ? 'DELETED' : known ? 'UPDATED' : 'ADDED',
      currentEdit: { punch: { type: saved.type }, timestamp: saved.timestampUser ?? saved.timestamp },
      changes: [
        {
          fieldName: punchNameKey(saved.type)?.replace('wfm.ta.', ''),
          previous: known?.timestampUser ?? known?.timestamp,
          current: isDeleted ? null : saved.timestampUser,
        },
      ],
    });
  };
  // The `find` callback picks what on the day gets the note, which lets one function serve several
  // kinds. It does not go through `change`, so a closed period can still be written about and the
  // day's version stays the same.
  const addNote = (
    request: SignedInRequest,
    persona: Persona,
    find: (day: Day) => { notes: unknown[] } | undefined,
  ) => {
    const { date, text } = request.body as { date: string; text: string };
    if (!text || text.length > 200) throw problem(400, 'A note has 1 to 200 characters');
    const noted = find(dayFor(persona, dayOf(date)));
    if (!noted) throw problem(404, 'Nothing there to write about');
    const { firstName = '', lastName = '' } = findEmployee(request.user.eeid) ?? {};
    noted.notes.push({ id: newId('note'), firstName, lastName, text });
  };
  // Makes one route per kind. personaIn runs before the note is added, so access is settled by
  // then.
  const noteRoutes = (
    kind: string,
    find: (day: Day, body: Readonly<Record<string, string>>) => { notes: unknown[] } | undefined,
  ) =>
    onGateway(`POST /api/v1/wfm/timesheet-messages/${kind}/notes/:persona`, (request) =>
      addNote(request, personaIn(request), (day) => find(day, request.body as Record<string, string>)),
    );

  /** Those who report to the user and keep time with this product. */
  const teamOf = (request: SignedInRequest): readonly Persona[] => {
    const coid = companyOf(request);
    // Filtered before mapping, because personaOf would throw 404 for a report without the product
    // or at another company and spoil the whole list.
    return reportsOf(request.user.eeid)
      .filter(({ eeid }) => usesWorkforceTime(eeid) && findEmployee(eeid, coid))
      .map(({ eeid }) => personaOf(eeid, coid));
  };
  const teamsOf = (request: SignedInRequest) =>
    teamOf(request).length === 0
      ? []
      : [
          { id: 'team-planning', name: 'Production planning', delegatedTeam: false, adminTeam: false },
          { id: 'team-inventory', name: 'Inventory', delegatedTeam: true, adminTeam: false },
        ];
  // Membership hangs on one employee id: that person is in the inventory team, everybody else in
  // planning.
  const isInTeam = ({ employee }: Persona, teamIds: readonly string[]): boolean =>
    teamIds.includes(employee.eeId === '100326' ? 'team-inventory' : 'team-planning');
  // Both parameters must be there, but only the ids, separated by commas, are used.
  const askedTeams = ({ query }: SignedInRequest): readonly string[] => {
    if (!query.get('teamUuids') || !query.get('isAdminTeam'))
      throw problem(400, 'teamUuids and isAdminTeam are missing');
    return query.get('teamUuids')?.split(',') ?? [];
  };
  const issueOwner = (request: SignedInRequest, id: string | undefined): { persona: Persona; day: Day } => {
    // Issues are worked out from the day and not stored, so the date is read out of the issue id
    // to know which day to examine. An id without a date is refused with 400 by dayOf.
    const date = dayOf(/\d{4}-\d\d-\d\d/.exec(id ?? '')?.[0]);
    // Looks at the user first and then at the team, so an issue of anybody else ends in 404. An
    // issue that has been resolved is no longer found either.
    const found = [ownPersona(request), ...teamOf(request)]
      .map((persona) => ({ persona, day: dayFor(persona, date) }))
      .find(({ persona, day }) => issuesOf(day, today(), zoneOf(persona)).some((issue) => issue.id === id));
    if (!found) throw problem(404, 'No such issue');
    return found;
  };
  return {
    days,
    statuses,
    historyOf,
    newId,
    today,
    zoneOf,
    dayFor,
    statusOf,
    personaIn,
    isManagerOf,
    toDay,
    actionsOf,
    around,
    minutesOf,
    change,
    remember,
    changesBetween,
    savePunch,
    noteRoutes,
    teamOf,
    teamsOf,
    isInTeam,
    askedTeams,
    issueOwner,
  };
}

/**
 * Derived from the returned object, so a function added there is known to the users of the book
 * without a second declaration.
 */
export type TimesheetBook = ReturnType<typeof timesheetBook>;
