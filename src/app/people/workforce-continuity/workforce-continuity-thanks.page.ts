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
import { EmployeeStatusFormResponse, ReplyType } from './workforce-continuity.model';

const safety = (key: string): string => `mobile.people.safety.${key}`;
const THANKS = 'mobile.common.thankYou';

/** Keys of the heading and of the two lines, by what the answers mean. */
const REPLIES: Readonly<Record<ReplyType, readonly [title: string, line1: string, line2: string]>> = {
  [ReplyType.GLAD_SAFE]: [THANKS, safety('gladYouAreSafe'), safety('thankYouForLettingUsKnowCall')],
  [ReplyType.EMPLOYER_WILL_CONTACT]: [
    THANKS,
    safety('yourEmployerWillBeInTouch'),
    safety('thankYouForLettingUsKnowCall'),
  ],
  [ReplyType.CONTACT_SUPERVISOR]: [
    safety('contactManager'),
    safety('doNotEnterWorkplace'),
    safety('contactSupervisor'),
  ],
  [ReplyType.RECEIVED]: [safety('contactManager'), safety('answersReceived'), safety('stayAwayIfIll')],
};

export interface ThanksTexts {
  readonly title?: string;
  readonly line1Text?: string;
  readonly line2Text?: string;
  readonly customReplyText?: string;
  readonly error: boolean;
}

/** A kind of reply that this app doesn't know is an error, even where the company has found its own words. */
export function thanksTexts(response: EmployeeStatusFormResponse | undefined): ThanksTexts {
  if (!response) return { title: 'pellix.Feedback', error: true };
  const { type, customReplyMessage: reply } = response;
  const known = Object.hasOwn(REPLIES, type) ? REPLIES[type] : undefined;
  if (reply) return { title: THANKS, customReplyText: reply[0].toUpperCase() + reply.slice(1), error: !known };
  const [title, line1Text, line2Text] = known ?? [];
  return { title, line1Text, line2Text, error: !known };
}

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
  protected readonly texts = thanksTexts(this.response);
  protected readonly fullName = toSignal(this.manager.getMyselfFullName());
  private readonly phoneNumber = toSignal(this.manager.getMyselfManagerMainPhoneNumber());
  protected readonly showPhoneButtons = computed(() => !!this.phoneNumber() && !this.response?.customReplyMessage);

  constructor() {
    inject(PageTitleService).setTitleByKey(this.texts.title ?? 'pellix.Feedback');
  }

  protected callNumber(): void {
    // who calls it off has said so
    this.calls.callNumber(this.phoneNumber()!, true).catch(() => undefined);
  }

  protected textNumber(): void {
    this.opener.openInSystemBrowser(`sms:${this.calls.numbersOnly(this.phoneNumber())}`);
  }

  protected close(): void {
    this.navigation.home();
  }
}
