import { Directive } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ElementValueAccessor } from './element-value-accessor';

/** What the text fields of the library have in common. */
export type TextField = HTMLElement & { value?: string | null; disabled: boolean; type?: string };

/** Binds a text field to a form control. A page imports it beside the elements it writes. */
@Directive({
  selector: `
    orvo-input:not([type=number])[formControl],
    orvo-input:not([type=number])[formControlName],
    orvo-input:not([type=number])[ngModel],
    orvo-textarea[formControl],
    orvo-textarea[formControlName],
    orvo-textarea[ngModel],
    orvo-searchbar[formControl],
    orvo-searchbar[formControlName],
    orvo-searchbar[ngModel]
  `,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: TextValueAccessor, multi: true }],
  host: { '(orvoChange)': 'takeChange($event)' },
})
export class TextValueAccessor extends ElementValueAccessor<TextField, string> {
  protected show(value: unknown): void {
    const none = this.element.type === 'date' ? null : ''; // null also drops half a date, which has no value yet
    this.element.value = typeof value === 'string' || typeof value === 'number' ? String(value) : none;
  }

  protected read(): string {
    return this.element.value ?? '';
  }
}
