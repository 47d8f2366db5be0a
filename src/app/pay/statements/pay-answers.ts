import { parseDay } from '../../core/dates/calendar-day';
import { toDayOfServer, toLocalDate } from '../../core/dates/date-format';
import {
  CompanyPay,
  PayInsight,
  PayLine,
  PayStatement,
  PayStatementDetails,
  PaySummary,
  StatementKey,
  StatementView,
  TimeOffLine,
} from './pay-statements.model';

type Raw = Readonly<Record<string, unknown>>;

const isRecord = (value: unknown): value is Raw => typeof value === 'object' && value !== null && !Array.isArray(value);

/** A proxy's page or half an answer must not pass for an employee's pay. */
function recordOf(value: unknown, what: string): Raw {
  if (!isRecord(value)) throw new Error(`The answer holds no ${what}.`);
  return value;
}

function listOf<T>(value: unknown, what: string, read: (item: Raw) => T): readonly T[] {
  if (!Array.isArray(value)) throw new Error(`The answer holds no list of ${what}.`);
  return value.map((item) => read(recordOf(item, what)));
}

/** Servers send null where a value is missing. */
const withoutNulls = (record: Raw): Raw =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null && value !== undefined));

/** Ids are compared as text, and a server may send numbers. */
const toId = (value: unknown): string => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

export function toPayStatement(answer: unknown): PayStatement {
  const given = withoutNulls(recordOf(answer, 'pay statement'));
  const payDate = toLocalDate(toDayOfServer(given['payDate'] as string));
  const payId = toId(given['payId']);
  if (!payId || !payDate) throw new Error('The answer holds a pay statement without its date.');
  return { ...given, payId, coid: toId(given['coid']), payDate };
}

export const toPayStatements = (answer: unknown): readonly PayStatement[] =>
  listOf(answer, 'pay statements', toPayStatement);

/** What has no amount would show as one that is wrong. */
const hasAmount = (value: unknown): boolean => isRecord(value) && typeof value['amount'] === 'number';

const toLines = <T extends PayLine>(value: unknown, what: string): readonly T[] =>
  listOf(value ?? [], what, (line) => line as unknown as T).filter(hasAmount);

const toTotals = (value: unknown): StatementView['summary'] =>
  Object.fromEntries(
    Object.entries(recordOf(value, 'totals')).filter(([, total]) => hasAmount(total)),
  ) as StatementView['summary'];

function toView(answer: unknown): StatementView {
  const view = recordOf(answer, 'figures');
  return {
    summary: toTotals(view['summary']),
    earnings: toLines(view['earnings'], 'earnings'),
    deductions: toLines(view['deductions'], 'deductions'),
    taxes: toLines(view['taxes'], 'taxes'),
    directDeposit: toLines(view['directDeposit'], 'deposits'),
    timeOff: toLines<TimeOffLine>(view['timeOff'], 'balances'),
  };
}

/**
 * The answer holds the statement itself too: it may have been opened through a link, before any list. The figures of
 * another one are refused.
 */
export function toDetailedStatement(answer: unknown, key: StatementKey): PayStatement {
  const { insights, current, ytd, ...statement } = recordOf(answer, 'pay statement');
  const details: PayStatementDetails = {
    insights: listOf(insights ?? [], 'insights', (insight) => insight as unknown as PayInsight),
    current: toView(current),
    ytd: toView(ytd),
  };
  const detailed = { ...toPayStatement(statement), details };
  const isOfCompany = !detailed.coid || detailed.coid === key.coid;
  if (detailed.payId !== key.payId || !isOfCompany) throw new Error('The answer holds another pay statement.');
  return detailed;
}

function toCompanyPay(answer: Raw): CompanyPay {
  const { current, ytd, ...statement } = answer;
  return {
    statement: toPayStatement(statement),
    // a company that can't tell its figures doesn't hide those of the others
    current: current ? toTotals(current) : undefined,
    ytd: ytd ? toTotals(ytd) : undefined,
  };
}

export function toPaySummary(answer: unknown): { summary: PaySummary; statements: readonly PayStatement[] } {
  const { summary, statements } = recordOf(answer, 'pay summary');
  const { nextPayDate, companies } = withoutNulls(recordOf(summary, 'pay summary'));
  return {
    summary: {
      nextPayDate: parseDay(nextPayDate as string) ?? undefined,
      companies: listOf(companies ?? [], 'companies', toCompanyPay),
    },
    statements: toPayStatements(statements),
  };
}
