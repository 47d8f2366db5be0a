/*
 * Puts a text and a switch in one row and binds the switch to a control of the parent, so the
 * value lives in the parent's form and nothing is emitted here. An automation name of "private"
 * gives the test hooks private-label and private-toggle.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { CheckedValueAccessor } from '../../elements/checked-value-accessor';
import { OrvoSwitch } from '../../../ds/orvo-switch';

/** Something in a form that is so or not: `<pxa-switch-field [control]="form.controls.private" [label]="…" />`. */
@Component({
  selector: 'pxa-switch-field',
  imports: [CheckedValueAccessor, OrvoSwitch, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- the field is inside the switch -->
    <!-- eslint-disable-next-line @angular-eslint/template/label-has-associated-control -->
    <label>
      <span [id]="labelId" [attr.data-automation]="automation() && automation() + '-label'">{{ label() }}</span>
      <orvo-switch
        [formControl]="control()"
        [labelledBy]="labelId"
        [attr.data-automation]="automation() && automation() + '-toggle'"
      />
    </label>
  `,
  styles: `
    label {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--orvo_sys_space_l);
      min-height: var(--orvo_sys_touch_target);
    }
    span {
      flex: 1;
    }
  `,
})
export class SwitchFieldComponent {
  /**
   * A control built without nonNullable becomes null on a plain reset, so both kinds are accepted.
   */
  readonly control = input.required<FormControl<boolean | null> | FormControl<boolean>>();
  /** Translated. */
  readonly label = input.required<string>();
  /** How tests call it. */
  readonly automation = input<string>();

  /**
   * Made once per instance, so that several switches on a page each refer to their own text.
   * Browsers offer randomUUID only in secure contexts.
   */
  protected readonly labelId = `pxa-switch-${crypto.randomUUID()}`;
}
