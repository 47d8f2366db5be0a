/** How somebody files, by the form that they gave. */
export const since2020 = [
  { filingStatusCode: 'S', text: 'Single or married filing separately', twoJobsFilingStatusCode: 'S2' },
  { filingStatusCode: 'M', text: 'Married filing jointly', twoJobsFilingStatusCode: 'M2' },
  { filingStatusCode: 'H', text: 'Head of household', twoJobsFilingStatusCode: 'H2' },
];
export const before2020 = [
  { filingStatusCode: 'S', text: 'Single', twoJobsFilingStatusCode: '' },
  { filingStatusCode: 'M', text: 'Married', twoJobsFilingStatusCode: '' },
  { filingStatusCode: 'MH', text: 'Married, but withhold at higher single rate', twoJobsFilingStatusCode: '' },
];

/** What a deduction may be to the tax office, and what is reckoned before it is taken off. */
export const taxCategories = [
  { code: '125', description: 'Pre-tax benefits' },
  { code: '401K', description: 'Retirement savings' },
  { code: 'VOL', description: 'Voluntary withholding' },
];
export const categoryOf = (code: string) => taxCategories.find((category) => category.code === code);

const input = (id: string, type: string, text: string, defaultValue: unknown, values?: unknown) => ({
  id,
  type,
  text,
  defaultValue,
  ...(values ? { values } : {}),
});
const allowances = input('TotalAllowancesClaimed', 'number', 'Allowances claimed', 1);
const moreAllowances = input('AdditionalAllowances', 'number', 'Additional allowances', 0);
const withheld = input('AdditionalStateWithholding', 'currency', 'Extra state withholding', 0);
const exempt = input('Exempt', 'boolean', 'Exempt from state tax', false);
const statuses = input(
  'StateFilingStatus',
  'list',
  'State filing status',
  'S',
  since2020.map(({ filingStatusCode, text }) => ({ id: filingStatusCode, text })),
);
/** Oldest first. A state without an income tax asks nothing. */
const stateForms: Readonly<Record<string, readonly (readonly unknown[])[]>> = {
  CA: [[statuses, allowances, withheld, exempt]],
  ID: [[statuses, allowances, withheld, exempt]],
  IL: [
    [allowances, withheld, exempt],
    [allowances, moreAllowances, withheld, exempt],
  ],
  MT: [[allowances, withheld, exempt]],
  NY: [[statuses, allowances, withheld, exempt]],
  OR: [[statuses, allowances, withheld, exempt]],
  UT: [[input('UseFederalSettings', 'boolean', 'Same as the federal elections', true)]],
};
export const stateForm = (state: string, edition = -1) => {
  const forms = stateForms[state] ?? [[]];
  const at = edition < 0 ? forms.length - 1 : edition;
  return { formId: `${state}-${at + 1}`, stateAbbreviation: state, stateTaxInputs: forms[at] };
};
