/*
 * Connects orvo-checkbox and orvo-switch to Angular forms: the change event of either goes to the
 * inherited takeChange, while show and read carry the value to and from `checked`.
 */
import { Directive } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ElementValueAccessor } from './element-value-accessor';

/** Binds a checkbox or a switch to a boolean form control. */
@Directive({
  selector: `
    orvo-checkbox[formControl],
    orvo-checkbox[formControlName],
    orvo-checkbox[ngModel],
    orvo-switch[formControl],
    orvo-switch[formControlName],
    orvo-switch[ngModel]
  `,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: CheckedValueAccessor, multi: true }],
  host: { '(orvoCheckboxChanged)': 'takeChange($event)', '(orvoChange)': 'takeChange($event)' },
})
export class CheckedValueAccessor extends ElementValueAccessor<
  HTMLOrvoCheckboxElement | HTMLOrvoSwitchElement,
  boolean
> {
  protected show(value: unknown): void {
    // Anything but true, such as the null after a reset, unchecks the element.
    this.element.checked = value === true;
  }

  protected read(): boolean {
    return this.element.checked === true;
  }
}
