/*
 * Holds the time-off requests and manual corrections, and derives bookings and balances from them.
 * bookingsOf merges accruals from the pay history, fixed entries for the year, usage from approved
 * requests and the corrections; balanceOf sums what bookedOn selects from that. `requests`,
 * `manual` and the id counter are the state, and the first two are handed out as they are, so the
 * balance routes and the inbox write to them directly. A few requests are added at creation.
 */
import { problem } from '../../frame/answer';
import type { World } from '../../frame/world';
import { balancesAfter, payHistory, yearToDate } from '../../pay/payroll';
import { findEmployee } from '../../workforce';
import { type Persona, personaOf, refusal } from './workforce-time';
import {
  addDays,
  balanceTypes,
  durationOf,
  OPEN,
  type Policy,
  type RequestedDays,
  sick,
  sumOf,
  type TimeOffRequest,
  type Transaction,
  vacation,
  vacationInCanada,
  volunteering,
  wellness,
} from './workforce-time-off-policies';

/** What has been booked on each balance, and what was asked for. */
export function timeOffBook({ clock }: World) {
  const manual = new Map<string, Transaction[]>();
  const requests: TimeOffRequest[] = [];
  let ids = 0;
  const newId = (kind: string): string => `${kind}-${++ids}`;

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
      // A pay's accrual is the difference between the balances with and without it. Where there is
      // no earlier balance, vacation starts from 24, the CARRY_OVER that bookingsOf books
      // separately: a first pay that leaves 28 counts as 4. Change both figures together, or the
      // sum drifts from the pay statement.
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
    // An approved request books its whole duration on its first day, as a negative value; one in
    // another status books nothing.
    const used = requests
      .filter((request) => request.persona.id === persona.id && request.status === 'APPROVED')
      .map((request) => ({
        policy: request.policy,
        transactionType: 'USAGE',
        effectiveDate: request.startDate,
        value: -request.duration,
        notes: null,
      }));
    // The volunteering entry above is made for everybody in C1, and the filter on own policies
    // drops it where it doesn't belong. The result has the newest first, which stillToCome relies
    // on.
    const own = policiesOf(persona);
    // Ids of derived bookings are built from policy, type and day, so they stay the same although
    // the bookings are made anew on each call.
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
  // Covers the calendar year of `until`, up to and including that day; hours carried over count
  // through a booking of their own.
  const bookedOn = (persona: Persona, { id }: Policy, until: string) =>
    bookingsOf(persona).filter(
      (one) =>
        one.policy.id === id && one.effectiveDate.slice(0, 4) === until.slice(0, 4) && one.effectiveDate <= until,
    );
  /** With the regular pays until December. */
  const stillToCome = (persona: Persona, one: Policy, until: string) => {
    const accruals = bookedOn(persona, one, until).filter(({ transactionType }) => transactionType === 'ACCRUAL');
    // Reckons with 24 regular pays a year, each worth as much as the latest: after 10 pays of 4
    // hours, 14 * 4 = 56 are to come. Volunteering gets its accrual once a year, so nothing
    // follows, and a policy without accruals gives 0.
    return one === volunteering ? 0 : (24 - accruals.length) * (accruals[0]?.value ?? 0);
  };
  const balanceOf = (persona: Persona, one: Policy, until: string) => {
    const booked = bookedOn(persona, one, until);
    // Runs to 31 December, so approved days off later in the year already lower endOfYear. Pending
    // ones lower that figure too, but not currentBalance.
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

  // Two spans overlap when each starts no later than the other ends, so one shared day is enough.
  // `besides` leaves a request out by its id, so that it doesn't collide with itself.
  const checkDays = (persona: Persona, days: RequestedDays, besides?: string) => {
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
  // Looks for no overlaps, which is the work of checkDays. durationOf throws on unusable days
  // before anything is pushed.
  const add = (persona: Persona, one: Policy, days: RequestedDays, status: string, comment = ''): TimeOffRequest => {
    const { startDate, endDate, partialDay = null } = days;
    const request = {
      id: newId('tor'),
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
  const inOrder = (all: readonly TimeOffRequest[]) =>
    [...all].sort((one, other) => one.startDate.localeCompare(other.startDate));

  // what was asked for before: on working days of the weeks to come
  const today = clock.today();
  // Days to the next Monday, 0 on a Monday itself: on a Wednesday (8 - 3) % 7 = 5, and each week
  // adds 7.
  const monday = (weeks: number) => addDays(today, ((8 - new Date(today).getUTCDay()) % 7) + weeks * 7);
  // `from` and `to` count from that Monday, so 0 to 3 is Monday to Thursday.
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

  return { manual, requests, newId, policiesOf, policyOf, bookingsOf, balanceOf, checkDays, add, inOrder };
}
export type TimeOffBook = ReturnType<typeof timeOffBook>;
