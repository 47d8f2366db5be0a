/*
 * Serves time off for employees and their manager, and puts the team's requests into the manager's
 * inbox. One array of requests, made when the routes are set up, is shared by all handlers and by
 * the inbox, and its objects are changed in place, so a decision made in one place shows in the
 * others. Balances aren't stored: they are worked out anew from the payroll and the approved
 * requests. Lack of permission is thrown as a problem, while a request that breaks a rule gets an
 * ordinary answer with returnStatus 5.
 */
import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { addToInbox, completeId, dayText, type InboxEntry, nameOf } from '../../inbox/inbox-items';
import { balancesAfter, payHistory, yearToDate } from '../../pay/payroll';
import { findEmployee, leads, reportsOf } from '../../workforce';
import {
  APPROVED,
  CANCELED,
  CANCEL_PENDING,
  DECLINED,
  firstRequests,
  MODIFY_PENDING,
  PENDING,
  type Request,
  TAVRO_MANAGER,
  WORK_DAY_HOURS,
} from './tavro-requests';

/** Who takes their time off with this product. */
const TAVRO_USERS = ['100311', '200087', TAVRO_MANAGER];
const PAY_CODES = [
  { payCodeId: 1, payCode: 'VAC', payCodeDescription: 'Vacation', inDays: true },
  { payCodeId: 2, payCode: 'SICK', payCodeDescription: 'Sick leave', inDays: false },
];
const STATUS: Readonly<Record<string, string>> = {
  [PENDING]: 'Pending',
  [APPROVED]: 'Approved',
  [DECLINED]: 'Declined',
  [CANCEL_PENDING]: 'Cancellation pending',
  [CANCELED]: 'Canceled',
  [MODIFY_PENDING]: 'Change pending',
};
const settings = {
  cancelRequestAllowed: true,
  ptoRequestAllowed: true,
  showPtoInDays: true,
  ptoBalanceWorkDayHours: WORK_DAY_HOURS,
  scheduleRequestHours: WORK_DAY_HOURS,
};

/**
 * The states that still wait for a decision; decide refuses a request in any other.
 */
const OPEN = [PENDING, MODIFY_PENDING, CANCEL_PENDING];
/**
 * The names by which the team's list is filtered, with the states each of them covers.
 */
const KINDS: Readonly<Record<string, readonly string[]>> = {
  new: [PENDING],
  modifiedPending: [MODIFY_PENDING],
  cancelPending: [CANCEL_PENDING],
  history: [APPROVED, DECLINED, CANCELED],
  teamMemberPending: OPEN,
};

const answer = (responses: unknown) => ({ returnStatus: 0, responses });
/**
 * One shared object, because the inbox action recognizes a refusal by identity; a copy with the
 * same content would pass there as a success.
 */
const refuse = { returnStatus: 5, responses: null };
const hoursOf = ({ requestDetails }: Pick<Request, 'requestDetails'>) =>
  requestDetails.reduce((sum, { requestedHours }) => sum + requestedHours, 0);

