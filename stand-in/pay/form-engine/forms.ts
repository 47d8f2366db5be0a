/** A question of a withholding form. Its name is that of the election which the gateway keeps. */
export interface Question {
  /**
   * The names additionalAmount and exemptFromTax recur in several forms, so a name is unique
   * within its form only.
   */
  readonly name: string;
  readonly label: string;
  /**
   * A word names one of three plain kinds. An array is itself the list of choices, as with the
   * three filing statuses of the W-4, so check for an array before comparing with a word.
   */
  readonly kind: 'money' | 'number' | 'check' | readonly string[];
  /**
   * An optional question leaves this out; the type has no room for false.
   */
  readonly required?: true;
}

/**
 * Each entry is plain data, and its questions stand in the order of the array.
 */
export interface TaxForm {
  readonly formId: string;
  /**
   * The W-4's path is also what the route for the latest W-4 answers in model-my-pay.ts, so the
   * two must change together.
   */
  readonly formPath: string;
  readonly taxCode: string;
  /**
   * One of FIT, SIT, CIT and PIT in the entries below.
   */
  readonly typeOfTax: string;
  readonly formName: string;
  readonly instructions: string;
  readonly perjuryStatement: string;
  readonly questions: readonly Question[];
}

/**
 * One object stands in the W-4, the IL-W-4 and the TD1, so a new label or name here changes all
 * three. The TD1ON asks neither this nor the exemption.
 */
const extra: Question = { name: 'additionalAmount', label: 'Extra withholding each pay', kind: 'money' };
const exempt: Question = { name: 'exemptFromTax', label: 'I claim exemption from withholding', kind: 'check' };
/**
 * Both American forms share this text; the two Canadian ones take the other.
 */
const swornInUsa =
  'Under penalties of perjury, I declare that this certificate, to the best of my knowledge and belief, is true, correct, and complete.';
const swornInCanada = 'I certify that the information given on this form is correct and complete.';

/** What the tenant's form engine can draw. */
export const taxForms: readonly TaxForm[] = [
  {
    formId: 'W4',
    formPath: 'us/federal/w-4',
    taxCode: 'USFIT',
    typeOfTax: 'FIT',
    formName: 'Form W-4',
    instructions: 'https://www.northlake.example/w-4',
    perjuryStatement: swornInUsa,
    questions: [
      {
        name: 'filingStatusDescription',
        label: 'Filing status',
        kind: ['Single or married filing separately', 'Married filing jointly', 'Head of household'],
        required: true,
      },
      { name: 'dependentAmount', label: 'Amount for dependents', kind: 'money' },
      { name: 'otherIncome', label: 'Other income', kind: 'money' },
      { name: 'deductionAmount', label: 'Deductions', kind: 'money' },
      extra,
      exempt,
    ],
  },
  {
    formId: 'ILW4',
    formPath: 'us/il/il-w-4',
    taxCode: 'ILSIT',
    typeOfTax: 'SIT',
    formName: 'Form IL-W-4',
    instructions: 'https://www.northlake.example/il-w-4',
    perjuryStatement: swornInUsa,
    questions: [{ name: 'allowancesCount', label: 'Basic allowances', kind: 'number', required: true }, extra, exempt],
  },
  {
    formId: 'TD1',
    formPath: 'ca/federal/td1',
    taxCode: 'CAFED',
    typeOfTax: 'CIT',
    formName: 'Form TD1',
    instructions: 'https://www.northlake.example/td1',
    perjuryStatement: swornInCanada,
    questions: [
      { name: 'totalClaimAmount', label: 'Total claim amount', kind: 'money', required: true },
      { name: 'useBasicPersonalAmount', label: 'Use the basic personal amount', kind: 'check' },
      extra,
      exempt,
    ],
  },
  {
    formId: 'TD1ON',
    formPath: 'ca/on/td1on',
    taxCode: 'CAON',
    typeOfTax: 'PIT',
    formName: 'Form TD1ON',
    instructions: 'https://www.northlake.example/td1on',
    perjuryStatement: swornInCanada,
    questions: [
      { name: 'totalClaimAmount', label: 'Total claim amount', kind: 'money', required: true },
      { name: 'useBasicPersonalAmount', label: 'Use the basic personal amount', kind: 'check' },
    ],
  },
];
