/*
 * Lets people read, price, create and change time-off requests, and lets a manager list those of
 * the team. The routes share the book's `requests` array, so a request added or replaced by one
 * call shows up in the next. A call first settles who is asking and for whom, then filters, or
 * validates and writes. Policies, the check of days and the ordering come from the book, while
 * durations are worked out by durationOf.
 */
import { problem } from '../../frame/answer';
import { onGateway, type Route, type SignedInRequest } from '../../frame/area';
import { leads } from '../../workforce';
import { companyOf, ownPersona, personaFor, refusal } from './workforce-time';
import type { TimeOffBook } from './workforce-time-off-book';
import {
  durationOf,
  listIn,
  pages,
  type PartialDay,
  type RequestedDays,
  type TimeOffRequest,
  whose,
} from './workforce-time-off-policies';

/** What people ask for, and what a manager sees of it. */
export function timeOffRequestRoutes({ requests, policyOf, checkDays, add, inOrder }: TimeOffBook): readonly Route[] {
  // Searches the requests of all personas by id and only then lets personaFor decide on access. A
  // caller who neither owns the request nor leads its owner gets 403. A request belonging to
  // another company than the one in the header ends in 404, because personaFor looks up personas
  // at that company only.
  const requestOf = (request: SignedInRequest): TimeOffRequest => {
    companyOf(request);
    const found = requests.find(({ id }) => id === request.params['request']);
    if (!found) throw problem(404, 'No such request');
    personaFor(request, found.persona.id);
    return found;
  };
  // Serves both the list and the pending count. The approverId must be the caller's own persona,
  // and leads then limits the result to people under that user. When no statuses are asked for,
  // nothing matches and the list is empty, except for the count, which fixes the status itself.
  const teamOf = (request: SignedInRequest, pendingOnly = false): readonly TimeOffRequest[] => {
    const coid = companyOf(request);
    const { query, user } = request;
    if (query.get('approverId') !== ownPersona(request).id) throw problem(403, 'Only for the teams of the user');
    const statuses = pendingOnly ? ['PENDING_APPROVAL'] : (listIn(request, 'statuses') ?? []);
    const wanted = (query.get('name') ?? '').toLowerCase();
    const teams = query.getAll('teams');
    // The name searched is the one shown, so a preferred first name takes the place of the legal
    // one. Naming no teams means both teams.
    const found = requests.filter(({ persona: { employee, componentCompany }, status }) => {
      const name = `${employee.preferredFirstName ?? employee.firstName} ${employee.lastName}`;
      return (
        componentCompany.coId === coid &&
        leads(user.eeid, employee.eeId) &&
        statuses.includes(status) &&
        name.toLowerCase().includes(wanted) &&
        (teams.length === 0 || teams.includes(employee.eeId === '100326' ? 'team-stock' : 'team-lines'))
      );
    });
    // EMPLOYEE sorts by last name and REQUEST_DATE by the day of asking; without a sortBy the
    // start date decides.
    const keyOf = ({ persona: { employee }, startDate, requestDate }: TimeOffRequest) =>
      ({ EMPLOYEE: employee.lastName, REQUEST_DATE: requestDate })[query.get('sortBy') ?? ''] ?? startDate;
    // Array sorting is stable, so requests with equal keys, such as two of the same employee, stay
    // in the order inOrder gave them.
    return inOrder(found).sort((one, other) => keyOf(one).localeCompare(keyOf(other)));
  };

  return [
    onGateway('GET /api/v1/toa/personas/:persona/timeoff-requests/planned', (request) => {
      const persona = whose(request);
      return pages(inOrder(requests.filter((one) => one.persona.id === persona.id)), request);
    }),
    onGateway('GET /api/v1/toa/personas/:persona/team-time-off-requests', (request) => {
      const persona = whose(request);
      const [from, to] = [request.query.get('startDate') ?? '', request.query.get('endDate') ?? ''];
      // Two ranges overlap when each ends no earlier than the other starts. Leave from 2024-07-05
      // to 2024-07-09 is found for a window of 2024-07-08 to 2024-07-14, since 07-09 >= 07-08 and
      // 07-05 <= 07-14. Comparing text works because year, month and day stand in that order.
      const found = requests.filter(
        (one) =>
          one.status === 'APPROVED' &&
          one.persona.id !== persona.id &&
          one.persona.componentCompany.coId === persona.componentCompany.coId &&
          one.endDate >= from &&
          one.startDate <= to,
      );
      // the reason is nobody else's business
      return pages(inOrder(found), request).map(({ id, persona: coworker, startDate, endDate }) => ({
        id,
        persona: coworker,
        startDate,
        endDate,
      }));
    }),
    onGateway('GET /api/v1/toa/time-off-requests/pending/count', (request) => teamOf(request, true).length),
    onGateway('GET /api/v1/toa/time-off-requests', (request) => pages(teamOf(request), request)),
    onGateway('GET /api/v1/toa/time-off-requests/:request', requestOf),
    onGateway('POST /api/v1/toa/time-off-requests/duration', (request) => {
      // This body calls the part of a day `partial`, while durationOf reads `partialDay`, hence
      // the renaming below. Nothing is stored here.
      const body = request.body as RequestedDays & {
        persona: { id: string };
        policy: { id: string };
        partial?: PartialDay;
      };
      const persona = personaFor(request, body.persona.id);
      const { accrualUnit } = policyOf(persona, body.policy.id);
      return durationOf({ ...body, partialDay: body.partial ?? null }, accrualUnit);
    }),
    onGateway('POST /api/v1/toa/time-off-requests', (request) => {
      const body = request.body as RequestedDays & { personaId: string; policyId: string; comment: string };
      const persona = personaFor(request, body.personaId);
      const one = policyOf(persona, body.policyId);
      if (one.accrualUnit === 'DOLLARS') throw problem(400, 'Money is no time');
      // Must come before add: its result is not used, so throwing is its only way to keep a
      // request out of the book.
      checkDays(persona, body);
      return { id: add(persona, one, body, 'PENDING_APPROVAL', body.comment).id };
    }),
    onGateway('PATCH /api/v1/toa/time-off-requests/:request', (request) => {
      const known = requestOf(request);
      const { startDate, endDate, partialDay = null, comment } = request.body as RequestedDays & { comment: string };
      // A decided request stays as it was decided; only a pending one may get new days or a new
      // comment.
      if (known.status !== 'PENDING_APPROVAL') throw refusal(400, 'errors.noRight');
      const days = { startDate, endDate, partialDay };
      checkDays(known.persona, days, known.id);
      // The policy cannot be changed here, so the new duration is measured in the unit of the
      // policy already on the request.
      const duration = durationOf(days, known.policy.accrualUnit);
      // Replaces the element in place instead of altering the object, so the request keeps its id,
      // persona, policy and status. indexOf compares by identity and works because `known` came
      // out of this same array.
      requests[requests.indexOf(known)] = { ...known, ...days, comment, duration };
      return { id: known.id };
    }),
  ];
}
