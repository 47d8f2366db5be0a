/*
 * Serves time off for the users listed in CORE_USERS: plans with balances, accruals, and requests.
 * Balances come from the pay history, less what was requested since the start. A new request
 * passes through decideChange, and its apply step puts it on the shared list, from which both the
 * balances and the list of requests are read. Each route runs payDays first or through plansOf,
 * and so refuses everybody else.
 */
import { findCompany } from '../companies';
import { problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { dayText } from '../inbox/inbox-items';
import { balancesAfter, payHistory, yearToDate } from '../pay/payroll';
import { decideChange, waitingChanges } from '../people/changes';
import { findEmployee } from '../workforce';

/** Who takes their time off with the HR product itself. */
const CORE_USERS = ['100130', '100101'];
/**
 * Only reported to the app; the hours of a request are taken as they are sent.
 */
const DAILY_HOURS = 8;
/**
 * Ties the two ends together: a new request is handed over under this code, and the summary counts
 * the waiting changes that carry it.
 */
const JOB_CODE = 'PtoRequest';

interface Taken {
  readonly companyId: string;
  readonly planCode: string;
  readonly planName: string;
  readonly startDate: string;
  readonly endDate: string;
  readonly hoursRequested: number;
}
/**
 * A plan is identified by code and company together, since VAC exists at both. The field balance
 * names the pay balance to read; a plan without it starts from a fixed number of hours.
 */
const PLANS = [
  { companyId: 'C1', planCode: 'VAC', planName: 'Vacation', type: 'Hours', balance: 'Vacation' },
  { companyId: 'C1', planCode: 'SICK', planName: 'Sick leave', type: 'Hours', balance: 'Sick leave' },
  { companyId: 'C1', planCode: 'WELL', planName: 'Wellness credit', type: 'Currency', balance: 'Wellness credit' },
  { companyId: 'C1', planCode: 'UNLIM', planName: 'Volunteer days', type: 'Hours' },
  // it can be asked for, but nobody sees what is left of it
  { companyId: 'C1', planCode: 'JURY', planName: 'Jury duty', type: 'Hours', isHidden: true },
  { companyId: 'C2', planCode: 'VAC', planName: 'Vacation', type: 'Hours' },
] as const;
/** At the second company, where she works a few days a year. */
const AT_SECOND_COMPANY = 10;

/**
 * Newest first, as later entries are put in front. Hours count working days of 8: from 2023-08-07
 * to 2023-08-18 there are ten of them, hence 80.
 */
const TAKEN_BEFORE: readonly Taken[] = [
  ['2024-02-12', '2024-02-13', 16],
  ['2023-12-27', '2023-12-29', 24],
  ['2023-08-07', '2023-08-18', 80],
  ['2023-05-19', '2023-05-19', 8],
].map(([startDate, endDate, hours]) => ({
  companyId: 'C1',
  planCode: 'VAC',
  planName: 'Vacation',
  startDate: String(startDate),
  endDate: String(endDate),
  hoursRequested: Number(hours),
}));

/** "/api/v1/pto/zq": plans with their balances, what was earned with each pay, and approved time off. */
export const coreTimeOff: Area = {
  flags: ({ eeid }) => ({
    CORE_MYSELF_TIME_OFF_VIEW: CORE_USERS.includes(eeid),
    CORE_MYSELF_TIME_OFF_ADD: CORE_USERS.includes(eeid),
  }),
  routes: (world) => {
    // A copy for each call of routes, so that requests in one world don't show up in another. It
    // holds the same objects as TAKEN_BEFORE, and plansOf tells old entries from new ones by that
    // identity.
    const taken: Taken[] = [...TAKEN_BEFORE];
    // Also the guard of these routes: it throws 403 for anybody who isn't a core user, before any
    // pay is looked up.
    const payDays = (request: SignedInRequest) => {
      if (!CORE_USERS.includes(request.user.eeid)) throw problem(403, 'Not a user of core time off');
      const employee = findEmployee(request.user.eeid);
      // An employee who isn't found gets an empty history, and the plans with a pay balance then
      // start from 0.
      return employee ? payHistory(employee, world.clock.now().toISOString().slice(0, 10), 65 + 1) : [];
    };
    const plansOf = (request: SignedInRequest) => {
      const pays = payDays(request).filter(({ hundredthsOfHours }) => hundredthsOfHours !== undefined);
      const saved = pays[0] ? balancesAfter(yearToDate(pays, pays[0])) : [];
      return PLANS.map((plan) => {
        // what was taken before is off the balance already
        const used = taken
          .filter((one) => !TAKEN_BEFORE.includes(one))
          .filter(({ planCode, companyId }) => planCode === plan.planCode && companyId === plan.companyId)
          .reduce((sum, { hoursRequested }) => sum + hoursRequested, 0);
        const isUnlimitedPto = plan.planCode === 'UNLIM';
        const balance = 'balance' in plan ? saved.find(({ name }) => name === plan.balance)?.amount : AT_SECOND_COMPANY;
        // These are the 16 hours of February, the only earlier entry from 2024. They are off the
        // saved balance already, so they count in taken and earned but not in available. With 40
        // hours saved and a new request of 8, available is 32, taken 24 and earned 56.
        const before = plan.planCode === 'VAC' && plan.companyId === 'C1' ? 16 : 0;
        const available = isUnlimitedPto ? 0 : (balance ?? 0) - used;
        return {
          planCode: plan.planCode,
          planName: plan.planName,
          companyId: plan.companyId,
          companyName: findCompany(plan.companyId)?.companyName,
          type: plan.type,
          earned: available + used + before,
          taken: used + before,
          available,
          isUnlimitedPto,
          userCanView: !('isHidden' in plan),
          includeWeekends: false,
          dailyHours: DAILY_HOURS,
        };
      });
    };
    // Pages count from 1: page 2 with a limit of 25 gives the entries 25 to 49. Missing, zero and
    // non-numeric values are all refused, and a page beyond the end is empty.
    const pageOf = <T>(all: readonly T[], query: URLSearchParams) => {
      const [page, limit] = [Number(query.get('page')), Number(query.get('limit'))];
      if (!page || !limit) throw problem(400, 'page and limit are missing');
      return all.slice((page - 1) * limit, page * limit);
    };
    return [
      onGateway('GET /api/v1/pto/zq/summary', (request) => ({
        pendingRequests: waitingChanges(world).filter(
          ({ eeid, jobCode }) => eeid === request.user.eeid && jobCode === JOB_CODE,
        ).length,
        plans: plansOf(request),
      })),
      onGateway('GET /api/v1/pto/zq/balances', plansOf),
      onGateway('GET /api/v1/pto/zq/accruals', (request) => {
        const code = request.query.get('plancode');
        const accruals = payDays(request)
          .filter(({ hundredthsOfHours }) => hundredthsOfHours !== undefined)
          .slice(0, 65)
          // a day with a midnight of the server behind it
          .map(({ payDate }) => ({
            payDate: `${payDate}T00:00:00Z`,
            planCode: 'VAC',
            planName: 'Vacation',
            hours: 5,
          }));
        // Accruals exist for vacation alone, so another plan code gives an empty page, while no
        // code at all gives them like VAC does.
        return pageOf(code && code !== 'VAC' ? [] : accruals, request.query);
      }),
      onGateway('GET /api/v1/pto/zq/requests', (request) => {
        // Called for its check alone; the pays aren't used here.
        payDays(request);
        const code = request.query.get('plancode');
        return pageOf(
          taken.filter(({ planCode }) => !code || planCode === code),
          request.query,
        );
      }),
      onGateway('POST /api/v1/pto/zq/requests', (request) => {
        const body = request.body as Omit<Taken, 'startDate' | 'endDate'> & { startDate: number; endDate: number };
        const plan = plansOf(request).find(
          ({ planCode, companyId }) => planCode === body.planCode && companyId === body.companyId,
        );
        if (!plan || typeof body.hoursRequested !== 'number') throw problem(400, 'Unknown plan or hours');
        // Exactly 400 hours still pass. More is refused in a normal answer with a message to show,
        // unlike the 400 status above, and nothing is recorded.
        if (body.hoursRequested > 400) {
          return { status: 'Fail', shouldDisplay: true, message: 'Nobody can be away for that long.' };
        }
        // midnight of the user's own zone, west or east of here
        const day = (time: number) => new Date(time + 12 * 3_600_000).toISOString().slice(0, 10);
        const { planName } = plan;
        // The name comes from the plan found above and replaces whatever the body says.
        const entry: Taken = { ...body, planName, startDate: day(body.startDate), endDate: day(body.endDate) };
        return decideChange(world, request, {
          eeid: request.user.eeid,
          coid: body.companyId,
          jobCode: JOB_CODE,
          fields: [
            { name: 'First day', after: dayText(entry.startDate) },
            { name: 'Last day', after: dayText(entry.endDate) },
            { name: 'Hours', after: String(entry.hoursRequested) },
          ],
          description: `Time off: ${plan.planName}`,
          // Until this runs, the request is neither in the list nor off the balance.
          apply: () => taken.unshift(entry),
        });
      }),
    ];
  },
};
