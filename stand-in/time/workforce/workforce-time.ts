/*
 * Stands in for the workforce product's personas and time clock, and supplies the identity checks
 * that its neighbours import. A request names its company in a header; companyOf validates it, and
 * ownPersona or personaFor turns it into a persona. Punches are kept in memory per persona, newest
 * first, and each new one is checked against the latest that counted. The tables of punch types,
 * successors and labor metric choices drive both that check and the lists sent to the client.
 */
import { type Company, demoCompanies } from '../../companies';
import { problem, Refusal, json } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { findEmployee, leads } from '../../workforce';
import { isAtPlant } from '../work-place';

/** Who keeps time with the workforce product: Maya at both companies, her reports at the first. */
const WFM_USERS = ['100245', '100318', '100326'];
export const usesWorkforceTime = (eeid: string): boolean => WFM_USERS.includes(eeid);

/** The product's own ids, none of which is an id of the HR product. */
const componentCompany = ({ companyId, companyName }: Company) => ({
  id: `cc-${companyId.toLowerCase()}`,
  coId: companyId,
  name: companyName,
});

export interface Persona {
  readonly id: string;
  readonly employee: {
    readonly id: string;
    readonly eeId: string;
    readonly firstName: string;
    readonly lastName: string;
    readonly preferredFirstName: string | null;
    readonly suffix: null;
  };
  readonly componentCompany: { readonly id: string; readonly coId: string; readonly companyCode: string };
}

/** Refused as the product refuses: with the key of a text. */
export const refusal = (status: number, translationKey: string, args: Record<string, unknown> = {}): Refusal =>
  new Refusal(json({ translationKey, arguments: args }, status));

/**
 * Ids are built from the arguments: 100245 at C1 gives persona per-100245-c1, employee emp-100245
 * and company cc-c1. The persona id contains the company, so data kept under it stays apart for
 * somebody who works at two companies, while the employee id is the same at both.
 */
export function personaOf(eeid: string, coid: string): Persona {
  const employee = findEmployee(eeid, coid);
  if (!employee || !usesWorkforceTime(eeid)) throw problem(404, 'Nobody with this product at this company');
  const { firstName, lastName, preferredName } = employee;
  return {
    id: `per-${eeid}-${coid.toLowerCase()}`,
    employee: {
      id: `emp-${eeid}`,
      eeId: eeid,
      firstName,
      lastName,
      preferredFirstName: preferredName ?? null,
      suffix: null,
    },
    componentCompany: { id: `cc-${coid.toLowerCase()}`, coId: coid, companyCode: coid },
  };
}

/** The company that a request is about: it must say so, and it must be one of the user's. */
export function companyOf({ headers, user }: SignedInRequest): string {
  // Three cases end in the same 403: no header, a user without this product, and a company where
  // the user is not employed. Callers may therefore pass the result to personaOf for the same user
  // without meeting its 404.
  const coid = headers['coid'];
  if (!coid || !usesWorkforceTime(user.eeid) || !findEmployee(user.eeid, coid)) {
    throw problem(403, 'The header COID must name a company of the user');
  }
  return coid;
}
export const ownPersona = (request: SignedInRequest): Persona => personaOf(request.user.eeid, companyOf(request));

/** The persona that a path names, at the company of the request: one's own, or that of somebody on the team. */
export function personaFor(request: SignedInRequest, id: string | undefined): Persona {
  const coid = companyOf(request);
  // The id is not taken apart; the persona of each known user is built and its id compared.
  // findEmployee has to come first, because personaOf throws for somebody who is not at this
  // company and would end the search early. An undefined id matches nobody.
  const eeid = WFM_USERS.find((one) => findEmployee(one, coid) && personaOf(one, coid).id === id);
  if (!eeid) throw problem(404, 'No such persona at this company');
  // Leading is asked only about others, so people always reach their own persona.
  if (eeid !== request.user.eeid && !leads(request.user.eeid, eeid))
    throw problem(403, 'Only for oneself and one’s team');
  return personaOf(eeid, coid);
}

interface Choice {
  readonly id: string;
  readonly code: string;
  readonly description: string;
}
interface Punch {
  readonly id: string;
  readonly timestamp: string;
  readonly timestampRounded: string;
  readonly timestampUser: null;
  readonly timeZone: null;
  readonly type: string;
  readonly latitude: number | null;
  readonly longitude: number | null;
  readonly geofenceProcessingResult: string;
  readonly laborMetricMap: Record<string, { value: Choice | string | number }>;
}

/**
 * What may follow while at work. A transfer may follow a transfer, but a meal or break must be
 * ended before checking out.
 */
const WORK = ['CHECK_OUT', 'MEAL_START', 'BREAK_START', 'TRANSFER'];
/**
 * What may follow when not at work, which is also the state of somebody without any punch that
 * counted.
 */
