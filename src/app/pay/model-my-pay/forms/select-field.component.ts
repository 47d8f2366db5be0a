import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { FormControl } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

export interface Choice {
  readonly value: string;
  /** Translated. */
  readonly text: string;
}

/** One of a few, in the forms of the modeller: its label above, the message that the form has for it below. */
@Component({
  selector: 'pxa-mmp-select',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form-item [attr.data-automation]="name() + '-form-item'">
      <orvo-input-container block noBottomMargin>
        <orvo-label [attr.data-automation]="labelHook() ?? name() + '-select-label'">{{ label() }}</orvo-label>
        <orvo-select
          [formControl]="control()"
          [required]="required()"
          [selectText]="shownText()"
          [okString]="'pellix.OK' | transloco"
          [cancelString]="'pellix.Cancel' | transloco"
          [attr.data-automation]="fieldHook() ?? name() + '-select'"
          (orvoChange)="chosen.emit()"
        >
          @for (choice of choices(); track choice.value) {
            <orvo-select-option
              [value]="choice.value"
              [label]="choice.text"
              [attr.data-automation]="name() + '-select-option-' + choice.value"
            />
          }
        </orvo-select>
      </orvo-input-container>
    </pxa-form-item>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class SelectFieldComponent {
  readonly control = input.required<FormControl<string | null>>();
  /** Translated. */
  readonly label = input.required<string>();
  readonly choices = input.required<readonly Choice[]>();
  /** How tests call it. */
  readonly name = input.required<string>();
  readonly fieldHook = input<string>();
  readonly labelHook = input<string>();
  readonly required = input(false, { transform: booleanAttribute });
  /** Shown in place of what is chosen. */
  readonly shownText = input<string>();
  /** By the user; the control holds it already. */
  readonly chosen = output();
}
