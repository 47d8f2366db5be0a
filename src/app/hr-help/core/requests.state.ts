import { createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { CursorCollection, CursorCollectionSteps } from '../../core/lists/cursor-collection';
import { RemoteValue, notLoaded } from '../../core/lists/remote-value';
import { RemoteValues, failValueOf, startBeside, takeValueOf } from '../../core/lists/remote-values';
import { HR_HELP_FEATURE } from './hr-help.feature';
import { hrsdDraftActions, hrsdRequestActions as actions } from './hrsd.actions';
import { HrsdComment, HrsdDraft, HrsdRequest, HrsdRequestStatus, RequestSide, sideOf } from './hrsd.records';
import { HrsdRequestForm } from './request-form.records';

export interface HrsdRequestsState {
  readonly drafts: CursorCollection<HrsdDraft>;
  readonly openRequests: CursorCollection<HrsdRequest>;
  readonly closedRequests: CursorCollection<HrsdRequest>;
  readonly requestDetails: RemoteValues<HrsdRequest>;
  /** The forms of requests, with what was answered. */
  readonly requestFormDefinitions: RemoteValues<HrsdRequestForm>;
  /** Of one request, which is their owner. */
  readonly comments: CursorCollection<HrsdComment>;
}

const draftSteps = new CursorCollectionSteps<HrsdDraft>({ selectId: ({ id }) => id });
const requestSteps = new CursorCollectionSteps<HrsdRequest>({ selectId: ({ id }) => id });
const commentSteps = new CursorCollectionSteps<HrsdComment>({ selectId: ({ id }) => id });

/** The lists of one side take no notice of the other's loads. */
function requestListOf(side: RequestSide) {
  const isOther = (status: readonly HrsdRequestStatus[]): boolean => !status.some((one) => sideOf(one) === side);
  const loadMore = side === 'open' ? actions.loadMoreOpenRequests : actions.loadMoreClosedRequests;
  return createReducer<CursorCollection<HrsdRequest>>(
    requestSteps.initial,
    on(actions.loadRequests, (state, { payload }): CursorCollection<HrsdRequest> =>
      isOther(payload.status) ? state : requestSteps.start(state),
    ),
    on(loadMore, (state): CursorCollection<HrsdRequest> => requestSteps.start(state)),
    on(
      actions.loadRequestsSuccess,
      actions.loadMoreRequestsSuccess,
      (state, { payload }): CursorCollection<HrsdRequest> =>
        isOther(payload.status) ? state : requestSteps.success(state, { ...payload, items: payload.requests }),
    ),
    on(actions.loadRequestsFail, actions.loadMoreRequestsFail, (state, { payload }): CursorCollection<HrsdRequest> =>
      isOther(payload.status) ? state : requestSteps.fail(state, payload.error),
    ),
  );
}

export const HRSD_REQUESTS_REDUCERS = {
  drafts: createReducer<HrsdRequestsState['drafts']>(
    draftSteps.initial,
    on(hrsdDraftActions.loadDrafts, hrsdDraftActions.loadMoreDrafts, (state): HrsdRequestsState['drafts'] =>
      draftSteps.start(state),
    ),
    on(
      hrsdDraftActions.loadDraftsSuccess,
      hrsdDraftActions.loadMoreDraftsSuccess,
      (state, { payload }): HrsdRequestsState['drafts'] =>
        draftSteps.success(state, { ...payload, items: payload.drafts }),
    ),
    on(
      hrsdDraftActions.loadDraftsFail,
      hrsdDraftActions.loadMoreDraftsFail,
      (state, { payload }): HrsdRequestsState['drafts'] => draftSteps.fail(state, payload.error),
    ),
  ),
  openRequests: requestListOf('open'),
  closedRequests: requestListOf('closed'),
  requestDetails: createReducer<HrsdRequestsState['requestDetails']>(
    {},
    on(actions.loadRequestDetail, (state, { payload }): HrsdRequestsState['requestDetails'] =>
      startBeside(state, payload.id),
    ),
    on(actions.loadRequestDetailSuccess, (state, { payload: { request } }): HrsdRequestsState['requestDetails'] =>
      takeValueOf(state, request.id, request),
    ),
    on(actions.loadRequestDetailFail, (state, { payload }): HrsdRequestsState['requestDetails'] =>
      failValueOf(state, payload.id, payload.error),
    ),
  ),
  requestFormDefinitions: createReducer<HrsdRequestsState['requestFormDefinitions']>(
    {},
    on(actions.loadRequestFormDefinition, (state, { payload }): HrsdRequestsState['requestFormDefinitions'] =>
      startBeside(state, payload.id),
    ),
    on(actions.loadRequestFormDefinitionSuccess, (state, { payload }): HrsdRequestsState['requestFormDefinitions'] =>
      takeValueOf(state, payload.id, payload.form),
    ),
    on(actions.loadRequestFormDefinitionFail, (state, { payload }): HrsdRequestsState['requestFormDefinitions'] =>
      failValueOf(state, payload.id, payload.error),
    ),
  ),
  comments: createReducer<HrsdRequestsState['comments']>(
    commentSteps.initial,
    on(
      actions.loadRequestComments,
      actions.loadMoreRequestComments,
      (state, { payload }): HrsdRequestsState['comments'] => commentSteps.start(state, payload.requestId),
    ),
    on(
      actions.loadRequestCommentsSuccess,
      actions.loadMoreRequestCommentsSuccess,
      (state, { payload }): HrsdRequestsState['comments'] =>
        commentSteps.success(state, { ...payload, items: payload.comments, owner: payload.requestId }),
    ),
    on(
      actions.loadRequestCommentsFail,
      actions.loadMoreRequestCommentsFail,
      (state, { payload }): HrsdRequestsState['comments'] => commentSteps.fail(state, payload.error, payload.requestId),
    ),
  ),
};

const getRequestsState = createFeatureSelector<HrsdRequestsState>(HR_HELP_FEATURE);

export const selectDrafts = createSelector(getRequestsState, (state) => state.drafts);
const drafts = draftSteps.selectors(selectDrafts);
export const getDraftValues = drafts.items;
export const getDraftsLoading = drafts.loading;
export const getDraftsLoaded = drafts.loaded;
export const getDraftsError = drafts.error;
export const getDraftsHasMore = drafts.hasMore;
export const getDraftsNextCursor = drafts.cursor;

export const selectOpenRequests = createSelector(getRequestsState, ({ openRequests }) => openRequests);
const open = requestSteps.selectors(selectOpenRequests);
export const getOpenRequestsValues = open.items;
export const getOpenRequestsLoading = open.loading;
export const getOpenRequestsLoaded = open.loaded;
export const getOpenRequestsError = open.error;
export const getOpenRequestsHasMore = open.hasMore;
export const getOpenRequestsNextCursor = open.cursor;

export const selectClosedRequests = createSelector(getRequestsState, ({ closedRequests }) => closedRequests);
const closed = requestSteps.selectors(selectClosedRequests);
export const getClosedRequestsValues = closed.items;
export const getClosedRequestsLoading = closed.loading;
export const getClosedRequestsHasMore = closed.hasMore;
export const getClosedRequestsNextCursor = closed.cursor;

interface OfRequest {
  readonly requestId: string;
}
export const getRequestDetailById = ({ requestId }: OfRequest) =>
  createSelector(
    getRequestsState,
    ({ requestDetails }): RemoteValue<HrsdRequest> => requestDetails[requestId] ?? notLoaded,
  );
export const currentRequestFormDefinition = ({ requestId }: OfRequest) =>
  createSelector(
    getRequestsState,
    ({ requestFormDefinitions }): RemoteValue<HrsdRequestForm> => requestFormDefinitions[requestId] ?? notLoaded,
  );
export const selectCommentList = createSelector(getRequestsState, ({ comments }) => comments);
export const getRequestCommentsNextCursor = commentSteps.selectors(selectCommentList).cursor;
/** The list holds one request at a time: for any other it is empty. */
export const selectRequestComments = ({ requestId }: OfRequest) =>
  createSelector(selectCommentList, (list) => (list.owner === requestId ? list : commentSteps.initial));
export const getRequestCommentValues = (props: OfRequest) => commentSteps.selectors(selectRequestComments(props)).items;

/** One of the user's open requests or drafts, on the landing. */
export interface RequestCard {
  readonly requestId: string;
  readonly formId?: string;
  readonly name?: string | null;
  readonly status: HrsdRequestStatus;
}
/** Null until both are known. */
export const getRequestCards = createSelector(
  getOpenRequestsValues,
  getDraftValues,
  getOpenRequestsLoaded,
  getDraftsLoaded,
  (requests, ownDrafts, hasRequests, hasDrafts): readonly RequestCard[] | null =>
    hasRequests && hasDrafts
      ? [
          ...requests.map(({ id, name, status }) => ({ requestId: id, name, status })),
          ...ownDrafts.map(({ id, form_id, name }) => ({
            ...{ requestId: id, formId: form_id, name },
            status: HrsdRequestStatus.DRAFT,
          })),
        ]
      : null,
);
export const getRequestCardsError = createSelector(getOpenRequestsError, getDraftsError, (one, other) => one ?? other);
