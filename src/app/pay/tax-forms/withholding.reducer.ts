/*
 * Keeps the withholding forms in five parts under one reducer: those in force, their history with
 * its documents, the count of those pending, the preview and the questionnaire. The W4 and TD1
 * answers to a load end in the same place, so readers of the state need not know the country. A
 * form to fill in passes from the questionnaire to the preview, where it is signed and submitted.
 * These two parts share no state, but both react to some of the same actions, such as the start of
 * a preview.
 */
import { combineReducers, createReducer, on } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../core/lists/remote-collection';
import { RemoteDocuments, withDocument } from '../../core/lists/remote-documents';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import * as form from './withholding.actions';
import { questionnaireActions as questionnaire, taxFormsActions as actions } from './withholding.actions';
import {
  CurrentWithholdingForm,
  WithholdingForm,
  WithholdingFormPreview,
  WithholdingQuestionnaire,
} from './withholding.model';

export interface PreviewState {
  readonly pdf: RemoteValue<WithholdingFormPreview>;
  /** How far the filled-in form is on its way to the employer. */
  readonly step: 'reading' | 'signing' | 'submitting' | 'submitted';
  /**
   * Null unless the last submission failed. A failure without a payload is kept as true, so that
   * it still differs from null; opening the perjury dialog or submitting again clears it.
   */
  readonly submitError: unknown;
}

export interface QuestionnaireState {
  readonly questionnaire: WithholdingQuestionnaire | null;
  /**
   * Stays true past loadSuccess, which brings only the data: it ends when the form engine reports
   * that it has loaded or failed, or with loadFail or close.
   */
  readonly loading: boolean;
  /** The form engine shows it. */
  readonly loaded: boolean;
  readonly saving: boolean;
  /**
   * Set by cancel and cleared only by the full resets in load and close.
   */
  readonly cancelling: boolean;
  readonly prefillDataError: unknown;
  readonly loadFormError: unknown;
  /** What the user is told of the last try to go on, as the key of a text. */
  readonly bannerMessage: string | null;
}

export interface WithholdingFormsState {
  readonly current: RemoteCollection<CurrentWithholdingForm>;
  readonly history: {
    readonly withholdingFormsHistory: RemoteCollection<WithholdingForm>;
    readonly withholdingFormsHistoryPdf: RemoteDocuments;
  };
  /** How many submitted forms wait for approval. */
  readonly pendingCount: RemoteValue<number>;
  readonly preview: PreviewState;
  readonly questionnaire: QuestionnaireState;
}

export const currentSteps = new RemoteCollectionSteps<CurrentWithholdingForm>({
  // The kind belongs to the key because one tax code may occur under two kinds: a code X gives
  // FIT|X and SIT|X, which stay two entries.
  selectId: ({ typeOfTax, taxCode }) => `${typeOfTax}|${taxCode}`,
});
/** The newest first, in whatever order they come: the first of each tax code is the one in force. */
export const historySteps = new RemoteCollectionSteps<WithholdingForm>({
  selectId: ({ id }) => id,
  // Comparing other with one turns the order round, so the later date comes first. A null date
  // becomes an empty string and falls behind the dated forms. activeForms relies on this order, as
  // it takes the first match.
  sortComparer: (one, other) => (other.effectiveDate ?? '').localeCompare(one.effectiveDate ?? ''),
});

type Current = WithholdingFormsState['current'];
const current = createReducer(
  currentSteps.initial,
  on(actions.loadCurrentlyActiveWithholdingForms, (state): Current => currentSteps.start(state)),
  on(
    actions.loadCurrentlyActiveW4FormsSuccess,
    actions.loadCurrentlyActiveTD1FormsSuccess,
    (state, { payload }): Current => currentSteps.success(state, { items: payload }),
  ),
  on(actions.loadCurrentlyActiveW4FormsFail, actions.loadCurrentlyActiveTD1FormsFail, (state, { payload }): Current =>
    currentSteps.fail(state, { error: payload }),
  ),
);

type History = WithholdingFormsState['history']['withholdingFormsHistory'];
const withholdingFormsHistory = createReducer(
  historySteps.initial,
  on(actions.loadWithholdingFormsHistory, (state): History => historySteps.start(state)),
  on(actions.loadW4FormsHistorySuccess, actions.loadTD1FormsHistorySuccess, (state, { payload }): History =>
    historySteps.success(state, { items: payload }),
  ),
  on(actions.loadW4FormsHistoryFail, actions.loadTD1FormsHistoryFail, (state, { payload }): History =>
    historySteps.fail(state, { error: payload }),
  ),
);

const noDocuments: RemoteDocuments = {};
/**
 * The id travels in each payload, so answers that arrive out of order still reach their own
 * document. A failure without an error is stored as true, so that it leaves a trace.
 */
const withholdingFormsHistoryPdf = createReducer(
  noDocuments,
  on(actions.loadWithholdingFormHistoryPDF, (state, { payload: { id } }): RemoteDocuments => withDocument(state, id)),
  on(actions.loadWithholdingFormHistoryPDFSuccess, (state, { payload: { id, buffer } }): RemoteDocuments =>
    withDocument(state, id, { bytes: buffer }),
  ),
  on(actions.loadWithholdingFormHistoryPDFFail, (state, { payload: { id, error } }): RemoteDocuments =>
    withDocument(state, id, { error: error ?? true }),
  ),
);

