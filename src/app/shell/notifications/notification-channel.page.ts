import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { runningInQuillon } from '../../core/session/session';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CHANNEL_TEXTS, fromAddress } from './notification-channels';
import { ToggleNotificationSettingsComponent } from './toggle-notification-settings.component';

/** One channel: what it is about, and its kinds of notifications. */
@Component({
  selector: 'pxa-notification-channel',
  imports: [IonContent, ToggleNotificationSettingsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/settings/notifications" [pageTitle]="title | transloco" />
    <ion-content class="lum-list">
      @if (message) {
        <p>{{ message | transloco }}</p>
      }
      <pxa-toggle-notification-settings [channelCode]="channelCode" />
    </ion-content>
  `,
  styles: `
    p {
      margin: var(--orvo_sys_space_l) var(--orvo_sys_page_side) var(--orvo_sys_space_s);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class NotificationChannelPage {
  protected readonly channelCode = fromAddress(String(inject(ActivatedRoute).snapshot.params['channel']));
  private readonly texts = CHANNEL_TEXTS[this.channelCode];
  protected readonly title =
    (inject(runningInQuillon) ? this.texts?.titleInHost : this.texts?.title) ?? 'pellix.Notifications';
  protected readonly message = this.texts?.message;

  constructor() {
    inject(PageTitleService).setTitleByKey(this.title);
  }
}
