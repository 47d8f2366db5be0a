import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { from } from 'rxjs';
import { getSupportCode } from '../../../core/app-state';
import { AppStoreService } from '../../../core/browser/app-store.service';
import { ModalController } from '../../../core/overlays/modal-controller';
import { DeviceInformation, WebViewPackageInfo } from '../../../platform';
import { ClipboardService } from '../../../ui-kit/clipboard/clipboard.service';
import { ANDROID_WEB_VIEW, CHROME, isChrome } from './web-view-packages';

/**
 * Asks for an update of the component that shows the app. It stands on the web views that lack what the other pages rest
 * on: plain buttons with fixed colours, no element and no token of the design system.
 */
@Component({
  selector: 'pxa-update-webview-page',
  imports: [IonContent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <ion-content>
      <div class="page">
        <p class="brand" aria-hidden="true">Orvo Halvo</p>
        <section>
          <h1>{{ 'mobile.core.updateRequired' | transloco }}</h1>
          <p>{{ 'mobile.core.updateWebViewMessage' | transloco: { browser: browserToUpdate().name } }}</p>
          <button class="primary" type="button" data-automation="update-webview-button" (click)="onViewUpdateClicked()">
            {{ 'mobile.core.viewUpdate' | transloco }}
            <img src="ds/assets/icons/open-outline.svg" alt="" width="20" height="20" />
          </button>
          <button type="button" (click)="dismiss()">{{ 'pellix.NotNow' | transloco }}</button>
        </section>
        @if (isClipboardSupported) {
          <section>
            <p>{{ 'mobile.support.supportMessage' | transloco }} {{ supportCode() }}</p>
            <button type="button" data-automation="copy-support-code-button" (click)="copyToClipboard()">
              {{ 'mobile.support.copyToClipboard' | transloco }}
            </button>
          </section>
        }
      </div>
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: #fff;
    }
    .page {
      display: flex;
      flex-direction: column;
      justify-content: space-between;
      box-sizing: border-box;
      min-height: 100%;
      padding: 48px 20px 32px;
      background: #fff;
      color: #212121;
      font-size: 16px;
      line-height: 24px;
      text-align: center;
    }
    .brand {
      margin: 0;
      color: #005151;
      font-size: 24px;
      font-weight: 600;
    }
    h1 {
      margin: 0 0 8px;
      font-size: 24px;
      line-height: 32px;
    }
    p {
      margin: 0 0 24px;
    }
    button {
      display: block;
      width: 100%;
      max-width: 320px;
      min-height: 48px;
      margin: 8px auto 0;
      border: 0;
      border-radius: 24px;
      background: transparent;
      color: #0f4790;
      font: inherit;
      font-weight: 600;
    }
    .primary {
      background: #0f4790;
      color: #fff;
    }
    img {
      margin-left: 8px;
      vertical-align: text-bottom;
      -webkit-filter: invert(1);
      filter: invert(1);
    }
  `,
})
export class UpdateWebviewPage {
  private readonly appStore = inject(AppStoreService);
  private readonly modals = inject(ModalController);
  private readonly clipboard = inject(ClipboardService);
  private readonly device = toSignal(from(inject(DeviceInformation).details()));

  readonly packageInfo = input.required<WebViewPackageInfo>();

  protected readonly supportCode = inject(Store).selectSignal(getSupportCode);
  protected readonly isClipboardSupported = this.clipboard.isSupported();
  /** The text names what the button opens. */
  protected readonly browserToUpdate = computed(() => {
    const osVersion = parseInt(this.device()?.version ?? '', 10);
    return osVersion >= 7 && isChrome(this.packageInfo().packageName) ? CHROME : ANDROID_WEB_VIEW;
  });

  protected onViewUpdateClicked(): void {
    if (this.device()?.platform === 'android') void this.appStore.launchAppMarket('', this.browserToUpdate().id);
  }

  protected copyToClipboard(): void {
    void this.clipboard.copyText(this.supportCode());
  }

  protected dismiss(): void {
    void this.modals.dismiss();
  }
}
