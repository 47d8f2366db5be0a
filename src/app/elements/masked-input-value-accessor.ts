import { Directive, ElementRef, Injector, inject } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR, NgControl } from '@angular/forms';

type MaskedValues = Awaited<ReturnType<HTMLOrvoInputMaskElement['getMaskedValues']>>;

/**
 * Binds a masked input to a form control. The control holds the record of the input's values, or the one entry that the
 * attribute `data-orvo-input-mask-form-value` names, such as "unmasked". While the input is empty it holds null, so that
 * a required one is missed.
 */
@Directive({
  selector: 'orvo-input-mask[formControl], orvo-input-mask[formControlName]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: MaskedInputValueAccessor, multi: true }],
  host: { '(focusout)': 'leave()', '(keydown.enter)': 'tellControl()' },
})
export class MaskedInputValueAccessor implements ControlValueAccessor {
  private readonly element = inject<ElementRef<HTMLOrvoInputMaskElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private changed: (value: unknown) => void = () => undefined;
  private touched: () => void = () => undefined;

  writeValue(value: unknown): void {
    void this.format(value);
  }

  registerOnChange(changed: (value: unknown) => void): void {
    this.changed = changed;
  }

  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.element.disabled = isDisabled;
  }

  protected async leave(): Promise<void> {
    await this.tellControl();
    this.touched();
  }

  protected async tellControl(): Promise<void> {
    const value = await this.read();
    if (!this.isKnown(value)) this.changed(value);
  }

  private async format(value: unknown): Promise<void> {
    const text = typeof value === 'object' ? (value as MaskedValues | null)?.masked : value;
    const engine = await this.element.getMaskElement();
    if (!engine) return;
    engine.masked.value = typeof text === 'string' || typeof text === 'number' ? String(text) : '';
    engine.masked.doCommit();
    engine.updateControl();
    const formatted = await this.read();
    // not through the change callback: that would count as the user's edit
    if (!this.isKnown(formatted)) this.control?.setValue(formatted, { emitModelToViewChange: false });
  }

  private async read(): Promise<unknown> {
    const values = await this.element.getMaskedValues();
    if (!values.masked) return null;
    const entry = this.element.getAttribute('data-orvo-input-mask-form-value');
    return entry ? values[entry as keyof MaskedValues] : values;
  }

  private isKnown(value: unknown): boolean {
    return JSON.stringify(value) === JSON.stringify(this.control?.value ?? null);
  }

  /** Asked for late: the form directive itself waits for this accessor. */
  private get control() {
    return this.injector.get(NgControl, null, { self: true })?.control;
  }
}
