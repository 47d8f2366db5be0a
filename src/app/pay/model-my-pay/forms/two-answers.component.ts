import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/** A question with two answers, of which none is given at first. What explains the question stands beside it. */
@Component({
  selector: 'pxa-mmp-two-answers',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="question">
      <span [id]="labelId" [class.wrong]="marksLabel()" [attr.data-automation]="labelHook()">{{ label() }}</span>
      <ng-content />
    </div>
    <orvo-radio-group
      fullWidth
      [attr.aria-labelledby]="labelId"
      [attr.data-automation]="groupHook()"
      [value]="answer()"
      [error]="isMissing()"
      [errorText]="'mobile.pay.modelMyPay.answerMissing' | transloco"
      (orvoChange)="take($event)"
    >
      <orvo-radio-button [value]="true" [attr.data-automation]="yesHook()">{{ yes() | transloco }}</orvo-radio-button>
      <orvo-radio-button [value]="false" [attr.data-automation]="noHook()">{{ no() | transloco }}</orvo-radio-button>
    </orvo-radio-group>
  `,
  styles: `
    :host {
      display: block;
    }
    .question {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--orvo_sys_space_s);
      margin-bottom: var(--orvo_sys_space_xs);
      font-weight: 500;
    }
    .wrong {
      color: var(--orvo_sys_color_important);
    }
  `,
})
export class TwoAnswersComponent {
  /** Translated. */
  readonly label = input.required<string>();
  readonly answer = input<boolean | null>(null);
  readonly yes = input('pellix.Yes');
  readonly no = input('pellix.No');
  /** The form can't do without the answer, and says so. */
  readonly isMissing = input(false, { transform: booleanAttribute });
  readonly marksLabel = input(false, { transform: booleanAttribute });
  readonly groupHook = input<string>();
  readonly labelHook = input<string>();
  readonly yesHook = input<string>();
  readonly noHook = input<string>();
  readonly answered = output<boolean>();

  protected readonly labelId = `pxa-question-${crypto.randomUUID()}`;

  protected take({ target }: Event): void {
    this.answered.emit((target as HTMLOrvoRadioGroupElement).value === true);
  }
}
