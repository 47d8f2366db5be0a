/*
 * Plays the time-off product: balances, settings, and requests that can be listed, made, changed
 * and canceled. All requests live in one array that is filled when the routes are set up and then
 * shared by every handler. A balance isn't stored but worked out on each call from the pay history
 * minus the approved requests, so a change of status shows at once. Handlers go through own or
 * whose before they reach any data, and these settle whose requests are meant.
 */
import { problem } from './frame/answer';
import { type Area, onGateway, type SignedInRequest } from './frame/area';
import { balancesAfter, payHistory, yearToDate } from './payroll';
import { leads, findEmployee } from './workforce';

interface Day {
  readonly date: string;
  readonly requestedHours: number;
}
/**
 * Who a request belongs to and its id are fixed; the other fields can change while it exists.
 */
interface Request {
  readonly id: string;
  readonly eeid: string;
  payCodeId: string;
  description: string;
  comments: string;
  fromDate: string;
  toDate: string;
  requestStatusCode: string;
  requestDetails: readonly Day[];
}

/** Who takes their time off with this product. */
const TAVRO_USERS = ['100311', '200087'];
/**
 * The description is also the key by which a balance is found in the payroll data, so it must
 * equal the name used there. The id is a number here but text in a request, hence the String() in
 * comparisons.
 */
const PAY_CODES = [
  { payCodeId: 1, payCode: 'VAC', payCodeDescription: 'Vacation', inDays: true },
  { payCodeId: 2, payCode: 'SICK', payCodeDescription: 'Sick leave', inDays: false },
];
const WORK_DAY_HOURS = 8;
const [PENDING, APPROVED, CANCELED] = ['0', '1', '-3'];
const STATUS: Readonly<Record<string, string>> = {
  '0': 'Pending',
  '1': 'Approved',
  '-1': 'Declined',
  '-3': 'Canceled',
};
const settings = {
  cancelRequestAllowed: true,
  ptoRequestAllowed: true,
  showPtoInDays: true,
  ptoBalanceWorkDayHours: WORK_DAY_HOURS,
  scheduleRequestHours: WORK_DAY_HOURS,
};

const answer = (responses: unknown) => ({ returnStatus: 0, responses });
/**
 * A refusal is returned and not thrown, so callers have to look at returnStatus to tell it from a
 * success.
 */
const refuse = { returnStatus: 5, responses: null };
const hoursOf = ({ requestDetails }: Pick<Request, 'requestDetails'>) =>
  requestDetails.reduce((sum, { requestedHours }) => sum + requestedHours, 0);
/** "2024-05-01" ↔ "05/01/2024" */
const written = (iso: string) => `${iso.slice(5, 7)}/${iso.slice(8, 10)}/${iso.slice(0, 4)}`;

