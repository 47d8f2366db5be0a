/*
 * Holds the codes and shapes of a timesheet, reckons pay periods and fills a period with its first
 * entries. A person's job title leads to a pay cycle, its length and a date lead to the first and
 * last day, and firstPeriod lays shifts on the days between. Dates are plain "2024-05-01" strings,
 * reckoned in UTC and compared as text. What is generated depends only on the person, the date and
 * today.
 */
import { type Employee, findEmployee, reportsOf } from '../../workforce';
import { TAVRO_MANAGER } from './tavro-requests';

export const OPEN = '0';
export const SUBMITTED = '1';
export const APPROVED = '2';
export const PAID = '3';

export interface Group {
  readonly id: string;
  readonly code: string;
  readonly description: string;
}
/** An entry of a day, as the server stores it. */
export interface Part {
  readonly id: string;
  payCodeId: number;
  group1: Group | null;
  group2: Group | null;
  dayRegHours: number;
  dayOvertime1: number;
  timeIn: string | null;
  timeOut: string | null;
  missedOut: boolean;
  amount: number;
  quantityGoods: number;
  reasonCode: string | null;
  notes: string;
  readonly workDate: string;
  /** Where a night's work begins behind midnight it isn't that of the work. */
  timePunchDate: string;
}

/**
 * Has no id, workDate or timePunchDate; whoever spreads it must add them.
 */
export const emptyPart = {
  payCodeId: 1,
  group1: null,
  group2: null,
  dayRegHours: 0,
  dayOvertime1: 0,
  timeIn: null,
  timeOut: null,
  missedOut: false,
  amount: 0,
  quantityGoods: 0,
  reasonCode: null,
  notes: '',
};

export interface Period {
  readonly startDate: string;
  readonly endDate: string;
  status: string;
  /**
   * Null until the employee has answered; false is a disagreement.
   */
  attested: boolean | null;
  comment: string;
  readonly parts: Part[];
}

/**
 * The order matters: employees are offered the first two, so the bonus has to stay behind them.
 */
export const PAY_CODES = [
  { id: 1, code: 'REG', description: 'Worked hours', isCalculated: true, isHours: false, allowCalcHours: true },
  { id: 2, code: 'TRN', description: 'Training', isCalculated: false, isHours: true, allowCalcHours: false },
  { id: 30, code: 'BON', description: 'Safety bonus', isCalculated: false, isHours: false, allowCalcHours: false },
];
/**
 * The order matters to cycleOf, which picks by index, and the first policy serves as the key of a
 * cycle.
 */
export const PAY_CYCLES = [
  { name: 'Production, weekly', policies: [11], days: 7 },
  { name: 'Office, every two weeks', policies: [12], days: 14 },
];
export const DEPARTMENTS = ['Planning', 'Packaging', 'Receiving', 'Quality', 'Shipping'];

const DAY = 86_400_000;
/** A Thursday on which periods of every length begin. */
const FIRST_DAY = Date.parse('2024-01-04');
/**
 * A plain date is parsed as UTC midnight, so adding days never meets a change to summer time.
 */
const plus = (day: string, days: number) => new Date(Date.parse(day) + days * DAY).toISOString().slice(0, 10);
export const groupOf = (code: string): Group => ({ id: code, code, description: code });

/** Whoever runs a machine is paid by the week. */
export const cycleOf = ({ jobTitle }: Employee) =>
  PAY_CYCLES[/Engineer|Supervisor|Manager|Coordinator|Clerk|Buyer/.test(jobTitle) ? 1 : 0]!;
export function periodAt(date: string, days: number): { startDate: string; endDate: string } {
  // Goes back by the days since the last start. 2024-05-01 is 118 days after the first day: 118 %
  // 7 is 6, so the week began on 2024-04-25. Adding the length before the second remainder keeps
  // earlier dates right: 2024-01-03 gives -1, then 6, and so 2023-12-28.
  const startDate = plus(date, -((((Date.parse(date) - FIRST_DAY) / DAY) % days) + days) % days);
  return { startDate, endDate: plus(startDate, days - 1) };
}
export const daysOf = ({ startDate, endDate }: Pick<Period, 'startDate' | 'endDate'>): string[] => {
  // Both ends belong to the period, hence the + 1.
  const length = (Date.parse(endDate) - Date.parse(startDate)) / DAY + 1;
  return Array.from({ length }, (_, at) => plus(startDate, at));
};
export const departmentOf = (eeid: string): string =>
  eeid === '100311' ? 'Planning' : DEPARTMENTS[Number(eeid) % DEPARTMENTS.length]!;

/** The people of the manager who keep their time here. */
export const tavroTeam = (): readonly Employee[] =>
  reportsOf(TAVRO_MANAGER).filter(({ coids, status }) => coids.includes('C1') && !status);

/** The time clock tells of these days, too. */
const hasPunched = (eeid: string, day: string, today: string) => eeid === '100311' && day >= plus(today, -2);

/** From eight to half past four on every workday until yesterday. */
export function firstPeriod(eeid: string, date: string, today: string): Period {
  const period = periodAt(date, cycleOf(findEmployee(eeid)!).days);
  const number = Number(eeid);
  const parts = daysOf(period)
    .filter((day) => day < today && (![0, 6].includes(new Date(day).getUTCDay()) || hasPunched(eeid, day, today)))
    .flatMap((day, at): Part[] => {
      // Counts the days that are left after the filter, not those of the calendar: the second one
      // lacks its end for numbers like 200087, whose remainder by 5 is 2.
      const misses = at === 1 && number % 5 === 2;
      const part = (id: string, rest: Partial<Part>): Part => ({
        id: `${eeid}-${day}-${id}`,
        ...emptyPart,
        group1: groupOf(departmentOf(eeid)),
        workDate: day,
        timePunchDate: day,
        ...rest,
      });
      const shift = part('1', {
        dayRegHours: misses ? 0 : 8,
        dayOvertime1: misses ? 0 : 0.5,
        timeIn: `${day}T08:00:00`,
        timeOut: misses ? null : `${day}T16:30:00`,
        missedOut: misses,
        notes: at === 0 ? 'Line 04 stood still from ten to eleven.\nWe cleaned it meanwhile.' : '',
      });
      // The fifth day worked brings a bonus of 25 as an entry of its own.
      return at === 4 ? [shift, part('2', { payCodeId: 30, amount: 25 })] : [shift];
    });
  // Full weeks since the end: a period that ended on 2024-05-01 is paid from 2024-05-15 on and
  // still submitted on 2024-05-14.
  const weeksAgo = Math.floor((Date.parse(today) - Date.parse(period.endDate)) / DAY / 7);
  const isFull = period.endDate < today;
  const status = weeksAgo >= 2 ? PAID : isFull || number % 3 === 0 ? SUBMITTED : OPEN;
  // Without this exception the current period of 100311 would start as submitted, because the
  // number is divisible by 3, and the employee couldn't edit it.
  const isOwnStory = eeid === '100311' && !isFull;
  return {
    ...period,
    status: isOwnStory ? OPEN : status,
    attested: status === OPEN || isOwnStory ? null : number % 7 !== 0,
    comment: status !== OPEN && number % 7 === 0 ? 'One hour of Tuesday is missing.' : '',
    parts,
  };
}
