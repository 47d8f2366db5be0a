/*
 * Reads the withholding forms out of the pay state for the pages. The selectors build on one
 * another: getState finds the slice, the collections' own selectors give lists, errors and loading
 * flags, and the upper ones join the forms in force with the history to tell active forms from
 * past ones. Those that take an argument are factories and return a new selector on each call.
 */
import { createSelector } from '@ngrx/store';
import { isOfToday } from '../../core/lists/kept-day';
import { selectPaySlice } from '../pay.state';
import { TypeOfTax, WithholdingForm, activeForms } from './withholding.model';
import { WithholdingFormsState, currentSteps, historySteps, withholdingFormsReducer } from './withholding.reducer';

/**
 * Given an undefined state, the reducer returns the initial values of its parts, so this fallback
 * follows the reducer when those change. It is made once, so the selectors see the same object for
 * as long as the slice is absent.
 */
const initialState = withholdingFormsReducer(undefined, { type: '' });

const getState = createSelector(
  selectPaySlice<{ readonly withholdingForms?: WithholdingFormsState }>('taxForms', {}),
  ({ withholdingForms }) => withholdingForms ?? initialState,
);
const getHistory = createSelector(getState, ({ history }) => history);
const current = currentSteps.selectors(createSelector(getState, (state) => state.current));
const history = historySteps.selectors(createSelector(getHistory, (state) => state.withholdingFormsHistory));

export const getCurrentWithholdingForms = current.items;
export const getCurrentWithholdingFormsError = current.error;
export const getWithholdingFormsHistory = history.items;
export const getWithholdingFormsHistoryError = history.error;
/**
 * Keep the returned selector rather than calling this again for each read, since each one
 * remembers only its own last result. An unknown id gives undefined.
 */
export const getWithholdingFormHistoryById = ({ formId }: { readonly formId: string }) =>
  createSelector(history.byId, (forms) => forms[formId]);
/**
 * Gives undefined until the document of this form has been asked for.
 */
export const getWithholdingFormHistoryPdf = ({ historyId }: { readonly historyId: string }) =>
  createSelector(getHistory, ({ withholdingFormsHistoryPdf }) => withholdingFormsHistoryPdf[historyId]);
/** Whether both lists have come. */
export const getAreWithholdingFormsThere = createSelector(current.loaded, history.loaded, (one, other) => one && other);
/**
 * Zero stands both for a count that has not come and for nothing pending, so
 * getOutdatedWithholdingForms asks again on account of the count only once a positive one is
 * there.
 */
export const getWithholdingFormsPendingCount = createSelector(getState, ({ pendingCount }) => pendingCount.value ?? 0);
/** What is to be asked for when a page opens. What waited for approval may have been decided meanwhile. */
export const getOutdatedWithholdingForms = createSelector(
  getState,
  getWithholdingFormsPendingCount,
  (state, pendingCount) => ({
    current: !isOfToday(state.current) || pendingCount > 0,
    history: !isOfToday(state.history.withholdingFormsHistory) || pendingCount > 0,
  }),
);

const isLocal = ({ typeOfTax }: Pick<WithholdingForm, 'typeOfTax'>): boolean =>
  typeOfTax === TypeOfTax.State || typeOfTax === TypeOfTax.Province;
export const hasCurrentStateOrProvincialForms = createSelector(current.items, (forms) => forms.some(isLocal));
export const hasHistoryStateOrProvincialForms = createSelector(history.items, (forms) => forms.some(isLocal));

/**
 * Empty until the history has come, even when the forms in force are known, because the entries
 * are taken from the history.
 */
export const getActiveWithholdingForms = createSelector(current.items, history.items, activeForms);
export const getActiveWithholdingFormsLoading = createSelector(
  history.loading,
  current.loading,
  (one, other) => one || other,
);
export const getCurrentWithholdingFormsByTypeOfTax = ({ typeOfTax }: { readonly typeOfTax: TypeOfTax }) =>
  createSelector(current.items, (forms) => forms.filter((form) => form.typeOfTax === typeOfTax));
export const getActiveWithholdingFormsByTypeOfTax = (kind: { readonly typeOfTax: TypeOfTax }) =>
  createSelector(getCurrentWithholdingFormsByTypeOfTax(kind), history.items, activeForms);
/**
 * includes compares by identity, which works because activeForms hands back the very objects of
 * the same history list; copying them there would make each active form appear here too. With one
 * tax code whose history holds ids 2 and 1, newest first, 2 is active and only 1 remains. While no
 * form in force is known, the whole history of the kind is returned.
 */
export const getNonActiveWithholdingFormsByTypeOfTax = ({ typeOfTax }: { readonly typeOfTax: TypeOfTax }) =>
  createSelector(history.items, getActiveWithholdingForms, (forms, active) =>
    forms.filter((form) => form.typeOfTax === typeOfTax && !active.includes(form)),
  );

export const getWithholdingFormPreview = createSelector(getState, ({ preview }) => preview);

const getQuestionnaireState = createSelector(getState, ({ questionnaire }) => questionnaire);
export const getQuestionnaire = createSelector(getQuestionnaireState, ({ questionnaire }) => questionnaire);
export const getQuestionnaireLoading = createSelector(getQuestionnaireState, ({ loading }) => loading);
export const getQuestionnaireLoaded = createSelector(getQuestionnaireState, ({ loaded }) => loaded);
export const getQuestionnaireSaving = createSelector(getQuestionnaireState, ({ saving }) => saving);
export const getQuestionnaireCancelling = createSelector(getQuestionnaireState, ({ cancelling }) => cancelling);
export const getQuestionnairePrefillDataError = createSelector(
  getQuestionnaireState,
  ({ prefillDataError }) => prefillDataError,
);
export const getQuestionnaireLoadFormError = createSelector(
  getQuestionnaireState,
  ({ loadFormError }) => loadFormError,
);
export const getQuestionnaireBannerMessage = createSelector(
  getQuestionnaireState,
  ({ bannerMessage }) => bannerMessage,
);
