/*
 * Draws one question of a check-in as radio buttons, checkboxes, free text, a date or a select.
 * The shared base class finds the form control by the question's id, hides the question while it
 * isn't asked and decides when an error shows; the widgets here add the template and the way a
 * choice reaches the control. Radio buttons, checkboxes and the select also emit an update after
 * each choice, so that dependent questions can appear or go. That update is read back from the
 * control, so the control has to be changed first.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { NO_VALUE } from '../../elements/select-value-accessor';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CheckInTextPipe, QuestionLabelComponent } from './question-label.component';
import { StatusQuestion } from './status-question';
import { StatusUpdate } from './workforce-continuity.model';

/**
 * The form directive writes the choice into the control, and the change event then emits what the
 * control holds. The label lies outside the group, so labelId ties the two together for screen
 * readers.
 */
@Component({
  selector: 'pelx-employee-status-form-radio-group',
  imports: [CheckInTextPipe, QuestionLabelComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <wfc-question-label addMargin [id]="labelId" [question]="question()" />
    <form [formGroup]="formGroup()">
      <orvo-radio-group
        fullWidth
        [formControlName]="question().id"
        [attr.aria-labelledby]="labelId"
        [error]="hasError()"
        [errorText]="errorText()"
        (orvoChange)="update.emit(currentAnswers())"
      >
        @for (option of question().options ?? []; track option.value) {
          <orvo-radio-button [value]="option.value">{{ option.text | pxaCheckInText }}</orvo-radio-button>
        }
      </orvo-radio-group>
    </form>
  `,
})
export class StatusRadioGroupComponent extends StatusQuestion {
  /**
   * The base class only declares this field and creates nothing. The output has to be made here
   * for a parent to be able to bind to it, and the base class then also emits through it when the
   * question is shown or hidden.
   */
  override readonly update = output<StatusUpdate>();
}

/**
 * Several boxes share one control that holds a list, so no form directive is used: isChosen reads
 * the control for each box and choose writes it back.
 */
@Component({
  selector: 'pelx-employee-status-form-checkbox-group',
  imports: [CheckInTextPipe, QuestionLabelComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <wfc-question-label addMargin [id]="labelId" [question]="question()" />
    <div role="group" [attr.aria-labelledby]="labelId">
      <orvo-checkbox-group [hasTopMargin]="false" [error]="hasError()" [errorText]="errorText()">
        @for (option of question().options ?? []; track option.value) {
          <orvo-checkbox
            [value]="option.value"
            [checked]="isChosen(option.value)"
            (orvoCheckboxChanged)="choose(option.value, $event)"
            >{{ option.text | pxaCheckInText }}</orvo-checkbox
          >
        }
      </orvo-checkbox-group>
    </div>
  `,
})
export class StatusCheckboxGroupComponent extends StatusQuestion {
  override readonly update = output<StatusUpdate>();

  /**
   * Goes through currentAnswers, so the raw control value is made into a list in one place.
   */
  protected isChosen(value: string): boolean {
    return this.currentAnswers().answers.includes(value);
  }

  protected choose(value: string, event: Event): void {
    // Taking the value out first means it can't be in the list twice. With a and b chosen,
    // clearing a leaves b; ticking a again gives b, a, so the order is that of the clicks and not
    // that of the options.
    const others = this.currentAnswers().answers.filter((answer) => answer !== value);
    const isChosen = (event.target as HTMLOrvoCheckboxElement).checked === true;
    const control = this.formGroup().controls[this.question().id];
    // Sets a new array instead of changing the old one, which also makes the control validate
    // again and report the change.
    control.setValue(isChosen ? [...others, value] : others);
    // setValue alone leaves a control pristine; a form directive would mark it on user input, so
    // it is done by hand here.
    control.markAsDirty();
    // Must come after setValue, as currentAnswers reads the control.
    this.update.emit(this.currentAnswers());
  }
}

/**
 * Has no update output, so typing isn't announced and no question can depend on this one. The base
 * class allows for that with an optional call.
 */
@Component({
  selector: 'pelx-employee-status-form-free-text',
  imports: [CheckInTextPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [formGroup]="formGroup()">
      <orvo-input-container block noBottomMargin>
        <orvo-label>{{ question().text | pxaCheckInText }}</orvo-label>
        <orvo-textarea rows="3" [formControlName]="question().id" [required]="!question().optional" />
        @if (hasError()) {
          <orvo-assistive-message type="error">{{ errorText() }}</orvo-assistive-message>
        }
      </orvo-input-container>
    </form>
  `,
})
export class StatusFreeTextComponent extends StatusQuestion {}

/**
 * The picker gets the form group and the control's name and does the binding itself, so there is
 * no form element around it. Clearing is offered only for optional questions. Like the free text,
 * it emits no updates.
 */
@Component({
  selector: 'wfc-employee-status-form-date',
  imports: [CheckInTextPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-date-picker
      [parentForm]="formGroup()"
      [controlName]="question().id"
      [required]="!question().optional"
      [clearInput]="!!question().optional"
      [label]="question().text | pxaCheckInText"
      [modalTitle]="question().text | pxaCheckInText"
    />
    @if (hasError()) {
      <orvo-assistive-message type="error">{{ errorText() }}</orvo-assistive-message>
    }
  `,
})
export class StatusDateComponent extends StatusQuestion {}

/**
 * An optional question gets an extra first entry for no answer, since a select otherwise offers no
 * way back once something is chosen.
 */
@Component({
  selector: 'wfc-employee-status-select',
  imports: [CheckInTextPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [formGroup]="formGroup()">
      <orvo-input-container block noBottomMargin>
        <orvo-label>{{ question().text | pxaCheckInText }}</orvo-label>
        <orvo-select
          [formControlName]="question().id"
          [required]="!question().optional"
          [error]="hasError()"
          (orvoChange)="update.emit(currentAnswers())"
        >
          @if (question().optional) {
            <orvo-select-option [value]="noValue" [label]="'mobile.people.safety.noAnswer' | transloco" />
          }
          @for (option of question().options ?? []; track option.value) {
            <orvo-select-option [value]="option.value" [label]="option.text | pxaCheckInText" />
          }
        </orvo-select>
        @if (hasError()) {
          <orvo-assistive-message type="error">{{ errorText() }}</orvo-assistive-message>
        }
      </orvo-input-container>
    </form>
  `,
})
export class StatusSelectComponent extends StatusQuestion {
  /**
   * Taken from the select's value accessor, so that the template uses the same marker as the
   * accessor. A field is needed because templates can't see imports.
   */
  protected readonly noValue = NO_VALUE;
  override readonly update = output<StatusUpdate>();
}
