/*
 * Turns a pay summary into the slides of the chart as plain data, without touching Angular or the
 * store. For each company, `slidesOf` is called with the latest totals and then with those of the
 * year; it gives a list of one slide or none, which `flatMap` joins in that order. Wording and
 * formats come from the functions in `SlideTexts`, so the caller decides on the language.
 */
import { ChartItem } from '../../ui-kit/charts/pie-geometry';
import { PayCurrency } from '../statements/format-pay';
import { CompanyPay, PaySummary, StatementKey, StatementView } from '../statements/pay-statements.model';

export interface PaySummarySlide {
  /** What it shows, for the way to it. */
  readonly name: string;
  /** The figure that people look for first. */
  readonly netPay?: string;
  readonly label: string;
  readonly subLabel: string;
  readonly companyLabel?: string;
  readonly currency: PayCurrency;
  readonly chartData: readonly ChartItem[];
  /** What the picture says, in words. */
  readonly textDescription: string;
  /** The statement that the slide leads to. */
  readonly statement?: StatementKey;
}

/** Where the money went, in the order of the colours. */
const PARTS = [
  ['NET_PAY', 'pellix.NetPay'],
  ['TAXES', 'pellix.MobilePayTax'],
  ['DEDUCTIONS', 'pellix.Deductions'],
] as const;

export interface SlideTexts {
  readonly translate: (key: string, params?: Record<string, unknown>) => string;
  readonly date: (date: Date) => string;
  readonly money: (amount: number, currency: PayCurrency) => string;
}

/** Two slides a company: its latest pay, and the year so far. */
export function paySummarySlides({ companies }: PaySummary, texts: SlideTexts): readonly PaySummarySlide[] {
  const slidesOf = (
    { statement }: CompanyPay,
    totals: StatementView['summary'] | undefined,
    label: string,
    subLabel: string,
  ): readonly PaySummarySlide[] => {
    // A company with totals for only one of the two periods gets one slide, and one with neither
    // gets none.
    if (!totals) return [];
    const { coid, payId, companyName } = statement;
    const chartData = PARTS.flatMap(([code, key]) => {
      // Missing and zero amounts are both left out of the ring and its description: 700 net pay,
      // 300 taxes and 0 deductions give two items.
      const amount = totals[code]?.amount;
      return amount ? [{ name: texts.translate(key), value: amount }] : [];
    });
    const figures = chartData.map(({ name, value }) => `${name} ${texts.money(value, statement)}`);
    // The company is named only when there are several to tell apart.
    const companyLabel = companies.length > 1 ? companyName : undefined;
    const name = [label, subLabel, companyLabel].filter(Boolean).join(', ');
    // Read from the totals and not from the ring's items, because a net pay of 0 has no item but
    // is still a figure to show.
    const netPay = totals['NET_PAY']?.amount;
    return [
      {
        name,
        netPay: netPay === undefined ? undefined : texts.money(netPay, statement),
        label,
        subLabel,
        companyLabel,
        currency: statement,
        chartData,
        textDescription: `${name}: ${figures.join(', ')}`,
        statement: { coid, payId },
      },
    ];
  };
  // The year is taken from the pay date in the device's time zone, not from today's date.
  return companies.flatMap((company) => [
    ...slidesOf(
      company,
      company.current,
      texts.translate('mobile.pay.summary.latestPay'),
      texts.date(company.statement.payDate),
    ),
    ...slidesOf(
      company,
      company.ytd,
      texts.translate('mobile.pay.yearToDate'),
      String(company.statement.payDate.getFullYear()),
    ),
  ]);
}
