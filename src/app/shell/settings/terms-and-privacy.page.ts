/*
 * Lists the terms of use and the privacy notice and passes a tap on either to PublicSite. It holds
 * neither the texts nor any state of its own.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PublicSite } from './public-site';

@Component({
  selector: 'pxa-terms-and-privacy',
  imports: [IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    <pxa-app-bar defaultHref="/settings" [pageTitle]="'mobile.common.termsPrivacy' | transloco" />
    <ion-content class="lum-list">
      <ul pxaRows>
        <li>
          <button pxaRow type="button" (click)="openTermsOfUse()">
            {{ 'mobile.settings.termsOfUse' | transloco }}
          </button>
        </li>
        <li>
          <button pxaRow type="button" (click)="openPrivacy()">
            {{ 'mobile.settings.privacyNotice' | transloco }}
          </button>
        </li>
      </ul>
    </ion-content>
  `,
})
export class TermsAndPrivacyPage {
  /**
   * Gets only a path from here; which site it belongs to and how it opens is left to the service.
   */
  private readonly site = inject(PublicSite);

  constructor() {
    // Can be set straight away, since this page has no input to wait for, unlike the support page.
    inject(PageTitleService).setTitleByKey('mobile.common.termsPrivacy');
  }

  /**
   * Protected rather than private, because the template calls it.
   */
  protected openTermsOfUse(): void {
    this.site.open('/terms-of-use');
  }
  protected openPrivacy(): void {
    this.site.open('/privacy');
  }
}
