import { Injectable, inject } from '@angular/core';
import { AlertsService } from '../overlays/alerts.service';
import { Approver } from './workflow-response';

/** Lets the user name who approves a change. */
@Injectable({ providedIn: 'root' })
export class pxApproverPickerService {
  private readonly alerts = inject(AlertsService);

  /** Null when the user leaves the choice. */
  async pick(approvers: readonly Approver[]): Promise<Approver[] | null> {
    const chosen = await this.alerts.choose(
      { header: 'mobile.workflow.chooseApprover', message: 'mobile.workflow.chooseApproverHint' },
      approvers.map((value, index) => ({ value, label: value.name, checked: index === 0 })),
      { cancel: 'pellix.Cancel', confirm: 'mobile.common.submit', followsUser: true },
    );
    return chosen ? [chosen] : null;
  }
}
