/** The types of a form's fields. */
export enum HrsdFieldType {
  TITLE = 'title',
  HELP_TEXT = 'help_text',
  SEPARATOR = 'separator',
  TEXT = 'text',
  PARAGRAPH = 'paragraph',
  RADIO = 'radios',
  RADIO_BUTTONS = 'radios_buttons',
  DATASET_DROPDOWN = 'dataset',
  CHECKBOX = 'checkbox',
  EMAIL = 'email',
  NUMBER = 'number',
  MULTIPLE_ANSWER = 'checkboxes',
  DATE = 'date',
  DROPDOWN = 'dropdown',
  FILE = 'file',
}

export interface HrsdFieldItem {
  readonly label: string;
  readonly value: string;
  readonly description?: string;
}
export interface HrsdFieldValidation {
  /** The name of a validator. */
  readonly rule: string;
  readonly value?: unknown;
}
/** Lists that hold nothing may come as null. */
export interface HrsdFormField {
  readonly slug: string;
  readonly type_id: HrsdFieldType;
  readonly label: string;
  readonly description?: string;
  readonly placeholder?: string;
  readonly required?: boolean;
  readonly items?: readonly HrsdFieldItem[] | null;
  readonly multiple?: boolean;
  readonly dataset_id?: string;
  readonly validations?: readonly HrsdFieldValidation[] | null;
  /** The stored answers, when the form belongs to a draft or a request. */
  readonly values?: readonly unknown[] | null;
}

/** Shows the governed fields while its tests hold. Rules of other kinds are left alone. */
export const DISPLAY_IF = 'display_if';
export const EQUALS = 'equals';
export interface HrsdConditionTest {
  readonly field_id: string;
  readonly operator: string;
  readonly values: readonly unknown[];
}
export interface HrsdFormCondition {
  readonly fields_ids: readonly string[];
  readonly action: string;
  readonly tests: readonly HrsdConditionTest[];
}

/** A form as lists tell of it. */
export interface HrsdRequestFormSummary {
  readonly id: string;
  readonly name: string;
  readonly is_default: boolean;
}
export interface HrsdRequestForm extends HrsdRequestFormSummary {
  readonly form_definition: {
    readonly description?: string;
    readonly fields: readonly HrsdFormField[];
    readonly conditions?: readonly HrsdFormCondition[] | null;
  };
}

export interface HrsdDatasetLevel {
  readonly id: string;
  readonly name: string;
  /** Counted from 1. */
  readonly level: number;
}
export interface HrsdDataset {
  readonly id: string;
  readonly levels: readonly HrsdDatasetLevel[];
}
export interface HrsdDatasetValue {
  /** Holds the id of its parent at the level above. */
  readonly id: string;
  readonly name: string;
  readonly code?: string;
}

export interface HrsdFieldAnswer {
  readonly field_id: string;
  readonly values: readonly unknown[];
}
export const MOBILE_APP = 'MOBILE_APP';
/** A request or a draft as it is sent. */
export interface HrsdRequestSubmission {
  readonly attachment_upload_ids: readonly string[];
  readonly origin: typeof MOBILE_APP;
  readonly form_id: string;
  readonly form_data: readonly HrsdFieldAnswer[];
  readonly draft_id?: string;
  /** The slug of the category that the user has chosen in its default form. */
  readonly category_id?: string;
}
export interface HrsdUpload {
  readonly id: string;
  readonly filename: string;
}
