import { findCompany } from '../companies';
import { type Answer, problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import type { World } from '../frame/world';
import { type Employee, findEmployee } from '../workforce';
import { PLANT_ADDRESS, countiesOf, findLocalTax, findPlaces, places } from './local-taxes';
import {
  PAYS_A_YEAR,
  type FederalElections,
  federalTax,
  hasStateTax,
  keepsOldElections,
  medicare,
  socialSecurity,
  stateTax,
} from './pay-taxes';
import { type Line, payHistory, sum } from './payroll';

const HOME_STATE = 'IL';
const toDollars = (cents: number): number => cents / 100;
const toCents = (dollars: unknown): number => Math.round(Number(dollars ?? 0) * 100);

const since2020 = [
  { filingStatusCode: 'S', text: 'Single or married filing separately', twoJobsFilingStatusCode: 'S2' },
  { filingStatusCode: 'M', text: 'Married filing jointly', twoJobsFilingStatusCode: 'M2' },
  { filingStatusCode: 'H', text: 'Head of household', twoJobsFilingStatusCode: 'H2' },
];
const before2020 = [
  { filingStatusCode: 'S', text: 'Single', twoJobsFilingStatusCode: '' },
  { filingStatusCode: 'M', text: 'Married', twoJobsFilingStatusCode: '' },
  { filingStatusCode: 'MH', text: 'Married, but withhold at higher single rate', twoJobsFilingStatusCode: '' },
];

/** What a deduction may be to the tax office, and what is reckoned before it is taken off. */
const taxCategories = [
  { code: '125', description: 'Pre-tax benefits' },
  { code: '401K', description: 'Retirement savings' },
  { code: 'VOL', description: 'Voluntary withholding' },
];
const categoryOf = (code: string) => taxCategories.find((category) => category.code === code);

const input = (id: string, type: string, text: string, defaultValue: unknown, values?: unknown) => ({
  id,
  type,
  text,
  defaultValue,
  ...(values ? { values } : {}),
});
const allowances = input('TotalAllowancesClaimed', 'number', 'Allowances claimed', 1);
const moreAllowances = input('AdditionalAllowances', 'number', 'Additional allowances', 0);
const withheld = input('AdditionalStateWithholding', 'currency', 'Extra state withholding', 0);
const exempt = input('Exempt', 'boolean', 'Exempt from state tax', false);
const statuses = input(
  'StateFilingStatus',
  'list',
  'State filing status',
  'S',
  since2020.map(({ filingStatusCode, text }) => ({ id: filingStatusCode, text })),
);
/** Oldest first. A state without an income tax asks nothing. */
const stateForms: Readonly<Record<string, readonly (readonly unknown[])[]>> = {
  CA: [[statuses, allowances, withheld, exempt]],
  ID: [[statuses, allowances, withheld, exempt]],
  IL: [
    [allowances, withheld, exempt],
    [allowances, moreAllowances, withheld, exempt],
  ],
  MT: [[allowances, withheld, exempt]],
  NY: [[statuses, allowances, withheld, exempt]],
  OR: [[statuses, allowances, withheld, exempt]],
  UT: [[input('UseFederalSettings', 'boolean', 'Same as the federal elections', true)]],
};
const stateForm = (state: string, edition = -1) => {
  const forms = stateForms[state] ?? [[]];
  const at = edition < 0 ? forms.length - 1 : edition;
  return { formId: `${state}-${at + 1}`, stateAbbreviation: state, stateTaxInputs: forms[at] };
};

/** The last regular pay, and what it was reckoned from. */
function settingsOf(employee: Employee, companyId: string, today: string) {
  const pay = payHistory(employee, today, 3).find(
    ({ company, hundredthsOfHours }) => company.companyId === companyId && hundredthsOfHours,
  );
  if (!pay) throw problem(404, 'No regular pay at this company');
  const isOld = keepsOldElections(employee);
  const gross = sum(pay.earnings);
  const hours = toDollars(pay.hundredthsOfHours!);
  return {
    companyId,
    totalEarningAmount: toDollars(gross),
    totalDeductionAmount: toDollars(sum(pay.deductions)),
    totalTaxAmount: toDollars(sum(pay.taxes)),
    regularPay: {
      payFrequency: 'S',
      scheduledHours: hours,
      annualSalary: toDollars(employee.annualPay),
      payRate: Math.round((gross / pay.hundredthsOfHours!) * 10_000) / 10_000,
    },
    earnings: pay.earnings.map(({ name, cents }, at) => ({
      recordId: at + 1,
      description: name,
      payType: 'HoursPayRate',
      flatAmount: 0,
      hours,
      payRate: Math.round((cents / pay.hundredthsOfHours!) * 10_000) / 10_000,
      calculatedAmount: toDollars(cents),
      regularPay: true,
      fromLastPayStatement: true,
      exemptFromFIT: false,
      exemptFromSOC: false,
      exemptFromState: false,
      exemptFromLocal: false,
      exemptFromMED: false,
      isSupplementalWages: false,
      taxCategory: '',
      taxReportingType: '',
    })),
    deductions: pay.deductions.map(({ name, cents }, at) => {
      const isSaving = name === '401(k)';
      return {
        recordId: at + 1,
        code: isSaving ? '401K' : name.slice(0, 3).toUpperCase(),
        description: name,
        payType: isSaving ? 'Percent' : 'FlatAmount',
        flatAmount: isSaving ? 0 : toDollars(cents),
        rateOrPct: isSaving ? 0.06 : 0,
        calculatedAmount: toDollars(cents),
        calcMethod: isSaving ? 'PCT' : 'AMT',
        taxCategory: categoryOf(isSaving ? '401K' : '125'),
        fromLastPayStatement: true,
      };
    }),
    federalTaxSettings: {
      has2020FederalW4: !isOld,
      filingStatus: 'S',
      fedTaxExempt: false,
      socTaxExempt: false,
      medicareTaxExempt: false,
      additionalWithholding: 0,
      ...(isOld
        ? { totalAllowancesClaimed: 1 }
        : { hasMultipleJobs: false, hasIncomeUnder: true, dependentAmount: 0, otherIncome: 0, deductionAmount: 0 }),
    },
    stateAbbreviation: HOME_STATE,
    stateTaxSettings: {
      useFederalElections: false,
      allowances: 0,
      additionalWithholding: 0,
      exempt: false,
      filingStatus: null,
      totalAllowancesClaimed: 1,
    },
    stateTaxInfoSetup: stateForm(HOME_STATE, isOld ? 0 : -1),
    workAddress: PLANT_ADDRESS,
    localTaxes: [],
  };
}

interface AskedEarning {
  readonly description: string;
  readonly payType: string;
  readonly flatAmount: number | null;
  readonly hours: number | null;
  readonly payRate: number | null;
  readonly regularPay: boolean;
  readonly exemptFromFIT: boolean;
  readonly exemptFromSOC: boolean;
  readonly exemptFromState: boolean;
  readonly exemptFromLocal: boolean;
  readonly exemptFromMED: boolean;
}
interface AskedDeduction {
  readonly description: string;
  readonly payType: string;
  readonly flatAmount: number | null;
  readonly rateOrPct: number | null;
  readonly taxCategory: { readonly code: string };
}
interface Asked {
  readonly regularPay: { readonly payFrequency: string; readonly annualSalary: number };
  readonly earnings: readonly AskedEarning[];
  readonly deductions: readonly AskedDeduction[];
  readonly federalTaxSettings: Readonly<Record<string, unknown>>;
  readonly stateAbbreviation: string;
  readonly stateTaxSettings: Readonly<Record<string, unknown>>;
  readonly localTaxes: readonly { readonly taxCode: string }[];
}

const PAYS: Readonly<Record<string, number>> = { W: 52, B: 26, S: PAYS_A_YEAR, M: 12 };

const electionsOf = (settings: Readonly<Record<string, unknown>>): FederalElections => ({
  filingStatus: String(settings['filingStatus'] ?? 'S'),
  otherIncome: toCents(settings['otherIncome']),
  deductions: toCents(settings['deductionAmount']),
  dependents: toCents(settings['dependentAmount']),
  allowances: Number(settings['totalAllowancesClaimed'] ?? 1),
  extra: toCents(settings['additionalWithholding']),
});

/** Reckons as the payroll does: savings are free of income tax, benefits of all taxes, and nobody pays less than none. */
function calculate(asked: Asked) {
  const paysAYear = PAYS[asked.regularPay.payFrequency];
  if (!paysAYear) throw problem(400, 'No such pay frequency');
  const earnings = asked.earnings.map((earning) => {
    const { description: name, payType, flatAmount, hours, payRate } = earning;
    if (!name) throw problem(400, 'An earning has no description');
    const amount = payType === 'FlatAmount' ? Number(flatAmount) : Number(hours) * Number(payRate);
    const cents = earning.regularPay ? toCents(asked.regularPay.annualSalary / paysAYear) : toCents(amount);
    return { ...earning, name, cents };
  });
  const gross = sum(earnings);
  const deductions = asked.deductions.map(({ description: name, payType, flatAmount, rateOrPct, taxCategory }) => {
    if (!name || !categoryOf(taxCategory.code)) throw problem(400, 'A deduction has no name or no tax category');
    const cents = payType === 'Percent' ? Math.round(gross * Number(rateOrPct)) : toCents(flatAmount);
    return { name, cents, category: taxCategory.code };
  });
  const freeOf = (...categories: readonly string[]): number =>
    sum(deductions.filter(({ category }) => categories.includes(category)));
  const taxedBy = (flag: keyof AskedEarning, ...free: readonly string[]): number =>
    Math.max(0, sum(earnings.filter((earning) => !earning[flag])) - freeOf(...free));

  const { federalTaxSettings: federal, stateTaxSettings: state, stateAbbreviation } = asked;
  const elections = electionsOf(federal);
  const claimed = Number(state['totalAllowancesClaimed'] ?? 1) + Number(state['allowances'] ?? 0);
  const ofState =
    stateTax(stateAbbreviation, taxedBy('exemptFromState', '125', '401K'), claimed, paysAYear) +
    toCents(state['useFederalElections'] ? 0 : state['additionalWithholding']);
  const taxes: readonly (Line & { readonly taxType: string; readonly isExempt?: unknown })[] = [
    {
      taxType: 'FIT',
      name: 'Federal income tax',
      isExempt: federal['fedTaxExempt'],
      cents: federalTax(taxedBy('exemptFromFIT', '125', '401K'), elections, paysAYear),
    },
    {
      taxType: 'SOC',
      name: 'Social Security',
      isExempt: federal['socTaxExempt'],
      cents: socialSecurity(taxedBy('exemptFromSOC', '125')),
    },
    {
      taxType: 'MED',
      name: 'Medicare',
      isExempt: federal['medicareTaxExempt'],
      cents: medicare(taxedBy('exemptFromMED', '125')),
    },
    {
      taxType: 'SIT',
      name: 'State income tax',
      isExempt: state['exempt'] || !hasStateTax(stateAbbreviation),
      cents: ofState,
    },
    ...asked.localTaxes.map(({ taxCode }) => {
      const tax = findLocalTax(taxCode);
      if (!tax) throw problem(400, `No such local tax: ${taxCode}`);
      const cents = Math.round(taxedBy('exemptFromLocal', '125', '401K') * tax.rate);
      return { taxType: 'LIT', name: tax.description, cents, isExempt: tax.isEmployerTax };
    }),
  ].filter(({ isExempt }) => !isExempt);

  const line = ({ name, cents }: Line) => ({ description: name, calculatedAmount: toDollars(cents) });
  return {
    netPayAmount: toDollars(gross - sum(deductions) - sum(taxes)),
    totalEarningAmount: toDollars(gross),
    totalDeductionAmount: toDollars(sum(deductions)),
    totalTaxAmount: toDollars(sum(taxes)),
    earnings: earnings.map(line),
    deductions: deductions.map(line),
    taxes: taxes.map((tax) => ({ ...line(tax), taxType: tax.taxType })),
  };
}

function routes({ clock }: World) {
  const employeeAt = ({ params, user }: SignedInRequest): Employee => {
    const employee = findEmployee(user.eeid, params['coid']);
    if (!employee || findCompany(params['coid'] ?? '')?.country !== 'USA') throw problem(404, 'No such company');
    return employee;
  };
  const stateIn = ({ query }: SignedInRequest): string => {
    const state = query.get('stateAbbreviation');
    if (!state) throw problem(400, 'stateAbbreviation is missing');
    return state;
  };
  const own = '/api/v1/mmp/employees/myself/companies/:coid';
  const levyra = '/api/v1/levyra/addresses';
  return [
    onGateway(`GET ${own}/pay-settings/current`, (request) =>
      settingsOf(employeeAt(request), request.params['coid']!, clock.today()),
    ),
    onGateway(`POST ${own}/pay-statements/calculate`, (request): Answer | object => {
      employeeAt(request);
      const asked = request.body as Asked & { readonly companyId?: string };
      if (asked?.companyId !== request.params['coid']) throw problem(400, 'The statement is of another company');
      return calculate(asked);
    }),
    onGateway('GET /api/v1/mmp/tax-categories/deductions', () => taxCategories),
    onGateway('GET /api/v1/mmp/taxes/inputs/latest', (request) => stateForm(stateIn(request))),
    onGateway('GET /api/v1/taxes/usfit/filing-statuses', (request) => {
      stateIn(request);
      return request.query.get('has2020FederalW4') === 'true' ? since2020 : before2020;
    }),
    onGateway('GET /api/v1/taxes/forms/w4/routes/latest', () => ({ federal: 'us/federal/w-4' })),
    onGateway('GET /api/v1/taxes/:state/counties', ({ params }) => countiesOf(params['state'] ?? '')),
    onGateway(`POST ${levyra}/suggest`, ({ body }) => {
      const { searchToken } = (body ?? {}) as { searchToken?: string };
      if (!searchToken) throw problem(400, 'searchToken is missing');
      return { suggestions: findPlaces(searchToken).map(({ text, magicKey }) => ({ text, magicKey })) };
    }),
    onGateway(`POST ${levyra}/candidate`, ({ body, query }) => {
      const { searchToken = '' } = (body ?? {}) as { searchToken?: string };
      const key = query.get('magicKey');
      const found = places.find(({ text, magicKey }) => (key ? magicKey === key : text === searchToken));
      if (!found) throw problem(404, 'No such address');
      const { stateAbbreviation, latitude, longitude } = found;
      return { stateAbbreviation, latitude, longitude };
    }),
    onGateway('POST /api/v1/taxes/local-tax-codes', ({ body }) => {
      const at = (body ?? {}) as { latitude?: number; longitude?: number };
      return (
        places.find(({ latitude, longitude }) => latitude === at.latitude && longitude === at.longitude)?.taxes ?? {}
      );
    }),
  ];
}

/** What a paycheck would be with other figures, for those who are paid in the United States. */
export const modelMyPay: Area = {
  flags: ({ eeid }) => ({ CORE_MYSELF_PAY_MODEL_MY_PAY_VIEW: !!findEmployee(eeid, 'C1') }),
  routes,
};
