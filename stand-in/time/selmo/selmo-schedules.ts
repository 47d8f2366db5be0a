import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { type Shape, wrongWith } from '../../frame/shape';
import { addToInbox } from '../../inbox/inbox-items';
import { ownAtSelmo, rowsOf, workOptions } from './selmo';
import { SELMO_MANAGER, type SelmoPerson, TEAMS, everybodyAtSelmo, selmoManager, selmoStaff } from './selmo-people';
import { type Shift, ShiftBook } from './selmo-shifts';

const DAY = 86_400_000;
const refuse = (text: string) => ({ messages: [{ error: true, text }] });
const accepted = { messages: [] };
const WALL_TIME = (value: unknown) => /^\d{4}-\d\d-\d\dT\d\d:\d\d:00$/.test(String(value));
const toMillis = (wallTime: string): number => Date.parse(`${wallTime}.000Z`);
const toDate = (millis: number): string => new Date(millis).toISOString().slice(0, 10);

const namesOf = ({ id: empId, name: empName, fullname: fullName }: SelmoPerson) => ({ empId, empName, fullName });
const findPerson = (name: string | null): SelmoPerson => {
  const person = everybodyAtSelmo.find((one) => one.name === name);
  if (!person) throw problem(404, 'Nobody has this name');
  return person;
};

function dayIn(query: URLSearchParams, name: string): string {
  const day = /^(\d{4}-\d\d-\d\d)T\d\d:00:00$/.exec(query.get(name) ?? '')?.[1];
  if (!day) throw problem(400, `${name} must be a day and an hour`);
  return day;
}
function workDateIn(query: URLSearchParams, name: string): string {
  const [, year, month, day] = /^(\d{4})(\d\d)(\d\d) 000000$/.exec(query.get(name) ?? '') ?? [];
  if (!year) throw problem(400, `${name} must be a day`);
  return `${year}-${month}-${day}`;
}

interface Swap {
  readonly busObjId: number;
  busObjStatusId: number;
  readonly type: 1 | 2;
  readonly requester: SelmoPerson;
  readonly substitute: SelmoPerson;
  readonly myShift: Shift;
  readonly otherShift: Shift | null;
  readonly comments: string;
}
interface SentShift {
  readonly startTime: string;
  readonly endTime: string;
}
const SENT_SHIFT: Shape = { startTime: WALL_TIME, endTime: WALL_TIME };
const isSentShift = (value: unknown): boolean => wrongWith(value, SENT_SHIFT) === undefined;

