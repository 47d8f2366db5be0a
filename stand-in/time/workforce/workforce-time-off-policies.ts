/*
 * Defines the time-off policies and the rules around them: day arithmetic, the length of a
 * request, the codes valid for a policy, and paging and filters for the routes. Days are text in
 * year-month-day order, so comparing strings compares days. The functions work from their
 * arguments and these constants and keep no state.
 */
import { problem } from '../../frame/answer';
import type { SignedInRequest } from '../../frame/area';
import { type Persona, personaFor, refusal } from './workforce-time';

const WORK_DAY = 8;
const DAY = 86_400_000;
const isoDay = (time: number): string => new Date(time).toISOString().slice(0, 10);
/**
 * Works in UTC from parsing to output, so no clock change shifts the result: 30 January plus 3 is
 * 2 February.
 */
export const addDays = (day: string, days: number): string => isoDay(Date.parse(day) + days * DAY);
const isWorkingDay = (day: string): boolean => ![0, 6].includes(new Date(day).getUTCDay());

export interface Policy {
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
/**
 * The book compares policies by identity, so pass these objects on and don't copy them.
 */
export const vacation = policy('pol-vacation', 'Vacation', 'HOURS');
export const sick = policy('pol-sick', 'Sick leave', 'HOURS');
export const wellness = policy('pol-wellness', 'Wellness credit', 'DOLLARS');
export const volunteering = policy('pol-volunteering', 'Volunteer days', 'DAYS');
export const vacationInCanada = policy('pol-vacation-ca', 'Vacation', 'HOURS');

const balanceType = (code: string, name: string, ordinal: number, displayed = true) => ({
  code,
  description: `page.admin.policy.balanceType.${name}`,
  displayed,
  ordinal,
});
/**
 * `ordinal` numbers the balances independently of their place in the array: CURRENT_BALANCE comes
 * second here but has 1.
 */
export const balanceTypes = [
  balanceType('END_OF_YEAR', 'endOfYear', 2),
  balanceType('CURRENT_BALANCE', 'currentBalance', 1),
  balanceType('PENDING', 'pending', 3),
  balanceType('ACCRUED', 'accrued', 4, false),
  balanceType('USED', 'used', 5, false),
];

/** Part of a day: vacation by its hours, sick leave by halves and quarters. Volunteers give whole days. */
export const CONFIGURATIONS: Readonly<Record<string, object>> = {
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
export const revisionsOf = ({ id }: Policy, year: string) => {
  // VAC serves for each policy other than sick leave and volunteering, the Canadian one included.
  const usual = timeCode(`tc-${id}`, id === sick.id ? 'SIC' : id === volunteering.id ? 'VOL' : 'VAC', 'Time off');
  const hidden = timeCode(`tc-${id}-x`, 'ADJ', 'Adjustment', false);
  if (id !== vacation.id) return [{ startDate: '2020-01-01', endDate: null, policyRevisionTimeCodes: [usual, hidden] }];
  const home = timeCode('tc-home', 'HOM', 'Home leave');
  // The first revision ends the day before the second starts, so no day falls into both.
  return [
    { startDate: '2020-01-01', endDate: `${year}-03-31`, policyRevisionTimeCodes: [usual, hidden] },
    { startDate: `${year}-04-01`, endDate: null, policyRevisionTimeCodes: [usual, home, hidden] },
  ];
};

export interface Transaction {
  readonly id: string;
  readonly policy: Policy;
  readonly transactionType: string;
  readonly effectiveDate: string;
  /**
   * Signed, so that a plain sum gives the balance: usage is negative, and a manual correction can
   * go either way.
   */
  readonly value: number;
  readonly notes: string | null;
}
export interface PartialDay {
  readonly value: number;
  readonly startDateTime?: string;
  readonly endDateTime?: string;
}
export interface TimeOffRequest {
  readonly id: string;
  readonly persona: Persona;
  readonly policy: Policy;
  readonly startDate: string;
  readonly endDate: string;
  readonly requestDate: string;
  readonly status: string;
  readonly comment: string;
  /**
   * In the unit of the policy: days where accrualUnit is DAYS, otherwise hours.
   */
  readonly duration: number;
  readonly partialDay: PartialDay | null;
}
export type RequestedDays = Pick<TimeOffRequest, 'startDate' | 'endDate'> & { readonly partialDay?: PartialDay | null };

/**
 * A request with one of these statuses blocks its days against another and can still be cancelled
 * by its owner.
 */
export const OPEN = ['PENDING_APPROVAL', 'APPROVED'];
export const DAY_TEXT = /^\d{4}-\d\d-\d\d$/;
export const sumOf = (transactions: readonly Transaction[]): number =>
  transactions.reduce((sum, { value }) => sum + value, 0);

/**
 * Counts working days, so Friday to Tuesday is 3: 24 hours, or 3 for a policy in days. Part of a
 * day uses its own value instead, and 4 hours become 0.5 in days. A span of weekend days alone is
 * refused, even for part of a day.
 */
export function durationOf({ startDate, endDate, partialDay }: RequestedDays, unit: Policy['accrualUnit']): number {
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

export const pages = <T>(all: readonly T[], { query }: SignedInRequest): readonly T[] => {
  // Pages count from 1: page 2 with 25 per page takes indexes 25 to 49. Zero or text that isn't a
  // number is refused like a missing value, and a page past the end is empty.
  const [page, size] = [Number(query.get('page')), Number(query.get('per_page'))];
  if (!page || !size) throw problem(400, 'page and per_page are missing');
  return all.slice((page - 1) * size, page * size);
};
/**
 * Undefined stands for a missing parameter, which the transactions route reads as no filter.
 */
export const listIn = ({ query }: SignedInRequest, name: string): readonly string[] | undefined =>
  query.get(name)?.split(',');
export const whose = (request: SignedInRequest) => personaFor(request, request.params['persona']);
