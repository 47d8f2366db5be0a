/*
 * Declares the store actions for listing, previewing and submitting withholding forms and for
 * filling in a questionnaire. In the groups NgRx derives both names from the event text: 'Submit
 * TD1 Form' becomes the creator `submitTD1Form` with the type '[TaxForms API] Submit TD1 Form', so
 * rewording an event renames its creator. Loads come in threes of request, success and failure,
 * and the ones that carry a country code stand before separate W4 and TD1 versions. The remaining
 * actions are created one by one, with their source written into the type.
 */
import { createAction, createActionGroup, emptyProps, props } from '@ngrx/store';
import {
  CurrentWithholdingForm,
  TypeOfTax,
  WithholdingForm,
  WithholdingFormPreview,
  WithholdingFormPreviewRequest,
  WithholdingFormSubmitRequest,
  WithholdingFormSubmitResponse,
  WithholdingQuestionnaire,
} from './withholding.model';

/**
 * The request travels with the response because a demand for approvers is met by sending the same
 * request again with their names added.
 */
interface Submitted {
  readonly payload: {
    readonly request: WithholdingFormSubmitRequest;
    readonly response: WithholdingFormSubmitResponse;
  };
}
/**
 * Holds whatever was caught, and that need not be an `Error`, so readers have to narrow it before
 * they use it.
 */
interface Failed {
  readonly payload: unknown;
}

/** Each load goes to the forms of the home country: W-4 in the United States, TD1 in Canada. */
export const taxFormsActions = createActionGroup({
  source: 'TaxForms API',
  events: {
    /** `payload` is the code of the home country. */
    'Load Currently Active Withholding Forms': props<{ payload: string }>(),
    'Load Currently Active W4 Forms': emptyProps(),
    'Load Currently Active W4 Forms Success': props<{ payload: readonly CurrentWithholdingForm[] }>(),
    'Load Currently Active W4 Forms Fail': props<Failed>(),
    'Load Currently Active TD1 Forms': emptyProps(),
    'Load Currently Active TD1 Forms Success': props<{ payload: readonly CurrentWithholdingForm[] }>(),
    'Load Currently Active TD1 Forms Fail': props<Failed>(),

    'Load Withholding Forms History': props<{ countryCode: string }>(),
    'Load W4 Forms History': emptyProps(),
    'Load W4 Forms History Success': props<{ payload: readonly WithholdingForm[] }>(),
    'Load W4 Forms History Fail': props<Failed>(),
    'Load TD1 Forms History': emptyProps(),
    'Load TD1 Forms History Success': props<{ payload: readonly WithholdingForm[] }>(),
    'Load TD1 Forms History Fail': props<Failed>(),

    'Load Withholding Form History PDF': props<{ payload: { readonly id: string; readonly typeOfTax: TypeOfTax } }>(),
    'Load Withholding Form History PDF Success': props<{
      /**
       * The id is repeated in the success and in the failure, so an answer can be matched to the
       * form it was asked for even when several are loading.
       */
      payload: { readonly id: string; readonly buffer: ArrayBuffer };
    }>(),
    'Load Withholding Form History PDF Fail': props<{ payload: { readonly id: string; readonly error: unknown } }>(),

    'Load Withholding Forms Pending Count': props<{ countryCode: string }>(),
    'Load W4 Forms Pending Count': emptyProps(),
    'Load W4 Forms Pending Count Success': props<{ payload: number }>(),
    'Load W4 Forms Pending Count Fail': props<Failed>(),
    'Load TD1 Forms Pending Count': emptyProps(),
    'Load TD1 Forms Pending Count Success': props<{ payload: number }>(),
    'Load TD1 Forms Pending Count Fail': props<Failed>(),

    'Load Withholding Form Preview PDF': props<{ payload: WithholdingFormPreviewRequest }>(),
    'Load Withholding Form Preview PDF Success': props<{ payload: WithholdingFormPreview }>(),
    'Load Withholding Form Preview PDF Fail': props<Failed>(),

    'Submit Withholding Form': props<{ payload: WithholdingFormSubmitRequest }>(),
    'Submit TD1 Form': props<{ payload: WithholdingFormSubmitRequest }>(),
    'Submit Withholding Form Success': props<Submitted>(),
    'Submit Withholding Form Success Without Approvers': props<Submitted>(),
    'Submit Withholding Form Success With Approvers': props<Submitted>(),
    'Submit Withholding Form Fail': props<Failed>(),
  },
});
/**
 * Not a member of `taxFormsActions`, although its type bears the same source. It is the
 * counterpart of `submitTD1Form`: the submit effect dispatches one or the other, depending on the
 * home country.
 */
export const SubmitW4Form = createAction(
  '[TaxForms API] Submit W-4 Form',
  props<{ payload: WithholdingFormSubmitRequest }>(),
);
/**
 * Ends a submission for which no approvers were picked. It is neither a success nor a failure, so
 * no toast is shown and no error logged for it.
 */
export const SubmitWithholdingFormCancelled = createAction('[Cancel] Submit Withholding Form Cancelled');
/**
 * Carries the complete request besides the statement, so that agreeing can submit it without
 * gathering the data again.
 */
export const ShowPerjuryStatementDialog = createAction(
  '[Submit] Show Perjury Statement Dialog',
  props<{ payload: { readonly perjuryStatement: string; readonly form: WithholdingFormSubmitRequest } }>(),
);
/**
 * Dispatched when the user declines to sign; the form is then not sent.
 */
export const HidePerjuryStatementDialog = createAction('[Cancel] Hide Perjury Statement Dialog');

/** The tax forms know which page that is in the employee's home country. */
export const NavigateToWithholdingForms = createAction('[Navigation] Navigate To Withholding Forms');

/** A form that is being filled in. */
export const questionnaireActions = createActionGroup({
  source: 'Withholding Questionnaire',
  events: {
    Load: props<{ payload: { readonly typeOfTax: TypeOfTax } }>(),
    'Load Success': props<{ payload: WithholdingQuestionnaire }>(),
    'Load Fail': props<Failed>(),
    Save: emptyProps(),
    Cancel: emptyProps(),
    /** Back from the preview to the answers. */
    Reopen: emptyProps(),
    Close: emptyProps(),
  },
});
/**
 * Dispatched when the page in the frame reports itself ready. It also takes back an earlier load
 * error, so a form that was merely slow can still be used.
 */
export const QuestionnaireFormLoaded = createAction('[Withholding Questionnaire] Form Loaded');
/**
 * Has three sources: a message from the page, an exception while the page is fetched or written,
 * and the end of the 60 second wait. The error is therefore sometimes a text from the page and
 * sometimes an `Error`.
 */
export const QuestionnaireFormLoadFailed = createAction(
  '[Withholding Questionnaire] Form Load Failed',
  props<{ error: unknown }>(),
);
/**
 * The errors are handed on from the page in the frame as they came, without a check of their
 * shape, hence the unknown type.
 */
export const QuestionnaireValidationFailed = createAction(
  '[Withholding Questionnaire] Validation Failed',
  props<{ validationErrors: unknown }>(),
);
/**
 * The address is an empty text when the page named none, so the property is there in either case.
 */
export const QuestionnaireInstructionUrlClicked = createAction(
  '[Withholding Questionnaire] Instruction URL Clicked',
  props<{ instructionUrl: string }>(),
);
/**
 * For errors that the page reports outside of loading and validation; unlike a failed load, this
 * one is dispatched from a single place.
 */
export const QuestionnaireUnhandledError = createAction(
  '[Withholding Questionnaire] Unhandled Error',
  props<{ error: unknown }>(),
);
