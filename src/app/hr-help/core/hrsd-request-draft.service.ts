/*
 * Reads, saves and deletes request drafts through the gateway. Reads use the inherited get and
 * getPage, while writes use ask, which hands over the options that the gateway call must pass on.
 * The list and the single draft both go through toDraft, so their updated_at has the same form
 * wherever it is shown.
 */
import { Injectable } from '@angular/core';
import { Observable, map } from 'rxjs';
import { parseInstant } from '../../core/dates/instant';
import { gatewayPath } from '../../core/http/gateway-address';
import { HrsdGatewayService } from './hrsd-gateway.service';
import { HrsdDraft, HrsdPage } from './hrsd.records';
import { HrsdRequestForm, HrsdRequestSubmission } from './request-form.records';

/**
 * Copies the draft and replaces updated_at alone, so the answer that came in isn't changed.
 */
const toDraft = (draft: HrsdDraft): HrsdDraft => ({ ...draft, updated_at: parseInstant(draft.updated_at) });

@Injectable({ providedIn: 'root' })
export class HrsdRequestDraftService extends HrsdGatewayService {
  /** The one that was changed last comes first. */
  getDrafts(perPage: number, cursor?: string | null, embed?: readonly string[]): Observable<HrsdPage<HrsdDraft>> {
    // A page size of 0 and an empty or null cursor become undefined here, so they don't go on as
    // values of their own.
    return this.getPage<HrsdDraft>(gatewayPath`api/v2/employee/request-drafts`, {
      perPage: perPage || undefined,
      sort: '-updated_at',
      cursor: cursor || undefined,
      embed,
    }).pipe(map(({ items, nextCursor }) => ({ items: items.map(toDraft), nextCursor })));
  }

  /** The form with what the draft answers. */
  getDraftDetails(formId: string, draftId: string): Observable<HrsdRequestForm> {
    return this.get(gatewayPath`api/v2/employee/request-drafts/form/${formId}/draft/${draftId}`);
  }
  getDraftInfo(draftId: string): Observable<HrsdDraft> {
    return this.get<HrsdDraft>(gatewayPath`api/v2/employee/request-drafts/${draftId}`).pipe(map(toDraft));
  }

  /**
   * The body of the answer is typed unknown: a caller that needs the saved draft has to load it.
   */
  submitDraft(draft: HrsdRequestSubmission): Observable<unknown> {
    return this.ask((options) => this.gateway.post(gatewayPath`api/v2/employee/request-drafts`, draft, options));
  }
  updateDraft(draftId: string, draft: HrsdRequestSubmission): Observable<unknown> {
    const path = gatewayPath`api/v2/employee/request-drafts/${draftId}`;
    return this.ask((options) => this.gateway.patch(path, draft, options));
  }
  deleteDraft(draftId: string): Observable<unknown> {
    return this.ask((options) => this.gateway.delete(gatewayPath`api/v2/employee/request-drafts/${draftId}`, options));
  }
  /**
   * Takes one file off the draft and leaves the draft itself. The effect that calls this treats a
   * 'not found' failure as done.
   */
  deleteDraftFile(draftId: string, fileId: string): Observable<unknown> {
    const path = gatewayPath`api/v2/employee/request-drafts/${draftId}/files/${fileId}`;
    return this.ask((options) => this.gateway.delete(path, options));
  }
}