/** Schedules of the in-house time product "Selmo": what is claimed, and swaps that are approved, change them. */
export const selmoSchedules: Area = {
  flags: ({ eeid }) => ({ SELMO_TEAM_SCHEDULE_VIEW: eeid === SELMO_MANAGER }),
  routes: (world) => {
    const { clock } = world;
    const book = new ShiftBook(world);
    const daysOf = ({ query }: SignedInRequest): string[] => {
      const [first, last] = [dayIn(query, 'from'), dayIn(query, 'to')].map(Date.parse) as [number, number];
      return Array.from({ length: (last - first) / DAY + 1 }, (_, at) => toDate(first + at * DAY));
    };
    const onDay = (people: readonly SelmoPerson[], { query }: SignedInRequest) => {
      const day = dayIn(query, 'date');
      const { entities } = rowsOf(people, query);
      return { entities: entities.map((person) => ({ ...namesOf(person), schedules: book.shiftsOf(person, day) })) };
    };
    const post = (path: string, shape: Shape, take: (body: never) => object) =>
      onGateway(`POST /api/v1/selmo/shift-swap/${path}`, (request) => {
        ownAtSelmo(request);
        const wrong = wrongWith(request.body, shape);
        if (wrong) throw problem(400, 'Not a change of a schedule', { detail: wrong });
        return take(request.body as never);
      });

    /** The first shift that somebody has from that day on. */
    const nextShift = (person: SelmoPerson, day: string): Shift => {
      const shift = book.shiftsOf(person, day).find(({ absent }) => !absent);
      return shift ?? nextShift(person, toDate(Date.parse(day) + DAY));
    };
    let swaps: readonly Swap[] | undefined;
    /** Two of the staff have asked; made late, since schedules hang on what other areas know. */
    const allSwaps = (): readonly Swap[] => {
      const [first, second, third] = selmoStaff.filter(({ eeid, status }) => !eeid && status === 'present');
      const soon = toDate(Date.parse(clock.today()) + 2 * DAY);
      const request = (busObjId: number, requester: SelmoPerson, substitute: SelmoPerson, isSwap: boolean): Swap => ({
        busObjId,
        busObjStatusId: 0,
        type: isSwap ? 2 : 1,
        requester,
        substitute,
        myShift: nextShift(requester, soon),
        otherShift: isSwap ? nextShift(substitute, toDate(Date.parse(soon) + DAY)) : null,
        comments: isSwap ? 'My daughter has a concert that evening.' : '',
      });
      return (swaps ??= [request(801, first!, second!, true), request(802, third!, first!, false)]);
    };
    const findSwap = (id: number): Swap => {
      const swap = allSwaps().find(({ busObjId }) => busObjId === id);
      if (!swap) throw problem(404, 'No such request');
      return swap;
    };
    addToInbox(world, 'selmo-swaps', (eeid) =>
      eeid !== SELMO_MANAGER
        ? []
        : allSwaps()
            .filter(({ requester }) => requester !== selmoManager)
            .map(({ busObjId: id, busObjStatusId, requester, type }) => ({
              id: `selmo-swap-${id}`,
              source: 'selmo.shift-swap-approve',
              status: busObjStatusId === 0 ? 'Todo' : 'Done',
              modified: `${clock.today()}T06:00:00.000Z`,
              eeid: requester.eeid && `${requester.eeid}|${requester.coid}`,
              employeeName: requester.fullname.split(', ').reverse().join(' '),
              description: type === 2 ? 'Shift swap' : 'Shift to give away',
              payload: { id },
            })),
    );

    const toSwapShift = ({ workDate: affectedDate, startTime, endTime }: Shift) => ({
      affectedDate,
      startTime,
      endTime,
    });
    const isSame = (shift: Shift, { startTime, endTime }: SentShift): boolean =>
      shift.startTime! <= toMillis(startTime) && toMillis(endTime) <= shift.endTime!;

    return [
      onGateway('GET /api/v1/selmo/schedule/employee-schedule', (request) => {
        ownAtSelmo(request);
        const person = findPerson(request.query.get('empName'));
        return [{ ...namesOf(person), schedules: daysOf(request).flatMap((day) => book.shiftsOf(person, day)) }];
      }),
      onGateway('GET /api/v1/selmo/shift-swap/employee-schedule-version', (request) => {
        if (request.query.get('empName') !== ownAtSelmo(request).name) throw problem(403, 'Only for oneself');
        const days = daysOf(request);
        return {
          schedules: days.flatMap((day) => book.shiftsOf(selmoManager, day)),
          billboardShifts: days.flatMap((day) => book.openShiftsOn(day)),
          holidays: days.flatMap((day) => {
            const name = book.holidayOn(day);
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
        const works = (person: SelmoPerson, text: string, name: string) =>
          !query.get(name) || book.shiftsOf(person, day).some((shift) => shift[text] === query.get(name));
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

      post(
        'open-shift-claims',
        { ids: 'list', bbType: 'string' },
        ({ ids, bbType }: { readonly ids: readonly number[]; readonly bbType: string }) => {
          const day = toDate(Math.floor((ids[0] ?? 0) / 10) * DAY);
          const open = book.openShiftsOn(day).find(({ shiftIds }) => shiftIds.join() === ids.join());
          if (!open || open.bbShiftType !== bbType) return refuse('Somebody else was faster: this shift is taken.');
          const isBusy = book
            .shiftsOf(selmoManager, day)
            .some(({ startTime, endTime }) => startTime! < open.endTime && open.startTime < endTime!);
          if (isBusy) return refuse('You work at that time already.');
          book.take(open);
          return accepted;
        },
      ),
      post(
        'requests',
        {
          type: (type) => type === 2,
          substitute: 'object',
          myShift: isSentShift,
          otherShift: isSentShift,
          comments: (text) => typeof text === 'string' && text.length <= 100,
          clientDate: WALL_TIME,
        },
        (body: {
          readonly substitute: { readonly name: string };
          readonly myShift: SentShift;
          readonly otherShift: SentShift;
          readonly comments: string;
        }) => {
          const substitute = findPerson(body.substitute.name);
          const find = (person: SelmoPerson, sent: SentShift) =>
            book.shiftsOf(person, sent.startTime.slice(0, 10)).find((shift) => isSame(shift, sent));
          const [myShift, otherShift] = [find(selmoManager, body.myShift), find(substitute, body.otherShift)];
          if (!myShift || !otherShift) return refuse('One of the shifts has changed meanwhile.');
          const isTwice = allSwaps().some(
            (swap) =>
              swap.requester === selmoManager && swap.myShift.startTime === myShift.startTime && !swap.busObjStatusId,
          );
          if (isTwice) return refuse('You have asked to swap this shift before.');
          const busObjId = 800 + allSwaps().length + 1;
          const people = { requester: selmoManager, substitute };
          const { comments } = body;
          swaps = [...allSwaps(), { busObjId, busObjStatusId: 0, type: 2, ...people, myShift, otherShift, comments }];
          return accepted;
        },
      ),

      onGateway('GET /api/v1/selmo/shift-swap/requests/:id', (request) => {
        ownAtSelmo(request);
        const { requester, substitute, myShift, otherShift, ...swap } = findSwap(Number(request.params['id']));
        return {
          ...swap,
          requester: { name: requester.name, fullname: requester.fullname },
          substitute: { id: substitute.id, name: substitute.name, fullname: substitute.fullname },
          myShift: toSwapShift(myShift),
          otherShift: otherShift && toSwapShift(otherShift),
          violations: [
            { violationType: 'APPROVED', violationMessage: 'Both have the skills for the other’s job.' },
            ...(otherShift
              ? [{ violationType: 'WARNING', violationMessage: 'Less than eleven hours between two shifts.' }]
              : []),
          ],
          workflowNode: {
            nodeId: 17,
            // who has decided has nothing left to choose
            branches: swap.busObjStatusId
              ? []
              : [
                  ['DENY', 'Deny'],
                  ['APPROVE', 'Approve'],
                ],
          },
        };
      }),
      post(
        'decisions',
        {
          busobjId: 'number',
          nodeId: 'number',
          branch: (branch) => branch === 'DENY' || branch === 'APPROVE',
          comments: (text) => text === null || typeof text === 'string',
          dateAffected: WALL_TIME,
          startTime: WALL_TIME,
          'substituteDateAffected?': WALL_TIME,
          'substituteStartTime?': WALL_TIME,
        },
        ({ busobjId, branch }: { readonly busobjId: number; readonly branch: string }) => {
          const swap = findSwap(busobjId);
          if (swap.busObjStatusId !== 0) return refuse('This request was decided before.');
          swap.busObjStatusId = branch === 'APPROVE' ? 99 : -99;
          if (branch === 'APPROVE') {
            const move = (shift: Shift, from: SelmoPerson, to: SelmoPerson) => {
              const day = toDate(shift.workDate);
              const isOther = ({ startTime }: Shift) => startTime !== shift.startTime;
              book.setShifts(from, day, book.shiftsOf(from, day).filter(isOther));
              book.setShifts(to, day, [...book.shiftsOf(to, day), shift]);
            };
            move(swap.myShift, swap.requester, swap.substitute);
            if (swap.otherShift) move(swap.otherShift, swap.substitute, swap.requester);
          }
          return accepted;
        },
      ),
    ];
  },
};
