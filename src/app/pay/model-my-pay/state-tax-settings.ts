import { StateTaxSettings, TaxInput, TaxInputValue } from './model-my-pay.model';

/** The questions of the states' forms that the payroll has an answer to, by their ids. */
const SETTING_OF_INPUT = {
  UseFederalSettings: 'useFederalElections',
  AdditionalAllowances: 'allowances',
  AdditionalStateWithholding: 'additionalWithholding',
  Exempt: 'exempt',
  StateFilingStatus: 'filingStatus',
  TotalAllowancesClaimed: 'totalAllowancesClaimed',
} as const satisfies Readonly<Record<string, keyof StateTaxSettings>>;

const isKnown = (id: string): id is keyof typeof SETTING_OF_INPUT => Object.hasOwn(SETTING_OF_INPUT, id);

/** Whoever has made no elections for the state follows the federal ones. */
export const mapTaxSettingsToTaxInputs = (
  inputs: readonly TaxInput[],
  settings: StateTaxSettings | null | undefined,
): readonly TaxInputValue[] =>
  inputs
    .map(({ id }) => id)
    .filter(isKnown)
    .map((id) => ({ id, value: settings ? settings[SETTING_OF_INPUT[id]] : id === 'UseFederalSettings' || undefined }));

/** Elections that the form on which they were made didn't ask for. */
export const withoutQuestion = (settings: StateTaxSettings, inputs: readonly TaxInput[]): Partial<StateTaxSettings> => {
  const asked = new Set<string>(inputs.map(({ id }) => (isKnown(id) ? SETTING_OF_INPUT[id] : id)));
  return Object.fromEntries(Object.entries(settings).filter(([name]) => !asked.has(name)));
};

/** What was answered in the form of a state, and what else holds there. */
export const toStateTaxSettings = (
  answers: Readonly<Record<string, unknown>>,
  others?: Partial<StateTaxSettings>,
): StateTaxSettings => ({
  exempt: false,
  ...others,
  useFederalElections: false,
  ...Object.fromEntries(Object.entries(answers).map(([id, value]) => [isKnown(id) ? SETTING_OF_INPUT[id] : id, value])),
});
