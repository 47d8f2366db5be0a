import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { RefresherEvent } from '../../../ui-kit/hub/hub.component';
import { RefreshCompletion } from '../../../ui-kit/hub/refresh-completion.service';
import { RequireLocationComponent } from '../../../ui-kit/location/require-location.component';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { TimeClockPageActions, TimeClockUserActions } from './time-clock-page.actions';

/** The body of every product's clock: what is marked `clockFace` comes first, and below it what to do about the place. */
@Component({
  selector: 'pxa-clock-hub',
  imports: [RequireLocationComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-hub [hasRefresher]="hasRefresher()" (doRefresh)="refresh($event)">
      <div hubFact>
        <ng-content select="[clockFace]" />
        @if (isPlaceMissing()) {
          <pxa-require-location [forFeature]="'mobile.home.timeClock' | transloco" />
        }
      </div>
      <ng-content />
    </pxa-hub>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ClockHubComponent {
  private readonly refreshes = inject(RefreshCompletion);

  readonly hasRefresher = input(true);
  readonly isPlaceMissing = input.required<boolean>();

  protected refresh(event: RefresherEvent): void {
    this.refreshes.run(event, TimeClockUserActions.pullToRefresh(), {
      success: [TimeClockPageActions.refreshComplete],
      failure: [],
    });
  }
}
