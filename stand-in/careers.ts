import { findCompany } from './companies';
import type { Clock } from './frame/clock';
import { jobsOn, payGroupsOf, terms } from './jobs';
import { startTeams, type Employee } from './workforce';

type HistoryType =
  'OrgChange' | 'JobChange' | 'SalaryChange' | 'Promotion' | 'Transfer' | 'Hire' | 'Termination' | 'StatusChange';

/** How somebody was employed from a day on. */
export interface CareerStep {
  readonly date: string;
  readonly reason: string;
  readonly types: readonly HistoryType[];
  readonly jobTitle: string;
  readonly altJobTitle?: string | null;
  /** In cents. */
  readonly annualPay: number;
  /** Of two weeks. */
  readonly scheduledWorkHours: number;
  readonly status: keyof typeof statuses;
  readonly orgLevels: Readonly<Record<string, string>>;
}

const statuses = { A: 'Active', L: 'On leave', T: 'Terminated' } as const;
const FULL_TIME_HOURS = 80;

let clock: Clock | undefined;
const careers = new Map<string, CareerStep[]>();

/** Kept for the whole process, as all that is known of people: it runs one world at a time. */
export function startCareers(now: Clock): void {
  clock = now;
  careers.clear();
  startTeams(today);
}
const today = (): string => clock?.today() ?? new Date().toISOString().slice(0, 10);

type Told = Partial<CareerStep> & { readonly yearsAgo: number; readonly raise?: number };

/** Oldest first; the last of them has today's pay. `raise` is what that step brought, in percent. */
const toldCareers: Readonly<Record<string, readonly Told[]>> = {
  '100245': [
    { yearsAgo: 9, date: '06-01', reason: 'New hire', types: ['Hire', 'SalaryChange'], jobTitle: 'Inventory Analyst' },
    { yearsAgo: 6, date: '03-15', reason: 'Promotion', types: ['Promotion'], jobTitle: 'Production Planner' },
    { yearsAgo: 4, date: '01-01', reason: 'Merit increase', types: ['SalaryChange'], raise: 12 },
    { yearsAgo: 3, date: '04-01', reason: '', types: ['StatusChange'], status: 'L' },
    { yearsAgo: 3, date: '09-01', reason: '', types: ['StatusChange'], status: 'A' },
    { yearsAgo: 2, date: '05-01', reason: 'Promotion', types: ['Promotion'], jobTitle: 'Production Planning Lead' },
    { yearsAgo: 0, date: '01-01', reason: 'Merit increase', types: ['SalaryChange'], raise: 8 },
  ],
  '100311': [
    { yearsAgo: 5, date: '08-20', reason: 'New hire', types: ['Hire', 'SalaryChange'], jobTitle: 'Inventory Analyst' },
    { yearsAgo: 3, date: '02-01', reason: 'Transfer', types: ['Transfer'], jobTitle: 'Production Planner' },
    { yearsAgo: 2, date: '01-01', reason: 'Merit increase', types: ['SalaryChange'], raise: 5 },
    { yearsAgo: 1, date: '07-01', reason: 'Reorganization', types: ['OrgChange'], altJobTitle: 'Planner, fresh lines' },
    { yearsAgo: 0, date: '01-01', reason: 'Merit increase', types: ['SalaryChange'], raise: 8 },
  ],
  '200087': [{ yearsAgo: 0, date: '01-01', reason: 'New hire', types: ['Hire', 'SalaryChange'] }],
};

function usualCareer({ eeid, status }: Employee): readonly Told[] {
  const years = 2 + (Number(eeid.slice(-2)) % 9);
  return [
    { yearsAgo: years, date: '09-01', reason: 'New hire', types: ['Hire', 'SalaryChange'] },
    { yearsAgo: 1, date: '01-01', reason: 'Merit increase', types: ['SalaryChange'], raise: 6 },
    ...(status === 'L' ? [{ yearsAgo: 0, date: '01-15', reason: '', types: ['StatusChange'], status } as const] : []),
  ];
}

