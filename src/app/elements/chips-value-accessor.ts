/*
 * Connects orvo-chip-input to Angular forms: adding or removing a chip calls the inherited
 * takeChange, while show and read pass the list to and from `chips`.
 */
import { Directive } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ElementValueAccessor } from './element-value-accessor';

type Chips = HTMLOrvoChipInputElement['chips'];

/** Binds a chip input to a form control that holds its chips. */
@Directive({
  selector: 'orvo-chip-input[formControl], orvo-chip-input[formControlName], orvo-chip-input[ngModel]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: ChipsValueAccessor, multi: true }],
  host: { '(orvoChipAdded)': 'takeChange($event)', '(orvoChipRemoved)': 'takeChange($event)' },
})
export class ChipsValueAccessor extends ElementValueAccessor<HTMLOrvoChipInputElement, Chips> {
  protected show(value: unknown): void {
    // A control that was reset holds null; the element then gets an empty list.
    this.element.chips = Array.isArray(value) ? (value as Chips) : [];
  }

  protected read(): Chips {
    return this.element.chips;
  }
}