/** Time off of the in-house product "Tavro": a request that is approved is booked from its balance. */
export const tavroTimeOff: Area = {
  flags: ({ eeid }) => ({
    TAVRO_MYSELF_TIME_OFF_VIEW: TAVRO_USERS.includes(eeid),
    TAVRO_MYSELF_TIME_OFF_EDIT: TAVRO_USERS.includes(eeid),
    TAVRO_TEAM_VIEW: eeid === TAVRO_MANAGER,
  }),
  routes: (world) => {
    const { clock } = world;
    const today = () => clock.now().toISOString().slice(0, 10);
    const all: Request[] = firstRequests(clock.now());
    // Filtering keeps the order of the array, so what is put at its front comes first in a
    // person's list.
    const of = (eeid: string) => all.filter((request) => request.eeid === eeid);
    // Takes the approved hours of this year from what the payroll has saved. Someone unknown or
    // without pay history gets an empty list, which isCovered treats as a balance of 0.
    const balancesOf = (eeid: string) => {
      const employee = findEmployee(eeid);
      const [newest, ...older] = employee ? payHistory(employee, today(), 24) : [];
      if (!newest) return [];
      const saved = balancesAfter(yearToDate([newest, ...older], newest));
      return PAY_CODES.map(({ inDays, ...payCode }) => {
        // Only approved requests lower the balance; a pending one of 24 hours changes nothing
        // until it is approved. The year is cut from a date like "05/01/2024", and a request
        // across New Year counts wholly for the year of its first day.
        const used = of(eeid)
          .filter((one) => one.requestStatusCode === APPROVED && one.payCodeId === String(payCode.payCodeId))
          .filter(({ fromDate }) => fromDate.slice(6) === today().slice(0, 4))
          .reduce((sum, one) => sum + hoursOf(one), 0);
        // The payroll's balances are matched by the description of the pay code, so renaming one
        // side alone would turn the amount into 0.
        const amount = saved.find(({ name }) => name === payCode.payCodeDescription)?.amount ?? 0;
        return {
          ...payCode,
          empId: `T${eeid}`,
          availableBalance: amount - used,
          ptoBalancePreference: { displayInDays: inDays, hoursInWorkDay: WORK_DAY_HOURS },
        };
      });
    };
    // Gives the eeid of the signed-in user, and serves some handlers purely as a check of access.
    const own = ({ user }: SignedInRequest) => {
      if (!TAVRO_USERS.includes(user.eeid)) throw problem(403, 'Not a user of this product');
      return user.eeid;
    };
    /** One's own, or those of somebody in the team. */
    const whose = (request: SignedInRequest) => {
      // An empId is the eeid behind one letter: "T100311" becomes "100311".
      const asked = request.query.get('empId')?.slice(1);
      if (!asked) return own(request);
      if (!leads(request.user.eeid, asked)) throw problem(403, 'Not in the team');
      return asked;
    };
    // The eeid goes out as an empId only, and the single days are replaced by their total, so that
    // a list stays short.
    const listed = ({ eeid, requestDetails, ...request }: Request) => ({
      ...request,
      empId: `T${eeid}`,
      requestStatus: STATUS[request.requestStatusCode],
      requestedHours: hoursOf({ requestDetails }),
    });
    // Looks among the user's own requests only, so somebody else's id ends in 404 just like an
    // unknown one.
    const find = (request: SignedInRequest) => {
      const found = of(own(request)).find(({ id }) => id === request.params['id']);
      if (!found) throw problem(404, 'No such request');
      return found;
    };
    const detailed = (request: Request) => {
      const requestType = {
        description: PAY_CODES.find(({ payCodeId }) => String(payCodeId) === request.payCodeId)?.payCodeDescription,
      };
      // The day is spread last so that a type of its own wins over that of the request.
      return { ...listed(request), requestDetails: request.requestDetails.map((day) => ({ requestType, ...day })) };
    };
    type Body = Pick<Request, 'payCodeId' | 'description' | 'comments' | 'fromDate' | 'toDate' | 'requestDetails'>;
    /** What the balance doesn't hold is refused, with a good status as this server does. */
    const isCovered = (eeid: string, body: Body) =>
      body.requestDetails.length > 0 &&
      hoursOf(body) <=
        (balancesOf(eeid).find(({ payCodeId }) => String(payCodeId) === body.payCodeId)?.availableBalance ?? 0);
    // Gives the eeids of the manager's people, and throws 403 for everybody else.
    const ofTeam = ({ user }: SignedInRequest) => {
      if (user.eeid !== TAVRO_MANAGER) throw problem(403, 'Leads nobody in this product');
      return new Set(reportsOf(user.eeid).map(({ eeid }) => eeid));
    };
    const teamRequests = (request: SignedInRequest) => {
      const people = ofTeam(request);
      return all.filter(({ eeid }) => people.has(eeid));
    };
    const forManager = (request: Request) => {
      const { id, eeid, payCodeId } = request;
      const { firstName = '', lastName = '' } = findEmployee(eeid) ?? {};
      const payCode = PAY_CODES.find((one) => String(one.payCodeId) === payCodeId);
      // What follows the spread adds to or replaces the fields of the detailed request; the id
      // goes out both as id and as requestId.
      return {
        ...detailed(request),
        requestId: id,
        eeId: eeid,
        employeeInfo: { employeeName: `${firstName} ${lastName}` },
        requestType: { id: payCodeId, description: payCode?.payCodeDescription },
        totalHours: hoursOf(request),
      };
    };
    // Approves or denies several requests at once, for the two routes with the ids of the body and
    // for the inbox with the one id handed in.
    const decide = (request: SignedInRequest, isApproval: boolean, ids?: readonly string[]) => {
      const { requestIds } = ids ? { requestIds: ids } : (request.body as { requestIds: readonly string[] });
      const found = teamRequests(request).filter(({ id }) => requestIds.includes(id));
      // Nothing is changed unless all can be: an id that is unknown, outside the team or named
      // twice makes the lengths differ, and one request already decided refuses the whole list.
      if (
        found.length !== requestIds.length ||
        found.some(({ requestStatusCode }) => !OPEN.includes(requestStatusCode))
      ) {
        return refuse;
      }
      for (const one of found) {
        // Has to be read before the state is overwritten. A denied cancellation goes back to
        // approved, so its hours count against the balance again; a denied request or change ends
        // as declined.
        const isCancellation = one.requestStatusCode === CANCEL_PENDING;
        // who approves a cancellation takes the time off back
        one.requestStatusCode = isCancellation ? (isApproval ? CANCELED : APPROVED) : isApproval ? APPROVED : DECLINED;
      }
      return answer(null);
    };
    /** What is new stands in the manager's inbox, too. */
    const isNew = ({ requestStatusCode }: Request) => requestStatusCode === PENDING;
    // Turns a request into an inbox entry. Only a request that is still pending counts as a task
    // and offers buttons; changes and cancellations appear without them.
    const entryOf = (request: Request): InboxEntry => {
      const { requestType, totalHours } = forManager(request);
      const type = requestType.description ?? '';
      return {
        id: `tavro-${request.id}`,
        source: 'UnifiedInbox',
        status: isNew(request) ? 'Todo' : null,
        modified: new Date(clock.now().getTime() - Number(request.id.slice(1)) * 3_600_000).toISOString(),
        eeid: completeId(request.eeid),
        employeeName: nameOf(request.eeid),
        description: `Time off: ${type}`,
        // Runs when the details are asked for and reads the live request, so the buttons are gone
        // if it was decided after the entry was built.
        details: () => ({
          title: `${nameOf(request.eeid)}: ${type}`,
          originalReferenceId: `tavro-${request.id}`,
          sections: [
            {
              title: 'Request',
              type: 'values',
              rows: [
                { label: 'First day', value: dayText(request.fromDate) },
                { label: 'Last day', value: dayText(request.toDate) },
                { label: 'Hours', value: String(totalHours) },
              ],
            },
            { title: 'Balances', type: 'accrualsvaluetable' },
            ...(request.alerts ?? []).map(({ title, description }) => ({ title, type: 'text', text: description })),
          ],
          actions: isNew(request)
            ? [
                { code: 'APPROVE', label: 'Approve', isPrimary: true },
                { code: 'DENY', label: 'Deny', isPrimary: true },
              ]
            : [],
        }),
        // Any code but APPROVE denies. A request that was decided elsewhere in the meantime is no
        // longer open, which turns into a 409 here.
        act: (code, _, asked) => {
          if (decide(asked, code === 'APPROVE', [request.id]) === refuse) throw problem(409, 'Decided before');
        },
      };
    };
    // Everybody but the manager gets an empty list. The manager's holds the decided requests, too.
    addToInbox(world, 'tavro', (eeid) => {
      const people = eeid === TAVRO_MANAGER ? reportsOf(eeid).map((one) => one.eeid) : [];
      return all.filter((one) => people.includes(one.eeid)).map(entryOf);
    });
    return [
      onGateway('GET /api/v1/tavro/getManagerAccessSettings', (request) => {
        // Called for its check alone, which throws for everybody but the manager.
        ofTeam(request);
        return answer({ canApproveTimeOff: true });
      }),
      onGateway('GET /api/v2/tavro/time-off/balances', (request) => answer(balancesOf(own(request)))),
      onGateway('GET /api/v2/tavro/team-timeoff/balances', (request) => {
        const people = ofTeam(request);
        // Several people come separated by commas: "T100311,T200087" becomes two eeids. One of
        // them outside the team refuses the whole query.
        const asked = (request.query.get('empId') ?? '').split(',').map((empId) => empId.slice(1));
        if (!asked.every((eeid) => people.has(eeid))) throw problem(403, 'Not in the team');
        return answer(asked.flatMap(balancesOf));
      }),
      onGateway('GET /api/v2/tavro/team-timeoff/requests/counts', (request) => {
        const count = (code: string) => teamRequests(request).filter((one) => one.requestStatusCode === code).length;
        return answer({
          new: count(PENDING),
          modifiedPending: count(MODIFY_PENDING),
          cancelPending: count(CANCEL_PENDING),
        });
      }),
      onGateway('GET /api/v2/tavro/team-timeoff/requests', (request) => {
        const { query } = request;
        // Pages count from 1, and both numbers matter only when a type is given.
        const [page, limit] = [Number(query.get('page')), Number(query.get('limit'))];
        const name = (query.get('name') ?? '').toLowerCase();
        const named = teamRequests(request).map(forManager);
        // The name is searched as "first last", without regard to case; a missing one matches
        // everybody.
        const found = named.filter(({ employeeInfo }) => employeeInfo.employeeName.toLowerCase().includes(name));
        const type = query.get('type');
        if (type) {
          // A type that KINDS doesn't know gives an empty list, not an error.
          const ofKind = found.filter(({ requestStatusCode }) => KINDS[type]?.includes(requestStatusCode));
          return answer(ofKind.slice((page - 1) * limit, page * limit));
        }
        // the first of every kind
        const firsts = ['new', 'modifiedPending', 'cancelPending', 'history'].flatMap((kind) =>
          found.filter(({ requestStatusCode }) => KINDS[kind]?.includes(requestStatusCode)).slice(0, 4),
        );
        return answer(firsts);
      }),
      onGateway('GET /api/v2/tavro/team-timeoff/requests/:id', (request) => {
        const found = teamRequests(request).find(({ id }) => id === request.params['id']);
        if (!found) throw problem(404, 'No such request');
        return answer(forManager(found));
      }),
      onGateway('POST /api/v2/tavro/team-timeoff/approve', (request) => decide(request, true)),
      onGateway('POST /api/v2/tavro/team-timeoff/deny', (request) => decide(request, false)),
      onGateway('GET /api/v2/tavro/time-off/settings', (request) => {
        own(request);
        return answer(settings);
      }),
      onGateway('GET /api/v2/tavro/time-off/requests', (request) => {
        const [page, limit] = [Number(request.query.get('page')), Number(request.query.get('limit'))];
        return answer(
          of(whose(request))
            .slice((page - 1) * limit, page * limit)
            .map(listed),
        );
      }),
      onGateway('POST /api/v2/tavro/time-off/requests', (request) => {
        const [eeid, body] = [own(request), request.body as Body];
        if (!isCovered(eeid, body)) return refuse;
        // The body is spread first, so that its fields can't replace the id, the owner or the
        // pending state.
        const created: Request = { ...body, id: `R${all.length + 1}`, eeid, requestStatusCode: PENDING };
        // Goes to the front, so that the newest request opens the first page.
        all.unshift(created);
        return answer({ id: created.id });
      }),
      onGateway('GET /api/v2/tavro/time-off/requests/:id', (request) => answer(detailed(find(request)))),
      onGateway('PUT /api/v2/tavro/time-off/requests/:id', (request) => {
        const found = find(request);
        // Only a pending request can be changed. Its old hours needn't be added back for the test,
        // because pending ones were never taken from the balance.
        if (found.requestStatusCode !== PENDING || !isCovered(found.eeid, request.body as Body)) return refuse;
        Object.assign(found, request.body);
        return answer({ id: found.id });
      }),
      onGateway('DELETE /api/v2/tavro/time-off/requests/:id', (request) => {
        const found = find(request);
        // Both are canceled at once, without the manager. The record stays in the list, and the
        // hours of an approved one return because only approved requests are counted.
        if (![PENDING, APPROVED].includes(found.requestStatusCode)) return refuse;
        found.requestStatusCode = CANCELED;
        return answer({ id: found.id });
      }),
    ];
  },
};
