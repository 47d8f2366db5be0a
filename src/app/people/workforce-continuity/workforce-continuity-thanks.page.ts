/*
 * Takes the reply from the navigation state once, as the page is created, and turns it into texts
 * with thanksTexts. The inner component draws them, and the page carries out what its outputs ask
 * for: call, text or go home. The name and the manager's number come as signals from
 * EmployeeManagerService, so the phone buttons can appear after the rest of the page.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UrlOpenerService } from '../../core/browser/url-opener.service';
import { CallNumberService } from '../../core/calls/call-number.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EmployeeManagerService } from './employee-manager.service';
import { WorkforceContinuityThanksComponent } from './workforce-continuity-thanks.component';
import { thanksTexts } from './thanks-texts';
import { EmployeeStatusFormResponse } from './workforce-continuity.model';

/** Thanks for the answers of a check-in, and says what comes next. */
@Component({
  selector: 'pxa-workforce-continuity-thanks-page',
  imports: [IonContent, UiKitSharedModule, WorkforceContinuityThanksComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <orvo-nav-header
      showCloseButton
      [heading]="texts.title ? (texts.title | transloco) : ''"
      [showBackButton]="false"
      [showMenuButton]="false"
      (orvoNavCloseButtonSelected)="close()"
    />
    <ion-content class="form-page ion-padding">
      <pxa-workforce-continuity-thanks
        [line1Text]="texts.line1Text"
        [line2Text]="texts.line2Text"
        [customReplyText]="texts.customReplyText"
        [showPhoneNumberButtons]="showPhoneButtons()"
        [completedDate]="response?.completedTimestamp"
        [feedbackType]="response?.type"
        [error]="texts.error"
        (callNumberBtnClicked)="callNumber()"
        (textNumberBtnClicked)="textNumber()"
        (closeBtnClicked)="close()"
      />
      @if (response; as given) {
        <orvo-list-item>
          <orvo-label>{{ fullName() }}</orvo-label>
          @if (given.completedTimestamp) {
            <orvo-label type="secondary"
              >{{ 'pellix.Completed' | transloco }} {{ given.completedTimestamp | pxaDate }}
              {{ given.completedTimestamp | pxaTime }}</orvo-label
            >
          }
        </orvo-list-item>
      }
    </ion-content>
  `,
  styles: `
    orvo-list-item {
      display: block;
      margin-top: var(--orvo_sys_space_xl);
    }
  `,
})
export class WorkforceContinuityThanksPage {
  private readonly navigation = inject(NavigationService);
  private readonly calls = inject(CallNumberService);
  private readonly opener = inject(UrlOpenerService);
  private readonly manager = inject(EmployeeManagerService);

  /** Comes with the navigation: who opens the page by its address has none. */
  protected readonly response = inject(Router).currentNavigation()?.extras.state?.['response'] as
    EmployeeStatusFormResponse | undefined;
  /**
   * Has to stay below response, because field initialisers run in order. Without a response the
   * texts carry error: true and the title pellix.Feedback, so the banner takes the place of the
   * thanks.
   */
  protected readonly texts = thanksTexts(this.response);
  protected readonly fullName = toSignal(this.manager.getMyselfFullName());
  /**
   * Undefined until the service gives its first value; until then the page offers only the close
   * button.
   */
  private readonly phoneNumber = toSignal(this.manager.getMyselfManagerMainPhoneNumber());
  /**
   * Needs a number and no message in the company's own words: a number with the message "See you
   * soon" gives false, the same number with a null or empty message gives true.
   */
  protected readonly showPhoneButtons = computed(() => !!this.phoneNumber() && !this.response?.customReplyMessage);

  constructor() {
    // The title is undefined for a reply type that thanksTexts doesn't know. The heading then
    // stays empty, but the page title still gets a key.
    inject(PageTitleService).setTitleByKey(this.texts.title ?? 'pellix.Feedback');
  }

  /**
   * The button for it is drawn only while showPhoneButtons is true, and that needs a number, which
   * is why the number can be asserted here.
   */
  protected callNumber(): void {
    // who calls it off has said so
    this.calls.callNumber(this.phoneNumber()!, true).catch(() => undefined);
  }

  protected textNumber(): void {
    // An sms: address names the recipient only; no text is passed along, so the user writes the
    // message.
    this.opener.openInSystemBrowser(`sms:${this.calls.numbersOnly(this.phoneNumber())}`);
  }

  protected close(): void {
    this.navigation.home();
  }
}
