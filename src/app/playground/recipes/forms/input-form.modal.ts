/*
 * Renders a row of inputs from a list and hands the whole form group to the callback on submit.
 * Each entry of `fields` finds its control in `form` by name, and `messages` has the texts for the
 * errors the validators can raise. The inherited handleSubmit passes the group on without looking
 * at its validity, so the receiver has to check that.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { RecipeForm } from './recipe-form';

@Component({
  selector: 'pxa-input-form-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form title="Input Microform" subtitle="Recipe Example">
      <form nestedForm [formGroup]="form" [messages]="messages" (ngSubmit)="handleSubmit()">
        @for (field of fields; track field.name) {
          <pxa-form-item>
            <orvo-input-container block noBottomMargin>
              <orvo-label>{{ field.label }}</orvo-label>
              <orvo-input [formControlName]="field.name" [type]="field.type" />
            </orvo-input-container>
          </pxa-form-item>
        }
      </form>
    </pxa-form>
  `,
  styles: `
    form {
      display: grid;
      gap: 20px;
    }
  `,
})
export class InputFormModal extends RecipeForm {
  /**
   * Eleven letters in firstName raise `maxlength`, ten don't. An empty one raises `required`
   * alone, since maxLength skips empty values.
   */
  protected readonly form = new FormGroup({
    firstName: new FormControl('', [Validators.required, Validators.maxLength(10)]),
    middleInitial: new FormControl('', Validators.required),
    lastName: new FormControl('Test'),
    password: new FormControl(''),
    email: new FormControl(''),
    date: new FormControl(''),
    telephone: new FormControl(''),
  });
  /**
   * A name without a control in the group makes formControlName throw on rendering. The type adds
   * no validator to the control.
   */
  protected readonly fields = [
    { name: 'firstName', label: 'First Name *', type: 'text' },
    { name: 'middleInitial', label: 'Middle Initial *', type: 'text' },
    { name: 'lastName', label: 'Last Name', type: 'text' },
    { name: 'password', label: 'Password', type: 'password' },
    { name: 'email', label: 'Email', type: 'email' },
    { name: 'date', label: 'Date', type: 'date' },
    { name: 'telephone', label: 'Telephone', type: 'tel' },
  ];
  /**
   * Keyed by control, then by Angular's error key, which is `maxlength` in lower case although the
   * validator is called maxLength.
   */
  protected readonly messages: FormMessages = {
    firstName: { required: 'First name is required', maxlength: 'First name has at most 10 characters' },
    middleInitial: { required: 'Middle initial is required' },
  };
}
