import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { shiftRequestActions as actions } from '../shift-request.actions';
import { getShiftSwapRequestMap } from '../shift-requests.state';
import type { RequestViewer } from './request-turns';

/** Opens one request, and asks for its newest state. */
@Injectable({ providedIn: 'root' })
export class RequestDetails {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  private readonly requests = this.store.selectSignal(getShiftSwapRequestMap);

  viewRequest(componentProps: RequestViewer & { readonly requestId: string }): Promise<void> {
    const id = componentProps.requestId;
    const type = this.requests()?.[id]?.shiftRequestType;
    if (type) this.store.dispatch(actions.loadShiftRequestDetails({ payload: { id, type } }));
    return this.overlays.openModal(async () => {
      const { WfmShiftRequestDetailComponent } = await import('./shift-request-detail.modal');
      return { component: WfmShiftRequestDetailComponent, componentProps: { ...componentProps } };
    });
  }
}
