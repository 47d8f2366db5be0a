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
    <span [id]="labelId" (click)="toggle()">{{ label() }}</span>
    <orvo-switch [formControl]="control()" [labelledBy]="labelId" />
  `,
  styles: `
    :host {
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
  readonly control = input.required<FormControl<boolean | null> | FormControl<boolean>>();
  /** Translated. */
  readonly label = input.required<string>();

  protected readonly labelId = `pxa-switch-${crypto.randomUUID()}`;

  /** The words are easier to hit than the switch. */
  protected toggle(): void {
    const control = this.control() as FormControl<boolean | null>;
    control.setValue(!control.value);
    control.markAsDirty();
  }
}
