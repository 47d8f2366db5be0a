import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { ModalController } from '../../../core/overlays/modal-controller';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { ClockHubComponent } from '../../shared/clock/clock-hub.component';
import { PunchGuard } from '../../shared/clock/punch-guard.service';
import { TavroTimeClockDisplayHeaderComponent } from './tavro-display-header.component';
import { TavroRecentActivityListComponent } from './tavro-recent-activity';
import { selectTavroPunchEnabled } from './tavro-time-clock.state';

@Component({
  selector: 'tavro-clock',
  imports: [
    ClockHubComponent,
    TavroRecentActivityListComponent,
    TavroTimeClockDisplayHeaderComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.home.timeClock' | transloco" [actions]="actions()" />
    <pxa-clock-hub [isPlaceMissing]="isPlaceMissing()">
      <tavro-time-clock-display-header clockFace [showClockButton]="!isPlaceMissing()" />
      <tavro-time-clock-recent-activity-list-summary [isSummary]="true" />
    </pxa-clock-hub>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class TavroClockComponent {
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);

  private readonly guard = inject(PunchGuard);
  private readonly isAllowed = inject(Store).selectSignal(selectTavroPunchEnabled);

  readonly isPlaceMissing = input(false);

  protected readonly actions = computed((): readonly PageAction[] => [
    {
      label: { translationKey: 'mobile.time.transfer.title' },
      isPrimary: true,
      daKey: 'transfer',
      disabled: this.isPlaceMissing() || !this.isAllowed() || !this.guard.isFree(),
      handler: () => void this.openTransfer(),
    },
  ]);

  private openTransfer(): Promise<void> {
    return this.overlays.open(async () => {
      const { TavroTransferFormComponent } = await import('./tavro-transfer-form.component');
      return this.modals.create({ component: TavroTransferFormComponent, cssClass: 'lum-form' });
    });
  }
}
