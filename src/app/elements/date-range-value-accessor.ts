import { Directive, ElementRef, inject } from '@angular/core';
import {
  type AsyncValidator,
  type ControlValueAccessor,
  NG_ASYNC_VALIDATORS,
  NG_VALUE_ACCESSOR,
  type ValidationErrors,
} from '@angular/forms';
import { isLeaving } from './element-value-accessor';

/** Days as "YYYY-MM-DD". */
export interface DateRange {
  start: string | null;
  end: string | null;
}

const selector = `
  orvo-date-range-picker[formControl],
  orvo-date-range-picker[formControlName],
  orvo-date-range-picker[ngModel]
`;

/** Binds a date range picker to a form control that holds `start` and `end`, or null while both are empty. */
@Directive({
  selector,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: DateRangeValueAccessor, multi: true }],
  host: { '(orvoRangeChange)': 'takeChange($event)', '(focusout)': 'leave($event)' },
})
export class DateRangeValueAccessor implements ControlValueAccessor {
  private readonly element = inject<ElementRef<HTMLOrvoDateRangePickerElement>>(ElementRef).nativeElement;
  private tellControl: (value: DateRange | null) => void = () => undefined;
  private markTouched: () => void = () => undefined;
  private known: DateRange = { start: null, end: null };
  private hasWritten = false;
  /** The element takes one day after the other: a later value has to wait for that. */
  private writing = Promise.resolve();

  writeValue(value: Partial<DateRange> | null): void {
    const { start = null, end = null } = value ?? {};
    this.known = { start: start || null, end: end || null };
    const { known } = this;
    const isFirst = !this.hasWritten;
    this.hasWritten = true;
    if (isFirst && !known.start && !known.end) return; // days that the page gave the element itself stay
    this.writing = this.writing.then(() => this.write(known));
  }

  registerOnChange(tellControl: (value: DateRange | null) => void): void {
    this.tellControl = tellControl;
  }

  registerOnTouched(markTouched: () => void): void {
    this.markTouched = markTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.element.disabled = isDisabled;
  }

  /** The element also reports what the control has just written: told back, it would count as the user's. */
  protected takeChange(event: Event): void {
    const { start, end } = (event as CustomEvent<DateRange>).detail;
    if (start === this.known.start && end === this.known.end) return;
    this.known = { start, end };
    this.tellControl(start || end ? { start, end } : null);
  }

  protected leave(event: FocusEvent): void {
    if (isLeaving(this.element, event)) this.markTouched();
  }

  private async write({ start, end }: DateRange): Promise<void> {
    if (!start && !end) {
      await this.element.clearDates();
      return;
    }
    await this.element.setStartDate(start);
    await this.element.setEndDate(end);
  }
}

/** Reports what is wrong with either day, such as "end:end_date_before_start_date". */
@Directive({
  selector,
  providers: [{ provide: NG_ASYNC_VALIDATORS, useExisting: DateRangeValidator, multi: true }],
  host: { '(orvoRangeChange)': 'checkAgain()' },
})
export class DateRangeValidator implements AsyncValidator {
  private readonly element = inject<ElementRef<HTMLOrvoDateRangePickerElement>>(ElementRef).nativeElement;
  protected checkAgain: () => void = () => undefined;

  registerOnValidatorChange(checkAgain: () => void): void {
    this.checkAgain = checkAgain;
  }

  async validate(): Promise<ValidationErrors> {
    const { start, end } = await this.element.getErrorDetail();
    return { ...(start && { [`start:${start}`]: true }), ...(end && { [`end:${end}`]: true }) };
  }
}
