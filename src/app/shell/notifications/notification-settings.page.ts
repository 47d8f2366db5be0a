import { ChangeDetectionStrategy, Component, OnDestroy, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { NotificationPermissionEnabledPollService } from '../../core/push/notification-permission-enabled-poll.service';
import {
  selectGetHasNotificationPermissionEnabled,
  selectGetHasSeenHardNotificationPermissionAsk,
} from '../../core/push/push.state';
import { runningInQuillon } from '../../core/session/session';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ConfigureNotificationSettingsComponent } from './configure-notification-settings.component';
import { EnablePushNotificationsComponent } from './enable-push-notifications.component';

/** First the system has to allow notifications; then the user chooses which ones. */
@Component({
  selector: 'pxa-notification-settings',
  imports: [ConfigureNotificationSettingsComponent, EnablePushNotificationsComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-app-bar defaultHref="/settings" [pageTitle]="'pellix.Notifications' | transloco" />
    @if (hasNotificationPermissionEnabled()) {
      <ion-content class="lum-list"><pxa-configure-notification-settings /></ion-content>
    } @else if (runningInQuillon && hasNotificationPermissionEnabled() === null) {
      <ion-content><pxa-list-spinner wrapInCard /></ion-content>
    } @else {
      <ion-content class="ion-padding form-page">
        <p>{{ 'mobile.notification.enableNotificationsHelpText' | transloco }}</p>
        <pxa-enable-push-notifications
          [hasSeenHardNotificationPermissionAsk]="hasSeenHardNotificationPermissionAsk()"
        />
      </ion-content>
    }
  `,
  styles: `
    p {
      margin-block: var(--orvo_sys_space_xl);
      text-align: center;
    }
  `,
})
export class NotificationSettingsPage implements OnDestroy {
  private readonly store = inject(Store);
  private readonly poll = inject(NotificationPermissionEnabledPollService);
  private isWaiting = false;

  protected readonly runningInQuillon = inject(runningInQuillon);
  protected readonly hasNotificationPermissionEnabled = this.store.selectSignal(
    selectGetHasNotificationPermissionEnabled,
  );
  protected readonly hasSeenHardNotificationPermissionAsk = this.store.selectSignal(
    selectGetHasSeenHardNotificationPermissionAsk,
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Notifications');
  }

  ionViewDidEnter(): void {
    if (this.isWaiting) return;
    this.isWaiting = true;
    this.poll.start();
  }
  ionViewDidLeave(): void {
    if (!this.isWaiting) return;
    this.isWaiting = false;
    this.poll.stop();
  }
  ngOnDestroy(): void {
    this.ionViewDidLeave();
  }
}
