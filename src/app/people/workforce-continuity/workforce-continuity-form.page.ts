/*
 * Frames the check-in form as a page with an app bar and scrolling content. The container inside
 * does the work; when it reports success, its response goes to the helper, which opens the thanks
 * page in place of this one.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EmployeeStatusFormContainerComponent } from './employee-status-form-container.component';
import { EmployeeStatusFormHelperService } from './employee-status-form.service';

@Component({
  selector: 'pxa-workforce-continuity-form-page',
  imports: [EmployeeStatusFormContainerComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.people.safety.howAreYou' | transloco" />
    <ion-content class="form-page ion-padding">
      <pelx-employee-status-form-container (formSubmitSuccess)="helper.formSubmitSuccessHandler($event)" />
    </ion-content>
  `,
})
export class WorkforceContinuityFormPage {
  /**
   * Protected rather than private because the template calls it.
   */
  protected readonly helper = inject(EmployeeStatusFormHelperService);

  /**
   * Sets the page title from the same key as the app bar, so both show the same words. inject()
   * works here because a constructor runs in an injection context; it wouldn't in an event
   * handler.
   */
  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.people.safety.howAreYou');
  }
}
