import { Approver } from '../../core/changes/workflow-response';

/** Which year-end forms the employee gets on the screen instead of on paper. */
export interface ElectronicConsentSettings {
  readonly w2?: boolean;
  readonly w2PuertoRico?: boolean | null;
  readonly t4?: boolean;
  /** Changes of it that still wait for approval. */
  readonly pendingRequests?: number;
}
export type ConsentChange = ElectronicConsentSettings & { readonly approvers?: readonly Approver[] };

export interface YearEndSummary {
  readonly canEditElectronicConsent: boolean;
  readonly showTurboTaxLink: boolean;
  readonly employeeSettings: {
    readonly electronicConsent: ElectronicConsentSettings;
    readonly links?: { readonly turboTax?: string | null };
  };
}

export interface YearEndTaxForm {
  readonly id: string;
  /** The form's name as it is shown: "W-2", "T4". */
  readonly formType: string;
  readonly year: number;
  readonly companyName: string;
}

export interface YearEndAnswer {
  readonly summary: YearEndSummary;
  readonly forms: readonly YearEndTaxForm[];
}

/** Consent is one choice for all the forms of a country. */
export const hasConsented = ({ w2, w2PuertoRico, t4 }: ElectronicConsentSettings, countryCode: string): boolean =>
  countryCode === 'CAN' ? t4 === true : w2 === true || !!w2PuertoRico;

export function withOtherChoice(
  settings: ElectronicConsentSettings,
  countryCode: string,
): Pick<ElectronicConsentSettings, 'w2' | 'w2PuertoRico' | 't4'> {
  const choice = !hasConsented(settings, countryCode);
  return countryCode === 'CAN' ? { t4: choice } : { w2: choice, w2PuertoRico: choice };
}
