/*
 * Keeps the requests employees make about their shifts and takes them through their decisions.
 * submit files a request with its first approval; decide settles that approval and either opens
 * the next one or ends the request, and the shifts get their new holders with the manager's
 * approval. Requests and approvals sit in two arrays shared by the routes, joined by the request's
 * id. A pending request has one pending approval at a time.
 */
import { addDays } from '../../../src/app/core/dates/calendar-day';
import type { Instant } from '../../../src/app/core/dates/time-kinds';
import { problem } from '../../frame/answer';
import { onGateway, type Route, type SignedInRequest } from '../../frame/area';
import {
  SCHEDULE_MANAGER,
  TEAMS,
  type ScheduleBook,
  type Shift,
  nameOf,
  personOf,
  personaIdOf,
} from './workforce-schedule-book';
import { companyOf } from './workforce-time';

type Stage = 'RECEIVER' | 'MANAGER' | 'SUBMITTER';
type Status = 'PENDING' | 'APPROVED' | 'REJECTED' | 'CANCELLED';
interface Change {
  /**
   * The Shift object itself and not its id, since decide writes the new holder on it.
   */
  readonly shift: Shift;
  readonly from: string;
  /**
   * Null means nobody takes the shift over; in the first change it also skips the coworker and
   * puts the request before the manager at once.
   */
  readonly to: string | null;
}
interface Request {
  readonly id: string;
  readonly type: string;
  readonly submitter: string;
  readonly submittedAt: Instant;
  readonly teamId: string;
  readonly changes: readonly Change[];
  readonly comments: { name: string; date: Instant; content: string }[];
  status: Status;
  stage: Stage;
}
interface Approval {
  readonly id: string;
  readonly request: { readonly id: string };
  readonly approver: string;
  status: Status;
  timestamp: Instant;
}
interface RequestBody {
  readonly changes: readonly { scheduleDayPartId: string; fromId: string; toId: string | null }[];
  readonly comment: string;
  readonly scheduleTeam?: { readonly id: string };
  readonly scheduleTeamId?: string;
  readonly shiftSwapType?: string;
}
/**
 * Maps the requestType of the query to the type kept on a request; an unknown one gives undefined,
 * which the POST route refuses.
 */
const TYPES: Readonly<Record<string, string>> = {
  SWAP: 'SHIFT_SWAP',
  FILL_IN: 'SHIFT_FILL_IN',
  GIVE_TO_UNASSIGNED: 'UNASSIGNED_SHIFT',
};

