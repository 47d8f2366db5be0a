import { Answer } from '../frame/answer';
import { pdf, pdfMargin, pdfWidth } from '../pdf';
import type { Employee } from '../workforce';
import type { TaxForm } from './form-engine/forms';
import { homeOf, nameOf } from './tax-payers';

/** A sheet of names and values. */
export const sheet = (title: string, lines: readonly string[], rows: readonly (readonly [string, string])[]): Answer =>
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

export const textOf = (answer: unknown): string =>
  typeof answer === 'boolean' ? (answer ? 'Yes' : 'No') : String((answer as string | number | null | undefined) ?? '');

/** What was answered in a form. */
export const filledIn = (form: TaxForm, employee: Employee, answers: Readonly<Record<string, unknown>>): Answer =>
  sheet(
    form.formName,
    [nameOf(employee), homeOf(employee).companyName],
    form.questions.map(({ name, label }) => [label, textOf(answers[name])]),
  );
