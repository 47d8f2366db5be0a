/*
 * Shows a picture and one sentence to users without access, under the same title as the hub, and
 * loads nothing.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/** For those whom the performance service lets give and ask no feedback. */
@Component({
  selector: 'pxa-feedback-about-me-no-access',
  imports: [IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      data-automation="feedback-about-me-no-access-title"
      defaultHref="/home"
      [pageTitle]="'mobile.perf.feedback' | transloco"
    />
    <ion-content>
      <section data-automation="feedback-about-me-no-access-message">
        <img role="presentation" alt="" src="./assets/images/performance-images/no-feedback-given-es.svg" />
        <p>{{ 'mobile.perf.noAccess' | transloco }}</p>
      </section>
    </ion-content>
  `,
  styleUrl: '../../check-ins/empty-state.css',
})
export class FeedbackAboutMeNoAccessPage {
  /**
   * The page title is set apart from the one in the app bar, from the same text key, so both have
   * to be changed together. Injecting here works because the constructor runs in an injection
   * context.
   */
  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.perf.feedback');
  }
}
