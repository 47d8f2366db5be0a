/*
 * Answers the requests for a person's own pay: a summary, a paged list, one statement in full and
 * the same statement as a PDF. Each request first passes payee and then reads a history that ends
 * at the clock's today, newest first. The requests for one statement go through asked, which also
 * gathers its year. Amounts stay in cents until the small helpers at the top shape the answer.
 */
import { Answer, json, problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { pageOf } from '../frame/paging';
import type { World } from '../frame/world';
import { type Employee, findEmployee } from '../workforce';
import { payDocument } from './pay-document';
import {
  balancesAfter,
  type Figures,
  figuresOf,
  type Line,
  netOf,
  nextPayDay,
  type Pay,
  payHistory,
  sum,
  yearToDate,
} from './payroll';

/**
 * Also serves for hours, which are kept in hundredths: 8000 become an amount of 80.
 */
const money = (cents: number): { amount: number } => ({ amount: cents / 100 });
const lines = (all: readonly Line[]) => all.map(({ name, cents }) => ({ name, ...money(cents) }));

/**
 * Read from each pay, since one history can hold companies with different currencies.
 */
const currencyOf = ({ company }: Pay) => ({
  currencyCode: company.currencyCode,
  currencySymbol: company.currencySymbol,
  cultureIsoCode: company.cultureIsoCode,
});

/**
 * A pay without hours gets no hours field at all, because spreading false adds nothing. Zero hours
 * are kept.
 */
const statement = (pay: Pay) => ({
  payId: pay.payId,
  coid: pay.company.companyId,
  payDate: pay.payDate,
  netPay: netOf(pay) / 100,
  ...(pay.hundredthsOfHours !== undefined && { hours: pay.hundredthsOfHours / 100 }),
  companyName: pay.company.companyName,
  ...currencyOf(pay),
});

/**
 * Shared by the summary and the single statement, so both show the same figures under the same
 * names.
 */
const totals = (figures: Figures) => ({
  GROSS_PAY: money(sum(figures.earnings)),
  DEDUCTIONS: money(sum(figures.deductions)),
  TAXES: money(sum(figures.taxes)),
  NET_PAY: money(netOf(figures)),
});

/**
 * The time off comes from the year and not from the figures, so the current view and the year's
 * view show the same balances.
 */
const view = (figures: Figures, year: readonly Pay[]) => ({
  summary: {
    ...(figures.hundredthsOfHours !== undefined && { TOTAL_HOURS: money(figures.hundredthsOfHours) }),
    ...totals(figures),
  },
  earnings: lines(figures.earnings),
  deductions: lines(figures.deductions),
  taxes: lines(figures.taxes),
  directDeposit: lines(figures.directDeposit),
  timeOff: balancesAfter(year),
});

/** Notes of the payroll office on the newest regular pay. One holds a script, which the app must not run. */
const insights = [
  {
    title: 'Your retirement savings',
    message:
      '<p>You put 6% of this pay into your 401(k). <a href="https://www.northlake.example/retirement">See what the company adds</a>.</p>',
  },
  {
    title: 'A question about this pay?',
    message:
      '<p>Write to <a href="mailto:payroll@northlake.example">the payroll office</a>.</p><script>document.title = "A script of an insight ran"</script>',
  },
];

/** The latest pay of each company and its year so far: what the summary's charts show. */
function summaryOf(history: readonly Pay[], today: string) {
  // Keeps a pay only if it is the first of its company, which is the latest as the history is
  // newest first. With pays of C1, C2 and C1 again, the third finds its company at 0 and drops
  // out. Companies are compared as objects, so all pays of one must share the same object. An
  // empty history gives an empty list.
  const latest = history.filter((pay, at) => history.findIndex(({ company }) => company === pay.company) === at);
  return {
    ...(history.length > 0 && { nextPayDate: nextPayDay(today) }),
    companies: latest.map((pay) => ({
      ...statement(pay),
      current: totals(figuresOf([pay])),
      ytd: totals(figuresOf(yearToDate(history, pay))),
    })),
  };
}

function routes({ clock, settings }: World) {
  // Made anew for each request, so a change of the clock or of the number of statements shows at
  // once.
  const historyOf = (employee: Employee): readonly Pay[] => payHistory(employee, clock.today(), settings.payStatements);

  /** Pay is nobody's business but one's own. */
  const payee = ({ params, user }: SignedInRequest): Employee => {
    // The number comes from the sign-in, not from the path, which is only compared with it.
    const employee = findEmployee(user.eeid);
    // A path without a number fails as well, since the empty text is neither "myself" nor one's
    // own number.
    if (!employee || !['myself', user.eeid].includes(params['eeid'] ?? '')) throw problem(403, 'Somebody else’s pay');
    return employee;
  };

  // Finds one statement in the person's own history. Number and company must both match, so a
  // payId under the wrong company ends in the 404.
  const asked = (request: SignedInRequest) => {
    const employee = payee(request);
    const history = historyOf(employee);
    const pay = history.find(
      ({ payId, company }) => payId === request.params['payId'] && company.companyId === request.params['coid'],
    );
    if (!pay) throw problem(404, 'No such pay statement');
    // The history goes along so that callers can compare the pay with its other elements by
    // identity.
    return { employee, history, pay, year: yearToDate(history, pay) };
  };

  // Puts every path below an employee's number, which payee then checks; a route that skips payee
  // or asked would skip that check.
  const get = (path: string, answer: (request: SignedInRequest) => unknown) =>
    onGateway(`GET /api/v1/pay/employees/:eeid/${path}`, answer);

  return [
    get('pay-summary', (request) => {
      const history = historyOf(payee(request));
      // The first five are the newest.
      return { summary: summaryOf(history, clock.today()), statements: history.slice(0, 5).map(statement) };
    }),
    get('pay-statements', (request) => {
      const history = historyOf(payee(request));
      const { items, totalCount } = pageOf(history, request.query);
      // The total goes into a header, so the body stays a plain list of one page.
      return json(items.map(statement), 200, { 'x-total-count': String(totalCount) });
    }),
    get('companies/:coid/pay-statements/:payId', (request) => {
      const { history, pay, year } = asked(request);
      // Searches all companies, so at most one statement carries the insights. A newer pay without
      // hours does not take them over. The comparison by identity below works because this pay and
      // the asked one come from the same array.
      const newestRegular = history.find(({ hundredthsOfHours }) => hundredthsOfHours !== undefined);
      return {
        ...statement(pay),
        insights: pay === newestRegular ? insights : [],
        current: view(figuresOf([pay]), year),
        ytd: view(figuresOf(year), year),
      };
    }),
    get('companies/:coid/pay-statements/:payId/pdf', (request) => {
      const { employee, pay, year } = asked(request);
      // Both sets of figures are gathered as for the statement on screen, so paper and screen
      // agree.
      const document = payDocument(employee, pay, figuresOf([pay]), figuresOf(year));
      return new Answer(200, { 'content-type': 'application/pdf' }, document);
    }),
  ];
}

/**
 * The flags are the same for everybody; who may see which pay is decided in the routes.
 */
export const pay: Area = {
  flags: () => ({
    CORE_MYSELF_PAY_DETAILS_VIEW: true,
    PAY_SUMMARY_PULL_REFRESH_ENABLED: true,
    PAY_STATEMENT_PULL_REFRESH_ENABLED: true,
  }),
  routes,
};
