import { Injectable, inject } from '@angular/core';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { ScheduleDayPart } from '../schedule.records';
import { ShiftRequestType } from '../shift-request.records';
import { RequestDetails } from './request-details.service';
import type { RequestViewer } from './request-turns';

/** What schedules open to ask for a change, and to see what was asked for. */
@Injectable({ providedIn: 'root' })
export class ShiftRequestModals {
  private readonly overlays = inject(OverlayOpener);
  private readonly details = inject(RequestDetails);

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

  viewRequest(request: Parameters<RequestDetails['viewRequest']>[0]): Promise<void> {
    return this.details.viewRequest(request);
  }
}
