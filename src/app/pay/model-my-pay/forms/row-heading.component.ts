import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FormControl } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

const MOST_LETTERS = 40;

/** What a row of the modeller is called: above it, with the way to remove it, and in the field where it gets its name. */
@Component({
  selector: 'pxa-mmp-row-heading',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'section' },
  template: `
    <div class="heading">
      <h3 tabindex="-1" [id]="headerId()">{{ header() }}</h3>
      <button
        class="info"
        type="button"
        [attr.aria-label]="'mobile.pay.modelMyPay.deleteRow' | transloco: { description: header() }"
        (click)="removed.emit()"
      >
        <orvo-icon name="trash-outline" aria-hidden="true" />
      </button>
    </div>
    <pxa-form-item>
      <orvo-input-container block noBottomMargin>
        <orvo-label>{{ 'pellix.Description' | transloco }}</orvo-label>
        <orvo-input
          autocomplete="off"
          required
          [attr.data-id]="fieldId()"
          [formControl]="control()"
          [maxlength]="mostLetters"
        />
      </orvo-input-container>
    </pxa-form-item>
  `,
  styleUrl: './forms.css',
})
export class RowHeadingComponent {
  readonly control = input.required<FormControl<string>>();
  /** Translated. */
  readonly header = input.required<string>();
  readonly headerId = input.required<string>();
  /** What the field is found by. */
  readonly fieldId = input.required<string>();
  readonly removed = output();
  protected readonly mostLetters = MOST_LETTERS;
}
