/*
 * Takes one required comment and counts its characters below the field. The limit reaches the
 * textarea, the counter and the validator from one constant, so the three can't drift apart. A
 * submit hands the group to the callback through the inherited handleSubmit.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { RecipeForm } from './recipe-form';

const MOST = 250;

@Component({
  selector: 'pxa-text-area-form-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form title="Text Area Microform" subtitle="Recipe Example">
      <form nestedForm [formGroup]="form" [messages]="messages" (ngSubmit)="handleSubmit()">
        <pxa-form-item>
          <orvo-input-container block noBottomMargin>
            <orvo-label>Comment *</orvo-label>
            <orvo-textarea formControlName="comment" autocapitalize="sentences" [maxlength]="most" />
          </orvo-input-container>
          <p>{{ (form.value.comment ?? '').length }} / {{ most }}</p>
        </pxa-form-item>
      </form>
    </pxa-form>
  `,
})
export class TextAreaFormModal extends RecipeForm {
  protected readonly most = MOST;
  /**
   * 250 characters pass, 251 raise `maxlength`. The control may hold null, which is why the
   * counter falls back to an empty string before it takes the length.
   */
  protected readonly form = new FormGroup({
    comment: new FormControl('', [Validators.required, Validators.maxLength(MOST)]),
  });
  protected readonly messages: FormMessages = { comment: { required: 'Comment is required' } };
}
