/*
 * Lays out a pay statement as a PDF of two pages with the same heading and different figures. The
 * heading stands at fixed heights, and the sections follow below it, each starting where the last
 * one ended. Heights count upwards from the foot of the page, so moving down means subtracting.
 */
import { pdf, type PdfPage, pdfMargin, pdfWidth } from '../pdf';
import { type Employee } from '../workforce';
import { type Figures, type Line, netOf, type Pay, sum } from './payroll';

/**
 * Gives 123450 cents as 1,234.50, without a currency; only the net pay is printed with its code.
 */
const amount = (cents: number): string =>
  new Intl.NumberFormat('en-US', { minimumFractionDigits: 2 }).format(cents / 100);

const right = pdfWidth - pdfMargin;

interface Head {
  readonly title: string;
  readonly pay: Pay;
  readonly employee: Employee;
}

/**
 * The pay supplies company, date and number, while all amounts come from the figures.
 */
function page({ title, pay, employee }: Head, figures: Figures): PdfPage {
  const { company, payDate } = pay;
  const net = `${company.currencyCode} ${amount(netOf(figures))}`;
  // Shared by all calls of section, which lower it in turn, so their order in the array below is
  // their order on paper.
  let y = 630;
  const section = (name: string, lines: readonly Line[]): PdfPage => {
    // An empty section leaves no heading and no gap.
    if (lines.length === 0) return [];
    const items = [
      { x: pdfMargin, y, text: name, size: 12, bold: true },
      { x: right, y, text: amount(sum(lines)), size: 12, bold: true, right: true },
      { y: y - 7 },
      ...lines.flatMap((line, at) => [
        { x: pdfMargin, y: y - 24 - at * 17, text: line.name },
        { x: right, y: y - 24 - at * 17, text: amount(line.cents), right: true },
      ]),
    ];
    // Two lines under a heading at 630 stand at 606 and 589, and the next heading at 552.
    y -= 44 + lines.length * 17;
    return items;
  };
  return [
    { x: pdfMargin, y: 730, text: company.companyName, size: 18, bold: true },
    { x: pdfMargin, y: 712, text: `${employee.firstName} ${employee.lastName}, employee ${employee.eeid}` },
    { x: pdfMargin, y: 680, text: title, size: 12 },
    { x: pdfMargin, y: 662, text: `Pay date ${payDate}, statement ${pay.payId}` },
    { x: 360, y: 680, text: 'Net pay' },
    { x: 360, y: 660, text: net, size: 18, bold: true },
    ...section('Earnings', figures.earnings),
    ...section('Deductions', figures.deductions),
    ...section('Taxes', figures.taxes),
    ...section('Direct deposit', figures.directDeposit),
  ];
}

/** The statement on paper: this pay on the first page, the year to date on the second. */
export const payDocument = (employee: Employee, pay: Pay, current: Figures, year: Figures): Buffer =>
  pdf(`Pay statement ${pay.payDate}`, [
    page({ title: 'This pay', pay, employee }, current),
    page({ title: 'Year to date', pay, employee }, year),
  ]);
