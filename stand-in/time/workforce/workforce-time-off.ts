import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { addToInbox, completeId, dayText, type InboxAction, type InboxEntry, nameOf } from '../../inbox/inbox-items';
import { balancesAfter, payHistory, yearToDate } from '../../pay/payroll';
import { findEmployee, leads, reportsOf } from '../../workforce';
import {
  companyOf,
  ownPersona,
  type Persona,
  personaFor,
  personaOf,
  refusal,
  usesWorkforceTime,
} from './workforce-time';

const WORK_DAY = 8;
const DAY = 86_400_000;
const isoDay = (time: number): string => new Date(time).toISOString().slice(0, 10);
const addDays = (day: string, days: number): string => isoDay(Date.parse(day) + days * DAY);
const isWorkingDay = (day: string): boolean => ![0, 6].includes(new Date(day).getUTCDay());

interface Policy {
  readonly id: string;
  readonly name: string;
  readonly accrualUnit: 'HOURS' | 'DAYS' | 'DOLLARS';
  readonly displayUnit: 'HOURS' | 'DAYS' | 'DOLLARS';
  readonly visibilityType: string;
  readonly decimalPrecision: number;
}
const policy = (id: string, name: string, unit: Policy['accrualUnit']): Policy => ({
  id,
  name,
  accrualUnit: unit,
  displayUnit: unit,
  visibilityType: 'EMPLOYEE',
  decimalPrecision: 2,
});
const vacation = policy('pol-vacation', 'Vacation', 'HOURS');
const sick = policy('pol-sick', 'Sick leave', 'HOURS');
const wellness = policy('pol-wellness', 'Wellness credit', 'DOLLARS');
const volunteering = policy('pol-volunteering', 'Volunteer days', 'DAYS');
const vacationInCanada = policy('pol-vacation-ca', 'Vacation', 'HOURS');

const balanceType = (code: string, name: string, ordinal: number, displayed = true) => ({
  code,
  description: `page.admin.policy.balanceType.${name}`,
  displayed,
  ordinal,
});
const balanceTypes = [
  balanceType('END_OF_YEAR', 'endOfYear', 2),
  balanceType('CURRENT_BALANCE', 'currentBalance', 1),
  balanceType('PENDING', 'pending', 3),
  balanceType('ACCRUED', 'accrued', 4, false),
  balanceType('USED', 'used', 5, false),
];

/** Part of a day: vacation by its hours, sick leave by halves and quarters. Volunteers give whole days. */
const CONFIGURATIONS: Readonly<Record<string, object>> = {
  [vacation.id]: { allowPartialDay: true, allowTimeBasedPartialDay: true },
  [vacationInCanada.id]: { allowPartialDay: true, allowTimeBasedPartialDay: true },
  [sick.id]: {
    allowPartialDay: true,
    allowTimeBasedPartialDay: false,
    partialDayIncrements: [
      { name: '2 hours', value: 2 },
      { name: '4 hours', value: 4 },
      { name: '6 hours', value: 6 },
    ],
  },
};

const timeCode = (id: string, code: string, description: string, usedForRequest = true) => ({
  timeCode: { id, code, description },
  usedForRequest,
});
/** Since April of this year vacation also knows a code for trips home. */
const revisionsOf = ({ id }: Policy, year: string) => {
  const usual = timeCode(`tc-${id}`, id === sick.id ? 'SIC' : id === volunteering.id ? 'VOL' : 'VAC', 'Time off');
  const hidden = timeCode(`tc-${id}-x`, 'ADJ', 'Adjustment', false);
  if (id !== vacation.id) return [{ startDate: '2020-01-01', endDate: null, policyRevisionTimeCodes: [usual, hidden] }];
  const home = timeCode('tc-home', 'HOM', 'Home leave');
  return [
    { startDate: '2020-01-01', endDate: `${year}-03-31`, policyRevisionTimeCodes: [usual, hidden] },
    { startDate: `${year}-04-01`, endDate: null, policyRevisionTimeCodes: [usual, home, hidden] },
  ];
};

