/*
 * Loads the lists of drafts, requests and comments, as well as single requests and their answered
 * forms, and dispatches what came or failed. A first page goes through loadPage with its payload;
 * later pages go through loadNextPage, which takes the cursor from the store. The first page must
 * therefore have been stored before more can be asked for. Open and closed requests share the
 * action for a first page but have separate ones for more, since each side has its own cursor.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, switchMap } from 'rxjs';
import { newestOfEach } from '../../core/lists/of-each';
import { failAs } from '../../core/logging/fail-as';
import { LoggerService } from '../../core/logging/logger.service';
import { NextCursor, PageAfter, loadNextPage, loadPage } from './first-and-next-pages';
import { HrsdRequestDraftService } from './hrsd-request-draft.service';
import { HrsdRequestsService } from './hrsd-requests.service';
import { hrsdDraftActions, hrsdRequestActions as actions } from './hrsd.actions';
import {
  CLOSED_STATUSES,
  HrsdComment,
  HrsdDraft,
  HrsdRequest,
  HrsdRequestStatus,
  OPEN_STATUSES,
  sideOf,
} from './hrsd.records';
import {
  getClosedRequestsNextCursor,
  getDraftsNextCursor,
  getOpenRequestsNextCursor,
  getRequestCommentsNextCursor,
} from './requests.state';

/**
 * Has no status: moreOf adds it for later pages, and drafts have none to ask for.
 */
interface ListRequest {
  readonly perPage: number;
  readonly embed: readonly string[];
}
interface CommentsRequest {
  readonly perPage: number;
  readonly requestId: string;
}

