/*
 * Declares the NgRx actions by which the HR help area asks for and receives settings, knowledge
 * base records, request forms, requests, drafts, datasets and files. A load is typically a triple:
 * the start says what is wanted, the success brings the records, the fail brings an HrsdFailure.
 * Answers repeat the ids or the filter of the start where a reducer needs them to find the entry,
 * as several loads may be under way at once. List answers also carry cursors. The knowledge base
 * reducers and the request form reducers both listen to requestFormActions, so a payload changed
 * there can touch both.
 */
import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { HrsdFailure } from './hrsd-shared.service';
import {
  ArticleFilter,
  HrsdArticle,
  HrsdCategory,
  HrsdClientSettings,
  HrsdComment,
  HrsdDraft,
  HrsdRequest,
  HrsdRequestStatus,
  NewComment,
  RequestEdit,
} from './hrsd.records';
import {
  HrsdDataset,
  HrsdDatasetValue,
  HrsdRequestForm,
  HrsdRequestFormSummary,
  HrsdRequestSubmission,
  HrsdUpload,
} from './request-form.records';

/** A file that hangs at the form which is open. */
export interface UploadedFile {
  /**
   * Comes from the upload's answer for a new file, and from the draft's attachment for one that
   * was there before. The reducer removes a file by this id alone, whichever kind it is.
   */
  readonly id: string;
  readonly fileName: string;
  /** The draft had it when it was opened. */
  readonly isPreExistingFile?: boolean;
}
/** Where a page of a list stands: with which cursor it was asked for, and which comes next. */
interface Paged {
  /**
   * Reaches CursorCollectionSteps.success through the reducers' `...payload`, together with
   * nextCursor, so renaming either changes what that step receives.
   */
  readonly after: string | null;
  readonly nextCursor: string | null;
}
/**
 * Names the related records that an answer should bring along; HRSD_PEOPLE, with creator and
 * employee, is such a list.
 */
interface Embedding {
  readonly embed: readonly string[];
}
/**
 * The asker has to name the page size: nothing in the action falls back to HrsdPageSize.
 */
interface Page {
  readonly perPage: number;
}
/**
 * In the comment events this goes through start, success and fail alike, so that an answer can be
 * matched to its request.
 */
interface OfRequest {
  readonly requestId: string;
}
interface OfDraft {
  readonly draftId: string;
}

/**
 * The creators' names are built from the event names: 'Load Hrsd Client Settings' becomes
 * loadHrsdClientSettings, with the type '[HR Help Client] Load Hrsd Client Settings'. Rewording an
 * event therefore renames its creator and its type at once.
 */
export const hrsdClientActions = createActionGroup({
  source: 'HR Help Client',
  events: {
    'Load Hrsd Client Settings': emptyProps(),
    'Load Hrsd Client Settings Success': props<{ payload: { readonly settings: HrsdClientSettings } }>(),
    'Load Hrsd Client Settings Fail': props<{ payload: HrsdFailure }>(),
    'Hrsd Logout': emptyProps(),
  },
});

/**
 * Comes back whole as `filter` in the success and the fail, from which the reducers read both the
 * flag and the categories that make the list's key.
 */
interface LoadArticles extends ArticleFilter {
  readonly perPage?: number;
  /** For the list below an article, which is kept beside the page's own. */
  readonly isRelatedArticles?: boolean;
}
/**
 * Detail successes carry no separate id, since the record has its own; the fails must name it, for
 * there is no record to take it from. Search answers don't repeat the text, so the reducer takes
 * them as belonging to the newest search.
 */
