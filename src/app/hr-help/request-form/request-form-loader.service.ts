import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { hrsdDraftActions, hrsdRequestActions, requestFormActions } from '../core/hrsd.actions';
import { HRSD_PEOPLE } from '../core/hrsd.records';

/** What a request form opens: a form, a draft of one, or a request that was sent. */
export interface FormSubject {
  readonly formId?: string;
  readonly draftId?: string;
  readonly requestId?: string;
}

/** Asks for what a form needs, before it opens and once more where something couldn't be had. */
@Injectable({ providedIn: 'root' })
export class RequestFormLoader {
  private readonly store = inject(Store);

  load({ formId = '', draftId, requestId }: FormSubject): void {
    if (draftId) {
      this.store.dispatch(hrsdDraftActions.loadDraftRequestForm({ payload: { formId, draftId, embed: HRSD_PEOPLE } }));
      this.store.dispatch(hrsdDraftActions.loadDraftInfo({ payload: { draftId, embed: HRSD_PEOPLE } }));
    } else if (requestId) {
      this.store.dispatch(hrsdRequestActions.loadRequestFormForEdit({ payload: { request: { id: requestId } } }));
    } else this.store.dispatch(requestFormActions.loadRequestFormDetails({ payload: { formId } }));
  }
}