function departmentOf({ eeid, manager }: Employee): string {
  if (manager === '100130' || eeid === '100130') return 'PACK';
  return manager === '100245' || eeid === '100245' ? 'PLAN' : 'PLANT';
}

function firstCareer(employee: Employee): CareerStep[] {
  const told = toldCareers[employee.eeid] ?? usualCareer(employee);
  const raises = told.map(({ raise = 0 }) => 1 + raise / 100);
  const year = Number(today().slice(0, 4));
  let before: CareerStep | undefined;
  const steps = told.map(({ yearsAgo, raise: _, ...step }, at): CareerStep => {
    const later = raises.slice(at + 1).reduce((all, one) => all * one, 1);
    before = {
      reason: '',
      types: [],
      jobTitle: employee.jobTitle,
      scheduledWorkHours: FULL_TIME_HOURS,
      status: 'A',
      orgLevels: { '1': employee.manager === '100245' ? 'SUP' : 'OPS', '2': departmentOf(employee) },
      ...before,
      ...step,
      annualPay: later === 1 ? employee.annualPay : Math.round(employee.annualPay / later / 100) * 100,
      date: `${year - yearsAgo}-${step.date}`,
    };
    return before;
  });
  const last = steps.at(-1);
  if (employee.status === 'T' && last) {
    const date = employee.terminationDate ?? today();
    steps.push({ ...last, date, reason: 'Resignation', types: ['Termination'], status: 'T' });
  }
  return steps.reverse();
}

/** Newest first. A change of job or pay is one more step at the start. */
export function careerOf(employee: Employee): CareerStep[] {
  const known = careers.get(employee.eeid) ?? firstCareer(employee);
  careers.set(employee.eeid, known);
  return known;
}
export function stepOn(day: string, employee: Employee): CareerStep {
  const steps = careerOf(employee);
  return steps.find(({ date }) => date <= day) ?? steps.at(-1)!;
}
const present = (employee: Employee): CareerStep => stepOn(today(), employee);
type StepChange = Partial<Omit<CareerStep, 'orgLevels'>> &
  Pick<CareerStep, 'date' | 'types'> & {
    /** Those that change, by level. */
    readonly places?: CareerStep['orgLevels'];
  };

/** What changes on a day holds from then on. */
export function addStep(employee: Employee, { places, ...changes }: StepChange): void {
  const steps = careerOf(employee);
  const at = steps.findIndex(({ date }) => date <= changes.date);
  const place = at < 0 ? steps.length : at;
  const before = steps[place] ?? steps.at(-1)!;
  steps.splice(place, 0, { ...before, reason: '', ...changes, orgLevels: { ...before.orgLevels, ...places } });
}
export const jobTitleOf = (employee: Employee): string => present(employee).jobTitle;

/** Finer than cents: an hour's pay that is rounded comes to another year's pay. */
const ratesOf = ({ annualPay, scheduledWorkHours }: CareerStep) => {
  const money = (parts: number): number => Math.round((annualPay / parts) * 10_000) / 1_000_000;
  return { hourly: money(26 * scheduledWorkHours), weekly: money(52), period: money(24), annual: money(1) };
};

const jobOf = ({ jobTitle }: CareerStep) => jobsOn(today()).find(({ description }) => description === jobTitle);

/** The step of the scale that pays best below what somebody earns. */
function payScaleOf(step: CareerStep) {
  const scale = jobOf(step)?.payScalesCodes[0];
  const table = scale?.stepInfos.find(({ effectiveDate }) => effectiveDate <= today());
  if (!scale) return { payScaleCode: null, payScalesStepDetails: null };
  const reached = table?.paySteps.filter(({ stepAmount }) => stepAmount < ratesOf(step).hourly + 0.005).at(-1);
  const { code, description } = scale;
  return { payScaleCode: { code, description }, payScalesStepDetails: reached ?? table?.paySteps[0] ?? null };
}

