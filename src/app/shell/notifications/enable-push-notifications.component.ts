import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { EnableNotifications, ShowApplicationDetailsNativeSettings } from '../../core/push/push.actions';
import { selectGetPushNotificationError } from '../../core/push/push.state';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** The way to notifications: the system's question, and once that has been asked, its settings. */
@Component({
  selector: 'pxa-enable-push-notifications',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (error()) {
      <p role="alert">{{ 'mobile.notification.notAvailable' | transloco }}</p>
    }
    @if (hasSeenHardNotificationPermissionAsk()) {
      <orvo-button expand data-automation="go-to-settings" (click)="openAppSettings()">{{
        'mobile.notification.goToSettings' | transloco
      }}</orvo-button>
    } @else {
      <orvo-button expand data-automation="enable-notifications" (click)="enableNotifications()">{{
        'mobile.notification.enableNotifications' | transloco
      }}</orvo-button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      margin-block: 0 var(--orvo_sys_space_l);
      text-align: center;
    }
  `,
})
export class EnablePushNotificationsComponent {
  private readonly store = inject(Store);
  protected readonly error = this.store.selectSignal(selectGetPushNotificationError);
  readonly hasSeenHardNotificationPermissionAsk = input(false);

  protected enableNotifications(): void {
    this.store.dispatch(EnableNotifications());
  }
  protected openAppSettings(): void {
    this.store.dispatch(ShowApplicationDetailsNativeSettings());
  }
}
