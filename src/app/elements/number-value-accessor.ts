import { Directive } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ElementValueAccessor } from './element-value-accessor';
import type { TextField } from './text-value-accessor';

/** Binds a field of type "number" to a form control that holds a number, or null while the field is empty. */
@Directive({
  selector: `
    orvo-input[type=number][formControl],
    orvo-input[type=number][formControlName],
    orvo-input[type=number][ngModel]
  `,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: NumberValueAccessor, multi: true }],
  host: { '(orvoChange)': 'takeChange($event)' },
})
export class NumberValueAccessor extends ElementValueAccessor<TextField, number | null> {
  protected show(value: unknown): void {
    this.element.value = typeof value === 'string' || typeof value === 'number' ? String(value) : '';
  }

  protected read(): number | null {
    return this.element.value ? parseFloat(this.element.value) : null;
  }
}