/** Time off of the in-house product "Tavro": a request that is approved is booked from its balance. */
export const tavroTimeOff: Area = {
  flags: ({ eeid }) => ({
    TAVRO_MYSELF_TIME_OFF_VIEW: TAVRO_USERS.includes(eeid),
    TAVRO_MYSELF_TIME_OFF_EDIT: TAVRO_USERS.includes(eeid),
  }),
  routes: ({ clock }) => {
    const today = () => clock.now().toISOString().slice(0, 10);
    const all: Request[] = firstRequests(clock.now());
    const of = (eeid: string) => all.filter((request) => request.eeid === eeid);
    const balancesOf = (eeid: string) => {
      const employee = findEmployee(eeid);
      // Without an employee or any pay history there is no newest entry, and the list of balances
      // is empty.
      const [newest, ...older] = employee ? payHistory(employee, today(), 24) : [];
      if (!newest) return [];
      const saved = balancesAfter(yearToDate([newest, ...older], newest));
      return PAY_CODES.map(({ inDays, ...payCode }) => {
        // Only approved requests that start in the current year count. Dates are written month
        // first, so slice(6) of "05/01/2024" gives "2024". Pending requests take nothing off, and
        // canceling an approved one gives its hours back.
        const used = of(eeid)
          .filter((one) => one.requestStatusCode === APPROVED && one.payCodeId === String(payCode.payCodeId))
          .filter(({ fromDate }) => fromDate.slice(6) === today().slice(0, 4))
          .reduce((sum, one) => sum + hoursOf(one), 0);
        const amount = saved.find(({ name }) => name === payCode.payCodeDescription)?.amount ?? 0;
        return {
          ...payCode,
          empId: `T${eeid}`,
          availableBalance: amount - used,
          ptoBalancePreference: { displayInDays: inDays, hoursInWorkDay: WORK_DAY_HOURS },
        };
      });
    };
    const own = ({ user }: SignedInRequest) => {
      if (!TAVRO_USERS.includes(user.eeid)) throw problem(403, 'Not a user of this product');
      return user.eeid;
    };
    /** One's own, or those of somebody in the team. */
    const whose = (request: SignedInRequest) => {
      // The empId carries a letter in front: "T100311" becomes "100311". Without one the user's
      // own number is used, after the check that they use this product; with one, leading that
      // person is what counts.
      const asked = request.query.get('empId')?.slice(1);
      if (!asked) return own(request);
      if (!leads(request.user.eeid, asked)) throw problem(403, 'Not in the team');
      return asked;
    };
    // The single days are left out of a list and replaced by their sum, so three days of 8 hours
    // show as 24.
    const listed = ({ eeid, requestDetails, ...request }: Request) => ({
      ...request,
      empId: `T${eeid}`,
      requestStatus: STATUS[request.requestStatusCode],
      requestedHours: hoursOf({ requestDetails }),
    });
    // Searches only the user's own requests, so the id of somebody else's gives a 404, even to the
    // person who leads them.
    const find = (request: SignedInRequest) => {
      const found = of(own(request)).find(({ id }) => id === request.params['id']);
      if (!found) throw problem(404, 'No such request');
      return found;
    };
    const detailed = (request: Request) => {
      const requestType = {
        description: PAY_CODES.find(({ payCodeId }) => String(payCodeId) === request.payCodeId)?.payCodeDescription,
      };
      return { ...listed(request), requestDetails: request.requestDetails.map((day) => ({ ...day, requestType })) };
    };
    type Body = Pick<Request, 'payCodeId' | 'description' | 'comments' | 'fromDate' | 'toDate' | 'requestDetails'>;
    /** What the balance doesn't hold is refused, with a good status as this server does. */
    const isCovered = (eeid: string, body: Body) =>
      body.requestDetails.length > 0 &&
      hoursOf(body) <=
        (balancesOf(eeid).find(({ payCodeId }) => String(payCodeId) === body.payCodeId)?.availableBalance ?? 0);
    return [
      onGateway('GET /api/v2/tavro/time-off/balances', (request) => answer(balancesOf(own(request)))),
      onGateway('GET /api/v2/tavro/team-timeoff/balances', (request) => answer(balancesOf(whose(request)))),
      onGateway('GET /api/v2/tavro/time-off/settings', (request) => {
        // Called only for its check, which throws for anyone who doesn't use the product.
        own(request);
        return answer(settings);
      }),
      onGateway('GET /api/v2/tavro/time-off/requests', (request) => {
        // Pages count from 1 here: page 2 with a limit of 20 is slice(20, 40).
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
        // The body is spread first so that it can't set the id, the owner or the status. Requests
        // are never removed from the array, so the length gives a fresh number: R36 after the 35
        // first ones.
        const created: Request = { ...body, id: `R${all.length + 1}`, eeid, requestStatusCode: PENDING! };
        all.unshift(created);
        return answer({ id: created.id });
      }),
      onGateway('GET /api/v2/tavro/time-off/requests/:id', (request) => answer(detailed(find(request)))),
      onGateway('PUT /api/v2/tavro/time-off/requests/:id', (request) => {
        const found = find(request);
        // Only a pending request can be changed. Its old hours aren't booked yet, so the new ones
        // are compared with the full balance.
        if (found.requestStatusCode !== PENDING || !isCovered(found.eeid, request.body as Body)) return refuse;
        Object.assign(found, request.body);
        return answer({ id: found.id });
      }),
      onGateway('DELETE /api/v2/tavro/time-off/requests/:id', (request) => {
        const found = find(request);
        // A declined or already canceled request is refused. Canceling changes the status and
        // keeps the entry, so it still shows in the list.
        if (![PENDING, APPROVED].includes(found.requestStatusCode)) return refuse;
        found.requestStatusCode = CANCELED!;
        return answer({ id: found.id });
      }),
    ];
  },
};

/** Next month a few days that wait, last month one that was taken, and older ones: more than a page of them. */
function firstRequests(now: Date): Request[] {
  const day = (offset: number) => {
    const date = new Date(now.getTime() + offset * 86_400_000);
    return written(date.toISOString());
  };
  // The last day is included, hence the minus 1: three days from offset 28 end at offset 30. Every
  // fourth id is sick leave.
  const request = (id: number, from: number, length: number, requestStatusCode: string): Request => ({
    id: `R${id}`,
    eeid: '100311',
    payCodeId: id % 4 === 0 ? '2' : '1',
    description: '',
    comments: '',
    fromDate: day(from),
    toDate: day(from + length - 1),
    requestStatusCode,
    requestDetails: Array.from({ length }, (_, at) => ({ date: day(from + at), requestedHours: WORK_DAY_HOURS })),
  });
  // Ids fall from 35 to 1 along with the dates, which keeps the latest first, as unshift does for
  // new ones. The 33 older ones lie 21 days apart, from 120 to 792 days back, and one in five is
  // declined, starting with R32.
  return [
    request(35, 28, 3, PENDING!),
    request(34, -25, 1, APPROVED!),
    ...Array.from({ length: 33 }, (_, at) => request(33 - at, -120 - at * 21, 1, at % 5 === 1 ? '-1' : APPROVED!)),
  ];
}
