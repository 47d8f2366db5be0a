import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ClockHubComponent } from '../../shared/clock/clock-hub.component';
import { OfflinePunchButton } from './offline/offline-punch-buttons';
import { WfmTimeClockDisplayHeaderComponent } from './wfm-time-clock-display-header.component';
import { WfmTimeClockRecentActivityListSummaryComponent } from './wfm-time-clock-recent-activity';
import { WfmTimeClockTitleComponent } from './wfm-time-clock-title.component';

@Component({
  selector: 'wfm-clock',
  imports: [
    ClockHubComponent,
    OfflinePunchButton,
    WfmTimeClockDisplayHeaderComponent,
    WfmTimeClockRecentActivityListSummaryComponent,
    WfmTimeClockTitleComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <wfm-time-clock-title [disableTransfer]="isPlaceMissing()" />
    <pxa-clock-hub [hasRefresher]="false" [isPlaceMissing]="isPlaceMissing()">
      <wfm-time-clock-display-header clockFace [showClockButton]="!isPlaceMissing()" />
      <pxa-offline-punch-button clockFace />
      <wfm-time-clock-recent-activity-list-summary />
    </pxa-clock-hub>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class WorkforceClockComponent {
  readonly isPlaceMissing = input(false);
}
