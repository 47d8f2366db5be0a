import { type Company, demoCompanies } from '../companies';
import { type Employee } from '../workforce';
import { PAYS_A_YEAR, federalTax, medicare, socialSecurity, stateTax } from './pay-taxes';

/** All amounts are whole cents, and every total is a sum, so the figures add up to the cent. */
export interface Line {
  readonly name: string;
  readonly cents: number;
}

export interface Balance {
  readonly name: string;
  readonly amount: number;
  readonly type: 'Hours' | 'Currency';
}

export interface Pay {
  readonly payId: string;
  /** Whose it is. */
  readonly eeid: string;
  readonly company: Company;
  /** "2024-03-15" */
  readonly payDate: string;
  readonly hundredthsOfHours?: number;
  readonly earnings: readonly Line[];
  readonly deductions: readonly Line[];
  readonly taxes: readonly Line[];
}

export const sum = (lines: readonly Line[]): number => lines.reduce((total, { cents }) => total + cents, 0);
export const netOf = (pay: Pick<Pay, 'earnings' | 'deductions' | 'taxes'>): number =>
  sum(pay.earnings) - sum(pay.deductions) - sum(pay.taxes);

const day = (year: number, month: number, date: number): string =>
  new Date(Date.UTC(year, month, date)).toISOString().slice(0, 10);

/** Pay days are the 15th and the last day of each month. */
const payDaysOf = (year: number, month: number): readonly [string, string] => [
  day(year, month, 15),
  day(year, month + 1, 0),
];

const yearAndMonth = (today: string): [year: number, month: number] => [
  Number(today.slice(0, 4)),
  Number(today.slice(5, 7)) - 1,
];

/** The latest pay days up to today, newest first. */
function latestPayDays(today: string, count: number): readonly string[] {
  const [year, month] = yearAndMonth(today);
  const days: string[] = [];
  for (let back = 0; days.length < count; back++) {
    const [first, second] = payDaysOf(year, month - back);
    days.push(...[second, first].filter((payDay) => payDay <= today));
  }
  return days.slice(0, count);
}

export function nextPayDay(today: string): string {
  const [year, month] = yearAndMonth(today);
  return [...payDaysOf(year, month), ...payDaysOf(year, month + 1)].find((payDay) => payDay > today) ?? today;
}

/** The first and the last day count, too. */
export function payDaysBetween(start: string, end: string): readonly string[] {
  const [year, month] = yearAndMonth(start);
  const days: string[] = [];
  for (let ahead = 0; day(year, month + ahead, 1) <= end; ahead++) days.push(...payDaysOf(year, month + ahead));
  return days.filter((payDay) => payDay >= start && payDay <= end);
}

function regularPay(employee: Employee, company: Company, payDate: string): Pay {
  const gross = Math.round(employee.annualPay / PAYS_A_YEAR);
  const health = [
    { name: 'Medical', cents: 145_00 },
    { name: 'Dental', cents: 18_50 },
  ];
  const deductions = [{ name: '401(k)', cents: Math.round(gross * 0.06) }, ...health];
  const insured = gross - sum(health);
  const taxed = gross - sum(deductions);
  return {
    payId: `P${payDate.replaceAll('-', '')}`,
    eeid: employee.eeid,
    company,
    payDate,
    hundredthsOfHours: 86_67,
    earnings: [{ name: 'Regular pay', cents: gross }],
    deductions,
    taxes: [
      { name: 'Federal income tax', cents: federalTax(taxed, { filingStatus: 'S' }) },
      { name: 'Social Security', cents: socialSecurity(insured) },
      { name: 'Medicare', cents: medicare(insured) },
      { name: 'State income tax', cents: stateTax('IL', taxed) },
    ],
  };
}

