/*
 * Shows a fixed picture and message to users who may not use check-ins. It loads nothing and
 * offers no retry; the only way on is the app bar, which falls back to the home page.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** For those whom the performance service lets hold no check-ins. */
@Component({
  selector: 'pxa-checkins-no-access',
  imports: [IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      data-automation="checkins-no-access-title"
      defaultHref="/home"
      [pageTitle]="'mobile.perf.checkins.featureName' | transloco"
    />
    <ion-content>
      <section data-automation="checkins-no-access-message">
        <img role="presentation" alt="" src="./assets/images/performance-images/no-feedback-given-es.svg" />
        <p>{{ 'mobile.perf.noAccess' | transloco }}</p>
      </section>
    </ion-content>
  `,
  styleUrl: './empty-state.css',
})
export class CheckinsNoAccessPage {
  /**
   * Uses the same key as the app bar, so that both titles agree.
   */
  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.perf.checkins.featureName');
  }
}
