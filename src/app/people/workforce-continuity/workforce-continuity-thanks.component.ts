/*
 * Draws the reply to a check-in from its inputs and reports each button as an output, so the
 * parent decides what calling, texting or closing does. An error replaces the whole body, buttons
 * included, with a banner. Otherwise a custom reply wins over the two translated lines. The phone
 * switch then chooses between call, text and later, or a single close button; later and close emit
 * the same output.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { AnalyticsAgentService } from '../../platform';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CheckInEvent, ReplyType } from './workforce-continuity.model';

/** What the company says to the answers, and the way to the manager where that is what comes next. */
@Component({
  selector: 'pxa-workforce-continuity-thanks',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (error()) {
      <orvo-banner>{{ 'mobile.common.error.somethingWentWrong' | transloco }}</orvo-banner>
    } @else {
      @if (customReplyText(); as reply) {
        <p [attr.aria-label]="reply">{{ reply }}</p>
      } @else {
        @for (line of lines(); track line) {
          <p [class.failure]="isWarning()">{{ line | transloco }}</p>
        }
      }
      <orvo-button-group>
        @if (showPhoneNumberButtons()) {
          <orvo-button (click)="call()">{{ 'mobile.common.callNow' | transloco }}</orvo-button>
          <orvo-button emphasis="mid" (click)="text()">{{ 'mobile.common.textNow' | transloco }}</orvo-button>
          <orvo-button emphasis="low" (click)="closeBtnClicked.emit()">{{
            'mobile.common.later' | transloco
          }}</orvo-button>
        } @else {
          <orvo-button (click)="closeBtnClicked.emit()">{{ 'pellix.CloseButton' | transloco }}</orvo-button>
        }
      </orvo-button-group>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      font: var(--orvo_sys_type_heading);
      white-space: pre-line;
    }
    .failure {
      color: var(--orvo_sys_color_important);
    }
  `,
})
export class WorkforceContinuityThanksComponent {
  private readonly analytics = inject(AnalyticsAgentService);

  readonly line1Text = input<string>();
  readonly line2Text = input<string>();
  readonly customReplyText = input<string>();
  /**
   * Stands at true, so a parent that has no number to offer must bind false.
   */
  readonly showPhoneNumberButtons = input(true);
  readonly error = input(false);
  readonly feedbackType = input<ReplyType>();
  readonly completedDate = input<string | null>();
  readonly callNumberBtnClicked = output();
  readonly textNumberBtnClicked = output();
  readonly closeBtnClicked = output();

  /**
   * Leaves out undefined only: with line1Text set and line2Text not, one paragraph is drawn. Both
   * are translation keys, while customReplyText is printed as it is.
   */
  protected readonly lines = computed(() => [this.line1Text(), this.line2Text()].filter((line) => line !== undefined));
  /**
   * Colours the translated lines only; a custom reply keeps the normal colour whatever its type.
   */
  protected readonly isWarning = computed(() => this.feedbackType() === ReplyType.CONTACT_SUPERVISOR);

  protected call(): void {
    // Tracked before the parent is told, so the event counts the tap and not a call that came
    // about.
    this.analytics.track(CheckInEvent.CALL_MANAGER);
    this.callNumberBtnClicked.emit();
  }

  protected text(): void {
    this.analytics.track(CheckInEvent.TEXT_MANAGER);
    this.textNumberBtnClicked.emit();
  }
}
