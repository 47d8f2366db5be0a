import { Directive } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ElementValueAccessor } from './element-value-accessor';

/** The value of the option by which a user chooses none. */
export const NO_VALUE = 'orvo-no-value';

/** Binds a select to a form control that holds the value of the chosen option, or a list of them. */
@Directive({
  selector: 'orvo-select[formControl], orvo-select[formControlName], orvo-select[ngModel]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SelectValueAccessor, multi: true }],
  host: { '(orvoChange)': 'takeChange($event)' },
})
export class SelectValueAccessor extends ElementValueAccessor<HTMLOrvoSelectElement, unknown> {
  protected show(value: unknown): void {
    this.element.value = value ?? '';
  }

  protected read(): unknown {
    return this.element.value;
  }

  /** With none chosen, the field is again as before: it shows its placeholder. */
  protected override takeChange(event: Event): void {
    if (event.target === this.element && this.element.value === NO_VALUE) this.show(null);
    super.takeChange(event);
  }
}
