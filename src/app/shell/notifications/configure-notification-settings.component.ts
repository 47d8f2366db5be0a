import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Store } from '@ngrx/store';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { SubscribeToNotifications, UnsubscribeFromNotifications } from '../../core/push/push.actions';
import { PushChannelConfiguration } from '../../core/push/push.model';
import { ALL_NOTIFICATIONS, pushFeature } from '../../core/push/push.state';
import { runningInQuillon } from '../../core/session/session';
import { AnalyticsAgentService } from '../../platform';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EmployeeChat } from '../search/employee-chat.service';
import { channelsLoad } from './channels-load';
import { ChatNotifications } from './chat-notifications.service';
import { FLAGS_OF_CHANNELS, getEnabledStatus, offeredPart, toAddress } from './notification-channels';
import { NOTIFICATION_CHANNEL_PAGE } from './notifications.pages';

/** All notifications at once, and the way to each kind of them. */
@Component({
  selector: 'pxa-configure-notification-settings',
  imports: [IonItem, IonList, IonToggle, UiKitSharedModule],
  providers: [ChatNotifications, EmployeeChat],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (load.error(); as failure) {
      <pxa-list-placeholder showRetry [error]="failure" (retry)="load.tryAgain()" />
    } @else if (!load.isLoaded() && !chat?.standsAlone()) {
      <pxa-list-spinner wrapInCard />
    } @else {
      <ion-list inset>
        <ion-item lines="none">
          <ion-toggle
            justify="space-between"
            data-automation="notification-alert"
            [checked]="areWanted()"
            [disabled]="isChanging()"
            (ionChange)="notificationsToggled($event)"
            >{{ 'mobile.notification.alert' | transloco }}</ion-toggle
          >
        </ion-item>
      </ion-list>
      @if (notificationsEnabled()) {
        <ul pxaRows>
          @for (channel of notificationChannels(); track channel.code) {
            <li>
              <button pxaRow type="button" [attr.data-automation]="channel.code" (click)="goToSettingsPage(channel)">
                {{ labelOf(channel) | transloco }}
                <span rowLine>{{ getEnabledStatus(channel) | transloco }}</span>
              </button>
            </li>
          }
          @if (chat?.hasChatwell()) {
            <li>
              <button pxaRow type="button" data-automation="feed-and-chat" (click)="chat?.goToFeedAndChatPage()">
                {{ 'mobile.notifications.feed.chat.quillon' | transloco }}
                @if (chat?.chatwellEnabledStatus(); as status) {
                  <span rowLine>{{ status | transloco }}</span>
                }
              </button>
            </li>
          }
        </ul>
      }
    }
  `,
})
export class ConfigureNotificationSettingsComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly isInHost = inject(runningInQuillon);
  private readonly suffix = this.isInHost ? '.quillon' : '';
  protected readonly chat = this.isInHost ? inject(ChatNotifications) : undefined;
  private readonly enabledFlags = toSignal(inject(FeatureFlagsService).getEnabledFlags(FLAGS_OF_CHANNELS), {
    initialValue: [],
  });
  private readonly channels = this.store.selectSignal(pushFeature.selectChannels);
  private readonly changing = this.store.selectSignal(pushFeature.selectChanging);

  protected readonly getEnabledStatus = getEnabledStatus;
  protected readonly load = channelsLoad();
  protected readonly notificationsEnabled = this.store.selectSignal(pushFeature.selectNotificationsEnabled);
  protected readonly notificationChannels = computed(() =>
    this.channels().map((channel) => offeredPart(channel, this.enabledFlags())),
  );
  protected readonly isChanging = computed(() => ALL_NOTIFICATIONS in this.changing());
  protected readonly areWanted = computed(() => this.changing()[ALL_NOTIFICATIONS] ?? this.notificationsEnabled());

  protected labelOf({ code }: PushChannelConfiguration): string {
    return `mobile.${code}${this.suffix}`;
  }

  protected notificationsToggled({ detail: { checked } }: CustomEvent<{ readonly checked: boolean }>): void {
    // the switch also reports what it was set to
    if (checked === this.areWanted()) return;
    this.store.dispatch(checked ? SubscribeToNotifications() : UnsubscribeFromNotifications());
    this.analytics.track({
      eventName: checked ? 'NotificationsEnabled' : 'NotificationsDisabled',
      properties: { notificationsEnabled: checked },
    });
  }

  protected goToSettingsPage({ code }: PushChannelConfiguration): void {
    this.navigation.forward(NOTIFICATION_CHANNEL_PAGE, { params: { channel: toAddress(code) } });
  }
}
