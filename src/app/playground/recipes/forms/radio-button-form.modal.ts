/*
 * Asks for one required size by radio buttons and hands the form group to the callback on submit,
 * valid or not. The group's error text is switched by the inherited isWrong.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { RecipeForm } from './recipe-form';

@Component({
  selector: 'pxa-radio-button-form-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form title="Radio Button Microform" subtitle="Recipe Example">
      <form [formGroup]="form" (ngSubmit)="handleSubmit()">
        <orvo-radio-group
          formControlName="size"
          label="T-shirt size *"
          errorText="Choose a size."
          [error]="isWrong('size')"
        >
          @for (size of sizes; track size) {
            <orvo-radio-button [value]="size">{{ size }}</orvo-radio-button>
          }
        </orvo-radio-group>
      </form>
    </pxa-form>
  `,
})
export class RadioButtonFormModal extends RecipeForm {
  protected readonly sizes = ['Small', 'Medium', 'Large'];
  /**
   * The empty start value fails `required` from the beginning, but isWrong also wants the control
   * to be dirty, so no error shows on an untouched form.
   */
  protected readonly form = new FormGroup({ size: new FormControl('', Validators.required) });
}
