/*
 * A form with one required date and, below it, a range picker that isn't tied to any control, so
 * its choice isn't part of the form's value. Submitting runs the inherited handleSubmit, and the
 * inherited isWrong decides when the date's error message is in the template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { RecipeForm } from './recipe-form';

@Component({
  selector: 'pxa-date-picker-form-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form title="Date Picker Microform" subtitle="Recipe Example">
      <form [formGroup]="form" (ngSubmit)="handleSubmit()">
        <h3>Basic Date Picker in orvo-input</h3>
        <p>Required field.</p>
        <pxa-form-item [wrapInItem]="false" [showMessage]="false">
          <orvo-input-container>
            <orvo-label>Date</orvo-label>
            <orvo-input formControlName="color" label="Chosen Day" type="date" [defaultDate]="defaultDate" />
            <orvo-button slot="end" iconOnly parentIcon="calendar" aria-label="Choose date" />
            @if (isWrong('color')) {
              <orvo-assistive-message slot="message" inputState="error"> Required </orvo-assistive-message>
            }
          </orvo-input-container>
        </pxa-form-item>
        <h3>Standard Date Picker</h3>
        <p>Please select an end date within 2 years from now. Not required.</p>
        <pxa-form-item [wrapInItem]="false" [showMessage]="false"><orvo-date-range-picker /></pxa-form-item>
      </form>
    </pxa-form>
  `,
})
export class DatePickerFormModal extends RecipeForm {
  /**
   * The date's control goes by the name color, which the template repeats in formControlName and
   * in the call of isWrong. The three have to change together.
   */
  protected readonly form = new FormGroup({ color: new FormControl('', Validators.required) });
  /**
   * Year, month, day. It goes to the input as a setting of its own and isn't the start value of
   * the control.
   */
  protected readonly defaultDate = '2020-06-07';
}