type Count = WithholdingFormsState['pendingCount'];
const pendingCount = createReducer<Count>(
  notLoaded,
  on(actions.loadWithholdingFormsPendingCount, (state): Count => startValue(state)),
  on(actions.loadW4FormsPendingCountSuccess, actions.loadTD1FormsPendingCountSuccess, (state, { payload }): Count =>
    takeValue(state, payload),
  ),
  on(actions.loadW4FormsPendingCountFail, actions.loadTD1FormsPendingCountFail, (state, { payload }): Count =>
    failValue(state, payload),
  ),
);

const noPreview: PreviewState = { pdf: notLoaded, step: 'reading', submitError: null };
/**
 * The step goes from reading to signing, submitting and submitted; a closed dialog, a cancelled
 * submission or a failed one leads back to reading. The step before is not checked, so the order
 * of actions counts: a HidePerjuryStatementDialog after submitWithholdingForm sets reading again.
 * A new preview starts from notLoaded, so the document of earlier answers is not carried over.
 */
const preview = createReducer(
  noPreview,
  on(questionnaire.load, questionnaire.reopen, questionnaire.close, (): PreviewState => noPreview),
  on(actions.loadWithholdingFormPreviewPDF, (): PreviewState => ({ ...noPreview, pdf: startValue(notLoaded) })),
  on(actions.loadWithholdingFormPreviewPDFSuccess, (state, { payload }): PreviewState => ({
    ...state,
    pdf: takeValue(state.pdf, payload),
  })),
  on(actions.loadWithholdingFormPreviewPDFFail, (state, { payload }): PreviewState => ({
    ...state,
    pdf: failValue(state.pdf, payload),
  })),
  on(form.ShowPerjuryStatementDialog, (state): PreviewState => ({ ...state, step: 'signing', submitError: null })),
  on(form.HidePerjuryStatementDialog, form.SubmitWithholdingFormCancelled, (state): PreviewState => ({
    ...state,
    step: 'reading',
  })),
  on(actions.submitWithholdingForm, (state): PreviewState => ({ ...state, step: 'submitting', submitError: null })),
  on(actions.submitWithholdingFormSuccessWithoutApprovers, (state): PreviewState => ({ ...state, step: 'submitted' })),
  on(actions.submitWithholdingFormFail, (state, { payload }): PreviewState => ({
    ...state,
    step: 'reading',
    submitError: payload ?? true,
  })),
);

const noQuestionnaire: QuestionnaireState = {
  questionnaire: null,
  loading: false,
  loaded: false,
  saving: false,
  cancelling: false,
  prefillDataError: null,
  loadFormError: null,
  bannerMessage: null,
};
/**
 * load starts from noQuestionnaire, so no error, banner or flag of an earlier form survives. save
 * sets saving, which ends when the preview starts to load, or with a banner when the answers fail
 * validation or could not be checked. reopen is not handled here: it resets the preview while the
 * questionnaire stays as it is.
 */
const questionnaireReducer = createReducer(
  noQuestionnaire,
  on(questionnaire.load, (): QuestionnaireState => ({ ...noQuestionnaire, loading: true })),
  on(questionnaire.loadSuccess, (state, { payload }): QuestionnaireState => ({ ...state, questionnaire: payload })),
  on(questionnaire.loadFail, (state, { payload }): QuestionnaireState => ({
    ...state,
    loading: false,
    prefillDataError: payload ?? true,
  })),
  on(form.QuestionnaireFormLoaded, (state): QuestionnaireState => ({
    ...state,
    loading: false,
    loaded: true,
    loadFormError: null,
  })),
  on(form.QuestionnaireFormLoadFailed, (state, { error }): QuestionnaireState => ({
    ...state,
    loading: false,
    loadFormError: error ?? true,
  })),
  on(questionnaire.save, (state): QuestionnaireState => ({ ...state, saving: true, bannerMessage: null })),
  on(actions.loadWithholdingFormPreviewPDF, (state): QuestionnaireState => ({ ...state, saving: false })),
  on(form.QuestionnaireValidationFailed, (state): QuestionnaireState => ({
    ...state,
    saving: false,
    bannerMessage: 'mobile.forms.checkAnswers',
  })),
  on(form.QuestionnaireUnhandledError, (state): QuestionnaireState => ({
    ...state,
    saving: false,
    bannerMessage: 'mobile.forms.couldNotCheck',
  })),
  on(questionnaire.cancel, (state): QuestionnaireState => ({ ...state, cancelling: true })),
  on(questionnaire.close, (): QuestionnaireState => noQuestionnaire),
);

/**
 * combineReducers hands each action to every part, so loadWithholdingFormPreviewPDF starts the
 * preview and ends saving in one dispatch.
 */
export const withholdingFormsReducer = combineReducers<WithholdingFormsState>({
  current,
  history: combineReducers({ withholdingFormsHistory, withholdingFormsHistoryPdf }),
  pendingCount,
  preview,
  questionnaire: questionnaireReducer,
});
