import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ClockHubComponent } from '../../shared/clock/clock-hub.component';
import { SelmoErrorDetectionComponent } from '../shared/selmo-error-detection.component';
import { SelmoTimeClockDisplayHeaderComponent } from './selmo-time-clock-display-header.component';
import { SelmoTimeClockRecentActivityListComponent } from './selmo-time-clock-recent-activity-list.component';
import { SelmoTimeClockTitleComponent } from './selmo-time-clock-title.component';

@Component({
  selector: 'selmo-clock',
  imports: [
    ClockHubComponent,
    SelmoErrorDetectionComponent,
    SelmoTimeClockDisplayHeaderComponent,
    SelmoTimeClockRecentActivityListComponent,
    SelmoTimeClockTitleComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <selmo-error-detection>
      <selmo-time-clock-title [disableTransfer]="isPlaceMissing()" />
      <pxa-clock-hub [isPlaceMissing]="isPlaceMissing()">
        <selmo-time-clock-display-header clockFace [showClockButton]="!isPlaceMissing()" />
        <selmo-time-clock-recent-activity-list />
      </pxa-clock-hub>
    </selmo-error-detection>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SelmoClockComponent {
  readonly isPlaceMissing = input(false);
}
