import { Approver, WorkflowResponse } from '../../core/changes/workflow-response';
import { CalendarDay } from '../../core/dates/time-kinds';

/** The kind of a withholding form, as the gateway tells it. */
export enum TypeOfTax {
  FederalUSA = 'FIT',
  FederalCanada = 'CIT',
  State = 'SIT',
  Province = 'PIT',
}

/** The tabs of the list of withholding forms, as they stand in its address. */
export enum WithholdingTaxType {
  Federal = 'federal',
  State = 'state',
  Provincial = 'provincial',
}

/** What a form of each kind is called, as the key of a text. */
export const FORM_LABELS: Readonly<Record<TypeOfTax, string>> = {
  [TypeOfTax.FederalUSA]: 'mobile.forms.federalForm',
  [TypeOfTax.FederalCanada]: 'mobile.forms.federalForm',
  [TypeOfTax.State]: 'mobile.forms.stateForm',
  [TypeOfTax.Province]: 'mobile.forms.provincialForm',
};

export interface WithholdingForm {
  readonly id: string;
  readonly typeOfTax: TypeOfTax;
  /** Ties a form in force to its history. */
  readonly taxCode: string;
  readonly formName: string;
  readonly effectiveDate: CalendarDay | null;
  readonly year: number;
  /** Without it there is no document of the form. */
  readonly formEngineRoute?: string | null;
  readonly filingStatusDescription?: string | null;
  readonly allowancesCount?: number | null;
  readonly dependentAmount?: number | null;
  readonly otherIncome?: number | null;
  readonly deductionAmount?: number | null;
  readonly totalClaimAmount?: number | null;
  readonly useBasicPersonalAmount?: boolean | null;
  readonly additionalAmount?: number | null;
  readonly blockTaxAmount?: boolean | null;
  readonly exemptFromTax?: boolean | null;
}
/** Of a form in force only its place is read: the rest comes from its history. */
export type CurrentWithholdingForm = Pick<WithholdingForm, 'typeOfTax' | 'taxCode'>;

export const isFederal = (type: TypeOfTax): boolean =>
  type === TypeOfTax.FederalUSA || type === TypeOfTax.FederalCanada;
/** Its forms are TD1 and stand at addresses of their own. */
export const isCanadian = (type: TypeOfTax): boolean => type === TypeOfTax.FederalCanada || type === TypeOfTax.Province;

const { Federal, State, Provincial } = WithholdingTaxType;
const LISTS: Readonly<Record<TypeOfTax, string>> = {
  [TypeOfTax.FederalUSA]: `withholding-forms-usa?taxType=${Federal}`,
  [TypeOfTax.State]: `withholding-forms-usa?taxType=${State}`,
  [TypeOfTax.FederalCanada]: `withholding-forms-canada?taxType=${Federal}`,
  [TypeOfTax.Province]: `withholding-forms-canada?taxType=${Provincial}`,
};

/** The tab of the list on which the form stands. */
export const defaultHrefOf = (form: Pick<WithholdingForm, 'typeOfTax'> | undefined): string =>
  (form && LISTS[form.typeOfTax]) ?? 'withholding-forms';

/** Since 2020 the federal form of the United States has none. */
export const hasAllowances = ({ typeOfTax, year }: Pick<WithholdingForm, 'typeOfTax' | 'year'>): boolean =>
  typeOfTax !== TypeOfTax.FederalUSA || year < 2020;

/** What the user has filled in, as the form engine gives it. */
export type FormData = Readonly<Record<string, unknown>>;

/** What the form engine knows of the form besides the answers. */
export interface PreviewData {
  readonly title: string;
  readonly perjuryStatement: string;
  readonly successMessage: string;
}

/** A form to fill in, and where its engine lives. */
export interface WithholdingQuestionnaire {
  readonly taxCode: string;
  readonly formId: string;
  readonly formPath: string;
  readonly baseUrl: string;
  readonly prefillData: FormData;
}

export interface WithholdingFormPreviewRequest {
  readonly tenantId: string;
  readonly formPath: string;
  readonly formData: FormData;
  readonly taxCode: string;
  readonly formId: string;
  readonly previewData: PreviewData;
}

export interface WithholdingFormPreview extends PreviewData {
  readonly taxCode: string;
  readonly formId: string;
  readonly buffer: ArrayBuffer;
}

export interface WithholdingFormSubmitRequest {
  readonly taxCode: string;
  readonly formId: string;
  readonly formData: FormData;
  readonly approvers?: readonly Approver[];
}
export type WithholdingFormSubmitResponse = WorkflowResponse;

/**
 * The forms in force show through their history: the newest entry of each tax code, once for each kind of tax that has
 * the code.
 */
export function activeForms(
  current: readonly CurrentWithholdingForm[],
  history: readonly WithholdingForm[],
): readonly WithholdingForm[] {
  const codes = new Map<TypeOfTax, Set<string>>();
  for (const { typeOfTax, taxCode } of current) {
    codes.set(typeOfTax, (codes.get(typeOfTax) ?? new Set<string>()).add(taxCode));
  }
  return [...codes.values()].flatMap((ofKind) =>
    [...ofKind].flatMap((code) => history.find(({ taxCode }) => taxCode === code) ?? []),
  );
}
