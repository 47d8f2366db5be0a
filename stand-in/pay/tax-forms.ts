import { readFileSync } from 'node:fs';
import { careerOf } from '../careers';
import { type Company, findCompany } from '../companies';
import { Answer, html, problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { page } from '../frame/page';
import type { World } from '../frame/world';
import { pdf, pdfMargin, pdfWidth } from '../pdf';
import { decideChange, waitingChanges } from '../people/changes';
import { type Employee, findEmployee } from '../workforce';
import { type TaxForm, taxForms as engineForms } from './form-engine/forms';
import { keepsOldElections } from './pay-taxes';
import { type Figures, figuresOf, payHistory, sum } from './payroll';

const CONSENT = 'YEAR_END_CONSENT';
const WITHHOLDING = 'TAX_WITHHOLDING';
const YEARS = 4;

type Elections = Readonly<Record<string, unknown>>;
interface Submitted {
  readonly id: string;
  readonly typeOfTax: string;
  readonly taxCode: string;
  readonly formName: string;
  readonly effectiveDate: string;
  readonly year: number;
  readonly formEngineRoute?: string;
  readonly elections: Elections;
}
interface Consent {
  w2: boolean;
  w2PuertoRico: boolean;
  t4: boolean;
}

const amount = (cents: number): string =>
  new Intl.NumberFormat('en-US', { minimumFractionDigits: 2 }).format(cents / 100);

/** A sheet of names and values. */
const sheet = (title: string, lines: readonly string[], rows: readonly (readonly [string, string])[]): Answer =>
  new Answer(
    200,
    { 'content-type': 'application/pdf' },
    pdf(title, [
      [
        { x: pdfMargin, y: 730, text: title, size: 18, bold: true },
        ...lines.map((text, at) => ({ x: pdfMargin, y: 704 - at * 17, text })),
        { y: 690 - lines.length * 17 },
        ...rows.flatMap(([name, value], at) => {
          const y = 668 - (lines.length + at) * 17;
          const isFigure = /^[\d,.]+$/.test(value);
          return [
            { x: pdfMargin, y, text: name },
            { x: isFigure ? pdfWidth - pdfMargin : 300, y, text: value, right: isFigure },
          ];
        }),
      ],
    ]),
  );

const homeOf = ({ coids }: Employee): Company => findCompany(coids[0])!;
const nameOf = ({ firstName, lastName, eeid }: Employee): string => `${firstName} ${lastName}, employee ${eeid}`;

const formTypeOf = ({ country }: Company): string => (country === 'CAN' ? 'T4' : 'W-2');

const seasonalWork: Pick<Figures, 'earnings' | 'deductions' | 'taxes'> = {
  earnings: [{ name: 'Regular pay', cents: 9_840_00 }],
  deductions: [],
  taxes: [
    { name: 'Income tax', cents: 1_180_00 },
    { name: 'Employment insurance', cents: 160_00 },
  ],
};

/** The years that are over and in which the home company has paid, newest first, with all that it paid. */
function yearsOf(employee: Employee, today: string) {
  const home = homeOf(employee);
  const lastYear = Number(today.slice(0, 4)) - 1;
  // whoever is new in Canada has helped there before
  if (home.country === 'CAN') return [{ year: lastYear, figures: seasonalWork }];
  const since = careerOf(employee).at(-1)?.date ?? '';
  const pays = payHistory(employee, today, (YEARS + 1) * 26).filter(
    ({ company, payDate }) => company === home && payDate >= since,
  );
  return Array.from({ length: YEARS }, (_, at) => lastYear - at).flatMap((year) => {
    const ofYear = pays.filter(({ payDate }) => payDate.startsWith(String(year)));
    return ofYear.length > 0 ? [{ year, figures: figuresOf(ofYear) }] : [];
  });
}

/** What was given when the employee began, and for the federal tax of the United States again since. */
function firstSubmitted(employee: Employee, today: string): Submitted[] {
  const hired = careerOf(employee).at(-1)?.date ?? today;
  const submit = (formId: string, effectiveDate: string, elections: Elections): Submitted => {
    const { typeOfTax, taxCode, formName, formPath } = engineForms.find((form) => form.formId === formId)!;
    const year = Number(effectiveDate.slice(0, 4));
    return {
      id: `${formId}-${effectiveDate}`,
      typeOfTax,
      taxCode,
      formName: `${formName} (${year})`,
      effectiveDate,
      year,
      formEngineRoute: formPath,
      elections: { blockTaxAmount: false, exemptFromTax: false, ...elections },
    };
  };
  if (homeOf(employee).country === 'CAN') {
    return [
      submit('TD1', hired, { totalClaimAmount: 15_705, useBasicPersonalAmount: true, additionalAmount: 0 }),
      submit('TD1ON', hired, { totalClaimAmount: 12_399, useBasicPersonalAmount: true }),
    ];
  }
  const single = { filingStatusDescription: 'Single or married filing separately' };
  const keepsOld = keepsOldElections(employee);
  const renewed = `${Number(today.slice(0, 4)) - 1}-01-09`;
  return [
    ...(keepsOld
      ? []
      : [
          submit('W4', renewed, {
            ...single,
            dependentAmount: 0,
            otherIncome: 0,
            deductionAmount: 0,
            additionalAmount: 0,
          }),
        ]),
    ...(hired < renewed || keepsOld
      ? [submit('W4', hired, { ...single, allowancesCount: 1, additionalAmount: 0 })]
      : []),
    submit('ILW4', hired, { ...single, allowancesCount: 1, additionalAmount: 0 }),
  ];
}

const script = (name: string): string => readFileSync(new URL(`./form-engine/${name}`, import.meta.url), 'utf8');
const engineScripts: Readonly<Record<string, string>> = {
  'page-scripting.js': script('page-scripting.js'),
  'ui-toolkit.js': script('ui-toolkit.js'),
  'form-engine.js': `window.formDefinitions = ${JSON.stringify(engineForms)};\n${script('form-engine.js')}`,
};

const textOf = (answer: unknown): string =>
  typeof answer === 'boolean' ? (answer ? 'Yes' : 'No') : String((answer as string | number | null | undefined) ?? '');

const filledIn = (form: TaxForm, employee: Employee, elections: Elections): Answer =>
  sheet(
    form.formName,
    [nameOf(employee), homeOf(employee).companyName],
    form.questions.map(({ name, label }) => [label, textOf(elections[name])]),
  );

function routes(world: World) {
  const { clock } = world;
  const consents = new Map<string, Consent>();
  const submitted = new Map<string, Submitted[]>();

  const asking = ({ user }: SignedInRequest): Employee => {
    const employee = findEmployee(user.eeid);
    if (!employee) throw problem(403, 'No employee');
    return employee;
  };
  const waitingOf = ({ eeid }: Employee, job: string): number =>
    waitingChanges(world).filter((change) => change.eeid === eeid && change.jobCode === job).length;
  const consentOf = ({ eeid }: Employee): Consent => {
    const own = consents.get(eeid) ?? { w2: false, w2PuertoRico: false, t4: false };
    consents.set(eeid, own);
    return own;
  };
  const formsOf = (employee: Employee): Submitted[] => {
    const own = submitted.get(employee.eeid) ?? firstSubmitted(employee, clock.today());
    submitted.set(employee.eeid, own);
    return own;
  };

  /** Each country has its forms at an address of its own. */
  const inCountry = (request: SignedInRequest, isCanadian: boolean): Employee => {
    const employee = asking(request);
    if ((homeOf(employee).country === 'CAN') !== isCanadian) throw problem(404, 'No forms of this country');
    return employee;
  };
  const yearEndForms = (request: SignedInRequest) => {
    const employee = inCountry(request, request.params['country'] === 'canada');
    const home = homeOf(employee);
    return yearsOf(employee, clock.today()).map(({ year }) => ({
      id: `${home.companyId}-${year}`,
      formType: formTypeOf(home),
      year,
      companyName: home.companyName,
    }));
  };

  const yearEnd = '/api/v1/pay/year-end';
  const engine = '/api/v1/form-engine/:tenantId';
  return [
    onGateway(`GET ${yearEnd}/summary/:country`, (request) => {
      const employee = asking(request);
      const isCanadian = homeOf(employee).country === 'CAN';
      return {
        forms: yearEndForms(request),
        canEditElectronicConsent: true,
        showTurboTaxLink: !isCanadian,
        employeeSettings: {
          electronicConsent: { ...consentOf(employee), pendingRequests: waitingOf(employee, CONSENT) },
          links: { turboTax: `${world.addresses.services['public-site']}/tax-return` },
        },
      };
    }),
    onGateway(`GET ${yearEnd}/forms/:country`, yearEndForms),
    onGateway(`GET ${yearEnd}/forms/:year/:id/pdf`, (request) => {
      if (request.headers['high-risk-feature'] !== 'true') throw problem(400, 'High-Risk-Feature is missing');
      const employee = asking(request);
      const home = homeOf(employee);
      const { year, id } = request.params;
      const found = yearsOf(employee, clock.today()).find((one) => String(one.year) === year);
      if (!found || id !== `${home.companyId}-${year}`) throw problem(404, 'No such form');
      const { earnings, deductions, taxes } = found.figures;
      return sheet(
        `${formTypeOf(home)} ${year}`,
        [nameOf(employee), home.companyName],
        [
          [
            home.country === 'CAN' ? '14  Employment income' : '1  Wages, tips, other compensation',
            amount(sum(earnings) - sum(deductions)),
          ],
          ...taxes.map(({ name, cents }, at) => [`${at + 2}  ${name} withheld`, amount(cents)] as const),
          ...deductions.map(({ name, cents }) => [`12  ${name}`, amount(cents)] as const),
        ],
      );
    }),
    onGateway(`PUT ${yearEnd}/settings/econsent`, (request) => {
      const employee = asking(request);
      const { w2, w2PuertoRico, t4 } = (request.body ?? {}) as Partial<Consent>;
      const change = homeOf(employee).country === 'CAN' ? { t4 } : { w2, w2PuertoRico };
      if (Object.values(change).some((choice) => typeof choice !== 'boolean')) throw problem(400, 'No choice');
      return decideChange(world, request, {
        eeid: employee.eeid,
        coid: employee.coids[0],
        jobCode: CONSENT,
        description: 'Electronic year-end forms',
        apply: () => void Object.assign(consentOf(employee), change),
      });
    }),

    ...[false, true].flatMap((isCanadian) => {
      const base = `/api/v1/pay/${isCanadian ? 'td1' : 'w4'}`;
      const of = (request: SignedInRequest) => inCountry(request, isCanadian);
      return [
        onGateway(`GET ${base}/current`, (request) => {
          const codes = new Map(formsOf(of(request)).map(({ taxCode, typeOfTax }) => [taxCode, typeOfTax]));
          return [...codes].map(([taxCode, typeOfTax]) => ({ taxCode, typeOfTax }));
        }),
        onGateway(`GET ${base}/history/all`, (request) =>
          formsOf(of(request)).map(({ elections, ...form }) => ({ ...form, ...elections })),
        ),
        onGateway(`GET ${base}/history/:id/pdf`, (request) => {
          const employee = of(request);
          const found = formsOf(employee).find(({ id }) => id === request.params['id']);
          const form = engineForms.find(({ formPath }) => formPath === found?.formEngineRoute);
          if (!found || !form) throw problem(404, 'No such form');
          return filledIn({ ...form, formName: found.formName }, employee, found.elections);
        }),
        onGateway(`GET ${base}/pending/count`, (request) => ({ count: waitingOf(of(request), WITHHOLDING) })),
        onGateway(`GET ${base}/fe-forms/:typeOfTax`, (request) => {
          const employee = of(request);
          const form = engineForms.find(({ typeOfTax }) => typeOfTax === request.params['typeOfTax']);
          if (!form) throw problem(404, 'No form of this kind');
          const { taxCode, formId, formPath } = form;
          const last = formsOf(employee).find((one) => one.taxCode === taxCode);
          return { taxCode, formId, formPath, prefillData: last?.elections ?? {} };
        }),
        onGateway(`POST ${base}/tax-codes/:taxCode/fe-forms/:formId`, (request) => {
          const employee = of(request);
          const { taxCode, formId } = request.params;
          const form = engineForms.find((one) => one.formId === formId && one.taxCode === taxCode);
          const { formToSave, approvers } = (request.body ?? {}) as { formToSave?: unknown; approvers?: unknown };
          if (!form || typeof formToSave !== 'string' || !Array.isArray(approvers)) throw problem(400, 'No form');
          const elections = JSON.parse(formToSave) as Elections;
          const last = formsOf(employee).find((one) => one.taxCode === taxCode);
          return decideChange(world, request, {
            eeid: employee.eeid,
            coid: employee.coids[0],
            jobCode: WITHHOLDING,
            description: form.formName,
            fields: form.questions.map(({ name, label }) => ({
              name: label,
              before: textOf(last?.elections[name]),
              after: textOf(elections[name]),
            })),
            apply: () => {
              const all = formsOf(employee);
              const effectiveDate = clock.today();
              all.unshift({
                id: `${form.formId}-${effectiveDate}-${all.length}`,
                typeOfTax: form.typeOfTax,
                taxCode: form.taxCode,
                formName: `${form.formName} (${effectiveDate.slice(0, 4)})`,
                effectiveDate,
                year: Number(effectiveDate.slice(0, 4)),
                formEngineRoute: form.formPath,
                elections: { blockTaxAmount: false, ...elections },
              });
            },
          });
        }),
      ];
    }),

    {
      service: 'public-site' as const,
      on: 'GET /tax-return',
      open: true as const,
      answer: () => html(page({ title: 'Tax return', style: '', body: '<h1>Your tax return begins here</h1>' })),
    },
    {
      service: 'gateway' as const,
      on: `GET ${engine}/public/:file`,
      // a frame loads them, and a script carries no token
      open: true as const,
      answer: ({ params }: { readonly params: Readonly<Record<string, string>> }) => {
        const found = engineScripts[params['file'] ?? ''];
        if (found === undefined) throw problem(404, 'No such script');
        return new Answer(200, { 'content-type': 'text/javascript; charset=utf-8' }, found);
      },
    },
    onGateway(`GET ${engine}/getFormPdfTemplate/*`, (request) => {
      const form = engineForms.find(({ formPath }) => request.path.endsWith(`/getFormPdfTemplate/${formPath}`));
      if (!form || request.params['tenantId'] !== request.tenant.id) throw problem(404, 'No such form');
      return sheet(
        form.formName,
        ['To read, not to fill in'],
        form.questions.map(({ label }) => [label, '']),
      );
    }),
    onGateway(`POST ${engine}/getFormPdf/*`, (request) => {
      const form = engineForms.find(({ formPath }) => request.path.endsWith(`/getFormPdf/${formPath}`));
      if (!form || request.params['tenantId'] !== request.tenant.id) throw problem(404, 'No such form');
      return filledIn(form, asking(request), (request.body ?? {}) as Elections);
    }),
  ];
}

/** Year-end forms from what the payroll has paid, and the forms by which it withholds. */
export const taxForms: Area = {
  flags: () => ({
    CORE_MYSELF_TAX_FORMS_VIEW: true,
    CORE_MYSELF_TAX_FORMS_CREATE: true,
    CORE_MYSELF_FILING_FORMS_VIEW: true,
    CORE_MYSELF_WITHHOLDING_FORMS_VIEW: true,
    CORE_MYSELF_WITHHOLDING_FORMS_CREATE: true,
  }),
  routes,
};
