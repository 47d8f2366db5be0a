import { ChangeDetectionStrategy, Component, DestroyRef, OnInit, inject } from '@angular/core';
import { IonFooter } from '@ionic/angular/ion-footer';
import { Store } from '@ngrx/store';
import { take } from 'rxjs';
import { ModalController } from '../../core/overlays/modal-controller';
import { NotificationPermissionEnabledPollService } from '../../core/push/notification-permission-enabled-poll.service';
import { InboxNotificationSoftPermissionAskSeen } from '../../core/push/push.actions';
import { selectGetHasSeenHardNotificationPermissionAsk } from '../../core/push/push.state';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EnablePushNotificationsComponent } from './enable-push-notifications.component';

/** Says what notifications are good for, before the system asks. It closes by itself when they are allowed. */
@Component({
  selector: 'pxa-push-notification-modal',
  imports: [EnablePushNotificationsComponent, IonFooter, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet
      padded
      data-automation="notification-modal-title"
      [sheetTitle]="'pellix.Notifications' | transloco"
      (closed)="close()"
    >
      <section>
        <orvo-icon name="notifications-outline" aria-hidden="true" />
        <h2 data-automation="get-notified-label">{{ 'mobile.notification.getNotified' | transloco }}</h2>
        <p data-automation="notification-description">{{ 'mobile.notification.getNotifiedDescription' | transloco }}</p>
        <pxa-enable-push-notifications
          [hasSeenHardNotificationPermissionAsk]="hasSeenHardNotificationPermissionAsk()"
        />
        <orvo-button emphasis="low" expand data-automation="not-now-button" (click)="close()">{{
          'pellix.NotNow' | transloco
        }}</orvo-button>
      </section>
      <ion-footer>
        <p data-automation="notification-help-label">{{ 'mobile.notification.settingsHelpText' | transloco }}</p>
      </ion-footer>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    section {
      display: flex;
      flex-direction: column;
      align-items: stretch;
      gap: var(--orvo_sys_space_m);
      text-align: center;
    }
    orvo-icon {
      align-self: center;
      font-size: 4rem;
    }
    ion-footer {
      padding-bottom: var(--ion-safe-area-bottom, 0);
    }
    ion-footer p {
      margin: 0;
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_l);
      font: var(--orvo_sys_type_small);
      text-align: center;
    }
  `,
})
export class PushNotificationModal implements OnInit {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly poll = inject(NotificationPermissionEnabledPollService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly hasSeenHardNotificationPermissionAsk = this.store.selectSignal(
    selectGetHasSeenHardNotificationPermissionAsk,
  );

  ngOnInit(): void {
    this.store.dispatch(InboxNotificationSoftPermissionAskSeen());
    const granted = this.poll
      .start()
      .pipe(take(1))
      .subscribe(() => this.close());
    this.destroyRef.onDestroy(() => {
      granted.unsubscribe();
      this.poll.stop();
    });
  }

  protected close(): void {
    void this.modals.dismiss();
  }
}
