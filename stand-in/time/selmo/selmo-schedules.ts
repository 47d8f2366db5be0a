/*
 * Answers questions about schedules and lets the manager claim open shifts. One ShiftBook holds
 * the shifts for all routes of a world, including the swap routes, so a change made by one is
 * there for the others to read. Routes about people call ownAtSelmo first, then read the days from
 * the query and ask the book for each person and day. Two date formats are in use, each with its
 * own strict reader.
 */
import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { ownAtSelmo, rowsOf, workOptions } from './selmo';
import { SELMO_MANAGER, selmoManager, type SelmoPerson, selmoStaff, TEAMS } from './selmo-people';
import { accepted, DAY, findPerson, namesOf, postShiftSwap, refuse, toDate, WALL_TIME } from './selmo-schedule-answers';
import { shiftSwapRoutes } from './selmo-shift-swaps';
import { ShiftBook } from './selmo-shifts';

/**
 * Takes "2024-03-18T09:00:00" and gives "2024-03-18". Any two digits pass as the hour, which is
 * then dropped; minutes and seconds have to be zero.
 */
function dayIn(query: URLSearchParams, name: string): string {
  const day = /^(\d{4}-\d\d-\d\d)T\d\d:00:00$/.exec(query.get(name) ?? '')?.[1];
  if (!day) throw problem(400, `${name} must be a day and an hour`);
  return day;
}
/**
 * The other format: "20240318 000000" becomes "2024-03-18". A missing parameter fails the pattern
 * and is refused like a malformed one.
 */
function workDateIn(query: URLSearchParams, name: string): string {
  const [, year, month, day] = /^(\d{4})(\d\d)(\d\d) 000000$/.exec(query.get(name) ?? '') ?? [];
  if (!year) throw problem(400, `${name} must be a day`);
  return `${year}-${month}-${day}`;
}

