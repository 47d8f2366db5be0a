/*
 * Offers two required selects, one for a single state and one for several, both filled from the
 * same list. The template draws a heading, an optional text and a select for each entry of
 * `fields`. The form item's message is turned off, and the select shows its own once isWrong finds
 * the control dirty and invalid. A submit goes through the inherited handleSubmit to the callback.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { STATES } from '../../states';
import { RecipeForm } from './recipe-form';

@Component({
  selector: 'pxa-select-form-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form title="Select Microform" subtitle="Recipe Example">
      <form [formGroup]="form" (ngSubmit)="handleSubmit()">
        @for (field of fields; track field.name) {
          <h3>{{ field.heading }}</h3>
          @if (field.text; as text) {
            <p>{{ text }}</p>
          }
          <pxa-form-item [wrapInItem]="false" [showMessage]="false">
            <orvo-input-container>
              <orvo-label>{{ field.label }}</orvo-label>
              <orvo-select [formControlName]="field.name" [header]="field.label" [multiple]="field.isMultiple">
                @for (state of states; track state.id) {
                  <orvo-select-option [value]="state.name" [label]="state.name" />
                }
              </orvo-select>
              @if (isWrong(field.name)) {
                <orvo-assistive-message slot="message" inputState="error">Choose a state.</orvo-assistive-message>
              }
            </orvo-input-container>
          </pxa-form-item>
        }
      </form>
    </pxa-form>
  `,
})
export class SelectFormModal extends RecipeForm {
  protected readonly states = STATES;
  /**
   * Each name has to match a key of `form`, because both formControlName and isWrong look the
   * control up by it. An empty text is falsy, so its paragraph is left out.
   */
  protected readonly fields = [
    { name: 'color', heading: 'Basic Select', text: '', label: 'State', isMultiple: false },
    {
      name: 'flowers',
      heading: 'Required Multi-Select',
      text: 'This control is both a required field and supports multiple values.',
      label: 'Backup State',
      isMultiple: true,
    },
  ];
  /**
   * Validators.required treats an empty array like an empty string, so a multi-select that has
   * been emptied again is invalid too.
   */
  protected readonly form = new FormGroup({
    color: new FormControl('', Validators.required),
    flowers: new FormControl('', Validators.required),
  });
}
