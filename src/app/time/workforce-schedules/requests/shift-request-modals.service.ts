import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { ScheduleDayPart } from '../schedule.records';
import { shiftRequestActions as actions } from '../shift-request.actions';
import { ShiftRequestType } from '../shift-request.records';
import { getShiftSwapRequestMap } from '../shift-requests.state';
import type { RequestViewer } from './request-turns';

interface ShownRequest extends RequestViewer {
  readonly requestId: string;
}

/** What schedules open to ask for a change, and to see what was asked for. */
@Injectable({ providedIn: 'root' })
export class ShiftRequestModals {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  private readonly requests = this.store.selectSignal(getShiftSwapRequestMap);

  /** The employee chooses the shift. */
  requestScheduleChange(): Promise<void> {
    return this.overlays.openModal(async () => {
      const { WfmScheduleChangeRequestModal } = await import('./schedule-change-request.modal');
      return { component: WfmScheduleChangeRequestModal, cssClass: 'lum-form' };
    });
  }

  requestShiftChange(componentProps: {
    readonly requestType: ShiftRequestType;
    readonly shift: ScheduleDayPart;
    readonly teamId: string;
  }): Promise<void> {
    return this.overlays.openModal(async () => {
      const { WfmShiftChangeRequestModal } = await import('./shift-change-request.modal');
      return { component: WfmShiftChangeRequestModal, componentProps, cssClass: 'lum-form' };
    });
  }

  viewChangeRequests(componentProps: RequestViewer): Promise<void> {
    return this.overlays.openModal(async () => {
      const { WfmViewShiftSwapRequestsModal } = await import('./shift-requests.modal');
      return { component: WfmViewShiftSwapRequestsModal, componentProps: { ...componentProps } };
    });
  }

  viewRequest(componentProps: ShownRequest): Promise<void> {
    const id = componentProps.requestId;
    const type = this.requests()?.[id]?.shiftRequestType;
    if (type) this.store.dispatch(actions.loadShiftRequestDetails({ payload: { id, type } }));
    return this.overlays.openModal(async () => {
      const { WfmShiftRequestDetailComponent } = await import('./shift-request-detail.modal');
      return { component: WfmShiftRequestDetailComponent, componentProps: { ...componentProps } };
    });
  }
}