/** Schedules of the in-house time product "Selmo": what is claimed, and swaps that are approved, change them. */
export const selmoSchedules: Area = {
  flags: ({ eeid }) => ({ SELMO_TEAM_SCHEDULE_VIEW: eeid === SELMO_MANAGER }),
  routes: (world) => {
    const book = new ShiftBook(world);
    const daysOf = ({ query }: SignedInRequest): string[] => {
      const [first, last] = [dayIn(query, 'from'), dayIn(query, 'to')].map(Date.parse) as [number, number];
      // Both ends count, so the 18th to the 20th gives three days. An end before the start gives
      // an empty list.
      return Array.from({ length: (last - first) / DAY + 1 }, (_, at) => toDate(first + at * DAY));
    };
    const onDay = (people: readonly SelmoPerson[], { query }: SignedInRequest) => {
      const day = dayIn(query, 'date');
      // The rows are picked first, so the book is asked only about people who are in the answer.
      const { entities } = rowsOf(people, query);
      return { entities: entities.map((person) => ({ ...namesOf(person), schedules: book.shiftsOf(person, day) })) };
    };
    return [
      onGateway('GET /api/v1/selmo/schedule/employee-schedule', (request) => {
        ownAtSelmo(request);
        const person = findPerson(request.query.get('empName'));
        return [{ ...namesOf(person), schedules: daysOf(request).flatMap((day) => book.shiftsOf(person, day)) }];
      }),
      onGateway('GET /api/v1/selmo/shift-swap/employee-schedule-version', (request) => {
        // The shifts below are those of selmoManager, so a question under any name but the user's
        // own is refused before the days are read.
        if (request.query.get('empName') !== ownAtSelmo(request).name) throw problem(403, 'Only for oneself');
        const days = daysOf(request);
        return {
          schedules: days.flatMap((day) => book.shiftsOf(selmoManager, day)),
          billboardShifts: days.flatMap((day) => book.openShiftsOn(day)),
          holidays: days.flatMap((day) => {
            const name = book.holidayOn(day);
            // The empty list makes flatMap leave out a day without a holiday.
            return name ? [{ workDate: Date.parse(day), name }] : [];
          }),
        };
      }),
      onGateway('GET /api/v1/selmo/schedule/team-schedule', (request) => {
        ownAtSelmo(request);
        return onDay(selmoStaff, request);
      }),
      onGateway('GET /api/v1/selmo/schedule-team/team-schedule', (request) => {
        ownAtSelmo(request);
        const team = TEAMS.find(({ name }) => name === request.query.get('teamName'));
        if (!team) throw problem(403, 'Not a team of this manager');
        return onDay(
          selmoStaff.filter(({ homeTeam }) => homeTeam === team.locName),
          request,
        );
      }),
      onGateway('GET /api/v1/selmo/schedule-team/managed-teams', (request) => {
        ownAtSelmo(request);
        // Called for its check alone: the date has to be well formed but doesn't change which
        // teams are found.
        workDateIn(request.query, 'date');
        const term = (request.query.get('searchTerm') ?? '').toLowerCase();
        const found = TEAMS.filter(({ locName }) => locName.toLowerCase().includes(term));
        return rowsOf(found, request.query);
      }),
      onGateway('GET /api/v1/selmo/schedule/calendar-subscription', (request) => ({
        url: `https://calendar.northlake.example/selmo/${ownAtSelmo(request).name.toLowerCase()}.ics`,
      })),

      onGateway('GET /api/v1/selmo/shift-swap/lookups/:kind', (request) => {
        ownAtSelmo(request);
        workDateIn(request.query, 'workDate');
        const lists = {
          team: TEAMS,
          department: workOptions['departments']!,
          project: workOptions['projects']!,
          docket: workOptions['dockets']!,
        };
        const all = lists[request.params['kind'] as keyof typeof lists];
        if (!all) throw problem(404, 'No such list');
        // Despite the plural it is searched as one piece of text, not word by word; without it,
        // the whole list is given.
        const words = (request.query.get('searchTokens') ?? '').toLowerCase();
        return {
          entities: all
            .filter(({ locName }) => locName.toLowerCase().includes(words))
            .map(({ name, locName }) => ({ locName, locDesc: name })),
        };
      }),
      onGateway('GET /api/v1/selmo/shift-swap/substitutes', (request) => {
        ownAtSelmo(request);
        const { query } = request;
        const day = workDateIn(query, 'workDate');
        if (!WALL_TIME(query.get('startTime')) || !WALL_TIME(query.get('endTime')))
          throw problem(400, 'startTime and endTime belong to the question');
        // A filter that isn't in the query lets everybody through. Otherwise one shift of that day
        // has to match; text is the field of the shift and name the query parameter.
        const works = (person: SelmoPerson, text: string, name: string) =>
          !query.get(name) || book.shiftsOf(person, day).some((shift) => shift[text] === query.get(name));
        // All conditions have to hold. The two flags count only as "t", and with jobQualified an
        // id divisible by 4 drops out: 1004 goes, 1005 stays. Together with a department or
        // project, notScheduled finds nobody, since one wants no shift and the other a matching
        // one. Any docket empties the result.
        const found = selmoStaff.filter(
          (person) =>
            (query.get('notScheduled') !== 't' || book.shiftsOf(person, day).length === 0) &&
            (query.get('jobQualified') !== 't' || Number(person.id) % 4 !== 0) &&
            (!query.get('team') || person.homeTeam === query.get('team')) &&
            works(person, 'department', 'department') &&
            works(person, 'project', 'project') &&
            !query.get('docket'),
        );
        return { entities: rowsOf(found, query).entities.map(namesOf) };
      }),

      postShiftSwap(
        'open-shift-claims',
        { ids: 'list', bbType: 'string' },
        ({ ids, bbType }: { readonly ids: readonly number[]; readonly bbType: string }) => {
          // The day is part of the id: without its last digit it is the number of days since 1970,
          // so 198003 gives 19800, which is 2024-03-18.
          const day = toDate(Math.floor((ids[0] ?? 0) / 10) * DAY);
          // The joined ids have to be equal, so a claim names all ids of the open shift in the
          // same order.
          const open = book.openShiftsOn(day).find(({ shiftIds }) => shiftIds.join() === ids.join());
          if (!open || open.bbShiftType !== bbType) return refuse('Somebody else was faster: this shift is taken.');
          // Shifts that only touch don't clash: one that ends at 16:00 leaves room for another
          // that starts at 16:00. Only shifts listed under the same day are compared.
          const isBusy = book
            .shiftsOf(selmoManager, day)
            .some(({ startTime, endTime }) => startTime! < open.endTime && open.startTime < endTime!);
          if (isBusy) return refuse('You work at that time already.');
          // Comes after both refusals, so a refused claim leaves the book as it was.
          book.take(open);
          return accepted;
        },
      ),
      ...shiftSwapRoutes(world, book),
    ];
  },
};
