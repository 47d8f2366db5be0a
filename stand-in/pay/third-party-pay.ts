import { demoCompanies } from '../companies';
import { Answer, problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { pageOf } from '../frame/paging';
import { pdf, pdfMargin } from '../pdf';

interface Statement {
  readonly payId: string;
  readonly coid: string;
  readonly payDate: string;
  readonly cents: number;
  readonly sourceSystem: string;
}

const two = (n: number): string => String(n).padStart(2, '0');

/** 53 statements of one company in two years, two of the other. The newest comes from the provider that leaves figures out. */
const statements: readonly Statement[] = [
  ...Array.from({ length: 53 }, (_, at) => {
    const [year, ofYear] = at < 26 ? [2023, 25 - at] : [2022, 52 - at];
    const date = new Date(Date.UTC(year, 0, 6 + ofYear * 13));
    const payDate = `${year}-${two(date.getUTCMonth() + 1)}-${two(date.getUTCDate())}`;
    return {
      payId: `T${1000 + at}`,
      coid: 'C1',
      payDate,
      cents: at === 0 ? 0 : 312_40 + at * 100,
      sourceSystem: at === 0 ? 'Corvenlo' : 'PAYHARBOR',
    };
  }),
  { payId: 'T2001', coid: 'C2', payDate: '2023-11-30', cents: 640_00, sourceSystem: 'PAYHARBOR' },
  { payId: 'T2002', coid: 'C2', payDate: '2023-10-31', cents: 610_00, sourceSystem: 'PAYHARBOR' },
];

const money = (cents: number): number => Math.round(cents) / 100;
const company = (coid: string) => demoCompanies.find(({ companyId }) => companyId === coid)!;

const head = ({ payId, coid, payDate, cents, sourceSystem }: Statement) => {
  const { companyName, currencyCode, currencySymbol, cultureIsoCode } = company(coid);
  return {
    payId,
    coid,
    payDate,
    netPay: money(cents),
    sourceSystem,
    companyName,
    currencyCode,
    currencySymbol,
    cultureIsoCode,
    hours: null,
  };
};

/** A tenth goes to taxes and another to deductions. */
const partsOf = ({ cents }: Statement) => {
  const gross = Math.round(cents / 0.8);
  const tax = Math.round(gross / 10);
  return { gross, tax, deductions: gross - tax - cents };
};

function detail(statement: Statement) {
  const { gross, tax, deductions } = partsOf(statement);
  const hasFigures = statement.cents > 0;
  return {
    ...head(statement),
    isPayrollInUsa: statement.coid === 'C1',
    beginPayPeriod: `${statement.payDate.slice(0, 8)}01`,
    endPayPeriod: statement.payDate,
    earningsSummary: money(gross),
    deductionsSummary: money(deductions),
    taxesSummary: money(tax),
    earnings: hasFigures ? [{ name: 'Third-party sick pay', amount: money(gross) }] : [],
    deductions: hasFigures ? [{ name: 'Disability insurance', amount: money(deductions) }] : [],
    employerDeductions: hasFigures ? [{ name: 'Disability insurance, employer', amount: money(deductions) }] : [],
    payDistributions: hasFigures ? [{ name: 'Checking 2207', amount: money(statement.cents) }] : [],
    taxes: hasFigures ? [{ name: 'Federal income tax', amount: money(tax) }] : [],
  };
}

function totals(of: readonly Statement[]) {
  const [newest] = of;
  if (!newest) return [];
  const sum = (read: (statement: Statement) => number) =>
    money(of.reduce((total, statement) => total + read(statement), 0));
  return [
    {
      currencyCode: company(newest.coid).currencyCode,
      summary: {
        companyName: company(newest.coid).companyName,
        totalNetPayAmounts: sum(({ cents }) => cents),
        totalEarnings: sum((statement) => partsOf(statement).gross),
        totalEmployeeDeductions: sum((statement) => partsOf(statement).deductions),
        totalEmployeeTaxes: sum((statement) => partsOf(statement).tax),
      },
    },
  ];
}

export const thirdPartyPay: Area = {
  flags: () => ({
    CORE_MYSELF_PAY_THIRD_PARTY_PAY_VIEW: true,
    CORE_MYSELF_PAY_THIRD_PARTY_PAY_DETAIL: true,
    CORE_MYSELF_PAY_THIRD_PARTY_PAY_DETAIL_YTD: true,
  }),
  routes: () => {
    /** Only who works at both companies was ever paid by a third party. */
    const own = ({ params, user }: SignedInRequest): readonly Statement[] => {
      if (params['eeid'] !== user.eeid) throw problem(403, 'Somebody else’s pay');
      return user.eeid === '100245' ? statements : [];
    };
    const asked = (request: SignedInRequest): Statement => {
      const statement = own(request).find(({ payId }) => payId === request.params['id']);
      if (!statement) throw problem(404, 'No such statement');
      return statement;
    };
    const base = '/api/v1/pay/employees/:eeid';
    return [
      onGateway(`GET ${base}/third-party-statements`, (request) => {
        const [coid, year] = [request.query.get('coid'), request.query.get('year')];
        const chosen = own(request).filter(
          (statement) => (!coid || statement.coid === coid) && (!year || statement.payDate.startsWith(year)),
        );
        return pageOf(chosen, request.query).items.map(head);
      }),
      onGateway(`GET ${base}/third-party-statements/ytd`, (request) => {
        const [coid, year] = [request.query.get('coid'), request.query.get('year') ?? ''];
        return totals(own(request).filter((one) => one.coid === coid && one.payDate.startsWith(year)));
      }),
      onGateway(`GET ${base}/third-party-statements/:id`, (request) => detail(asked(request))),
      onGateway(`GET ${base}/third-party-statements/:id/ytd`, (request) => {
        const { coid, payDate } = asked(request);
        const year = payDate.slice(0, 4);
        return totals(
          own(request).filter((one) => one.coid === coid && one.payDate.startsWith(year) && one.payDate <= payDate),
        );
      }),
      onGateway(`GET ${base}/companies/:coid/third-party-statements/years`, (request) => [
        ...new Set(
          own(request)
            .filter(({ coid }) => coid === request.params['coid'])
            .map(({ payDate }) => Number(payDate.slice(0, 4))),
        ),
      ]),
      onGateway('GET /api/v1/pay/third-party-statements/:eeid/:id/pdf', (request) => {
        const { payDate, cents } = asked(request);
        const document = pdf(`Third-party pay ${payDate}`, [
          [
            { x: pdfMargin, y: 730, text: 'Third-party pay', size: 18, bold: true },
            { x: pdfMargin, y: 700, text: `Pay date ${payDate}, net pay ${money(cents).toFixed(2)}` },
          ],
        ]);
        return new Answer(200, { 'content-type': 'application/pdf' }, document);
      }),
    ];
  },
};