export function employmentOf(employee: Employee, coid: string) {
  const steps = careerOf(employee).filter(({ date }) => date <= today());
  const step = present(employee);
  const job = jobOf(step);
  const currencyCode = findCompany(coid)?.currencyCode;
  const pays = steps.filter(({ annualPay }, at) => annualPay !== steps[at + 1]?.annualPay);
  const isHourly = !!job?.usePayScales;
  return {
    salaryInfo: {
      currencyCode,
      rates: ratesOf(step),
      historicalSalaryInfo: pays.map((pay) => ({ rates: ratesOf(pay), currencyCode, dateChanged: pay.date })),
    },
    jobInfo: {
      employeeNumber: employee.eeid,
      altJobTitle: step.altJobTitle ?? null,
      payType: isHourly ? 'H' : 'S',
      payPeriodCode: terms.payPeriod,
      ...payScaleOf(step),
      payGroupCode: payGroupsOf(coid)[isHourly ? 1 : 0],
      usePayScales: isHourly,
      scheduledWorkHours: step.scheduledWorkHours,
      employeeTypeCode: terms.regular,
      fullOrPartTimeCode: terms.fullTime,
      jobCode: job && { code: job.code, description: job.description },
      jobGroupCode: job && { code: job.jobGroupCodes[0] },
      salaryOrHourlyCode: isHourly ? terms.hourly : terms.salaried,
    },
  };
}

const statusOf = ({ status }: CareerStep) => ({ code: status, description: statuses[status] });

/** What the profile tells of somebody's job. */
export function placeOf(employee: Employee) {
  const steps = careerOf(employee);
  const step = present(employee);
  return {
    employeeStatus: statusOf(step),
    fullOrPartTime: terms.fullTime,
    orgLevels: step.orgLevels,
    dateOfLastHire: steps.find(({ types }) => types.includes('Hire'))?.date,
  };
}

const change = <T>(oldValue: T, newValue: T) => ({
  changed: JSON.stringify(oldValue) !== JSON.stringify(newValue),
  oldValue,
  newValue,
});

/** As the server tells it: what each step has changed against the one before. */
export function historyOf(employee: Employee, coid: string) {
  const currency = { code: findCompany(coid)?.currencyCode };
  const steps = careerOf(employee);
  return steps.map((step, at) => {
    const before = steps[at + 1];
    const isStatusChange = step.types.includes('StatusChange');
    const of = <T>(read: (one: CareerStep) => T) => change(before ? read(before) : null, read(step));
    const isRaise = !!before && before.annualPay !== step.annualPay;
    return {
      historyId: `${employee.eeid}-${steps.length - at}`,
      reasonCode: step.reason ? { code: step.reason.slice(0, 5).toUpperCase(), description: step.reason } : null,
      historyTypes: step.types,
      isStatusChange,
      effectiveDate: `${step.date}T00:00:00`,
      statusHistoryDetailDto: isStatusChange ? { employeeStatusCode: of(statusOf) } : null,
      jobHistoryDetail: {
        jobCode: of((one) => ({ code: jobOf(one)?.code, description: one.jobTitle })),
        altJobTitle: change(before?.altJobTitle ?? null, step.altJobTitle ?? null),
        scheduledWorkHours: of((one) => one.scheduledWorkHours),
        payPeriodCode: of(() => terms.payPeriod),
        fullOrPartTimeCode: of(() => terms.fullTime),
        salaryOrHourlyCode: of((one) => (jobOf(one)?.usePayScales ? terms.hourly : terms.salaried)),
        employeeStatusCode: of(statusOf),
        payScaleCode: change(before ? payScaleOf(before).payScaleCode : null, payScaleOf(step).payScaleCode),
        payScaleStepNumber: change(null, null),
      },
      salaryHistoryDetail: {
        payRates: {
          annualSalaryRate: of((one) => ratesOf(one).annual),
          hourlyRate: of((one) => ratesOf(one).hourly),
          weeklyRate: of((one) => ratesOf(one).weekly),
          periodRate: of((one) => ratesOf(one).period),
        },
        currencyCode: change(currency, currency),
        percentChange: isRaise
          ? { newValue: Math.round((step.annualPay / before.annualPay - 1) * 10_000) / 100 }
          : null,
        otherRates: null,
      },
    };
  });
}
