/*
 * Keeps what the HR help forms need: the forms on offer, the one being edited, datasets with their
 * values, and the files at the open form. Records that can be looked up again are held side by
 * side by key; the edited form, the values list and the uploads exist once and change owner. Late
 * answers are the main concern: they carry an owner or a form number, which ties them to what was
 * open when they were asked for. Opening a draft resets the uploads before its files arrive, so
 * that load has to come first.
 */
import { createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { CursorCollection, CursorCollectionSteps } from '../../core/lists/cursor-collection';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { RemoteValues, failValueOf, startBeside, takeValueOf } from '../../core/lists/remote-values';
import { HR_HELP_FEATURE } from './hr-help.feature';
import {
  UploadedFile,
  hrsdDatasetActions as datasets,
  hrsdDraftActions,
  hrsdFileActions,
  hrsdRequestActions,
  requestFormActions as actions,
} from './hrsd.actions';
import { HrsdDraft } from './hrsd.records';
import { HrsdDataset, HrsdDatasetValue, HrsdRequestForm, HrsdRequestFormSummary } from './request-form.records';

/** The files that hang at the form which is open. */
interface Uploads {
  /** Counts the forms: an upload that ends after its own doesn't reach the next. */
  readonly form: number;
  /**
   * The draft's own files stand first, then the new uploads in the order in which they ended.
   */
  readonly files: readonly UploadedFile[];
  /**
   * Uploads of the present form that have no answer yet. It returns to 0 whenever the form number
   * moves on, and answers with an older number don't lower it, so it can't fall below zero through
   * them.
   */
  readonly running: number;
  /** Of the draft that is open: its files come with it. */
  readonly draft: RemoteValue<HrsdDraft>;
}
export interface RequestFormsState {
  /** By category and kind. */
  readonly requestForms: RemoteValues<readonly HrsdRequestFormSummary[]>;
  /**
   * By the form's id and as the form was loaded for itself, whereas currentRequestForm belongs to
   * a draft or a request.
   */
  readonly requestFormDetails: RemoteValues<HrsdRequestForm>;
  /** The form of the one draft or request that is being edited, with its answers. */
  readonly currentRequestForm: RemoteValue<HrsdRequestForm>;
  readonly datasets: RemoteValues<HrsdDataset>;
  /** Of one level of one dataset, which is their owner. */
  readonly datasetValues: CursorCollection<HrsdDatasetValue>;
  readonly uploads: Uploads;
}

/**
 * Has the shape of the action payloads, so a payload can go into keyOfForms as it is, and a
 * selector called with the same two values finds the same entry.
 */
interface FormsOfCategory {
  readonly categoryId: string;
  readonly isDefault: boolean;
}
const keyOfForms = ({ categoryId, isDefault }: FormsOfCategory): string => `${categoryId}/${isDefault}`;
interface OfLevel {
  readonly datasetId: string;
  readonly dimensionId: string;
}
/**
 * Used at start, success, fail and in selectDatasetValues; all of them must build the owner alike,
 * or a loaded level would look empty.
 */
const keyOfLevel = ({ datasetId, dimensionId }: OfLevel): string => `${datasetId}/${dimensionId}`;
/** Whose answers a form holds. */
export const draftKey = (draftId: string): string => `draft/${draftId}`;
/**
 * The prefix keeps request 7 (`request/7`) apart from draft 7 (`draft/7`), since both share the
 * one current form.
 */
export const requestKey = (requestId: string): string => `request/${requestId}`;

const valueSteps = new CursorCollectionSteps<HrsdDatasetValue>({ selectId: ({ id }) => id });
const noUploads: Uploads = { form: 0, files: [], running: 0, draft: notLoaded };
/**
 * Clears files, running uploads and draft, but counts on from the old number: form 3 with two
 * files becomes form 4 with none. Going back to 0 would let an upload from an earlier form match
 * again.
 */
const nextForm = ({ form }: Uploads): Uploads => ({ ...noUploads, form: form + 1 });

/** Empty at once, also for the same one: what it held before may have been changed since. */
const emptied = (owner: string): RemoteValue<HrsdRequestForm> => startValue<HrsdRequestForm>(notLoaded, owner);

/**
 * The two loads of currentRequestForm ignore the old state and set a new owner; its answers pass
 * their owner along. In `uploads`, a start raises `running`, and a success or fail lowers it if
 * the form number still fits. Giving up uploads moves the number on without nextForm, because the
 * files already uploaded should stay. Deleting takes a file out of the list by id and doesn't
 * touch `running`.
 */
export const REQUEST_FORMS_REDUCERS = {
  requestForms: createReducer<RequestFormsState['requestForms']>(
    {},
    on(actions.loadRequestForms, (state, { payload }): RequestFormsState['requestForms'] =>
      startBeside(state, keyOfForms(payload)),
    ),
    on(actions.loadRequestFormsSuccess, (state, { payload }): RequestFormsState['requestForms'] =>
      takeValueOf(state, keyOfForms(payload), payload.forms),
    ),
    on(actions.loadRequestFormsFail, (state, { payload }): RequestFormsState['requestForms'] =>
      failValueOf(state, keyOfForms(payload), payload.error),
    ),
  ),
  requestFormDetails: createReducer<RequestFormsState['requestFormDetails']>(
    {},
    on(actions.loadRequestFormDetails, (state, { payload }): RequestFormsState['requestFormDetails'] =>
      startBeside(state, payload.formId),
    ),
    on(actions.loadRequestFormDetailsSuccess, (state, { payload: { form } }): RequestFormsState['requestFormDetails'] =>
      takeValueOf(state, form.id, form),
    ),
    on(actions.loadRequestFormDetailsFail, (state, { payload }): RequestFormsState['requestFormDetails'] =>
      failValueOf(state, payload.formId, payload.error),
    ),
  ),
  currentRequestForm: createReducer<RequestFormsState['currentRequestForm']>(
    notLoaded,
    on(hrsdDraftActions.loadDraftRequestForm, (_, { payload }): RequestFormsState['currentRequestForm'] =>
      emptied(draftKey(payload.draftId)),
    ),
    on(hrsdRequestActions.loadRequestFormForEdit, (_, { payload }): RequestFormsState['currentRequestForm'] =>
      emptied(requestKey(payload.request.id)),
    ),
    on(hrsdDraftActions.currentRequestFormSuccess, (state, { payload }): RequestFormsState['currentRequestForm'] =>
      takeValue(state, payload.form, payload.owner),
    ),
    on(hrsdDraftActions.currentRequestFormFail, (state, { payload }): RequestFormsState['currentRequestForm'] =>
      failValue(state, payload.error, payload.owner),
    ),
  ),
  datasets: createReducer<RequestFormsState['datasets']>(
    {},
    on(datasets.loadDataset, (state, { payload }): RequestFormsState['datasets'] =>
      startBeside(state, payload.datasetId),
    ),
    on(datasets.loadDatasetSuccess, (state, { payload: { dataset } }): RequestFormsState['datasets'] =>
      takeValueOf(state, dataset.id, dataset),
    ),
    on(datasets.loadDatasetFail, (state, { payload }): RequestFormsState['datasets'] =>
      failValueOf(state, payload.datasetId, payload.error),
    ),
  ),
  datasetValues: createReducer<RequestFormsState['datasetValues']>(
    valueSteps.initial,
    on(
      datasets.loadDatasetValues,
      datasets.loadMoreDatasetValues,
      (state, { payload }): RequestFormsState['datasetValues'] => valueSteps.start(state, keyOfLevel(payload)),
    ),
    on(
      datasets.loadDatasetValuesSuccess,
      datasets.loadMoreDatasetValuesSuccess,
      (state, { payload }): RequestFormsState['datasetValues'] =>
        valueSteps.success(state, { ...payload, items: payload.values, owner: keyOfLevel(payload) }),
    ),
    on(
      datasets.loadDatasetValuesFail,
      datasets.loadMoreDatasetValuesFail,
      (state, { payload }): RequestFormsState['datasetValues'] =>
        valueSteps.fail(state, payload.error, keyOfLevel(payload)),
    ),
  ),
  uploads: createReducer<Uploads>(
    noUploads,
    on(hrsdFileActions.formDismissed, (state): Uploads => nextForm(state)),
    on(hrsdDraftActions.loadDraftInfo, (state, { payload }): Uploads => ({
      ...nextForm(state),
      draft: startValue<HrsdDraft>(notLoaded, payload.draftId),
    })),
    on(hrsdDraftActions.loadDraftInfoSuccess, (state, { payload: { draft } }): Uploads => {
      // If draft 8 has been opened since, the answer for draft 7 ends here; otherwise its files
      // would hang at the wrong form.
      if (state.draft.owner !== draft.id) return state;
      // Attachments may be missing or null, which counts as no files. The mark tells them later
      // from files uploaded in this form.
      const files = (draft.attachments ?? []).map(({ id, name }) => ({ id, fileName: name, isPreExistingFile: true }));
      // A file may have been uploaded while the draft was loading, so the present ones are kept
      // behind the draft's. This adds and doesn't replace: it relies on loadDraftInfo having
      // emptied the list before.
      return { ...state, draft: takeValue(state.draft, draft, draft.id), files: [...files, ...state.files] };
    }),
    on(hrsdDraftActions.loadDraftInfoFail, (state, { payload }): Uploads => ({
      ...state,
      draft: failValue(state.draft, payload.error, payload.draftId),
    })),
    on(hrsdFileActions.uploadFile, (state): Uploads => ({ ...state, running: state.running + 1 })),
    on(hrsdFileActions.uploadFileSuccess, (state, { payload: { form, upload } }): Uploads =>
      form === state.form
        ? {
            ...state,
            running: state.running - 1,
            files: [...state.files, { id: upload.id, fileName: upload.filename }],
          }
        : state,
    ),
    on(hrsdFileActions.uploadFileFail, (state, { payload }): Uploads =>
      payload.form === state.form ? { ...state, running: state.running - 1 } : state,
    ),
    // an answer that comes all the same is that of another form
    on(hrsdFileActions.uploadsGivenUp, (state): Uploads => ({ ...state, form: state.form + 1, running: 0 })),
    on(hrsdFileActions.deleteUploadedFile, (state, { payload }): Uploads => ({
      ...state,
      files: state.files.filter(({ id }) => id !== payload.file.id),
    })),
  ),
};

/**
 * The same feature that the knowledge base selectors read, here under the type of the form fields.
 */
const getRequestForms = createFeatureSelector<RequestFormsState>(HR_HELP_FEATURE);

/**
 * Each call makes a selector with its own memory, so hold on to it. The default forms and the
 * other forms of a category are two entries, loaded separately.
 */
export const selectRequestForms = (category: FormsOfCategory) =>
  createSelector(
    getRequestForms,
    ({ requestForms }): RemoteValue<readonly HrsdRequestFormSummary[]> =>
      requestForms[keyOfForms(category)] ?? notLoaded,
  );
export const getRequestFormDetailsByFormId = ({ id }: { readonly id: string }) =>
  createSelector(
    getRequestForms,
    ({ requestFormDetails }): RemoteValue<HrsdRequestForm> => requestFormDetails[id] ?? notLoaded,
  );
/**
 * There is one for drafts and requests together, so compare its owner with draftKey or requestKey
 * before taking the answers as those of a certain one.
 */
export const currentRequestForm = createSelector(getRequestForms, (state) => state.currentRequestForm);

export const getDatasetDetailById = ({ datasetId }: { readonly datasetId: string }) =>
  createSelector(getRequestForms, (state): RemoteValue<HrsdDataset> => state.datasets[datasetId] ?? notLoaded);
const getDatasetList = createSelector(getRequestForms, ({ datasetValues }) => datasetValues);
/**
 * Goes with the level that owns the list at present; no level is asked for here.
 */
export const getDatasetValuesNextCursor = valueSteps.selectors(getDatasetList).cursor;
/** The list holds one level at a time: for any other it is empty. */
export const selectDatasetValues = (level: OfLevel) =>
  createSelector(getDatasetList, (list) => (list.owner === keyOfLevel(level) ? list : valueSteps.initial));
/**
 * Empty for a level whose values aren't the ones held, including one that was loaded earlier and
 * has since been replaced.
 */
export const getDatasetValues = (level: OfLevel) => valueSteps.selectors(selectDatasetValues(level)).items;

export const selectUploads = createSelector(getRequestForms, ({ uploads }) => uploads);
export const getUploadedFiles = createSelector(selectUploads, ({ files }) => files);
/**
 * Stays true until the last one has ended: two uploads count 2, then 1, and at 0 this turns false.
 * A failed upload counts as ended.
 */
export const getUploadFileLoading = createSelector(selectUploads, ({ running }) => running > 0);