const LEAVE = ['CHECK_IN', 'CALL_BACK_IN'];
/** What may follow a punch. */
const FOLLOWING: Readonly<Record<string, readonly string[]>> = {
  CHECK_IN: WORK,
  MEAL_END: WORK,
  BREAK_END: WORK,
  TRANSFER: WORK,
  CHECK_OUT: LEAVE,
  CALL_BACK_OUT: LEAVE,
  CALL_BACK_IN: ['CALL_BACK_OUT'],
  MEAL_START: ['MEAL_END'],
  BREAK_START: ['BREAK_END'],
};
/**
 * A new punch must be listed here for its company and also be allowed by FOLLOWING. After CHECK_IN
 * at C2 that leaves CHECK_OUT and MEAL_START.
 */
export const PUNCH_TYPES: Readonly<Record<string, readonly string[]>> = {
  C1: ['CHECK_IN', 'CHECK_OUT', 'MEAL_START', 'MEAL_END', 'BREAK_START', 'BREAK_END', 'TRANSFER'],
  C2: ['CHECK_IN', 'CHECK_OUT', 'MEAL_START', 'MEAL_END'],
};

/**
 * Ids and codes come from the position: the third job gets id job-3 and code J03. Inserting a name
 * in the middle therefore renumbers all that follow.
 */
const choices = (code: string, names: readonly string[]): readonly Choice[] =>
  names.map((description, at) => ({
    id: `${code.toLowerCase()}-${at + 1}`,
    code: `${code.slice(0, 1)}${String(at + 1).padStart(2, '0')}`,
    description,
  }));
const locations = choices('LOCATION', ['Tacoma plant', 'Harbor warehouse', 'Head office']);
const jobs = choices('JOB', [
  'Production planning',
  'Inventory count',
  'Goods receiving',
  ...Array.from({ length: 45 }, (_, at) => `Line ${String(at + 1).padStart(2, '0')} scheduling`),
]);
export const CHOICES: Readonly<Record<string, readonly Choice[]>> = { LOCATION: locations, JOB: jobs };
const metric = (code: string, kind: string) => ({
  id: `lm-${code}`,
  code,
  nameKey: `custom.${code}`,
  valueTypeNameKey: `domain.laborMetric.valueType.${kind}`,
});
/**
 * The lot number has no entry in CHOICES, which is what marks it as free text when a punch is
 * saved.
 */
export const metrics = [metric('LOCATION', 'choice'), metric('JOB', 'choice'), metric('Lot number', 'text')];
/** The head office plans, the others do all the rest. */
const jobsAt = (location: Choice): readonly Choice[] =>
  location === locations[2] ? jobs.slice(0, 2) : jobs.filter((_, at) => at !== 1);

