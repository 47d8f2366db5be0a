import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Store } from '@ngrx/store';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { SubscribeToChannel, UnsubscribeFromChannel } from '../../core/push/push.actions';
import { PushSubChannel } from '../../core/push/push.model';
import { pushFeature, selectGetHasNotificationPermissionEnabled } from '../../core/push/push.state';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { channelsLoad } from './channels-load';
import { FLAGS_OF_CHANNELS, offeredPart } from './notification-channels';

/** A switch for each kind of notification that the channel has for the user. */
@Component({
  selector: 'pxa-toggle-notification-settings',
  imports: [IonItem, IonList, IonToggle, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (load.error(); as failure) {
      <pxa-list-placeholder showRetry [error]="failure" (retry)="load.tryAgain()" />
    } @else if (!load.isLoaded() && mayNotify() !== false) {
      <pxa-list-spinner wrapInCard />
    } @else if (subChannels().length > 0) {
      <ion-list inset>
        @for (subChannel of subChannels(); track subChannel.code) {
          <ion-item [lines]="$last ? 'none' : 'inset'">
            <ion-toggle
              justify="space-between"
              [checked]="isWanted(subChannel)"
              [disabled]="subChannel.code in changing()"
              (ionChange)="notificationToggled(subChannel, $event)"
              >{{ 'mobile.' + subChannel.code | transloco }}</ion-toggle
            >
          </ion-item>
        }
      </ion-list>
    }
  `,
})
export class ToggleNotificationSettingsComponent {
  private readonly store = inject(Store);
  private readonly channels = this.store.selectSignal(pushFeature.selectChannels);
  private readonly enabledFlags = toSignal(inject(FeatureFlagsService).getEnabledFlags(FLAGS_OF_CHANNELS), {
    initialValue: [],
  });

  /** The page may have been opened by its own address. */
  protected readonly load = channelsLoad();
  /** Without it there is nothing to wait for. */
  protected readonly mayNotify = this.store.selectSignal(selectGetHasNotificationPermissionEnabled);
  readonly channelCode = input('');
  protected readonly changing = this.store.selectSignal(pushFeature.selectChanging);
  protected readonly subChannels = computed(() => {
    const channel = this.channels().find(({ code }) => code === this.channelCode());
    return (channel && offeredPart(channel, this.enabledFlags()).subChannels) ?? [];
  });

  protected isWanted({ code, enabled }: PushSubChannel): boolean {
    return this.changing()[code] ?? enabled;
  }

  protected notificationToggled(
    subChannel: PushSubChannel,
    { detail: { checked } }: CustomEvent<{ readonly checked: boolean }>,
  ): void {
    // the switch also reports what it was set to
    if (checked === this.isWanted(subChannel)) return;
    const payload = { channelCode: subChannel.code };
    this.store.dispatch(checked ? SubscribeToChannel({ payload }) : UnsubscribeFromChannel({ payload }));
  }
}
