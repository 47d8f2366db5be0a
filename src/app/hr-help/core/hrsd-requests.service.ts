/*
 * Reads and changes the employee's sent requests, with their comments and attachments, through the
 * gateway. Requests and comments pass through a small mapper that handles their date, for lists as
 * well as for single records. Writes return the gateway's answer without mapping it, so a caller
 * that wants the new state has to load it. Attachments are shown by asking for the page count
 * first and then for single pages as pictures.
 */
import { Injectable } from '@angular/core';
import { Observable, map } from 'rxjs';
import { parseInstant } from '../../core/dates/instant';
import { gatewayPath } from '../../core/http/gateway-address';
import { HrsdGatewayService } from './hrsd-gateway.service';
import {
  HrsdAttachmentKind,
  HrsdComment,
  HrsdPage,
  HrsdRequest,
  HrsdRequestStatus,
  NewComment,
  RequestEdit,
} from './hrsd.records';
import { HrsdRequestForm, HrsdRequestSubmission } from './request-form.records';

/** An attachment and where it hangs. */
export interface AttachmentPlace {
  readonly requestId: string;
  readonly attachmentId: string;
  /**
   * Goes along as a query parameter with the commentId, as the path names just the request and the
   * attachment.
   */
  readonly kind: HrsdAttachmentKind;
  /** Of the message, for those that hang at one. */
  readonly commentId?: string;
}

/**
 * Used for the list and the detail alike, so closed_at has the same form in both. The rest of the
 * request is copied as it came.
 */
const toRequest = (request: HrsdRequest): HrsdRequest => ({ ...request, closed_at: parseInstant(request.closed_at) });
const toComment = (comment: HrsdComment): HrsdComment => ({ ...comment, created_at: parseInstant(comment.created_at) });

@Injectable({ providedIn: 'root' })
export class HrsdRequestsService extends HrsdGatewayService {
  /**
   * An empty status list or a null cursor is passed to getPage as it is; nothing is replaced here.
   */
  getRequests(
    perPage: number,
    cursor: string | null,
    status: readonly HrsdRequestStatus[],
    embed: readonly string[],
  ): Observable<HrsdPage<HrsdRequest>> {
    return this.getPage<HrsdRequest>(gatewayPath`api/v2/employee/requests`, { status, perPage, cursor, embed }).pipe(
      map(({ items, nextCursor }) => ({ items: items.map(toRequest), nextCursor })),
    );
  }
  getRequestDetail(id: string, embed: readonly string[]): Observable<HrsdRequest> {
    return this.get<HrsdRequest>(gatewayPath`api/v2/employee/requests/${id}`, { embed }).pipe(map(toRequest));
  }
  /** Its form with what was answered. */
  getRequestFormDefinition(id: string): Observable<HrsdRequestForm> {
    return this.get(gatewayPath`api/v2/employee/requests/${id}/form`);
  }
  /**
   * The cursor is null for the first page and otherwise the nextCursor of the page before.
   */
  getRequestComments(perPage: number, requestId: string, cursor: string | null): Observable<HrsdPage<HrsdComment>> {
    return this.getPage<HrsdComment>(gatewayPath`api/v2/employee/requests/${requestId}/comments`, {
      perPage,
      cursor,
    }).pipe(map(({ items, nextCursor }) => ({ items: items.map(toComment), nextCursor })));
  }

  /**
   * The answer may be null or have no message, so a caller needs a text of its own for the
   * confirmation.
   */
  submitRequest(request: HrsdRequestSubmission): Observable<{ readonly message?: string } | null> {
    return this.ask((options) => this.gateway.post(gatewayPath`api/v2/employee/requests`, request, options));
  }
  /**
   * Takes a whole submission or a smaller edit; both go as a PATCH to the same address.
   */
  changeRequest(id: string, change: HrsdRequestSubmission | RequestEdit): Observable<unknown> {
    return this.ask((options) => this.gateway.patch(gatewayPath`api/v2/employee/requests/${id}`, change, options));
  }
  /**
   * Returns no HrsdComment: the new comment appears in the list once the comments are loaded
   * again.
   */
  addComment(requestId: string, comment: NewComment): Observable<unknown> {
    const path = gatewayPath`api/v2/employee/requests/${requestId}/comments`;
    return this.ask((options) => this.gateway.post(path, comment, options));
  }

  /** How many pages can be shown as pictures; 0 for a file that has no preview. */
  getRequestAttachmentPageCount(place: AttachmentPlace): Observable<{ readonly page_count: number }> {
    // For an attachment of the request itself commentId is undefined; kind is sent in either case.
    const { requestId, attachmentId, kind, commentId } = place;
    const path = gatewayPath`api/v2/employee/requests/${requestId}/attachments/${attachmentId}/pages`;
    return this.get(path, { kind, commentId }, 'page_count');
  }
  /** One page as a picture; the first is 1. */
  getRequestAttachmentPreview(place: AttachmentPlace, page: number): Observable<Blob> {
    // Takes the same place as the page count, so a caller can go from page 1 to page_count with
    // one object; a count of 3 allows the pages 1, 2 and 3.
    const { requestId, attachmentId, kind, commentId } = place;
    const path = gatewayPath`api/v2/employee/requests/${requestId}/attachments/${attachmentId}/pages/${page}`;
    // The options from ask are spread first and have to stay, since they hold what ask prepared
    // for the call; params is set after them and replaces any they had. The answer is a Blob, so
    // it goes through getFile instead of get.
    return this.ask(
      (options) => this.gateway.getFile(path, { ...options, params: { kind, commentId } }),
      this.mobileGatewayAndPreviewHeaders(),
    );
  }
}
