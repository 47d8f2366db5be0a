import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, concat, ignoreElements, map, throwError } from 'rxjs';
import { Change } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { failureKind } from '../../core/errors/failure-kind';
import { isFreeFor } from '../../core/lists/remote-value';
import { LocalizedString } from '../../core/text/localized-string';
import { HrsdRequestDraftService } from './hrsd-request-draft.service';
import { HrsdRequestsService } from './hrsd-requests.service';
import { HrsdSharedService } from './hrsd-shared.service';
import { hrsdDraftActions as drafts, hrsdFileActions, hrsdRequestActions as requests } from './hrsd.actions';
import { CLOSED_STATUSES, HRSD_PEOPLE, HrsdPageSize, OPEN_STATUSES } from './hrsd.records';
import { selectCommentList } from './requests.state';

type Receipt = { readonly message?: string } | null;

const firstPage = { perPage: HrsdPageSize, embed: HRSD_PEOPLE };
const loadOpen = () => requests.loadRequests({ payload: { ...firstPage, status: OPEN_STATUSES } });
const loadClosed = () => requests.loadRequests({ payload: { ...firstPage, status: CLOSED_STATUSES } });
const loadDrafts = () => drafts.loadDrafts({ payload: firstPage });
const loadRequest = (id: string) =>
  requests.loadRequestDetail({ payload: { id, embed: HRSD_PEOPLE, status: OPEN_STATUSES } });

/** What the user changes at the help desk. */
@Injectable()
export class HrsdChangesEffects {
  private readonly changes = inject(Changes);
  private readonly requests = inject(HrsdRequestsService);
  private readonly drafts = inject(HrsdRequestDraftService);
  private readonly shared = inject(HrsdSharedService);
  private readonly comments = inject(Store).selectSignal(selectCommentList);

  readonly createRequest$ = this.changes.on(
    requests.createRequest,
    ({ payload: { request, removedFiles = [] } }): Change<Receipt> => ({
      // the draft goes with its request: what the user has taken out must be gone by then
      send: () =>
        concat(
          ...removedFiles.map(({ id }) => this.removeFile(request.draft_id, id)),
          this.requests.submitRequest(request),
        ),
      refused: this.because('hrsd.error.requestNotSent'),
      lookAt: 'hrsd.hr.helpRequests',
      loadAnew: () => [loadOpen(), ...(request.draft_id ? [loadDrafts()] : [])],
      // told by a dialog of its own: the help desk may have more to say than fits a toast
      onSaved: (answer) => requests.createRequestSuccess({ payload: { message: answer?.message } }),
    }),
  );

  readonly updateRequest$ = this.changes.on(requests.updateRequest, ({ payload: { id, request } }) => ({
    send: () => this.requests.changeRequest(id, request),
    saved: 'hrsd.request.saved',
    refused: this.because('hrsd.error.requestNotSaved'),
    lookAt: 'hrsd.hr.helpRequests',
    loadAnew: () => [loadRequest(id), requests.loadRequestFormDefinition({ payload: { id } }), loadOpen()],
  }));

  readonly editRequest$ = this.changes.on(requests.editRequest, ({ payload: { requestId, editBody } }) => ({
    send: () => this.requests.changeRequest(requestId, editBody),
    saved: 'hrsd.request.reopened',
    refused: this.because('hrsd.error.requestNotReopened'),
    isContested: true,
    // a message may be waiting for it
    findSaved: () =>
      this.requests
        .getRequestDetail(requestId, HRSD_PEOPLE)
        .pipe(map((request) => (request.status === editBody.status ? request : null))),
    lookAt: 'hrsd.hr.helpRequests',
    loadAnew: () => [loadRequest(requestId), loadOpen(), loadClosed()],
  }));

  readonly addRequestComment$ = this.changes.on(
    requests.addRequestComment,
    ({ payload: { requestId, request: comment } }) => ({
      send: () => this.requests.addComment(requestId, comment),
      saved: 'hrsd.message.sent',
      refused: this.because('hrsd.error.messageNotSent'),
      lookAt: 'hrsd.messages',
      loadAnew: () =>
        isFreeFor(this.comments(), requestId)
          ? [requests.loadRequestComments({ payload: { perPage: HrsdPageSize, requestId } })]
          : [],
    }),
  );

  readonly createDraft$ = this.changes.on(drafts.createDraft, ({ payload: { request } }) => ({
    send: () => this.drafts.submitDraft(request),
    saved: 'hrsd.draft.saved',
    refused: this.because('hrsd.error.draftNotSaved'),
    lookAt: 'hrsd.drafts',
    loadAnew: () => [loadDrafts()],
  }));

  readonly updateDraft$ = this.changes.on(drafts.updateDraft, ({ payload: { draftId, draft, removedFiles = [] } }) => ({
    send: () => this.drafts.updateDraft(draftId, draft),
    saved: 'hrsd.draft.saved',
    refused: this.because('hrsd.error.draftNotSaved'),
    lookAt: 'hrsd.drafts',
    loadAnew: () => [loadDrafts()],
    // not before: a refused draft keeps its files
    onSaved: () => removedFiles.map((file) => hrsdFileActions.deleteUploadedFile({ payload: { file, draftId } })),
  }));

  readonly deleteDraft$ = this.changes.on(drafts.deleteDraft, ({ payload: { draftId } }) => ({
    send: () => this.drafts.deleteDraft(draftId),
    saved: 'hrsd.draft.deleted',
    refused: this.because('hrsd.error.draftNotDeleted'),
    lookAt: 'hrsd.drafts',
    loadAnew: () => [loadDrafts()],
  }));

  /** One that an earlier try has removed is no failure. */
  private removeFile(draftId: string | undefined, id: string): Observable<never> {
    if (!draftId) return EMPTY;
    return this.drafts.deleteDraftFile(draftId, id).pipe(
      ignoreElements(),
      catchError((error: unknown) => (failureKind(error) === 'not found' ? EMPTY : throwError(() => error))),
    );
  }
  private because(contextKey: string): (error: unknown) => LocalizedString {
    return (error) => ({ value: this.shared.getFailureAsString({ error }, contextKey) });
  }
}
