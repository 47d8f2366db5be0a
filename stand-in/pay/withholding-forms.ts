import { careerOf } from '../careers';
import { problem } from '../frame/answer';
import { onGateway, type SignedInRequest } from '../frame/area';
import type { World } from '../frame/world';
import { decideChange } from '../people/changes';
import type { Employee } from '../workforce';
import { taxForms } from './form-engine/forms';
import { keepsOldElections } from './pay-taxes';
import { homeOf, inCountry, waitingOf } from './tax-payers';
import { filledIn, textOf } from './tax-sheets';

const WITHHOLDING = 'TAX_WITHHOLDING';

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
/** What was given when the employee began, and for the federal tax of the United States again since. */
function firstSubmitted(employee: Employee, today: string): Submitted[] {
  const hired = careerOf(employee).at(-1)?.date ?? today;
  const submit = (formId: string, effectiveDate: string, elections: Elections): Submitted => {
    const { typeOfTax, taxCode, formName, formPath } = taxForms.find((form) => form.formId === formId)!;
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

/** The forms by which the payroll withholds: those that were given, and new ones. */
export function withholdingFormRoutes(world: World) {
  const { clock } = world;
  const submitted = new Map<string, Submitted[]>();
  const formsOf = (employee: Employee): Submitted[] => {
    const own = submitted.get(employee.eeid) ?? firstSubmitted(employee, clock.today());
    submitted.set(employee.eeid, own);
    return own;
  };

  return [false, true].flatMap((isCanadian) => {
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
        const form = taxForms.find(({ formPath }) => formPath === found?.formEngineRoute);
        if (!found || !form) throw problem(404, 'No such form');
        return filledIn({ ...form, formName: found.formName }, employee, found.elections);
      }),
      onGateway(`GET ${base}/pending/count`, (request) => ({ count: waitingOf(world, of(request), WITHHOLDING) })),
      onGateway(`GET ${base}/fe-forms/:typeOfTax`, (request) => {
        const employee = of(request);
        const form = taxForms.find(({ typeOfTax }) => typeOfTax === request.params['typeOfTax']);
        if (!form) throw problem(404, 'No form of this kind');
        const { taxCode, formId, formPath } = form;
        const last = formsOf(employee).find((one) => one.taxCode === taxCode);
        return { taxCode, formId, formPath, prefillData: last?.elections ?? {} };
      }),
      onGateway(`POST ${base}/tax-codes/:taxCode/fe-forms/:formId`, (request) => {
        const employee = of(request);
        const { taxCode, formId } = request.params;
        const form = taxForms.find((one) => one.formId === formId && one.taxCode === taxCode);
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
  });
}
