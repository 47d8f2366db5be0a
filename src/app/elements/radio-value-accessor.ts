import { Directive } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ElementValueAccessor } from './element-value-accessor';

/** Binds a radio group to a form control that holds the value of the chosen radio button. */
@Directive({
  selector: 'orvo-radio-group[formControl], orvo-radio-group[formControlName], orvo-radio-group[ngModel]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: RadioValueAccessor, multi: true }],
  host: { '(orvoChange)': 'takeChoice($event)' },
})
export class RadioValueAccessor extends ElementValueAccessor<HTMLOrvoRadioGroupElement, unknown> {
  /** The same choice again counts too: the page has unticked it meanwhile. */
  protected takeChoice(event: Event): void {
    if (event.target === this.element) this.tell(this.read());
  }

  protected show(value: unknown): void {
    this.element.value = value;
  }

  protected read(): unknown {
    return this.element.value;
  }
}
