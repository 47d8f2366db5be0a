/*
 * Requests to swap a shift or give one away are kept here together with the manager's decisions on
 * them. One list of requests, made when first needed, serves the inbox and all the routes: a new
 * request is appended to it, and a decision changes the status of its entry in place. An approval
 * also rewrites the days of both people in the ShiftBook that is passed in, so other users of that
 * book see the moved shifts. Shifts are looked up when the request is made and kept with it, and a
 * request can be decided once.
 */
import { problem } from '../../frame/answer';
import { onGateway, type Route } from '../../frame/area';
import { type Shape, wrongWith } from '../../frame/shape';
import type { World } from '../../frame/world';
import { addToInbox } from '../../inbox/inbox-items';
import { ownAtSelmo } from './selmo';
import { SELMO_MANAGER, selmoManager, type SelmoPerson, selmoStaff } from './selmo-people';
import {
  accepted,
  DAY,
  findPerson,
  postShiftSwap,
  refuse,
  toDate,
  toMillis,
  WALL_TIME,
} from './selmo-schedule-answers';
import { type Shift, type ShiftBook } from './selmo-shifts';

/**
 * busObjStatusId is 0 while the request is open, 99 once approved and -99 once denied. Type 2 is a
 * swap and has an otherShift; type 1 gives a shift away, so its otherShift is null.
 */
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

/** Shifts that people want to swap or give away: asked for here, decided by the manager. */
export function shiftSwapRoutes(world: World, book: ShiftBook): readonly Route[] {
  const { clock } = world;

  /** The first shift that somebody has from that day on. */
  const nextShift = (person: SelmoPerson, day: string): Shift => {
    // Days without a shift and days of absence are passed over, one day per call. The search has
    // no end of its own, so it needs a person who works again at some time.
    const shift = book.shiftsOf(person, day).find(({ absent }) => !absent);
    return shift ?? nextShift(person, toDate(Date.parse(day) + DAY));
  };
  // Undefined means that nobody has asked for the list yet.
  let swaps: readonly Swap[] | undefined;
  /** Two of the staff have asked; made late, since schedules hang on what other areas know. */
  const allSwaps = (): readonly Swap[] => {
    // At least three present people without an eeid are needed here, since the requests below take
    // the first three for granted.
    const [first, second, third] = selmoStaff.filter(({ eeid, status }) => !eeid && status === 'present');
    const soon = toDate(Date.parse(clock.today()) + 2 * DAY);
    // The substitute's shift is sought from one day after the requester's, so from three days
    // after today when the requester's is sought from two days after it.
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
    // The right side runs just once, while swaps is undefined. Later calls give back the stored
    // list, with the decisions and new requests in it; building it anew would lose them.
    return (swaps ??= [request(801, first!, second!, true), request(802, third!, first!, false)]);
  };
  // An id that isn't a number becomes NaN, which equals no busObjId, so it ends in the same 404 as
  // an unknown one.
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
  // The sent times need only lie within the booked shift: 09:00 to 12:00 matches one from 08:00 to
  // 16:00. A whole day of absence has null for both times; null compares as 0, so the test of the
  // end fails.
  const isSame = (shift: Shift, { startTime, endTime }: SentShift): boolean =>
    shift.startTime! <= toMillis(startTime) && toMillis(endTime) <= shift.endTime!;

  return [
    postShiftSwap(
      'requests',
      {
        // Only swaps can be asked for here; a request of type 1 doesn't pass.
        type: (type) => type === 2,
        substitute: 'object',
        myShift: isSentShift,
        otherShift: isSentShift,
        // A text of 100 characters still passes, one of 101 doesn't. An empty one is fine, a
        // missing one isn't.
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
        // The first ten characters of the start are the day, so a shift is looked for on the day
        // on which it begins.
        const find = (person: SelmoPerson, sent: SentShift) =>
          book.shiftsOf(person, sent.startTime.slice(0, 10)).find((shift) => isSame(shift, sent));
        // The requester is selmoManager whatever the body says; the body names just the
        // substitute.
        const [myShift, otherShift] = [find(selmoManager, body.myShift), find(substitute, body.otherShift)];
        // The app may show an older state of the book, so both shifts have to be found in it now.
        if (!myShift || !otherShift) return refuse('One of the shifts has changed meanwhile.');
        // Only open requests stand in the way: after a decision the same shift can be asked for
        // again.
        const isTwice = allSwaps().some(
          (swap) =>
            swap.requester === selmoManager && swap.myShift.startTime === myShift.startTime && !swap.busObjStatusId,
        );
        if (isTwice) return refuse('You have asked to swap this shift before.');
        // The list starts with 801 and 802 and doesn't shrink, so the next request gets 800 + 2 +
        // 1 = 803 and no number comes twice.
        const busObjId = 800 + allSwaps().length + 1;
        const people = { requester: selmoManager, substitute };
        const { comments } = body;
        swaps = [...allSwaps(), { busObjId, busObjStatusId: 0, type: 2, ...people, myShift, otherShift, comments }];
        return accepted;
      },
    ),

    onGateway('GET /api/v1/selmo/shift-swap/requests/:id', (request) => {
      ownAtSelmo(request);
      // What remains in swap is busObjId, busObjStatusId, type and comments. People and shifts are
      // taken out because they are sent in a shorter form.
      const { requester, substitute, myShift, otherShift, ...swap } = findSwap(Number(request.params['id']));
      // The violations are fixed texts and no hours are counted for them: the warning goes with
      // each request that has an otherShift.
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
    postShiftSwap(
      'decisions',
      {
        busobjId: 'number',
        nodeId: 'number',
        branch: (branch) => branch === 'DENY' || branch === 'APPROVE',
        // Unlike in a request, null is allowed here. Of the whole body just busobjId and branch
        // are used; the other fields are only checked.
        comments: (text) => text === null || typeof text === 'string',
        dateAffected: WALL_TIME,
        startTime: WALL_TIME,
        'substituteDateAffected?': WALL_TIME,
        'substituteStartTime?': WALL_TIME,
      },
      ({ busobjId, branch }: { readonly busobjId: number; readonly branch: string }) => {
        const swap = findSwap(busobjId);
        // Without this a second approval would move the shifts once more.
        if (swap.busObjStatusId !== 0) return refuse('This request was decided before.');
        swap.busObjStatusId = branch === 'APPROVE' ? 99 : -99;
        if (branch === 'APPROVE') {
          // Takes the shift out of one person's day and adds it at the end of the other's, with
          // its job and details as they were.
          const move = (shift: Shift, from: SelmoPerson, to: SelmoPerson) => {
            const day = toDate(shift.workDate);
            // Shifts are told apart by their start and not by identity, because the book builds
            // new objects on each call for a day that hasn't been changed.
            const isOther = ({ startTime }: Shift) => startTime !== shift.startTime;
            book.setShifts(from, day, book.shiftsOf(from, day).filter(isOther));
            book.setShifts(to, day, [...book.shiftsOf(to, day), shift]);
          };
          // Each move reads the book afresh, so the second one builds on what the first has
          // stored.
          move(swap.myShift, swap.requester, swap.substitute);
          if (swap.otherShift) move(swap.otherShift, swap.substitute, swap.requester);
        }
        return accepted;
      },
    ),
  ];
}