/** On the second Friday of last month. */
function bonus(eeid: string, company: Company, today: string): Pay {
  const [year, month] = yearAndMonth(today);
  const first = new Date(Date.UTC(year, month - 1, 1)).getUTCDay();
  const payDate = day(year, month - 1, 8 + ((5 - first + 7) % 7));
  return {
    payId: `P${payDate.replaceAll('-', '')}`,
    eeid,
    company,
    payDate,
    earnings: [{ name: 'Bonus', cents: 850_00 }],
    deductions: [],
    taxes: [],
  };
}

/** Everything an employee was paid, newest first, `count` in all. The second company pays a bonus; who only works there is new and has no pay yet. */
export function payHistory(employee: Employee, today: string, count: number): readonly Pay[] {
  const [unitedStates, canada] = demoCompanies as [Company, Company];
  if (!employee.coids.includes(unitedStates.companyId)) return [];
  const extra = employee.coids.includes(canada.companyId) ? [bonus(employee.eeid, canada, today)] : [];
  const regular = latestPayDays(today, count - extra.length).map((payDay) =>
    regularPay(employee, unitedStates, payDay),
  );
  return [...regular, ...extra].sort((one, other) => other.payDate.localeCompare(one.payDate));
}

/** The figures of one statement, or of several as one. */
export interface Figures {
  readonly hundredthsOfHours?: number;
  readonly earnings: readonly Line[];
  readonly deductions: readonly Line[];
  readonly taxes: readonly Line[];
  readonly directDeposit: readonly Line[];
}

function merge(lists: readonly (readonly Line[])[]): readonly Line[] {
  const cents = new Map<string, number>();
  for (const line of lists.flat()) cents.set(line.name, (cents.get(line.name) ?? 0) + line.cents);
  return [...cents].map(([name, total]) => ({ name, cents: total }));
}

/** How the accounts end to which somebody's pay goes: everybody has their own. */
export function accountEnds(eeid: string): { readonly savings: string; readonly checking: string } {
  // the numbers that the walks know
  if (eeid === '100245') return { savings: '4410', checking: '2207' };
  const own = (factor: number) => String((Number(eeid) * factor) % 10_000).padStart(4, '0');
  return { savings: own(37), checking: own(73) };
}

/** 500.00 goes to the savings account, the rest to the checking account. */
function directDeposit(pay: Pay): readonly Line[] {
  const net = netOf(pay);
  const saved = pay.hundredthsOfHours === undefined ? 0 : Math.min(500_00, net);
  const { savings, checking } = accountEnds(pay.eeid);
  return [
    { name: `Savings ${savings}`, cents: saved },
    { name: `Checking ${checking}`, cents: net - saved },
  ].filter(({ cents }) => cents > 0);
}

export function figuresOf(pays: readonly Pay[]): Figures {
  const hours = pays.flatMap(({ hundredthsOfHours }) => hundredthsOfHours ?? []);
  return {
    ...(hours.length > 0 && { hundredthsOfHours: hours.reduce((total, one) => total + one) }),
    earnings: merge(pays.map(({ earnings }) => earnings)),
    deductions: merge(pays.map(({ deductions }) => deductions)),
    taxes: merge(pays.map(({ taxes }) => taxes)),
    directDeposit: merge(pays.map(directDeposit)),
  };
}

/** The pays of the same company and year up to the given one. */
export const yearToDate = (history: readonly Pay[], { company, payDate }: Pay): readonly Pay[] =>
  history.filter(
    (pay) => pay.company === company && pay.payDate <= payDate && pay.payDate.slice(0, 4) === payDate.slice(0, 4),
  );

/** What had been saved up by the pay day: vacation by the hour, the wellness credit in money. */
export function balancesAfter(paysThisYear: readonly Pay[]): readonly Balance[] {
  const regular = paysThisYear.filter(({ hundredthsOfHours }) => hundredthsOfHours !== undefined).length;
  if (regular === 0) return [];
  return [
    { name: 'Vacation', amount: 24 + regular * 5, type: 'Hours' },
    { name: 'Sick leave', amount: regular * 3, type: 'Hours' },
    { name: 'Wellness credit', amount: regular * 12.5, type: 'Currency' },
  ];
}