export const knowledgeBaseActions = createActionGroup({
  source: 'HR Help Knowledge Base',
  events: {
    'Load Knowledge Base Page': emptyProps(),
    'Load Knowledge Base Category Page': props<{ payload: { readonly categoryId: string } }>(),
    'Load Knowledge Base Article Page': props<{ payload: { readonly articleId: string } }>(),
    'Knowledge Base Page Opened': emptyProps(),

    'Load Categories': props<{ payload: Page }>(),
    'Reload Categories': props<{ payload: Page }>(),
    'Load Categories Success': props<{ payload: { readonly categories: readonly HrsdCategory[] } & Paged }>(),
    'Load Categories Fail': props<{ payload: HrsdFailure }>(),
    'Load More Categories': props<{ payload: Page }>(),
    'Load More Categories Success': props<{ payload: { readonly categories: readonly HrsdCategory[] } & Paged }>(),
    'Load More Categories Fail': props<{ payload: HrsdFailure }>(),
    'Load Category Detail': props<{ payload: { readonly categoryId: string } }>(),
    'Load Category Detail Success': props<{ payload: { readonly category: HrsdCategory } }>(),
    'Load Category Detail Fail': props<{ payload: { readonly categoryId: string } & HrsdFailure }>(),

    'Load Articles': props<{ payload: LoadArticles }>(),
    'Load Articles Success': props<{
      /**
       * The filter is the LoadArticles of the start, flag included: two reducers hear this event,
       * and isRelatedArticles decides which of them stores the articles.
       */
      payload: { readonly filter: LoadArticles; readonly articles: readonly HrsdArticle[] } & Paged;
    }>(),
    'Load Articles Fail': props<{ payload: { readonly filter: LoadArticles } & HrsdFailure }>(),
    'Load More Articles': props<{ payload: ArticleFilter }>(),
    'Load More Articles Success': props<{
      /**
       * A plain ArticleFilter without the flag, because further pages are loaded for the page's
       * own list and not for the related one.
       */
      payload: { readonly filter: ArticleFilter; readonly articles: readonly HrsdArticle[] } & Paged;
    }>(),
    'Load More Articles Fail': props<{ payload: { readonly filter: ArticleFilter } & HrsdFailure }>(),
    'Load Category Details For Articles': props<{ payload: { readonly articles: readonly HrsdArticle[] } }>(),
    'Load Article Details': props<{ payload: { readonly id: string } }>(),
    'Load Article Details Success': props<{ payload: { readonly article: HrsdArticle } }>(),
    'Load Article Details Fail': props<{ payload: { readonly id: string } & HrsdFailure }>(),

    'Search Articles': props<{ payload: { readonly searchText: string } }>(),
    'Search Articles Success': props<{ payload: { readonly articles: readonly HrsdArticle[] } }>(),
    'Search Articles Fail': props<{ payload: HrsdFailure }>(),
    'Save Recent Search': props<{ payload: { readonly query: string } }>(),
  },
});

interface FormsOfCategory {
  /** The category's slug. */
  readonly categoryId: string;
  /**
   * Part of the key under which the forms are held: category `pay` has its default forms under
   * `pay/true` and the others under `pay/false`.
   */
  readonly isDefault: boolean;
}
/**
 * Forms of a category and form details go to the request form reducers, but the search events are
 * handled by the `search` reducer of the knowledge base, next to the articles found.
 */
export const requestFormActions = createActionGroup({
  source: 'HR Help Request Forms',
  events: {
    'Load Request Forms': props<{ payload: FormsOfCategory }>(),
    'Load Request Forms Success': props<{
      /**
       * Category and kind are repeated because a form summary names neither, and the reducer must
       * build the same key as at the start.
       */
      payload: FormsOfCategory & { readonly forms: readonly HrsdRequestFormSummary[] };
    }>(),
    'Load Request Forms Fail': props<{ payload: FormsOfCategory & HrsdFailure }>(),
    'Load Request Form Details': props<{ payload: { readonly formId: string } }>(),
    'Load Request Form Details Success': props<{ payload: { readonly form: HrsdRequestForm } }>(),
    'Load Request Form Details Fail': props<{ payload: { readonly formId: string } & HrsdFailure }>(),
    'Search Request Forms': props<{ payload: { readonly languageCode: string; readonly searchText: string } }>(),
    'Search Request Forms Success': props<{ payload: { readonly forms: readonly HrsdRequestFormSummary[] } }>(),
    'Search Request Forms Fail': props<{ payload: HrsdFailure }>(),
  },
});

interface OfStatuses {
  /**
   * A list, since one side covers several statuses: statusesOf('open') gives created, pending and
   * opened, statusesOf('closed') gives closed and archived.
   */
  readonly status: readonly HrsdRequestStatus[];
}
/**
 * 'Load Request Form For Edit' has its answer in another group:
 * hrsdDraftActions.currentRequestFormSuccess or currentRequestFormFail, with the request's key as
 * owner. 'Load Request Form Definition' has answers of its own here and leaves the form being
 * edited alone.
 */
