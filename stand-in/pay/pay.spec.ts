// @vitest-environment node
import { expect, test } from 'vitest';
import { gatewayForTest } from '../test-client';
import { findEmployee } from '../workforce';
import { payHistory } from './payroll';

const gateway = gatewayForTest();

/**
 * Only the fields that the tests read.
 */
interface Statement {
  payId: string;
  coid: string;
  payDate: string;
  netPay: number;
}
interface Details {
  current: { summary: Record<string, { amount: number }> };
  ytd: { summary: Record<string, { amount: number }> };
}
const get = async <T>(path: string): Promise<T> => (await (await gateway(`pay/employees/myself/${path}`)).json()) as T;
/**
 * Uses the company of the statement itself, so a list of mixed companies works.
 */
const detailsOf = ({ coid, payId }: Statement): Promise<Details> => get(`companies/${coid}/pay-statements/${payId}`);
/**
 * Each amount is rounded to whole cents before adding, so sums compare exactly despite floating
 * point.
 */
const cents = (amounts: readonly number[]): number => amounts.reduce((sum, one) => sum + Math.round(one * 100), 0);

// 66 at 30 a page make 30, 30 and 6; a page past the end is empty, not an error.
test('66 statements come page by page, none twice, newest first', async () => {
  // The pages are asked for at once, but Promise.all keeps their order, which the check of dates
  // needs.
  const pages = await Promise.all([1, 2, 3, 4].map((page) => get<Statement[]>(`pay-statements?page=${page}&limit=30`)));
  expect(pages.map(({ length }) => length)).toEqual([30, 30, 6, 0]);
  const dates = pages.flat().map(({ payDate }) => payDate);
  // ISO dates sort correctly as text. The set drops repeats, so a doubled date fails here just as
  // a wrong order does.
  expect(dates).toEqual([...new Set(dates)].sort().reverse());
  expect([dates[0], dates.at(-1)]).toEqual(['2024-03-15', '2021-07-15']);
});

test('the year to date is the sum of its statements', async () => {
  const statements = (await get<Statement[]>('pay-statements')).filter(
    ({ coid, payDate }) => coid === 'C1' && payDate.startsWith('2024'),
  );
  const details = await Promise.all(statements.map(detailsOf));
  // The list is newest first, so the first one's year to date covers all the others.
  const [newest] = details;
  for (const figure of ['GROSS_PAY', 'DEDUCTIONS', 'TAXES', 'NET_PAY', 'TOTAL_HOURS']) {
    const summed = cents(details.map(({ current }) => current.summary[figure]!.amount));
    // The name of the figure is compared too, only so that a failure shows which one it was.
    expect([figure, cents([newest!.ytd.summary[figure]!.amount])]).toEqual([figure, summed]);
  }
  // Five equal pays: 5 times 2429.65 is 12148.25.
  expect(newest!.current.summary['NET_PAY']!.amount).toBe(2429.65);
  expect(newest!.ytd.summary['NET_PAY']!.amount).toBe(12148.25);
});

test('a statement on paper has a table of contents that fits, and names its own net pay', async () => {
  const response = await gateway('pay/employees/myself/companies/C2/pay-statements/P20240209/pdf');
  // Latin-1 makes one character of each byte, so positions in the text equal byte offsets in the
  // file.
  const file = Buffer.from(await response.arrayBuffer()).toString('latin1');
  const table = Number(/startxref\n(\d+)/.exec(file)?.[1]);
  // Only entries in use end in n. The free entry 0 is skipped, so the first match belongs to
  // object 1.
  const offsets = [...file.slice(table).matchAll(/^(\d{10}) 00000 n/gm)].map(([, offset]) => Number(offset));
  // Without this an empty table would pass, since every holds for an empty list.
  expect(offsets.length).toBeGreaterThan(0);
  expect(offsets.every((offset, at) => file.startsWith(`${at + 1} 0 obj`, offset))).toBe(true);
  expect(file).toContain('(CAD 850.00)');
});

// The cases cover a step back over the new year, a pay day that is today itself, and the end of
// February in a common year.
test.each([
  ['2024-01-01', '2023-12-31'],
  ['2024-02-29', '2024-02-29'],
  ['2025-03-14', '2025-02-28'],
])('on %s the newest pay is of %s', (today, newest) => {
  const history = payHistory(findEmployee('100245')!, today, 1000);
  expect([history[0]?.payDate, history.length]).toEqual([newest, 1000]);
});

// The refusal comes from payee, which accepts "myself" or one's own number.
test('nobody sees the pay of somebody else', async () => {
  expect((await gateway('pay/employees/100311/pay-summary')).status).toBe(403);
});
