/*
 * Turns a click on a list row into the next view: a draft goes to the form opener, while a request
 * has its data requested from the store and its detail page opened.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { NavigationService } from '../../core/navigation/navigation.service';
import { hrsdRequestActions } from '../core/hrsd.actions';
import { HRSD_PEOPLE, HrsdDraft, HrsdPageSize, RequestSide, statusesOf } from '../core/hrsd.records';
import { KNOWLEDGE_BASE_REQUEST_DETAIL_PAGE } from '../hr-help.pages';
import { RequestFormOpener } from '../request-form/request-form-opener.service';

/** Opens what the user has written to HR: a draft to go on with it, a request to read what became of it. */
@Injectable({ providedIn: 'root' })
export class RequestOpener {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly forms = inject(RequestFormOpener);

  openDraft({ id, form_id }: Pick<HrsdDraft, 'id' | 'form_id'>): void {
    this.forms.open({ draftId: id, formId: form_id });
  }

  /**
   * The three loads are dispatched without waiting for an answer, and navigation follows at once,
   * so the detail page has to cope with data that is still on its way.
   */
  openRequest({ id }: { readonly id: string }, status: RequestSide): void {
    const { loadRequestDetail, loadRequestFormDefinition, loadRequestComments } = hrsdRequestActions;
    this.store.dispatch(loadRequestDetail({ payload: { id, embed: HRSD_PEOPLE, status: statusesOf(status) } }));
    this.store.dispatch(loadRequestFormDefinition({ payload: { id } }));
    this.store.dispatch(loadRequestComments({ payload: { perPage: HrsdPageSize, requestId: id } }));
    // The route carries the id and the side ('open' or 'closed'), not the record or the list of
    // statuses.
    this.navigation.forward(KNOWLEDGE_BASE_REQUEST_DETAIL_PAGE, { params: { requestId: id }, queryParams: { status } });
  }
}