@Injectable()
export class HrsdRequestListEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly drafts = inject(HrsdRequestDraftService);
  private readonly requests = inject(HrsdRequestsService);
  private readonly logger = inject(LoggerService);

  /**
   * Used for the first page and for later ones, so that embed and the page size are passed on
   * alike. As an arrow function it keeps its this when handed over as ask.
   */
  private readonly askForDrafts = ({ perPage, embed }: ListRequest, cursor: string | null) =>
    this.drafts.getDrafts(perPage, cursor, embed);
  private readonly askForComments = ({ perPage, requestId }: CommentsRequest, cursor: string | null) =>
    this.requests.getRequestComments(perPage, requestId, cursor);

  /**
   * There is one list of drafts, so a new load simply replaces one that is still running.
   */
  readonly loadDrafts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(hrsdDraftActions.loadDrafts),
      switchMap(({ payload }) =>
        loadPage(
          this.logger,
          {
            ask: this.askForDrafts,
            // Takes items out of the page and passes them on as drafts; what else the page holds,
            // such as its cursor, goes into the payload unchanged.
            success: ({ items, ...page }: PageAfter<HrsdDraft>) =>
              hrsdDraftActions.loadDraftsSuccess({ payload: { ...page, drafts: items } }),
            fail: (error) => hrsdDraftActions.loadDraftsFail({ payload: { error } }),
            failure: 'Unable to load the request drafts',
          },
          payload,
        ),
      ),
    ),
  );
  /**
   * The effect is a function, which NgRx calls without arguments; the defaults then supply the
   * cursor of the drafts from the store. A test can hand in another stream.
   */
  readonly loadMoreDrafts$ = createEffect(
    () =>
      ({ selectNextCursor = this.store.select(getDraftsNextCursor) }: NextCursor = {}) =>
        this.actions$.pipe(
          ofType(hrsdDraftActions.loadMoreDrafts),
          loadNextPage(this.logger, selectNextCursor, {
            ask: this.askForDrafts,
            success: ({ items, ...page }: PageAfter<HrsdDraft>) =>
              hrsdDraftActions.loadMoreDraftsSuccess({ payload: { ...page, drafts: items } }),
            fail: (error) => hrsdDraftActions.loadMoreDraftsFail({ payload: { error } }),
            failure: 'Unable to load more request drafts',
          }),
        ),
  );

  /**
   * Open and closed requests can load at the same time, so the key is made from the side of each
   * status and not from the action alone. String joins the sides with commas: two statuses on one
   * side give that side twice. Lists of different length thus have different keys, even on the
   * same side.
   */
  readonly loadRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadRequests),
      newestOfEach(
        ({ payload }) => String(payload.status.map(sideOf)),
        ({ payload }) =>
          loadPage(
            this.logger,
            {
              ask: ({ perPage, status, embed }, cursor) => this.requests.getRequests(perPage, cursor, status, embed),
              // The status comes from the request, not from the answer. It has to go along, as it
              // tells which of the lists the page belongs to, also when the page is empty.
              success: ({ items, ...page }: PageAfter<HrsdRequest>, { status }) =>
                actions.loadRequestsSuccess({ payload: { ...page, requests: items, status } }),
              fail: (error, { status }) => actions.loadRequestsFail({ payload: { status, error } }),
              failure: 'Unable to load the requests',
            },
            payload,
          ),
      ),
    ),
  );
  /**
   * Reads the cursor of the open list alone. The selector and OPEN_STATUSES must belong together:
   * a cursor from the closed list would continue the wrong one.
   */
  readonly loadMoreOpenRequests$ = createEffect(
    () =>
      ({ selectNextCursor = this.store.select(getOpenRequestsNextCursor) }: NextCursor = {}) =>
        this.actions$.pipe(
          ofType(actions.loadMoreOpenRequests),
          loadNextPage(this.logger, selectNextCursor, this.moreOf(OPEN_STATUSES, 'Unable to load more open requests')),
        ),
  );
  /**
   * The counterpart for closed requests, with its own action, so loading more here doesn't disturb
   * a load of more open ones.
   */
  readonly loadMoreClosedRequests$ = createEffect(
    () =>
      ({ selectNextCursor = this.store.select(getClosedRequestsNextCursor) }: NextCursor = {}) =>
        this.actions$.pipe(
          ofType(actions.loadMoreClosedRequests),
          loadNextPage(
            this.logger,
            selectNextCursor,
            this.moreOf(CLOSED_STATUSES, 'Unable to load more closed requests'),
          ),
        ),
  );

  /**
   * Keyed by id, so details of different requests don't replace each other. embed isn't part of
   * the key: two loads of one request count as the same even if they ask for different extras.
   */
  readonly loadRequestDetail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadRequestDetail),
      newestOfEach(
        ({ payload }) => payload.id,
        ({ payload: { id, embed } }) =>
          this.requests.getRequestDetail(id, embed).pipe(
            map((request) => actions.loadRequestDetailSuccess({ payload: { request } })),
            failAs(this.logger, 'Unable to load the request', (error) =>
              actions.loadRequestDetailFail({ payload: { id, error } }),
            ),
          ),
      ),
    ),
  );
  /**
   * Loads the answers to show with a request and stores them under its id. Opening the same form
   * to edit it goes through loadCurrentRequestForm$ in the form effects, with other actions.
   */
  readonly loadRequestFormDefinition$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadRequestFormDefinition),
      newestOfEach(
        ({ payload }) => payload.id,
        ({ payload: { id } }) =>
          this.requests.getRequestFormDefinition(id).pipe(
            map((form) => actions.loadRequestFormDefinitionSuccess({ payload: { id, form } })),
            failAs(this.logger, 'Unable to load the answers of the request', (error) =>
              actions.loadRequestFormDefinitionFail({ payload: { id, error } }),
            ),
          ),
      ),
    ),
  );

  /**
   * switchMap fits one conversation at a time: asking for the comments of another request drops
   * the answer still awaited for the one before.
   */
  readonly loadRequestComments$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadRequestComments),
      switchMap(({ payload }) =>
        loadPage(
          this.logger,
          {
            ask: this.askForComments,
            // The requestId is taken from the request that was sent, so the comments are stored
            // with the right request even if the page has no items.
            success: ({ items, ...page }: PageAfter<HrsdComment>, { requestId }) =>
              actions.loadRequestCommentsSuccess({ payload: { ...page, requestId, comments: items } }),
            fail: (error, { requestId }) => actions.loadRequestCommentsFail({ payload: { requestId, error } }),
            failure: 'Unable to load the request comments',
          },
          payload,
        ),
      ),
    ),
  );
  /**
   * The cursor comes from the store while the requestId comes from the action, so both have to
   * mean the same conversation.
   */
  readonly loadMoreRequestComments$ = createEffect(
    () =>
      ({ selectNextCursor = this.store.select(getRequestCommentsNextCursor) }: NextCursor = {}) =>
        this.actions$.pipe(
          ofType(actions.loadMoreRequestComments),
          loadNextPage(this.logger, selectNextCursor, {
            ask: this.askForComments,
            success: ({ items, ...page }: PageAfter<HrsdComment>, { requestId }) =>
              actions.loadMoreRequestCommentsSuccess({ payload: { ...page, requestId, comments: items } }),
            fail: (error, { requestId }) => actions.loadMoreRequestCommentsFail({ payload: { requestId, error } }),
            failure: 'Unable to load more request comments',
          }),
        ),
  );

  /**
   * Gives loadNextPage its three callbacks for one side of the requests. The status is fixed here
   * and used in the call and in both outcomes. Open and closed pages end in the same success and
   * failure actions, where the status is what tells them apart.
   */
  private moreOf(status: readonly HrsdRequestStatus[], failure: string) {
    return {
      ask: ({ perPage, embed }: ListRequest, cursor: string | null) =>
        this.requests.getRequests(perPage, cursor, status, embed),
      success: ({ items, ...page }: PageAfter<HrsdRequest>) =>
        actions.loadMoreRequestsSuccess({ payload: { ...page, requests: items, status } }),
      fail: (error: unknown) => actions.loadMoreRequestsFail({ payload: { status, error } }),
      failure,
    };
  }
}