export const hrsdRequestActions = createActionGroup({
  source: 'HR Help Requests',
  events: {
    'Load Knowledge Base Requests Page': emptyProps(),
    'Load Knowledge Base Request Detail Page': props<{ payload: OfRequest & OfStatuses }>(),
    'Load Requests': props<{ payload: Page & OfStatuses & Embedding }>(),
    'Load Requests Success': props<{ payload: { readonly requests: readonly HrsdRequest[] } & OfStatuses & Paged }>(),
    'Load Requests Fail': props<{ payload: OfStatuses & HrsdFailure }>(),
    'Load More Open Requests': props<{ payload: Page & Embedding }>(),
    'Load More Closed Requests': props<{ payload: Page & Embedding }>(),
    'Load More Requests Success': props<{
      /**
       * Open and closed requests have separate events to load more, but share this success and its
       * fail, so the statuses tell the two lists apart.
       */
      payload: { readonly requests: readonly HrsdRequest[] } & OfStatuses & Paged;
    }>(),
    'Load More Requests Fail': props<{ payload: OfStatuses & HrsdFailure }>(),

    'Load Request Detail': props<{ payload: { readonly id: string } & Embedding & OfStatuses }>(),
    'Load Request Detail Success': props<{ payload: { readonly request: HrsdRequest } }>(),
    'Load Request Detail Fail': props<{ payload: { readonly id: string } & HrsdFailure }>(),
    'Load Request Form Definition': props<{ payload: { readonly id: string } }>(),
    'Load Request Form Definition Success': props<{
      /**
       * The form's own id is that of the form, so the id that was asked for has to travel beside
       * it.
       */
      payload: { readonly id: string; readonly form: HrsdRequestForm };
    }>(),
    'Load Request Form Definition Fail': props<{ payload: { readonly id: string } & HrsdFailure }>(),
    'Load Request Form For Edit': props<{ payload: { readonly request: Pick<HrsdRequest, 'id'> } }>(),

    /** `removedFiles`: those that its draft still has. */
    'Create Request': props<{
      /**
       * The submission names its uploads by id in attachment_upload_ids, while removed files come
       * as whole UploadedFile records, with the mark of whether the draft had them.
       */
      payload: { readonly request: HrsdRequestSubmission; readonly removedFiles?: readonly UploadedFile[] };
    }>(),
    /** With what the help desk says about it, if anything. */
    'Create Request Success': props<{ payload: { readonly message?: string } }>(),
    'Update Request': props<{ payload: { readonly request: HrsdRequestSubmission; readonly id: string } }>(),
    'Edit Request': props<{ payload: OfRequest & { readonly editBody: RequestEdit } }>(),
    'Add Request Comment': props<{ payload: OfRequest & { readonly request: NewComment } }>(),

    'Load Request Comments': props<{ payload: Page & OfRequest }>(),
    'Load Request Comments Success': props<{
      /**
       * A comment doesn't name its request, so the requestId has to come along.
       */
      payload: OfRequest & { readonly comments: readonly HrsdComment[] } & Paged;
    }>(),
    'Load Request Comments Fail': props<{ payload: OfRequest & HrsdFailure }>(),
    'Load More Request Comments': props<{ payload: Page & OfRequest }>(),
    'Load More Request Comments Success': props<{
      payload: OfRequest & { readonly comments: readonly HrsdComment[] } & Paged;
    }>(),
    'Load More Request Comments Fail': props<{ payload: OfRequest & HrsdFailure }>(),
  },
});

/**
 * Opening a draft takes two loads. 'Load Draft Info' starts a fresh set of uploads and brings the
 * draft with its files; 'Load Draft Request Form' empties the current form until 'Current Request
 * Form Success' fills it. The owner there is a key such as `draft/7` or `request/7`, made by
 * draftKey or requestKey, so a draft and a request with equal ids stay apart.
 */