interface Transaction {
  readonly id: string;
  readonly policy: Policy;
  readonly transactionType: string;
  readonly effectiveDate: string;
  readonly value: number;
  readonly notes: string | null;
}
interface PartialDay {
  readonly value: number;
  readonly startDateTime?: string;
  readonly endDateTime?: string;
}
interface TimeOffRequest {
  readonly id: string;
  readonly persona: Persona;
  readonly policy: Policy;
  readonly startDate: string;
  readonly endDate: string;
  readonly requestDate: string;
  readonly status: string;
  readonly comment: string;
  readonly duration: number;
  readonly partialDay: PartialDay | null;
}
type Days = Pick<TimeOffRequest, 'startDate' | 'endDate'> & { readonly partialDay?: PartialDay | null };

const OPEN = ['PENDING_APPROVAL', 'APPROVED'];
const DAY_TEXT = /^\d{4}-\d\d-\d\d$/;
const sumOf = (transactions: readonly Transaction[]): number => transactions.reduce((sum, { value }) => sum + value, 0);

function durationOf({ startDate, endDate, partialDay }: Days, unit: Policy['accrualUnit']): number {
  if (!DAY_TEXT.test(startDate) || !DAY_TEXT.test(endDate) || endDate < startDate) {
    throw problem(400, 'startDate and endDate must be days in their order');
  }
  if (partialDay && startDate !== endDate) throw problem(400, 'Part of a day lies on one day');
  let days = 0;
  for (let day = startDate; day <= endDate; day = addDays(day, 1)) if (isWorkingDay(day)) days++;
  if (days === 0) throw refusal(400, 'errors.noWorkingDays');
  const hours = partialDay ? partialDay.value : days * WORK_DAY;
  return unit === 'DAYS' ? hours / WORK_DAY : hours;
}

const pages = <T>(all: readonly T[], { query }: SignedInRequest): readonly T[] => {
  const [page, size] = [Number(query.get('page')), Number(query.get('per_page'))];
  if (!page || !size) throw problem(400, 'page and per_page are missing');
  return all.slice((page - 1) * size, page * size);
};
const listIn = ({ query }: SignedInRequest, name: string): readonly string[] | undefined => query.get(name)?.split(',');

