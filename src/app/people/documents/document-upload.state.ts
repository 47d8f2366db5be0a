import { createActionGroup, createFeature, createReducer, createSelector, on, props } from '@ngrx/store';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { EmployeeDocument } from './documents.model';

interface Of {
  /** The whole id. */
  readonly employeeId: string;
}

export const documentUploadActions = createActionGroup({
  source: 'Document upload',
  events: {
    'Get document category': props<{ payload: Of }>(),
    'Get document category success': props<{ payload: Of & { readonly categories: readonly CodeDescription[] } }>(),
    'Get document category fail': props<{ payload: Of & { readonly error: unknown } }>(),
    'Get document category if not loaded': props<{ payload: Of }>(),
    'Load documents': props<{ payload: Of }>(),
    'Load documents success': props<{ payload: Of & { readonly documents: readonly EmployeeDocument[] } }>(),
    'Load documents fail': props<{ payload: Of & { readonly error: unknown } }>(),
  },
});
const actions = documentUploadActions;

export interface CategoryEntry {
  readonly loading: boolean;
  /** Absent until they have come. */
  readonly categories?: readonly CodeDescription[];
  readonly error?: unknown;
}
type Documents = RemoteValue<readonly EmployeeDocument[]>;

export interface DocumentUploadState {
  readonly documentCategories: Readonly<Record<string, CategoryEntry>>;
  readonly documents: Readonly<Record<string, Documents>>;
}

const initialState: DocumentUploadState = { documentCategories: {}, documents: {} };

function withCategories(
  state: DocumentUploadState,
  { employeeId }: Of,
  change: (entry: CategoryEntry | undefined) => CategoryEntry,
): DocumentUploadState {
  const { documentCategories } = state;
  return {
    ...state,
    documentCategories: { ...documentCategories, [employeeId]: change(documentCategories[employeeId]) },
  };
}
function withDocuments(
  state: DocumentUploadState,
  { employeeId }: Of,
  change: (documents: Documents) => Documents,
): DocumentUploadState {
  const { documents } = state;
  return { ...state, documents: { ...documents, [employeeId]: change(documents[employeeId] ?? notLoaded) } };
}

export const documentUploadFeature = createFeature({
  name: 'documentUpload',
  reducer: createReducer(
    initialState,
    on(actions.getDocumentCategory, (state, { payload }): DocumentUploadState =>
      withCategories(state, payload, (entry) => ({ ...entry, loading: true, error: null })),
    ),
    on(actions.getDocumentCategorySuccess, (state, { payload }): DocumentUploadState =>
      withCategories(state, payload, () => ({ loading: false, categories: payload.categories })),
    ),
    on(actions.getDocumentCategoryFail, (state, { payload }): DocumentUploadState =>
      withCategories(state, payload, (entry) => ({ ...entry, loading: false, error: payload.error })),
    ),
    on(actions.loadDocuments, (state, { payload }): DocumentUploadState =>
      withDocuments(state, payload, (known) => startValue(known)),
    ),
    on(actions.loadDocumentsSuccess, (state, { payload }): DocumentUploadState =>
      withDocuments(state, payload, (known) => takeValue(known, payload.documents)),
    ),
    on(actions.loadDocumentsFail, (state, { payload }): DocumentUploadState =>
      withDocuments(state, payload, (known) => failValue(known, payload.error)),
    ),
  ),
});

export const selectDocumentCategoriesForEmployee = ({ employeeId }: Partial<Of>) =>
  createSelector(documentUploadFeature.selectDocumentUploadState, (state: DocumentUploadState | undefined) =>
    employeeId ? state?.documentCategories[employeeId] : undefined,
  );
export const selectDocuments = ({ employeeId }: Of) =>
  createSelector(
    documentUploadFeature.selectDocumentUploadState,
    (state: DocumentUploadState | undefined): Documents => state?.documents[employeeId] ?? notLoaded,
  );