export const hrsdDraftActions = createActionGroup({
  source: 'HR Help Drafts',
  events: {
    'Load Drafts': props<{ payload: Page & Embedding }>(),
    'Load Drafts Success': props<{ payload: { readonly drafts: readonly HrsdDraft[] } & Paged }>(),
    'Load Drafts Fail': props<{ payload: HrsdFailure }>(),
    'Load More Drafts': props<{ payload: Page & Embedding }>(),
    'Load More Drafts Success': props<{ payload: { readonly drafts: readonly HrsdDraft[] } & Paged }>(),
    'Load More Drafts Fail': props<{ payload: HrsdFailure }>(),
    'Load Draft Request Form': props<{ payload: OfDraft & { readonly formId: string } & Embedding }>(),
    'Load Draft Info': props<{ payload: OfDraft & Embedding }>(),
    'Load Draft Info Success': props<{ payload: { readonly draft: HrsdDraft } }>(),
    'Load Draft Info Fail': props<{ payload: OfDraft & HrsdFailure }>(),
    'Create Draft': props<{ payload: { readonly request: HrsdRequestSubmission } }>(),
    'Update Draft': props<{
      /**
       * Here `draft` is the new content in the shape in which it is sent, not an HrsdDraft; which
       * draft it replaces is told by draftId.
       */
      payload: OfDraft & { readonly draft: HrsdRequestSubmission; readonly removedFiles?: readonly UploadedFile[] };
    }>(),
    'Delete Draft': props<{ payload: OfDraft }>(),
    /** The form of a draft or of a request has come, with what was answered. */
    'Current Request Form Success': props<{ payload: { readonly owner: string; readonly form: HrsdRequestForm } }>(),
    'Current Request Form Fail': props<{ payload: { readonly owner: string } & HrsdFailure }>(),
  },
});

/**
 * Both ids together make the owner of the values list: dataset `d1` with dimension `l2` gives
 * `d1/l2`.
 */
interface OfLevel {
  readonly datasetId: string;
  readonly dimensionId: string;
}
/**
 * Datasets are held side by side by id, but their values share one list that belongs to a single
 * level at a time. Starting to load another level's values hands the list over to that level.
 */
export const hrsdDatasetActions = createActionGroup({
  source: 'HR Help Datasets',
  events: {
    'Load Dataset': props<{ payload: { readonly datasetId: string } }>(),
    'Load Dataset Success': props<{ payload: { readonly dataset: HrsdDataset } }>(),
    'Load Dataset Fail': props<{ payload: { readonly datasetId: string } & HrsdFailure }>(),
    'Load Dataset Values': props<{ payload: Page & OfLevel }>(),
    'Load Dataset Values Success': props<{
      /**
       * A value names neither its dataset nor its level, so the reducer needs these ids to say
       * whose list the page belongs to.
       */
      payload: OfLevel & { readonly values: readonly HrsdDatasetValue[] } & Paged;
    }>(),
    'Load Dataset Values Fail': props<{ payload: OfLevel & HrsdFailure }>(),
    'Load More Dataset Values': props<{ payload: Page & OfLevel }>(),
    'Load More Dataset Values Success': props<{
      payload: OfLevel & { readonly values: readonly HrsdDatasetValue[] } & Paged;
    }>(),
    'Load More Dataset Values Fail': props<{ payload: OfLevel & HrsdFailure }>(),
  },
});

/**
 * 'Upload File' names no form: the reducer counts it for the form open at that moment. The answers
 * must carry the form number from the start of the upload; if it was 3 then and is 4 now, the
 * reducer ignores them. 'Uploads Given Up' keeps the files already there, 'Form Dismissed' clears
 * them as well.
 */
export const hrsdFileActions = createActionGroup({
  source: 'HR Help Files',
  events: {
    'Upload File': props<{ payload: { readonly file: File } }>(),
    'Upload File Success': props<{ payload: { readonly form: number; readonly upload: HrsdUpload } }>(),
    'Upload File Fail': props<{ payload: { readonly form: number } & HrsdFailure }>(),
    'Delete Uploaded File': props<{ payload: { readonly file: UploadedFile; readonly draftId?: string } }>(),
    'Uploads Given Up': emptyProps(),
    'Form Dismissed': emptyProps(),
  },
});