/** What people ask of each other. A request goes to the coworker first, then to the manager; then the shifts move. */
export function shiftRequestRoutes(book: ScheduleBook): readonly Route[] {
  const { newId, now, weekOf, today, findShift, teamFor } = book;
  const requests: Request[] = [];
  const approvals: Approval[] = [];

  const ask = (request: Request, approver: string) =>
    approvals.push({
      id: newId('approval'),
      request: { id: request.id },
      approver,
      status: 'PENDING',
      timestamp: now(),
    });
  function submit(type: string, submitter: string, teamId: string, changes: readonly Change[], comment: string) {
    // The first change decides who is asked: its new holder, or the manager if there is none. A
    // swap of A's shift for B's therefore goes to B.
    const receiver = changes[0]?.to ?? null;
    const request: Request = {
      id: newId('request'),
      type,
      submitter,
      submittedAt: now(),
      teamId,
      changes,
      comments: comment ? [{ name: nameOf(submitter), date: now(), content: comment }] : [],
      status: 'PENDING',
      stage: receiver ? 'RECEIVER' : 'MANAGER',
    };
    requests.push(request);
    ask(request, receiver ?? SCHEDULE_MANAGER);
    return request;
  }
  // Settles the open approval of a request: 409 when nothing is pending, 403 when somebody other
  // than the approver decides or other than the submitter cancels. A fill-in takes two APPROVE
  // calls, first by the coworker, then by the manager; a REJECT at either step ends it.
  function decide(request: Request, eeid: string, decision: string, comment: string): void {
    const pending = approvals.find((one) => one.request.id === request.id && one.status === 'PENDING');
    if (request.status !== 'PENDING' || !pending) throw problem(409, 'This request is closed');
    if (eeid !== (decision === 'CANCEL' ? request.submitter : pending.approver)) {
      throw problem(403, 'Somebody else decides on this request');
    }
    if (comment) request.comments.push({ name: nameOf(eeid), date: now(), content: comment });
    const status = ({ APPROVE: 'APPROVED', REJECT: 'REJECTED', CANCEL: 'CANCELLED' } as const)[decision];
    if (!status) throw problem(400, 'No such decision');
    Object.assign(pending, { status, timestamp: now() });
    // The coworker's yes leaves the request PENDING and the shifts where they are; returning here
    // keeps the lines below for the final decision.
    if (status === 'APPROVED' && request.stage === 'RECEIVER') {
      request.stage = 'MANAGER';
      ask(request, SCHEDULE_MANAGER);
      return;
    }
    request.status = status;
    // For a swap both shifts change holder in the same pass; a null `to` leaves the shift
    // unassigned.
    if (status === 'APPROVED') for (const { shift, to } of request.changes) shift.eeid = to;
  }

  // Set before the work starts, so later GET calls add nothing, even when no fitting shift was
  // found.
  let hasFirst = false;
  /** Henrik would like Tomás to take one of his shifts, and Tomás got rid of one last week. */
  function seed(): void {
    if (hasFirst) return;
    hasFirst = true;
    const [team] = TEAMS;
    const day = today(team!);
    // First shift of the employee from `from` to `from` + 7 days after today, both ends included:
    // 2 looks at days 2 to 9, -10 at days -10 to -3. A week that isn't there counts as empty.
    const next = (eeid: string, from: number) =>
      [0, 1, 2, 3, 4, 5, 6]
        .flatMap((at) => weekOf(team!, addDays(day, from + at))?.shifts ?? [])
        .find((one) => one.eeid === eeid && one.date >= addDays(day, from) && one.date <= addDays(day, from + 7));
    const wanted = next('100502', 2);
    if (wanted) {
      const change = { shift: wanted, from: '100502', to: '100318' };
      submit('SHIFT_FILL_IN', '100502', team!.id, [change], 'My daughter has her school play that day.');
    }
    const past = next('100318', -10);
    if (past) {
      const change = { shift: past, from: '100318', to: null };
      decide(submit('UNASSIGNED_SHIFT', '100318', team!.id, [change], ''), SCHEDULE_MANAGER, 'APPROVE', 'All right.');
    }
  }

  const eeidOf = (personaId: string, coid: string): string => {
    const eeid = TEAMS.flatMap(({ members }) => members).find((one) => personaIdOf(one, coid) === personaId);
    if (!eeid) throw problem(400, 'No such persona');
    return eeid;
  };
  // Puts persona objects in place of employee numbers and adds the team's name. Shift times are
  // read from the Shift at this moment, not as they were at submission.
  const toAnswer = ({ changes, submitter, teamId, ...request }: Request, coid: string) => ({
    ...request,
    submitter: personOf(submitter, coid),
    scheduleTeam: { id: teamId, name: TEAMS.find(({ id }) => id === teamId)?.name },
    changes: changes.map(({ shift: { id, startTime, endTime, lmMap }, from, to }) => ({
      scheduleDayPart: { id, startTime, endTime, lmMap },
      from: personOf(from, coid),
      to: to === null ? null : personOf(to, coid),
    })),
  });
  // The manager sees every request, others those they submitted or would receive a shift through.
  // The decision route uses the same test, so a stranger gets 404 there and not 403.
  const isAbout = ({ submitter, changes }: Request, { user: { eeid } }: SignedInRequest) =>
    eeid === SCHEDULE_MANAGER || eeid === submitter || changes.some(({ to }) => to === eeid);

  return [
    onGateway('GET /api/v1/sched/shift-requests', (request) => {
      const coid = companyOf(request);
      seed();
      const isPendingOnly = request.query.get('pendingOnly') === 'true';
      const found = requests.filter(
        (one) =>
          isAbout(one, request) &&
          TEAMS.some(({ id, coid: company }) => id === one.teamId && company === coid) &&
          (!isPendingOnly || one.status === 'PENDING'),
      );
      const ids = new Set(found.map(({ id }) => id));
      return {
        requests: found.map((one) => toAnswer(one, coid)),
        approvals: approvals
          .filter((one) => ids.has(one.request.id))
          .map(({ approver, ...one }) => ({ ...one, approver: personOf(approver, coid) })),
      };
    }),
    onGateway('POST /api/v1/sched/shift-requests', (request) => {
      const coid = companyOf(request);
      const { eeid } = request.user;
      const body = request.body as RequestBody;
      const type = TYPES[request.query.get('requestType') ?? ''];
      const isGiven = type === 'UNASSIGNED_SHIFT';
      const team = teamFor(request, isGiven ? body.scheduleTeam?.id : body.scheduleTeamId);
      const wanted = type === 'SHIFT_SWAP' ? 2 : 1;
      if (!type || body.changes.length !== wanted || (!isGiven && body.shiftSwapType !== 'SELECT_EMPLOYEES')) {
        throw problem(400, 'The request isn’t complete');
      }
      const changes = body.changes.map(({ scheduleDayPartId, fromId, toId }) => {
        const { shift } = findShift(scheduleDayPartId);
        const from = eeidOf(fromId, coid);
        // A shift may have changed holder since the employee opened the form, so `from` is
        // compared with the present one.
        if (shift.eeid !== from) throw problem(409, 'This {{type}} isn’t possible any more: the shift has moved');
        return { shift, from, to: toId === null ? null : eeidOf(toId, coid) };
      });
      // The second change of a swap may start from somebody else, so the test looks at the first.
      if (changes[0]?.from !== eeid) throw problem(403, 'Only for one’s own shifts');
      // Closed requests don't count, so a shift can be offered again after a rejection or
      // cancellation.
      const isAsked = requests.some(
        (one) => one.status === 'PENDING' && one.changes[0]?.shift.id === changes[0]?.shift.id,
      );
      if (isAsked) throw problem(409, '“{{type}}” isn’t possible: there is a request for this shift already');
      return { id: submit(type, eeid, team.id, changes, body.comment).id };
    }),
    onGateway('POST /api/v1/sched/shift-requests/:id/decision', (request) => {
      companyOf(request);
      const found = requests.find(({ id }) => id === request.params['id']);
      if (!found || !isAbout(found, request)) throw problem(404, 'No such request');
      const { decision, comment } = request.body as { decision: string; comment: string };
      decide(found, request.user.eeid, decision, comment);
    }),
    onGateway('POST /api/v1/sched/shifts/match-personas', (request) => {
      const body = request.body as { scheduleTeamId: string; scheduleDayPartIds: string[]; matchSwap: boolean };
      const team = teamFor(request, body.scheduleTeamId);
      const { shift } = findShift(body.scheduleDayPartIds[0]);
      // Leaves out the asker and whoever has a shift on that day; with matchSwap set, coworkers
      // who work that day stay in too.
      return team.members
        .filter((eeid) => eeid !== request.user.eeid && eeid !== '100326')
        .filter((eeid) => book.shiftsOn(team.coid, eeid, shift.date).length === 0 || body.matchSwap)
        .map((eeid) => personOf(eeid, team.coid));
    }),
  ];
}