/** Time off of the workforce product: each balance is the sum of what has been booked on it. */
export const workforceTimeOff: Area = {
  flags: ({ eeid }) => {
    const hasTeam = usesWorkforceTime(eeid) && reportsOf(eeid).length > 0;
    return {
      WFM_MYSELF_TIME_OFF_VIEW: usesWorkforceTime(eeid),
      WFM_MYSELF_TIME_OFF_EDIT: usesWorkforceTime(eeid),
      EMPLOYEE_TEAM_CALENDAR: usesWorkforceTime(eeid),
      WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW: hasTeam,
      WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT: hasTeam,
      WFM_TEAM_TIME_OFF_VIEW: hasTeam,
      WFM_TEAM_TIME_OFF_EDIT: hasTeam,
    };
  },
  flagsFor: (user, { eeid }) => {
    const isMine = usesWorkforceTime(user.eeid) && usesWorkforceTime(eeid) && leads(user.eeid, eeid);
    return { WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW: isMine, WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT: isMine };
  },
  routes: (world) => {
    const { clock } = world;
    const manual = new Map<string, Transaction[]>();
    const requests: TimeOffRequest[] = [];
    let ids = 0;

    const policiesOf = ({ employee: { eeId }, componentCompany: { coId } }: Persona): readonly Policy[] => {
      if (coId !== 'C1') return [vacationInCanada];
      return eeId === '100245' ? [vacation, sick, wellness, volunteering] : [vacation, sick, wellness];
    };
    const policyOf = (persona: Persona, id: unknown): Policy => {
      const found = policiesOf(persona).find((one) => one.id === id);
      if (!found) throw problem(404, 'Not a policy of this persona');
      return found;
    };

    /** What each regular pay has brought: the same as on the pay statement. */
    const accrualsOf = ({ employee: { eeId } }: Persona): Omit<Transaction, 'id'>[] => {
      const employee = findEmployee(eeId, 'C1');
      const history = employee
        ? payHistory(employee, clock.today(), 48).filter(({ hundredthsOfHours }) => hundredthsOfHours !== undefined)
        : [];
      return history.flatMap((pay) => {
        const year = yearToDate(history, pay);
        const [now, before] = [balancesAfter(year), balancesAfter(year.filter((one) => one !== pay))];
        return [vacation, sick, wellness].map((one) => {
          const amountIn = (balances: typeof now) => balances.find(({ name }) => name === one.name)?.amount;
          const carried = one === vacation ? 24 : 0;
          return {
            policy: one,
            transactionType: 'ACCRUAL',
            effectiveDate: pay.payDate,
            value: (amountIn(now) ?? 0) - (amountIn(before) ?? carried),
            notes: null,
          };
        });
      });
    };
    const bookingsOf = (persona: Persona): readonly Transaction[] => {
      const year = clock.today().slice(0, 4);
      const first = (one: Policy, transactionType: string, value: number) => ({
        policy: one,
        transactionType,
        effectiveDate: `${year}-01-01`,
        value,
        notes: null,
      });
      const given =
        persona.componentCompany.coId === 'C1'
          ? [...accrualsOf(persona), first(vacation, 'CARRY_OVER', 24), first(volunteering, 'ACCRUAL', 2)]
          : [first(vacationInCanada, 'IMPORT', 10)];
      const used = requests
        .filter((request) => request.persona.id === persona.id && request.status === 'APPROVED')
        .map((request) => ({
          policy: request.policy,
          transactionType: 'USAGE',
          effectiveDate: request.startDate,
          value: -request.duration,
          notes: null,
        }));
      const own = policiesOf(persona);
      return [
        ...[...given, ...used].map((one) => ({
          ...one,
          id: `bt-${one.policy.id}-${one.transactionType.toLowerCase()}-${one.effectiveDate}`,
        })),
        ...(manual.get(persona.id) ?? []),
      ]
        .filter((one) => own.includes(one.policy))
        .sort((one, other) => other.effectiveDate.localeCompare(one.effectiveDate));
    };
    const bookedOn = (persona: Persona, { id }: Policy, until: string) =>
      bookingsOf(persona).filter(
        (one) =>
          one.policy.id === id && one.effectiveDate.slice(0, 4) === until.slice(0, 4) && one.effectiveDate <= until,
      );
    /** With the regular pays until December. */
    const stillToCome = (persona: Persona, one: Policy, until: string) => {
      const accruals = bookedOn(persona, one, until).filter(({ transactionType }) => transactionType === 'ACCRUAL');
      return one === volunteering ? 0 : (24 - accruals.length) * (accruals[0]?.value ?? 0);
    };
    const balanceOf = (persona: Persona, one: Policy, until: string) => {
      const booked = bookedOn(persona, one, until);
      const ofYear = sumOf(bookedOn(persona, one, `${until.slice(0, 4)}-12-31`));
      const pending = requests
        .filter((request) => request.persona.id === persona.id && request.policy === one)
        .filter(({ status }) => status === 'PENDING_APPROVAL')
        .reduce((sum, { duration }) => sum + duration, 0);
      return {
        policy: one,
        balanceTypes,
        currentBalance: sumOf(booked),
        endOfYear: ofYear + stillToCome(persona, one, until) - pending,
        pending,
        accrued: sumOf(booked.filter(({ transactionType }) => transactionType === 'ACCRUAL')),
        used: -sumOf(booked.filter(({ transactionType }) => transactionType === 'USAGE')),
      };
    };

    const whose = (request: SignedInRequest) => personaFor(request, request.params['persona']);
    /** Nobody adjusts their own balance. */
    const managed = (request: SignedInRequest, id: string | undefined): Persona => {
      const persona = personaFor(request, id);
      if (!leads(request.user.eeid, persona.employee.eeId)) throw refusal(403, 'errors.noRight');
      return persona;
    };
    const checkAmount = (persona: Persona, one: Policy, change: number) => {
      const left = balanceOf(persona, one, clock.today()).currentBalance;
      if (left + change < 0) throw refusal(400, 'errors.balanceTooLow', { 0: left });
    };
    const manualOf = (request: SignedInRequest) => {
      companyOf(request);
      const [personaId, list] =
        [...manual].find(([, all]) => all.some(({ id }) => id === request.params['transaction'])) ?? [];
      const at = list?.findIndex(({ id }) => id === request.params['transaction']) ?? -1;
      const transaction = list?.[at];
      if (!list || !transaction) throw problem(404, 'No such manual transaction');
      return { persona: managed(request, personaId), list, at, transaction };
    };

    const checkDays = (persona: Persona, days: Days, besides?: string) => {
      const other = requests.find(
        (one) =>
          one.persona.id === persona.id &&
          one.id !== besides &&
          OPEN.includes(one.status) &&
          one.startDate <= days.endDate &&
          one.endDate >= days.startDate,
      );
      if (other) throw refusal(400, 'errors.overlappingRequest', { 0: other.startDate, 1: other.endDate });
    };
    const add = (persona: Persona, one: Policy, days: Days, status: string, comment = ''): TimeOffRequest => {
      const { startDate, endDate, partialDay = null } = days;
      const request = {
        id: `tor-${++ids}`,
        persona,
        policy: one,
        startDate,
        endDate,
        requestDate: clock.today(),
        status,
        comment,
        duration: durationOf(days, one.accrualUnit),
        partialDay,
      };
      requests.push(request);
      return request;
    };
    const requestOf = (request: SignedInRequest): TimeOffRequest => {
      companyOf(request);
      const found = requests.find(({ id }) => id === request.params['request']);
      if (!found) throw problem(404, 'No such request');
      personaFor(request, found.persona.id);
      return found;
    };
    const inOrder = (all: readonly TimeOffRequest[]) =>
      [...all].sort((one, other) => one.startDate.localeCompare(other.startDate));

    // what was asked for before: on working days of the weeks to come
    const today = clock.today();
    const monday = (weeks: number) => addDays(today, ((8 - new Date(today).getUTCDay()) % 7) + weeks * 7);
    const span = (weeks: number, from: number, to = from) => ({
      startDate: addDays(monday(weeks), from),
      endDate: addDays(monday(weeks), to),
    });
    const [maya, tomas, grace] = ['100245', '100318', '100326'].map((eeid) => personaOf(eeid, 'C1')) as [
      Persona,
      Persona,
      Persona,
    ];
    add(maya, vacation, span(3, 0, 3), 'APPROVED');
    add(maya, volunteering, span(5, 2), 'PENDING_APPROVAL');
    add(tomas, vacation, span(2, 3, 4), 'PENDING_APPROVAL', 'My sister’s wedding');
    add(tomas, sick, span(1, 1), 'APPROVED');
    add(grace, vacation, span(4, 0, 2), 'APPROVED');
    add(grace, vacation, span(6, 4), 'PENDING_APPROVAL');

    /** Its own pages lead to the request in the inbox, where it is decided. */
    const entryOf = (known: TimeOffRequest, viewer: string): InboxEntry => {
      const { id, persona, policy: kind, startDate, endDate, duration, status, comment } = known;
      const { eeId } = persona.employee;
      const isOwn = viewer === eeId;
      const source = 'WFM_TOA';
      const approve = { code: 'APPROVE', name: 'Approve', source };
      const deny = { code: 'DENY', name: 'Decline', source, commentRequired: true };
      const cancel = { code: 'SUBMIT_CANCELLATION', name: 'Cancel', source };
      const isPending = status === 'PENDING_APPROVAL';
      const change = { code: 'EDIT', name: 'Change', source, custom: true };
      const ofOwner = [...(isPending ? [change] : []), ...(OPEN.includes(status) ? [cancel] : [])];
      const actions: readonly InboxAction[] = isOwn ? ofOwner : isPending ? [approve, deny] : [];
      const next: Readonly<Record<string, string>> = {
        APPROVE: 'APPROVED',
        DENY: 'DECLINED',
        SUBMIT_CANCELLATION: 'CANCELLED',
      };
      const field = (name: string, newValue: string) => ({ id: name, name, type: 'Text', oldValue: '', newValue });
      return {
        id: `wfm/timeOff/${persona.componentCompany.coId}/${id}`,
        source,
        status: null,
        modified: known.requestDate,
        details: () => ({
          forEmployeeId: completeId(eeId),
          forEmployeeName: nameOf(eeId),
          description: `Time off: ${kind.name}`,
          initiatorComments: comment,
          currentApprovers: [],
          history: [],
          changeGroups: [
            {
              name: 'Request',
              changes: [
                field('First day', dayText(startDate)),
                field('Last day', dayText(endDate)),
                field(kind.accrualUnit === 'DAYS' ? 'Days' : 'Hours', String(duration)),
              ],
            },
          ],
          actions,
        }),
        act: (code, comments) => {
          const action = actions.find((one) => one.code === code);
          const at = requests.findIndex((one) => one.id === id);
          if (!action) throw problem(409, 'This was decided before');
          if (action.commentRequired && !comments) throw problem(400, 'The comment is missing');
          requests[at] = { ...known, status: next[code]! };
        },
      };
    };
    addToInbox(world, 'workforce', (eeid) =>
      requests
        .filter(({ persona: { employee } }) => employee.eeId === eeid || leads(eeid, employee.eeId))
        .map((request) => entryOf(request, eeid)),
    );

    const teamOf = (request: SignedInRequest, pendingOnly = false): readonly TimeOffRequest[] => {
      const coid = companyOf(request);
      const { query, user } = request;
      if (query.get('approverId') !== ownPersona(request).id) throw problem(403, 'Only for the teams of the user');
      const statuses = pendingOnly ? ['PENDING_APPROVAL'] : (listIn(request, 'statuses') ?? []);
      const wanted = (query.get('name') ?? '').toLowerCase();
      const teams = query.getAll('teams');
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
      const keyOf = ({ persona: { employee }, startDate, requestDate }: TimeOffRequest) =>
        ({ EMPLOYEE: employee.lastName, REQUEST_DATE: requestDate })[query.get('sortBy') ?? ''] ?? startDate;
      return inOrder(found).sort((one, other) => keyOf(one).localeCompare(keyOf(other)));
    };
    const codes = (persona: Persona, { query }: SignedInRequest) => {
      const [from, to] = [query.get('startDate') ?? '', query.get('endDate') ?? ''];
      if (!DAY_TEXT.test(from) || !DAY_TEXT.test(to)) throw problem(400, 'startDate and endDate must be days');
      return policiesOf(persona)
        .filter(({ accrualUnit }) => accrualUnit !== 'DOLLARS')
        .map((one) => ({ id: one.id, policyRevisionInfoDtos: revisionsOf(one, clock.today().slice(0, 4)) }));
    };

    return [
      // by employee number and company: how the app finds a member of the team
      onGateway('GET /api/v1/toa/personas/:employee', (request) => {
        const [eeid = '', coid = ''] = (request.params['employee'] ?? '').split('-');
        if (companyOf(request) !== coid) throw problem(403, 'The header COID names another company');
        return personaFor(request, personaOf(eeid, coid).id);
      }),
      onGateway('GET /api/v1/toa/personas/:persona/balances', (request) => {
        const persona = whose(request);
        const day = request.query.get('asOfDate') ?? '';
        if (!DAY_TEXT.test(day)) throw problem(400, 'asOfDate must be a day');
        const only = request.query.get('policyId');
        return policiesOf(persona)
          .filter(({ id }) => !only || id === only)
          .map((one) => balanceOf(persona, one, day));
      }),
      onGateway('GET /api/v1/toa/personas/:persona/balance-transactions', (request) => {
        const persona = whose(request);
        const [year, types, policies] = [
          request.query.get('year') ?? '',
          listIn(request, 'transactionTypes'),
          listIn(request, 'policyIds'),
        ];
        const found = bookingsOf(persona).filter(
          (one) =>
            one.effectiveDate.startsWith(year) &&
            (types?.includes(one.transactionType) ?? true) &&
            (policies?.includes(one.policy.id) ?? true),
        );
        return pages(found, request).map((one) => ({ ...one, persona }));
      }),
      onGateway('POST /api/v1/toa/balance-transactions', (request) => {
        const body = request.body as Omit<Transaction, 'id' | 'policy'> & { personaId: string; policyId: string };
        const persona = managed(request, body.personaId);
        const one = policyOf(persona, body.policyId);
        if (body.transactionType !== 'MANUAL' || !DAY_TEXT.test(body.effectiveDate) || !Number.isFinite(body.value)) {
          throw problem(400, 'A manual transaction has a day and a value');
        }
        checkAmount(persona, one, body.value);
        const { effectiveDate, value, notes } = body;
        const booked = { id: `bt-${++ids}`, policy: one, transactionType: 'MANUAL', effectiveDate, value, notes };
        manual.set(persona.id, [...(manual.get(persona.id) ?? []), booked]);
        return { id: booked.id };
      }),
      onGateway('PATCH /api/v1/toa/balance-transactions/:transaction', (request) => {
        const { persona, list, at, transaction } = manualOf(request);
        const { effectiveDate, value, notes } = request.body as Transaction;
        checkAmount(persona, transaction.policy, value - transaction.value);
        list[at] = { ...transaction, effectiveDate, value, notes };
        return { id: transaction.id };
      }),
      onGateway('DELETE /api/v1/toa/balance-transactions/:transaction', (request) => {
        const { persona, list, at, transaction } = manualOf(request);
        checkAmount(persona, transaction.policy, -transaction.value);
        list.splice(at, 1);
        return {};
      }),
      onGateway('GET /api/v1/toa/time-off-policies/personas/:persona/policies', (request) => {
        const isWithMoney = request.query.get('dollarPolicyIncluded') === 'true';
        return policiesOf(whose(request)).filter(({ accrualUnit }) => isWithMoney || accrualUnit !== 'DOLLARS');
      }),
      onGateway('GET /api/v1/toa/time-off-policies/:policy/configuration', (request) => {
        companyOf(request);
        return CONFIGURATIONS[request.params['policy'] ?? ''] ?? { allowPartialDay: false };
      }),
      onGateway('GET /api/v1/toa/employee/get-my-request-policies', (request) => codes(ownPersona(request), request)),
      onGateway('GET /api/v1/toa/employee/get-request-persona-policies', (request) =>
        codes(personaFor(request, request.query.get('personaId') ?? ''), request),
      ),

      onGateway('GET /api/v1/toa/personas/:persona/timeoff-requests/planned', (request) => {
        const persona = whose(request);
        return pages(inOrder(requests.filter((one) => one.persona.id === persona.id)), request);
      }),
      onGateway('GET /api/v1/toa/personas/:persona/team-time-off-requests', (request) => {
        const persona = whose(request);
        const [from, to] = [request.query.get('startDate') ?? '', request.query.get('endDate') ?? ''];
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
        const body = request.body as Days & {
          persona: { id: string };
          policy: { id: string };
          partial?: PartialDay;
        };
        const persona = personaFor(request, body.persona.id);
        const { accrualUnit } = policyOf(persona, body.policy.id);
        return durationOf({ ...body, partialDay: body.partial ?? null }, accrualUnit);
      }),
      onGateway('POST /api/v1/toa/time-off-requests', (request) => {
        const body = request.body as Days & { personaId: string; policyId: string; comment: string };
        const persona = personaFor(request, body.personaId);
        const one = policyOf(persona, body.policyId);
        if (one.accrualUnit === 'DOLLARS') throw problem(400, 'Money is no time');
        checkDays(persona, body);
        return { id: add(persona, one, body, 'PENDING_APPROVAL', body.comment).id };
      }),
      onGateway('PATCH /api/v1/toa/time-off-requests/:request', (request) => {
        const known = requestOf(request);
        const { startDate, endDate, partialDay = null, comment } = request.body as Days & { comment: string };
        if (known.status !== 'PENDING_APPROVAL') throw refusal(400, 'errors.noRight');
        const days = { startDate, endDate, partialDay };
        checkDays(known.persona, days, known.id);
        const duration = durationOf(days, known.policy.accrualUnit);
        requests[requests.indexOf(known)] = { ...known, ...days, comment, duration };
        return { id: known.id };
      }),

      onGateway('GET /api/v1/toa/teams', (request) => {
        companyOf(request);
        if (reportsOf(request.user.eeid).length === 0) return [];
        return pages(
          [
            { id: 'team-lines', name: 'Line scheduling' },
            { id: 'team-stock', name: 'Inventory', delegatedTeam: true },
          ],
          request,
        );
      }),
      onGateway('GET /api/v1/wfm/companies/:alias/display-preferences/toa', (request) => ({
        displayPreferences: {
          durationDisplayOption: companyOf(request) === 'C1' ? 'HOURS_AND_MINUTES' : 'DECIMAL',
        },
      })),
    ];
  },
};