/** Companies, personas and the time clock of the workforce product. */
export const workforceTime: Area = {
  flags: ({ eeid }) => ({
    WFM_MYSELF_MOBILE_CLOCK_VIEW: usesWorkforceTime(eeid),
    WFM_MYSELF_MOBILE_CLOCK_EDIT: usesWorkforceTime(eeid),
  }),
  routes: ({ clock }) => {
    // Created with the routes, so building them again starts with no punches. The key is the
    // persona id, and the newest punch comes first.
    const punches = new Map<string, Punch[]>();
    // Stores the empty list before returning it, so that a punch added to the result is kept for
    // the next call.
    const punchesOf = ({ id }: Persona): Punch[] => {
      const known = punches.get(id) ?? [];
      punches.set(id, known);
      return known;
    };
    const own = (product: string) => onGateway(`GET /api/v1/${product}/personas/myself`, ownPersona);
    return [
      onGateway('GET /api/v1/wfm/employees/myself/component-companies', ({ headers, query, user, tenant }) => {
        // The client makes this call to learn its companies, so a COID header here is refused,
        // unlike in the calls that need one.
        if (headers['coid'] !== undefined) throw problem(400, 'This request finds the companies and names none');
        if (query.get('tenantAlias') !== tenant.alias) throw problem(400, 'tenantAlias names another tenant');
        return usesWorkforceTime(user.eeid)
          ? demoCompanies.filter(({ companyId }) => findEmployee(user.eeid, companyId)).map(componentCompany)
          : [];
      }),
      own('ta'),
      own('toa'),
      own('sched'),
      onGateway('GET /api/v1/ta/roles/getAll', (request) => {
        companyOf(request);
        return [{ nameKey: 'domain.employee.role.employee' }, { nameKey: 'domain.employee.role.manager' }];
      }),
      onGateway('GET /api/v1/ta/personas/geofence-enforcement', (request) => ({
        geofenceEnforcement: companyOf(request) === 'C1' ? 'ACTIVE' : 'NONE',
      })),
      onGateway('GET /api/v1/ta/punches/punches-since-check-in', (request) => {
        const all = punchesOf(ownPersona(request));
        // Pages count from 1: page 2 with a size of 10 gives slice(10, 20). A missing or
        // non-numeric value becomes 0 or NaN and is refused.
        const [page, size] = [Number(request.query.get('page')), Number(request.query.get('per_page'))];
        if (!page || !size) throw problem(400, 'page and per_page are missing');
        return all.slice((page - 1) * size, page * size);
      }),
      onGateway('POST /api/v1/ta/punches', (request) => {
        const persona = ownPersona(request);
        const { coId } = persona.componentCompany;
        const all = punchesOf(persona);
        const body = request.body as {
          timestamp: string;
          type: string;
          latitude: number | null;
          longitude: number | null;
          lmMap: Record<string, string | number>;
        };
        const now = clock.now();
        // Takes only text ending in Z and at most 86,400,000 ms, one day, before or after the
        // clock of this world. That clock is used instead of the real one, so the check follows a
        // date set there.
        if (!/Z$/.test(body.timestamp) || Math.abs(Date.parse(body.timestamp) - now.getTime()) > 86_400_000) {
          throw problem(400, 'timestamp must be a moment of now, in UTC');
        }
        // The list is newest first, so this finds the latest punch that counted. One made outside
        // the fence is skipped: a CHECK_IN refused for its place can be tried again, since the
        // state before it still holds.
        const last = all.find((punch) => punch.geofenceProcessingResult !== 'ACTIVE_OUTSIDE_FENCE');
        const mayFollow = last ? FOLLOWING[last.type] : LEAVE;
        if (!PUNCH_TYPES[coId]?.includes(body.type) || !mayFollow?.includes(body.type)) {
          throw refusal(400, 'errors.punch.outOfOrder');
        }
        const { latitude, longitude } = body;
        // Only C1 needs a position, and it is tested for null before isAtPlant is asked about it.
        if (coId === 'C1' && (latitude === null || longitude === null)) throw refusal(400, 'errors.punch.placeMissing');
        // Being outside the fence does not throw. The punch is stored and returned with its
        // result, and the client learns from that result that it does not count.
        const isRefused = coId === 'C1' && !isAtPlant(latitude, longitude);
        const laborMetricMap = Object.fromEntries(
          Object.entries(body.lmMap).flatMap(([code, value]) => {
            // Blank values are dropped, so the punch holds only what was filled in. A code such as
            // J03 is replaced by its whole choice, while a metric without choices keeps the value
            // as sent.
            if (value === '' || value === null || value === undefined) return [];
            const choice = CHOICES[code]?.find((one) => one.code === value);
            if (CHOICES[code] && !choice) throw problem(400, `${code} has no choice ${value}`);
            return [[code, { value: choice ?? value }]];
          }),
        );
        // The rounded time goes to the nearest 300,000 ms, five minutes: 08:07:29 becomes 08:05
        // and 08:07:31 becomes 08:10. The number in the id counts all punches of the persona so
        // far, those outside the fence included.
        const punch: Punch = {
          id: `punch-${coId}-${all.length + 1}`,
          timestamp: body.timestamp,
          timestampRounded: new Date(Math.round(Date.parse(body.timestamp) / 300_000) * 300_000).toISOString(),
          timestampUser: null,
          timeZone: null,
          type: body.type,
          latitude,
          longitude,
          geofenceProcessingResult: isRefused ? 'ACTIVE_OUTSIDE_FENCE' : 'INSIDE_FENCE',
          laborMetricMap,
        };
        // Added at the front, since the search for the last punch relies on that order.
        all.unshift(punch);
        return punch;
      }),
      onGateway('GET /api/v1/ta/personas/:persona/assignments/labor-metric-groups', (request) => {
        personaFor(request, request.params['persona']);
        // The cascade offers jobs by location: the head office gets the first two, the other
        // places all except the second, 47 of 48. Each metric with choices has its first one as
        // primary; the lot number has none.
        return [
          {
            startDate: '2020-01-01',
            endDate: null,
            cascadeType: 'CASCADING',
            cascadeOrder: ['LOCATION', 'JOB'],
            cascadeDetails: locations.map((location) => ({
              lmCode: 'LOCATION',
              laborMetricChoice: location,
              cascadeDetails: jobsAt(location).map((job) => ({ lmCode: 'JOB', laborMetricChoice: job })),
            })),
            assignments: metrics.map((laborMetric) => ({
              laborMetric,
              primaryChoices: (CHOICES[laborMetric.code] ?? []).slice(0, 1),
            })),
          },
        ];
      }),
      onGateway('GET /api/v1/wfm/labor-metric/:persona/labor-metric-choices', (request) => {
        const { query, params } = request;
        // Somebody else's persona is checked for access; "myself" needs no look-up, as the choices
        // are the same for everybody.
        if (params['persona'] !== 'myself') personaFor(request, params['persona']);
        if (query.get('lang') !== 'en_US') throw problem(400, 'lang must be en_US');
        const [page, size] = [Number(query.get('pageNumber')), Number(query.get('maxResults'))];
        const wanted = (query.get('filter') ?? '').toLowerCase();
        // The filter looks in code and description together, ignoring case, so both "j03" and
        // "receiving" find Goods receiving. An unknown metric gives an empty list, not an error.
        const found = (CHOICES[query.get('laborMetricCode') ?? ''] ?? []).filter(({ code, description }) =>
          `${code} ${description}`.toLowerCase().includes(wanted),
        );
        // Paged after filtering, counting from 1: with 48 jobs and a size of 20, page 3 holds the
        // last 8.
        return found.slice((page - 1) * size, page * size);
      }),
    ];
  },
};
